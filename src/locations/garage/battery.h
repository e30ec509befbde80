#pragma once
#include "core/interactive.h"
#include "core/response.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

class TYCGarageCarTire;
class TYCGarageCharged;

// Beside the socket of a battery's red pole. The red clip charges the battery once the black one is on its own pole.
class TYCGarageChargerRed : public TYResponse {
 public:
  [[needed]] Ref<TYCGarageCarTire> car;
  Ref<SpriteRenderer> sprite1, sprite2;  // the tester's marks
  [[needed]] Ref<TYCGarageCharged> charged;
  Ref<Extensions::TYEInstantiateParticleSystem> ps;
  [[needed]] Ref<TYSocket> blackSocket;
  Ref<AudioClip> Sound;

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& clip) override;

 private:
  void OnDisabled() { End(); }
  Routine Activate();
  void End();

  RoutineHandle charging;
  OwnSound SoundCtrl{*this, Sound, {.loop = true}};
};

// A clip of the charger. Its jaw is open unless it is held.
class TYCGarageChargeCliper : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> sprite;  // the jaw

 protected:
  void OnPointerDown(Sender, Vector2) override { sprite->transform.SetAngle(0); }
  void OnPointerUp(Sender, Vector2) override { sprite->transform.SetAngle(17); }
};

}
