/*
 * Gives each rider the destination and the time for its slide: a speed of 0.1 takes a third of a
 * second.
 */
#include "extensions/playground/slide_received.h"

namespace Tillory::Custom {

std::optional<TYCHomeSlideReceived::Way> TYCHomeSlideReceived::WayOf(TYDraggableObject&) {
  constexpr float frameSeconds = 1 / 30.f;
  if (!Needs(speed > 0, "speed")) return {};
  return Way{.foot = destination->Position(), .seconds = frameSeconds / speed};
}

}
