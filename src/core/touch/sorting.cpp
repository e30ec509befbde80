/*
 * Maps the touch layers to engine IDs, and finds or adds the sorting group that holds an object's
 * order and layer.
 */
#include "core/touch/sorting.h"

namespace Tillory::Core {

int SortingLayerOf(SpriteLayer layer) {
  // In the order of SpriteLayer, whose value is the index: S_DRAGGABLE is 1 and takes the second
  // name.
  static constexpr std::string_view names[] = {"S_INTERACTIVE", "S_DRAGGABLE", "Default"};
  return SortingLayers::Find(names[static_cast<int>(layer)]);
}

SortingGroup& IRequireOrderAndLayerUpdate::SortingGroup() {
  if (!sortingGroup) sortingGroup = GetComponent<Tillory::SortingGroup>();
  if (!sortingGroup) sortingGroup = object.AddComponent<Tillory::SortingGroup>();
  return *sortingGroup;
}

void IRequireOrderAndLayerUpdate::UpdateSorting(int order, SpriteLayer layer) {
  UpdateSorting(order, SortingLayerOf(layer));
}

void IRequireOrderAndLayerUpdate::UpdateSorting(int order, int layerId) {
  SetSortingOrder(order);
  SetSortingLayerID(layerId);
}

}
