#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/engine.h"

namespace Tillory::Core {

// What things of one room refer to in another. A room whose file is lost stays as it was built, and its things have
// other numbers than those that the other rooms were saved with: to these it would be gone, as they are to it, and from
// the next save on for good.
class DistantReferences {
 public:
  // Before any of these rooms is replaced by what was saved of it.
  explicit DistantReferences(const std::vector<Ref<SceneObject>>& builtRooms);
  // All of them again, before anything restored hears of it. What leads nowhere in them leads to where it did when they
  // were built.
  void GiveBack(const std::vector<Ref<SceneObject>>& rooms) const;

 private:
  struct Target {
    Ref<Object> found;
    const ClassInfo* type;
    std::string place;  // where it stands, if that room was replaced, too
  };
  std::map<std::string, Target> targets;  // by their place in who refers to them
};

// Whether a restored room has all things of the one that it is to replace, by the same names, with all their components,
// and whatever these refer to. Other apps write such rooms.
bool HasAllOf(const SceneObject& room, const SceneObject& restored);

}
