#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace Tillory {

// How many letters differ, capital ones or not.
size_t NameDistance(std::string_view a, std::string_view b);

// "; is it "Ball"?" when one of the known names is close enough.
template <class Names>
std::string DidYouMean(std::string_view name, const Names& known) {
  std::string_view best;
  size_t least = 1 + name.size() / 3;
  for (std::string_view each : known) {
    size_t distance = NameDistance(name, each);
    if (distance > least || (distance == least && !best.empty())) continue;
    best = each;
    least = distance;
  }
  return best.empty() ? "" : "; is it \"" + std::string(best) + "\"?";
}

}
