#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/engine.h"

namespace Tillory::Core {

// What things of one room refer to in another. A room whose file is lost stays as it was built, and its things have
// other numbers than those that the other rooms were saved with: to these it would be gone, and from the next save on
// for good.
class DistantReferences {
 public:
  // Before rooms are replaced by what was saved of them.
  explicit DistantReferences(const std::vector<Ref<SceneObject>>& builtRooms);
  // Before anything in them hears of it. What leads nowhere in them leads to where it did when they were built.
  void GiveBack(const std::vector<Ref<SceneObject>>& restoredRooms) const;

 private:
  struct Target {
    Ref<Object> found;
    const ClassInfo* type;
    int32_t number;  // of its identifier, if that room was replaced, too
  };
  std::map<std::string, Target> targets;  // by their place in who refers to them
};

// Whether a restored room has all things of the one that it is to replace, by the same names, with all their components,
// and whatever these refer to. Other apps write such rooms.
bool HasAllOf(const SceneObject& room, const SceneObject& restored);

}
