#pragma once
#include "engine/objects/transform.h"

namespace Tillory {

// An object by its path from another one down, inactive ones too: "Cord/Bulb". Nothing and "self" mean that one.
inline Transform* FindBelow(Transform& from, std::string_view path) {
  if (path == "self") return &from;
  Transform* found = &from;
  while (found && !path.empty()) {
    size_t end = std::min(path.find('/'), path.size());
    found = found->Find(path.substr(0, end)).Get();
    path.remove_prefix(std::min(end + 1, path.size()));
  }
  return found;
}

}
