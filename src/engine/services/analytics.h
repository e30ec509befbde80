#pragma once
#include <map>
#include <string>
#include <string_view>

namespace Tillory {

// What happened how often since the start. It is sent nowhere.
struct Analytics {
  static void Count(std::string_view event) { ++counts[std::string(event)]; }
  static int CountOf(std::string_view event) {
    auto found = counts.find(event);
    return found == counts.end() ? 0 : found->second;
  }

 private:
  static inline std::map<std::string, int, std::less<>> counts;
};

}
