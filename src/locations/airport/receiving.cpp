#include "locations/airport/receiving.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/stacking/trash.h"

namespace Tillory::Custom::Airport {

void Swallowing::SwallowLater(TYDraggableObject& toy) {
  if (delay > -1) StartRoutine(DestroyDraggable(toy));
}

Routine Swallowing::DestroyDraggable(Ref<TYDraggableObject> toy) {
  co_await Seconds(delay);
  if (toy && toy->HoldingSocket() == Socket()) Extensions::DestroyWithContents(toy);
}

void TYCAirportReceiveDelete::OnBeforeReceivedObject(TYSocket&, TYDraggableObject& toy) {
  if (beforeReceive) SwallowLater(toy);
}

void TYCAirportReceiveDelete::OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  if (!beforeReceive) SwallowLater(toy);
}

}
