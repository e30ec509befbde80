/*
 * Starts or ends a machine's work with taps on its door and gives its dial the face for each step.
 */
#include "locations/street/dial_machine.h"

#include "core/touch/clickable.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Street {

void DialMachine::OnStarted() {
  frames = GetComponent<Extensions::TYEClickObjectAnimation>();
  auto clickable = GetComponent<TYClickableObject>();
  if (!Needs(frames, "its frames") || !Needs(clickable, "its button")) return;
  clickable->OnPointerDown.Add(*this, &DialMachine::Clicked);
  // Last, so that a machine lacking frames or button never starts.
  DoorMachine::OnStarted();
}

bool DialMachine::IsOpen() const { return frames && frames->IsOpen(); }

Routine DialMachine::Work() {
  for (int half : {1, 2}) {
    Turn(half);
    co_await Seconds(WorkSeconds() / 2);
  }
}

void DialMachine::TurnDial(SpriteRenderer& dial, const std::vector<Ref<Sprite>>& faces, int step) {
  // Step 2 takes face 1 and step 1 face 2; a missing face leaves the dial unchanged.
  size_t face = step == idle ? 0 : step > 1 ? 1 : 2;
  if (face < faces.size()) dial.sprite = faces[face];
}

}
