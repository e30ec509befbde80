/*
 * Works three bins. The first opens its lid for a toy or a tap and shuts it through a delayed
 * CloseCap, which the handlers cancel when something newer happens. The hatch swallows what it
 * receives and shows its picture while a toy is over it. The last one destroys a decoration from
 * its socket at each tap.
 */
#include "locations/bakery/trash_cans.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"

namespace Tillory::Custom {

// ---- TYCBakeryTrashOwner

void TYCBakeryTrashOwner::OnStarted() {
  trashCanSocket->OnDraggableEnterOverMe.Add(*this, &TYCBakeryTrashOwner::Socket_OnDraggableEnterOverMe);
  trashCanSocket->OnDraggableExitOverMe.Add(*this, &TYCBakeryTrashOwner::Socket_OnDraggableExitOverMe);
  trashCanSocket->OnReceivedObject.Add(*this, &TYCBakeryTrashOwner::Socket_OnReceivedObject);
  trashCanClickable->OnPointerDown.Add(*this, &TYCBakeryTrashOwner::TrashCanClickable_OnPointerDown);
  Show(isOpened);
  if (isOpened) CallLater("CloseCap", 1);  // it was left like that
}

// Changes the flag and both pictures together, so that one of them shows and the other does not.
// It makes no sound, which lets OnStarted use it quietly.
void TYCBakeryTrashOwner::Show(bool opened) {
  isOpened = opened;
  closedState->SetEnabled(!opened);
  opennedState->SetEnabled(opened);
}

void TYCBakeryTrashOwner::Socket_OnDraggableEnterOverMe() {
  // Drops a pending shutting even if the lid is open already, so it stays open over a toy that
  // comes back within the half second.
  CancelCalls();
  if (isOpened) return;
  Show(true);
  Sound(openedSound);
}

void TYCBakeryTrashOwner::Socket_OnDraggableExitOverMe() {
  if (isOpened) CallLater("CloseCap", 0.5f);
}

void TYCBakeryTrashOwner::Socket_OnReceivedObject() {
  // Leaving and landing can both ask for the shutting; cancelling first leaves one CloseCap and
  // one sound.
  CancelCalls();
  if (isOpened) CallLater("CloseCap", 0.5f);
}

void TYCBakeryTrashOwner::TrashCanClickable_OnPointerDown() {
  Show(!isOpened);
  if (!isOpened) return;
  CancelCalls();  // of an earlier tap, or it would shut at once
  CallLater("CloseCap", 1);
  Sound(openedSound);
}

void TYCBakeryTrashOwner::CloseCap() {
  Show(false);
  Sound(closedSound);
}

// ---- TYCBakerySellingTrash

void TYCBakerySellingTrash::OnStarted() {
  SwallowAllOf(sock);
  sock->OnDraggableEnterOverMe.Add(*this, &TYCBakerySellingTrash::Open);
  sock->OnDraggableExitOverMe.Add(*this, &TYCBakerySellingTrash::Shut);
  // Shuts it for a toy that is dropped in as well as for one that is carried off.
  sock->OnReceivedObject.Add(*this, &TYCBakerySellingTrash::Shut);
  Shut();
}

}

namespace Tillory::Custom::Bakery {

void TYCBakeryTrash::OnStarted() { FillFromCildren(ps); }

void TYCBakeryTrash::OnPointerDown(Sender, Vector2) {
  auto decoration = decorSocket->FirstToy();
  // The decoration must be out of the socket before it is destroyed; if there is none or the
  // socket does not let go, the tap does nothing.
  if (!decoration || !decorSocket->Remove(decoration)) return;
  decoration->DestroyMe();
  if (ps) ps->Play();
}

}
