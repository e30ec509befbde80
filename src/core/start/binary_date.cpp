/*
 * Packs seconds since 1970 and a clock mark into one number, and unpacks them.
 */
#include "core/start/binary_date.h"

namespace Tillory {

static constexpr int64_t ticksPerSecond = 10'000'000, secondsBefore1970 = 62'135'596'800;

int64_t BinaryDate::OfDevice(int64_t seconds) {
  // The mark sets the top bit and makes the number negative, which Parts tests for: second 0
  // becomes 621,355,968,000,000,000 ticks plus the mark.
  return static_cast<int64_t>(static_cast<uint64_t>((seconds + secondsBefore1970) * ticksPerSecond) | uint64_t{2}
                                                                                                          << 62);
}

int64_t BinaryDate::Seconds(int64_t date) {
  constexpr int64_t ticks = (int64_t{1} << 62) - 1;
  return (date & ticks) / ticksPerSecond - secondsBefore1970;
}

std::tm BinaryDate::Parts(int64_t date) {
  time_t seconds = Seconds(date);
  std::tm parts{};
  bool isLocal = date < 0;
  isLocal ? localtime_r(&seconds, &parts) : gmtime_r(&seconds, &parts);
  return parts;
}

}
