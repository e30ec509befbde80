#pragma once
#include "core/lower_case.h"
#include "engine/engine.h"

namespace Tillory::Custom::Airport {

// What may not fly: its name contains one of these words, in small letters or in capitals.
inline bool IsForbidden(const Component& thing, const std::vector<std::string>& forbiddenNames) {
  std::string name = ToLower(thing.object.name);
  return std::ranges::any_of(forbiddenNames, [&](auto& word) { return name.find(ToLower(word)) != std::string::npos; });
}

}
