#pragma once
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"
#include "extensions/household/tube.h"

namespace Tillory {
class Material;
}
namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::Custom::Hospital {

// Who stands on it runs, with a mask on their face whose tube comes from the object "end". The machine on the mask's
// parent hears "True" while it runs, and "False" when it stands still.
class TYCHospitalThreadmill : public Extensions::TubeHolder {
 public:
  RSceneObject mask [[needed]];  // the tube ends at its first child
  [[needed]] Ref<Transform> end;
  Ref<AudioClip> sound;
  Ref<Material> material;  // of the tube; or else its own
  float width = 0.1f;      // of the tube
  bool isOn = false;

  void SetMask(const Vector3& position);
  void SetMask(const Ref<Extensions::TYECharacterController>& runner);  // none: it is out of sight

 private:
  Routine OnStarted();
  void OnBeforeSave();
  void HandleRecieve(TYSocket&, TYDraggableObject& toy);
  void HandleRemove();
  void Switch(bool runs);
  Routine Run(Ref<Extensions::TYECharacterController> runner);

  Ref<TYSocket> socket;
  RoutineHandle running;
  OwnSound aud{*this, sound, {.loop = true}};
};

}
