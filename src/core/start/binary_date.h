#pragma once
#include <cstdint>
#include <ctime>

namespace Tillory {

// A moment as builds and saves hold it, in one number: bits 0 to 61 count 100 nanoseconds since the year 1 began, the
// other two say which clock is meant: 0 any, 1 the world's, 2 the device's own.
struct BinaryDate {
  static int64_t OfDevice(int64_t seconds);  // since 1970
  static int64_t Seconds(int64_t date);      // since 1970
  static std::tm Parts(int64_t date);
};

}
