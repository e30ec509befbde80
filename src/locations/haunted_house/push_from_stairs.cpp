#include "locations/haunted_house/push_from_stairs.h"

#include "core/toys/draggable.h"
#include "core/toys/placement.h"

namespace Tillory::Custom {

static constexpr float slideEachFrame = 0.1f;

void TYCHauntedHousePushFromStairs::OnStarted() {
  auto stairs = GetComponent<TYPlacementCollider>();
  if (Needs(stairs, "the surface beside it"))
    stairs->OnCollision.Add(*this, &TYCHauntedHousePushFromStairs::HandleCollision);
}

void TYCHauntedHousePushFromStairs::HandleCollision(Sender, const Contact& contact) {
  auto toy = contact.otherObject ? contact.otherObject->GetComponent<TYDraggableObject>() : nullptr;
  if (!toy) return;
  draggable = toy;
  StartRoutine(Push());
}

Routine TYCHauntedHousePushFromStairs::Push() {
  auto stairs = GetComponent<TYPlacementCollider>();
  while (draggable && draggable->WorldPositionX() < xLimit) {
    // Who is parked still counts as standing here, but waits in the drawer.
    if (draggable->CurrentPlacementParent() == stairs && draggable->transform.IsBelow(transform)) {
      draggable->SetWorldPositionX(draggable->WorldPositionX() + slideEachFrame);
      // Or it would go on belonging to the stairs, wherever it lands.
      if (draggable->WorldPositionX() >= xLimit) draggable->BeginDrop();
    }
    co_await NextFrame();
  }
}

}
