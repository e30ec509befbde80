#pragma once
#include <cstdint>
#include <exception>

// The form of everything that is saved: runs of keyed values, and objects between two markers. Nothing in it tells what
// kind a value has: whoever knows the key does. All apps of the family read what each of them writes.
namespace Tillory::FastSerializer {

struct Markers {
  static constexpr int32_t endValue = 0x7FFFFFFE;  // alone after a key, or in a list of objects: none
  static constexpr int32_t startObject = -0x7FFFFFFF;
  static constexpr int32_t endObject = -0x7FFFFFFE;
};

// A number with 28 decimal places: 96 bits, then where its point is, and its sign.
struct Decimal {
  uint32_t low = 0, middle = 0, high = 0, flags = 0;
  bool operator==(const Decimal&) const = default;
};

// Raised where saved bytes make no sense.
class DamagedSave : public std::exception {
 public:
  explicit DamagedSave(const char* reason) : reason(reason) {}
  const char* what() const noexcept override { return reason; }

 private:
  const char* reason;
};

}
