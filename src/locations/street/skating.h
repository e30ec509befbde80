#pragma once
#include "core/interactive.h"
#include "core/response.h"
#include "core/touch/tap_block.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/time/tween.h"

namespace Tillory {
class Animator;
}

namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::Custom::Street {

// Takes a skateboard that rolls into it, and with somebody on it does one of four tricks.
class TYCStreetRamp : public TYBehaviour {
 public:
  [[needed]] Ref<SceneObject> animationSceneObject;  // has an animator, the socket and a TYCStreetRampAnimTrigger
  Ref<AudioClip> skateSound;

 private:
  void OnStarted();
  void OnTriggerBegan(Collider& other);
  void BeforeReceive(TYSocket& sender, TYDraggableObject& toy);
  void Receive(TYSocket& sender, TYDraggableObject& toy);
  void Remove();

  Ref<TYSocket> socket;
  Ref<Animator> animator;
  TapBlock justLeft;  // what lies at its foot isn't taken again
};

// The part of the ramp that moves with the board. Its animator calls the first two. Out of view it lets go.
class TYCStreetRampAnimTrigger : public TYResponse {
 public:
  void CharacterCrouch();
  void CharacterStandUp();

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& toy) override;

 private:
  void OnUnseen();
  bool HasRider() const;

  Ref<Extensions::TYECharacterController> cc;
};

// With somebody on it, a tap sends it off to the left, and it comes back from the right. Its places are those in its
// room.
class TYCStreetScooter : public TYInteractive {
 public:
  [[needed]] Ref<TYSocket> socket;
  [[needed]] Ref<SpriteRenderer> headLight;
  std::vector<Ref<SceneObject>> wheels;
  float leftPos = 0, rightPos = 0;
  float speed = 0;           // units a second
  float rotateByAmount = 0;  // turns of a wheel in as many seconds as its speed has units
  Ref<AudioClip> startSound, movindSound;

  void Teleport();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine StartMoving();
  void Drive(float x, Ease ease, const char* next);
  void StopMoving();
  void RoomChange();

  float startPos = 0;
  bool isMoving = false;
  RoutineHandle MovingRoutine;
  OwnSound acMove{*this, movindSound, {.loop = true}};
};

}
