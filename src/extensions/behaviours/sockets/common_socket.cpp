/*
 * Keeps one list, shared by all instances, of the sockets that have this behaviour, so that a toy
 * received in one can empty the others.
 */
#include "extensions/behaviours/sockets/common_socket.h"

#include "core/pool/identifier.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/person.h"

namespace Tillory::Custom {

void TYCHomeCommonSocket::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!socket) return;
  std::erase(sockets, nullptr);  // of rooms that a load has replaced
  sockets.push_back(socket);
  socket->OnReceivedObject.Add(*this, &TYCHomeCommonSocket::Socket_OnReceivedObject);
}

void TYCHomeCommonSocket::Socket_OnReceivedObject(TYSocket& socket, TYDraggableObject&) {
  // A receive without sound, such as one that puts a toy back in its place after a load, empties
  // nobody.
  if (!socket.IsPlayingSoundThisReceive() || !Identifier() || !discardAll) return;
  // Walks a copy, so the list may change while the others are being emptied.
  for (auto& other : std::vector(sockets)) {
    if (other && other->IdentifierID() != IdentifierID()) other->DiscardAll();
  }
}

bool HoldsSomebody(const TYSocket& socket) {
  return std::ranges::any_of(socket.Toys(), [](auto& toy) {
    return toy->template GetComponent<IPerson>() || toy->template GetComponent<IPet>();
  });
}

}
