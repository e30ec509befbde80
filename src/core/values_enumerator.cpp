/*
 * Keeps a chosen index within a count of values and tells the listeners after each change of
 * either, even when the index stays the same.
 */
#include "core/values_enumerator.h"

namespace Tillory {

void TYValuesEnumerator::SetLenght(uint32_t value) {
  lenght = value;
  // Index 4 of 5 values becomes 2 when only 3 are left.
  index = index < 0 ? 0 : std::min(index, Last());  // -1 while there is nothing to choose from
  indexChanged(index, targetObject);
}

int TYValuesEnumerator::SetCurrentIndex(int value) {
  index = Clamp(value, 0, Last());
  indexChanged(index, targetObject);
  return index;
}

void TYValuesEnumerator::OnPointerClick(float share) {
  if (share > 0.85f) {
    Right();
  } else if (share < 0.15f) {
    Left();
  } else {
    selected(*this);
  }
}

}
