#pragma once
#include "engine/time/clock.h"

namespace Tillory {

// 0.1f is a little more than a tenth of a second, and must not cost a frame more.
inline constexpr double dueTolerance = 1e-4;
inline bool IsDue(double time) { return time <= Clock::Now() + dueTolerance; }

}
