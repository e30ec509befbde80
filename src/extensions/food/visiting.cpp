/*
 * Turns repeated holds over a socket into one BeginVisit and one EndVisit; VisitedSocket is
 * already empty during the latter.
 */
#include "extensions/food/visiting.h"

#include "core/sockets/socket.h"

namespace Tillory::Extensions {

void TYESocketVisitor::OnOverSocketHold(TYDraggableObject&, TYSocket& socket) {
  if (isVisiting || !HasBusinessAt(socket)) return;
  isVisiting = true;
  visited = socket;
  BeginVisit(socket);
}

void TYESocketVisitor::Leave() {
  visited = nullptr;
  if (std::exchange(isVisiting, false)) EndVisit();
}

}
