#pragma once
#include "core/touch/input.h"
#include "core/touch/sorting.h"
#include "engine/sound/audio_clip.h"

namespace Tillory {
class RigidBody;
}

namespace Tillory::Core {

class TYAudioController;

// Answers to being pressed, and is never picked up: a machine, a lever, a door, a wall.
//
// In background mode a press is held back for a moment. If the finger lifts by then it was a tap; if it moves on or
// rests, it slides the camera, and the object hears nothing.
class TYClickableObject : public IRequireOrderAndLayerUpdate, public IInput {
 public:
  DelegatePosition OnPointerDown, OnPointerUp, OnPointerHold, OnPointerDrag;

  Ref<AudioClip> pointerDownSound;
  float pointerDownSoundvolume = 1;
  Ref<AudioClip> pointerUpSound;
  float pointerUpSoundvolume = 1;
  Ref<AudioClip> pointerHoldSound;  // sounds while the finger rubs it
  float pointerHoldSoundvolume = 1;
  bool actAsBackground = true;

  void PointerDown(Vector2 position) final;
  void PointerUp(Vector2 position) final;
  bool PointerHold(Vector2 position, int pointerIndex) final;
  void PointerDrag(Vector2 position, Vector2 delta) final;

  // Tell the listeners and the state machine, without a sound.
  void SimulatePointerDown(Vector2 position) { Tell(OnPointerDown, "OnPointerDown", position); }
  void SimulatePointerUp(Vector2 position) { Tell(OnPointerUp, "OnPointerUp", position); }

  Vector2 PointerPosition() const { return pointerPosition; }  // as last seen
  Ref<Collider> EventCollider();
  Ref<RigidBody> RigidbodyClickable();
  Ref<TYAudioController> PointerHoldController() {
    return pointerHoldController.Controller();
  }  // none without a hold sound

 private:
  static constexpr float delay = 0.25f;

  void Press(Vector2 position);
  void Tell(const DelegatePosition& event, std::string_view name, Vector2 position);
  void PlayOnce(const Ref<AudioClip>& clip, float volume, int32_t& playID);

  Vector2 pointerPosition;
  OwnSound pointerHoldController{*this, pointerHoldSound, {.loop = true}};
  Vector2 delta;        // how far the finger had gone at the end of the delay; zero until then
  Vector2 startPos;     // where it pressed
  double lastTime = 0;  // until then the press is held back
  int presses = 0;      // that were raised and not yet released
  int32_t pDownID = 0, pUpID = 0;
  Ref<Collider> eventCollider;
  Ref<RigidBody> rigidbodyClickable;
};

}
