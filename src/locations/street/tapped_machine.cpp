#include "locations/street/tapped_machine.h"

#include "core/touch/clickable.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Street {

void TappedMachine::OnStarted() {
  frames = GetComponent<Extensions::TYEClickObjectAnimation>();
  auto clickable = GetComponent<TYClickableObject>();
  if (!Needs(frames, "its frames") || !Needs(clickable, "its button")) return;
  clickable->OnPointerDown.Add(*this, &TappedMachine::Clicked);
  DialMachine::OnStarted();
}

bool TappedMachine::IsOpen() const { return frames && frames->IsOpen(); }

}
