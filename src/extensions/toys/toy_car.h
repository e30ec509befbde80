#pragma once
#include "core/interactive.h"

namespace Tillory::Extensions {

class TYEObjectAnimation;

// A toy car that is set down on a floor drives off to its right end.
class TYEToyCar : public TYInteractive {
 public:
  Ref<TYEObjectAnimation> anim;  // its wheels
  Ref<AudioClip> movingSound;

 protected:
  void OnPointerDown(Sender, Vector2) override { Halt(); }
  void OnPointerUp(Sender, Vector2 position) override { dropHeight = position.y; }
  void OnGroundDroped(TYDraggableObject& sender, const Contact& contact) override;
  void OnGroundPlaced(TYDraggableObject&, Collider& ground) override { HandleDrop(ground); }

 private:
  void OnStarted() { Halt(); }  // it may have been saved on its way
  void OnDisabled() { Halt(); }
  void HandleDrop(Collider& ground);
  Routine YMoveCar(float x);
  void StopAnimation();
  void Halt();

  float dropHeight = 0;  // of the finger, as it let go
  OwnSound ac{*this, movingSound, {.loop = true}};
};

}
