#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// The coarse order of what is drawn, back to front. Saves hold the ids, so an id never changes, whatever its rank.
namespace Tillory {

struct SortingLayers {
  static constexpr int32_t byDefault = 0;

  // An unknown name is logged and means the default layer; so does an unknown id.
  static int32_t Find(std::string_view name);
  static const std::string& Name(int32_t id);
  static int Rank(int32_t id);
  // Of an order within a layer: what has more is in front.
  static int64_t Rank(int32_t id, int32_t order) { return (int64_t{Rank(id)} << 32) + order; }
};

}
