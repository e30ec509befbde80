/*
 * Keeps a choice between 0 and one less than the count, wrapping at both ends, and reports index
 * and target after each set.
 */
#include "core/interface/values_enumerator.h"

#include "engine/interface/pointers.h"

namespace Tillory {

void TYValuesEnumerator::SetLenght(uint32_t value) {
  lenght = value;
  index = index < 0 ? 0 : std::min(index, Last());  // -1 while there is nothing to choose from
  indexChanged(index, targetObject);
}

int TYValuesEnumerator::SetCurrentIndex(int value) {
  index = Clamp(value, 0, Last());
  indexChanged(index, targetObject);
  return index;
}

void TYValuesEnumerator::OnPointerClick(const Pointer& pointer) {
  Rect box = Rectangle().Rect();
  if (box.width <= 0) return;
  // Share of the width from the left edge: box.x -50, width 100 and local x 40 give 0.9, a step
  // right.
  float share = (transform.ToLocal(Vector3(pointer.world, transform.Position().z)).x - box.x) / box.width;
  if (share > 0.85f) {
    Right();
  } else if (share < 0.15f) {
    Left();
  } else {
    selected(*this);
  }
}

}
