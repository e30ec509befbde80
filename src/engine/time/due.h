#pragma once
#include "engine/time/clock.h"

namespace Tillory {

// 0.1f is a little more than a tenth of a second, and must not cost a frame more; nor must times that are kept as floats
// after some hours of play.
inline constexpr double dueTolerance = 2e-3;
inline bool IsDue(double time) { return time <= Clock::Now() + dueTolerance; }

}
