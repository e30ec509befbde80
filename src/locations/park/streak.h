#pragma once
#include "engine/time/clock.h"

namespace Tillory::Custom {

// Counts what follows one another soon enough: 1, 2, 3, and 1 again after a longer gap.
class Streak {
 public:
  int Add(float longestGap) {
    count = Clock::Now() - last < static_cast<double>(longestGap) ? count + 1 : 1;
    last = Clock::Now();
    return count;
  }

 private:
  int count = 0;
  double last = 0;
};

}
