/*
 * Takes a heap from a spawner and settles it on the ground near a pet. LeaveHeap sets the world
 * position before it calls PutOnGround, which corrects that height to fit the ground.
 */
#include "extensions/pets/heaps.h"

#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/placement.h"
#include "engine/physics/collider.h"

namespace Tillory::Extensions {

void PutOnGround(TYDraggableObject& toy, const Ref<Transform>& ground) {
  toy.transform.SetParent(ground);
  auto placement = ground ? ground->GetComponent<TYPlacementCollider>() : nullptr;
  if (!placement || !placement->Collider()) return;
  Bounds area = placement->Collider()->Bounds();
  // Only the height is corrected: on an area from 1 to 3, a toy at 3.4 comes down to 3 and one at
  // 2 stays.
  toy.SetWorldPositionY(Clamp(toy.WorldPositionY(), area.Min().y, area.Max().y));
  placement->UpdateOrdering();
}

Ref<TYDraggableObject> LeaveHeap(TYClickSpawner& heaps, TYDraggableObject& pet, const Ref<Transform>& ground,
                                 Vector2 offset) {
  heaps.GenerateNewItem();
  auto heap = heaps.SpawnedDraggable();  // the last one again when there is no other
  if (!heap) return nullptr;
  heap->Physics()->DraggableCollider()->SetEnabled(false);
  heap->SetWorldPosition(pet.WorldPosition() + offset);
  PutOnGround(*heap, ground);
  return heap;
}

}
