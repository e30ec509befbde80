#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "extensions/behaviours/motion/sliding_parts.h"

namespace Tillory::Custom {

// Two sliding doors, each 1.9 wide: a tap opens and shuts them, and people get onto the balcony only while they are
// open.
class TYCApartmentBalconyDoors : public TYInteractive {
 public:
  RComponent socketBoxCollider;  // of the balcony's socket
  [[needed]] Ref<SceneObject> leftDoor, rightDoor;
  Ref<AudioClip> openSound, closeSound;
  bool isOpen = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();

  OwnSound openContr{*this, openSound}, closeContr{*this, closeSound};
  Extensions::SlidingParts leaves;
};

}
