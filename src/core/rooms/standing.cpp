/*
 * Sets the drawing order of its object once, when it is created.
 */
#include "core/rooms/standing.h"

#include "core/toys/draggable.h"
#include "core/toys/placement.h"
#include "core/utilities.h"
#include "engine/drawing/sorting_group.h"

namespace Tillory::Core {

void StandsInRoom::OnCreated() {
  auto parent = transform.Parent();
  auto placement = parent ? parent->GetComponent<TYPlacementCollider>() : nullptr;
  // A toy on a placement needs no sorting group from here, since the placement orders it.
  if (placement && GetComponent<TYDraggableObject>()) return placement->UpdateOrdering();
  auto group = GetComponent<SortingGroup>();
  if (!group) group = object.AddComponent<SortingGroup>();
  // Fixed things on a placement get 0, all others an order from their height in the room.
  TYUtilities::QuickSort(group, placement ? 0 : TYUtilities::GetOrderByY(transform.Position().y));
}

}
