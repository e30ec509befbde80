/*
 * Ties the work of a dial machine to its door frames: a tap that leaves them open ends the work,
 * one that leaves them shut begins it.
 */
#include "locations/street/tapped_machine.h"

#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Street {

void TappedMachine::OnStarted() {
  frames = GetComponent<Extensions::TYEClickObjectAnimation>();
  if (Needs(frames, "its frames")) DialMachine::OnStarted();
}

// The frames have heard of it already.
void TappedMachine::OnPointerDown(Sender, Vector2) {
  if (frames) IsOpen() ? End() : Begin();
}

bool TappedMachine::IsOpen() const { return frames && frames->IsOpen(); }

}
