/*
 * Makes a socket ignore each toy whose identifier is not in a list, by answering the socket's
 * ignore question.
 */
#include "core/socket_filter.h"

#include "core/draggable.h"
#include "core/socket.h"
#include "core/utilities.h"

namespace Tillory::Core {

void TYObjectsSocket::OnCreated() {
  if (auto socket = GetComponent<TYSocket>()) {
    socket->draggableIgnoreInterogations.Add(*this, &TYObjectsSocket::ShouldIgnore);
  }
}

bool TYObjectsSocket::ShouldIgnore(TYDraggableObject& draggable, Vector2) {
  auto identifier = TYUtilities::GetIdentifier(draggable);
  // With an empty list every toy is ignored.
  return std::ranges::none_of(IDList, [&](auto& holder) { return holder == identifier; });
}

}
