#pragma once
#include "core/behaviour.h"
#include "extensions/behaviours/motion/animated_opening.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom::Cinema {

// A fridge with two doors, each with an animator with "Open" and "Close". What lies in the sockets below a door can be
// reached while that is open.
class TYCCinemaFridgeDoors : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> leftDoor, rightDoor;
  bool doorIsMoving = false;  // only stored
  bool rightDoorOpen = false, leftDoorOpen = false;
  Ref<AudioClip> openSound, closeSound;

 private:
  void OnEnabled();
  void OnStarted();
  void LeftDoor_OnPointerDown() { Swing(left, leftDoor, leftDoorOpen, 1.1f); }
  void RightDoor_OnPointerDown() { Swing(right, rightDoor, rightDoorOpen, 1); }
  void Swing(Extensions::AnimatedOpening& leaf, const Ref<TYClickableObject>& door, bool& isOpen, float seconds);

  Extensions::AnimatedOpening left, right;
};

}
