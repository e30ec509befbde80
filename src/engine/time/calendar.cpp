/*
 * Gives the system's time until a date is set, which then stands still.
 */
#include "engine/time/calendar.h"

#include <ctime>
#include <optional>

namespace Tillory {

static std::optional<int64_t> toldDate;

int64_t Calendar::Now() { return toldDate ? *toldDate : static_cast<int64_t>(std::time(nullptr)); }
void Calendar::Set(int64_t seconds) { toldDate = seconds; }

}
