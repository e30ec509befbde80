#pragma once
#include <unordered_map>

#include "engine/engine.h"

namespace Tillory::Core {

class TYDraggableObject;

// For what has turned out to be somewhere else. What it holds stays, and goes back to its place.
void RemoveForGood(Component& thing);

// A room that stays as it was built still has what was carried out of it, and saved with another room. This takes stock
// before rooms are restored, and afterwards removes what there is more of than before.
class Doubles {
 public:
  Doubles();
  void AddSuspects(SceneObject& builtRoom);
  void Remove();

 private:
  std::unordered_map<int32_t, int> before;  // by ID: the copies in a pool may share one
  std::vector<Ref<TYDraggableObject>> suspects;
};

}
