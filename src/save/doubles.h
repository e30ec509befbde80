#pragma once
#include <unordered_map>
#include <vector>

#include "engine/engine.h"

namespace Tillory::Core {

class TYDraggableObject;
class TYSpawnerBase;

// How many toys there are, by the ID of their identifiers: the copies in a pool may share one.
using ToyCounts = std::unordered_map<int32_t, int>;
int32_t NumberOfToy(const TYDraggableObject& toy);  // 0 for none
ToyCounts CountToysByNumber();                      // in the whole scene
// For whoever has added or removed one: those that hand it out count anew.
void RecountToy(int32_t number, const std::vector<Ref<TYSpawnerBase>>& spawners);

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
  ToyCounts before;
  std::vector<Ref<TYDraggableObject>> suspects;
};

}
