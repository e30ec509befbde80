#pragma once
#include <unordered_map>
#include <vector>

#include "engine/engine.h"

namespace Tillory::Core {

class TYDraggableObject;
class TYShareItem;
class TYSpawnerBase;

// How many toys there are, by the ID of their identifiers: the copies in a pool may share one.
using ToyCounts = std::unordered_map<int32_t, int>;
int32_t NumberOfToy(const TYDraggableObject& toy);  // 0 for none
ToyCounts CountToysByNumber();                      // in the whole scene
// For whoever has added or removed one: those that hand it out count anew.
void RecountToy(int32_t number, const std::vector<Ref<TYSpawnerBase>>& spawners);

// For what has turned out to be somewhere else. What it holds stays, and goes back to its place.
void RemoveForGood(Component& thing);

// What has no TYShareItem travels only in the bag or the box that somebody holds. While they are away, the app that was
// built with it has another one in its place.
struct Luggage {
  static void TakeStock();                               // of the rooms as they were built
  static bool IsFromHere(const TYDraggableObject& toy);  // by its number
  // Such a thing that holds this one, as a camera its photographs: both apps have them, too. None for people.
  static Ref<TYDraggableObject> HolderOf(const TYShareItem& item);
  // For whoever has come here to stay: in place of what was built here they get that itself, which props may know.
  static void Exchange(const TYShareItem& traveller);
};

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
