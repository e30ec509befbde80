#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/motion/sliding_parts.h"

namespace Tillory::Custom::Airport {

class TYCAirportAirplaneDoorHandle;

// A sliding door that its handle unlocks. It moves what it hangs on. What lies in "Inside" beside that can be reached
// only while it is open.
class TYCAirportAirplaneDoor : public TYInteractive {
 public:
  [[needed]] Ref<TYCAirportAirplaneDoorHandle> handle;
  float openXPos = 0, closedXPos = 0;
  bool isOpen = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine DoStuff();

  Extensions::SlidingParts leaf;
};

// A tap turns it, and then the door can be opened; the next tap locks it again. While the door is open it is stuck.
class TYCAirportAirplaneDoorHandle : public TYInteractive {
 public:
  [[needed]] Ref<TYCAirportAirplaneDoor> door;
  [[needed]] Ref<Transform> exitSign;
  float rotateByNormalized = 1;  // full turns
  bool isOpen = false;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine DoStuff();
};

}
