#pragma once
#include "core/behaviour.h"
#include "extensions/behaviours/motion/sliding_parts.h"

namespace Tillory::Custom::Street {

// Two leaves that slide apart while something is held over the socket on their object, and for a while at a tap.
class TYCStreetDoors : public TYBehaviour {
 public:
  [[needed]] Ref<SceneObject> leftDoor, rightDoor;
  float openedLeftX = 0, openedRightX = 0;  // local ones
  Ref<AudioClip> openSound, closeSound;

  Routine OpenDoors(bool openedManually);
  Routine CloseDoors(float waitBefore);

 private:
  void OnStarted();
  void OpenAutomaticlyTheDoors();
  void CloseAutomaticallyTheDoors();
  void ClickedTheAirportDoor();
  void Slide(bool opens);

  Extensions::SlidingParts leaves;
  int characterCount = 0;
  bool opened = false;
};

}
