#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom::Police {

class TYCPoliceCarController;

// A finger slides it over the floor. Let go beside the car it stands there; its handle, or a tap, then lifts that side,
// and the tyre there comes off and goes on.
class TYCCarJack : public TYInteractive {
 public:
  [[needed]] Ref<TYClickableObject> dragPoint;  // the handle
  Ref<TYCPoliceCarController> policeCar;
  [[needed]] Ref<TYSocket> leftTireSocket, rightTireSocket;
  Ref<AudioClip> soundAc;
  [[needed]] Ref<Transform> inside;  // the arm that lifts
  [[needed]] Ref<Transform> handle;
  Ref<Transform> car;                             // only stored
  float maxY = 0, minY = 0;                       // how far the handle goes up and down, in degrees
  [[needed]] Ref<Transform> distLeft, distRight;  // its places beside the car, which must not move with that

  Event<> OnCarJackSet;

  bool IsSet() const { return Side() != nullptr; }
  void SetUsable(bool isUsable);  // its places are gone while the car is

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerDrag(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void DragPoint_OnPointerDown(Sender, Vector2 finger);
  void DragPoint_OnPointerHold(Sender, Vector2 finger);
  const Transform* Side() const;  // the place where it stands, if it does
  void Set(Transform& side);
  void TakeAway();
  void Lift(float degrees);

  Vector2 pressedAt;
  float grip = 0;     // from the finger to its own place
  float lifted = 0;   // of its arm
  float deltaY = -1;  // of its handle
  float fingerY = 0;
  OwnSound ac{*this, soundAc};
};

// Shows where the jack belongs while a finger slides it.
class TYCPoliceCarJackShadow : public TYBehaviour {
 public:
  [[needed]] RSceneObject spritesGo;
  [[needed]] Ref<TYClickableObject> clickable;  // the jack

 private:
  void OnStarted();
  void OnPointerDrag() { Show(true); }
  void Clickable_OnPointerUp() { Show(false); }
  void Show(bool isShown);
};

}
