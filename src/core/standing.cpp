/*
 * Sorts an object once, when it is created: a TYPlacementCollider on its direct parent does it, or
 * else its own SortingGroup, added if missing, by its height.
 */
#include "core/standing.h"

#include "core/placement.h"
#include "core/utilities.h"
#include "engine/drawing/sorting_group.h"

namespace Tillory::Core {

void StandsInRoom::OnCreated() {
  auto parent = transform.Parent();
  if (auto placement = parent ? parent->GetComponent<TYPlacementCollider>() : nullptr) {
    placement->UpdateOrdering();
  } else {
    auto group = GetComponent<SortingGroup>();
    if (!group) group = object.AddComponent<SortingGroup>();
    TYUtilities::QuickSort(group, TYUtilities::GetOrderByY(transform.Position().y));
  }
}

}
