#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "core/touch/tap_block.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom::Hospital {

// A light box for X-ray films. Its button, the first one below it, lights those that belong to it: the number in their
// TYEDataHolder is its own. They are dark everywhere else.
class TYCHospitalDisplay : public TYBehaviour {
 public:
  RSceneObject backScreen;  // the dark panel
  Ref<AudioClip> soundOn, soundOff;
  int32_t id = 0;
  bool isOn = false;  // changes as the button is up again

 private:
  void OnStarted();
  void HandleClick();
  Routine YChangeLight();
  void SetSocketLights();
  void SetSocketLight(Sender, TYDraggableObject& item) { Light(item, isOn); }
  void HandleRemove(Sender, TYDraggableObject& item) { Light(item, false); }
  void Light(TYDraggableObject& item, bool isLit) const;

  Ref<TYSocket> socket;
  Ref<TYClickableObject> click;
  TapBlock busy;
};

}
