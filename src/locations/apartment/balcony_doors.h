#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "extensions/behaviours/motion/sliding_parts.h"

namespace Tillory::Custom {

// Two sliding doors, each 1.9 wide: a tap opens and shuts them, and people get onto the balcony only while they are
// open.
class TYCApartmentBalconyDoors : public TYBehaviour {
 public:
  RComponent socketBoxCollider;  // of the balcony's socket
  [[needed]] Ref<SceneObject> leftDoor, rightDoor;
  Ref<AudioClip> openSound, closeSound;
  bool isOpen = false;

 private:
  void OnStarted();
  void Clickable_OnPointerDown();

  OwnSound openContr{*this, openSound}, closeContr{*this, closeSound};
  Extensions::SlidingParts leaves;
};

}
