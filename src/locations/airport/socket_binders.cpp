/*
 * Brings one bound toy back into its socket, seen and heard after a release, silently before a
 * save.
 */
#include "locations/airport/socket_binders.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom::Airport {

void TYCAirportBindToSocket::OnStarted() {
  bindedItem->OnPointerUp.Add(*this, &TYCAirportBindToSocket::HandleBindedItemRecovery);
}

void TYCAirportBindToSocket::BringHome(bool isSeen) {
  auto home = GetComponent<TYSocket>();
  if (!home || !bindedItem) return;
  auto holder = bindedItem->HoldingSocket();
  if (holder == home) return;
  // It leaves its other socket first, so two never hold it.
  if (holder) holder->Remove(bindedItem);
  home->Receive(bindedItem, {.playSound = isSeen, .disableAnimation = !isSeen});
}

}
