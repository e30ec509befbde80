#include "core/touch/sorting.h"

namespace Tillory::Core {

SortingGroup& IRequireOrderAndLayerUpdate::SortingGroup() {
  if (!sortingGroup) sortingGroup = GetComponent<Tillory::SortingGroup>();
  if (!sortingGroup) sortingGroup = object.AddComponent<Tillory::SortingGroup>();
  return *sortingGroup;
}

void IRequireOrderAndLayerUpdate::UpdateSorting(int order, SpriteLayer layer) {
  static constexpr std::string_view names[] = {"S_INTERACTIVE", "S_DRAGGABLE", "Default"};
  UpdateSorting(order, SortingLayers::Find(names[static_cast<int>(layer)]));
}

void IRequireOrderAndLayerUpdate::UpdateSorting(int order, int layerId) {
  SetSortingOrder(order);
  SetSortingLayerID(layerId);
}

}
