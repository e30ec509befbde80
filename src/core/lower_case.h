#pragma once
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

namespace Tillory {

// For names and tags: only A to Z change.
inline std::string ToLower(std::string_view text) {
  std::string lower(text);
  for (char& letter : lower) {
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  }
  return lower;
}

// Whether a name contains the word, or one of them, in small letters or in capitals.
inline bool HasWord(std::string_view name, std::string_view word) {
  return ToLower(name).find(ToLower(word)) != std::string::npos;
}
inline bool HasWord(std::string_view name, const std::vector<std::string>& words) {
  return std::ranges::any_of(words, [&](auto& word) { return HasWord(name, word); });
}

}
