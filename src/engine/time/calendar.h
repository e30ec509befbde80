#pragma once
#include <cstdint>

namespace Tillory {

// The date outside the game, for clocks on walls and gifts of the day.
struct Calendar {
  static int64_t Now();  // seconds since 1970
  // From now on the date is what it is told.
  static void Set(int64_t seconds);
};

}
