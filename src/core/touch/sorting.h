#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sorting_group.h"

namespace Tillory::Core {

// The layers that touchable objects are drawn in.
enum class SpriteLayer { S_INTERACTIVE, S_DRAGGABLE, Default };
int SortingLayerOf(SpriteLayer layer);  // its ID

// What has this order gets a touch whatever lies in front of it.
inline constexpr int touchedFirstOrder = 12345;
// Of what the first finger holds; each further finger adds one.
inline constexpr int heldOrder = 32001;

// The base of all that can be touched: it is drawn, and found by a finger, as one thing with all that lies below it.
class [[not_recorded]] IRequireOrderAndLayerUpdate : public TYBehaviour {
 public:
  // Its own, added when there is none.
  Tillory::SortingGroup& SortingGroup();
  int SortingOrder() { return SortingGroup().sortingOrder; }
  void SetSortingOrder(int order) { SortingGroup().sortingOrder = order; }
  int SortingLayerID() { return SortingGroup().SortingLayerID(); }
  void SetSortingLayerID(int id) { SortingGroup().SetSortingLayerID(id); }
  void UpdateSorting(int order, SpriteLayer layer);
  void UpdateSorting(int order, int layerId);

 private:
  Ref<Tillory::SortingGroup> sortingGroup;
};

}
