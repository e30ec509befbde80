/*
 * Adds each press and release to the text, with x alone, rounded to a whole number.
 */
#include "tests/props/pointer_props.h"

namespace Tillory::Test {

void PointerDiary::OnPointerPressed(Vector2 place) {
  text += "pressed at " + std::to_string(std::lround(place.x)) + "; ";
}
void PointerDiary::OnPointerReleased(Vector2 place) {
  text += "released at " + std::to_string(std::lround(place.x)) + "; ";
}

}
