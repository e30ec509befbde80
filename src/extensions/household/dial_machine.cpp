/*
 * Splits a machine's work into two equal halves and picks the dial's face for each step, leaving
 * the dial as it is when the list lacks that face.
 */
#include "extensions/household/dial_machine.h"

namespace Tillory::Extensions {

Routine DialMachine::Work() {
  for (int half : {1, 2}) {
    Turn(half);
    co_await Seconds(WorkSeconds() / 2);
  }
}

void DialMachine::TurnDial(SpriteRenderer& dial, const std::vector<Ref<Sprite>>& faces, int step) {
  size_t face = step == idle ? 0 : step > 1 ? 1 : 2;
  if (face < faces.size()) dial.sprite = faces[face];
}

}
