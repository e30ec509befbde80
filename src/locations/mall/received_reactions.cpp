/*
 * Gives the toys of a socket one fixed rotation, both as they arrive and for those already inside
 * at the start or after a load.
 */
#include "locations/mall/received_reactions.h"

#include "core/listen_once.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "save/sharing.h"

namespace Tillory::Custom {

void TYCMallReceivedRotation::OnStarted() {
  ListenOnce(TYSharing::Instance().onAfterLoad, *this, &TYCMallReceivedRotation::HandleChildren);
  HandleChildren();
}

void TYCMallReceivedRotation::HandleChildren() {
  if (!Socket()) return;
  for (auto& toy : Socket()->Toys()) OnReceivedObject(*Socket(), *toy);
}

void TYCMallReceivedRotation::OnReceivedObject(TYSocket&, TYDraggableObject& toy) {
  if (object.IsActive()) StartRoutine(Turn(toy));
}

Routine TYCMallReceivedRotation::Turn(Ref<TYDraggableObject> toy) {
  co_await EndOfFrame();
  // The toy may have been destroyed or moved elsewhere during the wait, and must then keep its own
  // rotation.
  if (toy && toy->HoldingSocket() == Socket()) toy->SetLocalRotation(rotation);
}

}
