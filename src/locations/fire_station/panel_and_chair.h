#pragma once
#include "core/touch/clickable.h"
#include "extensions/behaviours/motion/sliding_parts.h"

namespace Tillory::Core {
class TYClickableObject;
}

// What a tap moves by a fixed height, and the next one back.
namespace Tillory::Custom {

// A control panel that sinks out of view, and comes back. Its buttons lie on it, where it can still be seen when it is
// down.
class TYCFireStationControlPanelShowHide : public TYBehaviour {
 public:
  [[needed]] Ref<Transform> pannel;
  [[needed]] Ref<TYClickableObject> buttonDown;
  [[needed]] Ref<TYClickableObject> buttonUp;
  bool isDown = false;
  float offset = 0;  // how far down

 private:
  void OnStarted();
  void ButtonDown_OnPointerDown() { Move(true); }
  void ButtonUp_OnPointerDown() { Move(false); }
  void Move(bool down);

  Extensions::SlidingParts parts;
};

namespace FireStation {

// A chair: its lever moves the seat, and whoever sits there.
class TYCFirestationChairLever : public TYBehaviour {
 public:
  [[needed]] Ref<Transform> sit;
  [[needed]] Ref<Transform> sitsocket;
  [[needed]] Ref<TYClickableObject> lever;
  bool isgoingup = false;  // it has been moved, and the next tap moves it back
  float offset = 0;        // how far down the first tap moves it
  Ref<AudioClip> sound;

 private:
  void OnStarted();
  void Lever_OnPointerDown();

  Extensions::SlidingParts parts;
  OwnSound ac{*this, sound};
};

}
}
