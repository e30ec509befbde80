#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/motion/sliding_parts.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom {

// Two leaves that a tap parts, and the next one shuts. Shut, each stands at local x -0.15.
class TYCBakerySlidingDoors : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> leftDoor, rightDoor;
  Ref<AudioClip> openSound, closeSound;
  float slideAmount = 1;
  bool isOpen = false;  // or on the way there

 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();

  Extensions::SlidingParts leaves;
};

}
