/*
 * Sends a spawned toy away after its delay, waits another full delay if it is moving just then,
 * and can call this off when a socket takes it.
 */
#include "locations/bakery/spawned_things.h"

#include "core/toys/draggable.h"

namespace Tillory::Custom::Bakery {

void TYCDestroySpawnedItem::OnOverSocketRecieve(TYDraggableObject&, TYSocket&) {
  if (dontDestroyIfInSocket) CancelCalls("DestroyItem");
}

void TYCDestroySpawnedItem::DestroyItem() {
  if (!Draggable()) return;
  Draggable()->IsMoving() ? CallLater("DestroyItem", destroyDelay) : Draggable()->DestroyMe();
}

}
