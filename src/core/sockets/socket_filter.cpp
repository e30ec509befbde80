/*
 * Adds to the socket on the same object a test that ignores toys whose identifier is missing from
 * IDList; with an empty list, every toy is ignored.
 */
#include "core/sockets/socket_filter.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"

namespace Tillory::Core {

void TYObjectsSocket::OnCreated() {
  if (auto socket = GetComponent<TYSocket>()) {
    socket->draggableIgnoreInterogations.Add(*this, &TYObjectsSocket::ShouldIgnore);
  }
}

bool TYObjectsSocket::ShouldIgnore(TYDraggableObject& draggable, Vector2) {
  auto identifier = TYUtilities::GetIdentifier(draggable);
  return std::ranges::none_of(IDList, [&](auto& holder) { return holder == identifier; });
}

}
