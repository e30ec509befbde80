/*
 * Holds two listeners on a socket. One moves the first arrivals to spots listed by name; the other
 * hangs a mask among the pictures of the newest toy and takes it home again when a toy leaves.
 */
#include "locations/mall/socket_listeners.h"

#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "core/utilities.h"

namespace Tillory::Custom {

// ---- TYCMallFirstReceive

void TYCMallFirstReceive::OnStarted() { socket->OnReceivedObject.Add(*this, &TYCMallFirstReceive::HandleReceived); }

Routine TYCMallFirstReceive::Setup(Ref<TYDraggableObject> toy) {
  co_await EndOfFrame();
  if (receivesToDestroy == 0) co_return;
  --receivesToDestroy;
  // A toy that is gone or held elsewhere by now has still used up one of the two turns.
  if (!toy || toy->HoldingSocket() != socket) co_return;
  auto listed = std::ranges::find(items, toy->object.name, &FirstReceiveItem::name);
  toy->SetLocalPosition(listed != items.end() ? listed->localPosition : Vector2());
}

// ---- TYCMallMaskOrder

void TYCMallMaskOrder::OnStarted() {
  HearComingAndGoing(*socket, *this, &TYCMallMaskOrder::HandleReceived, &TYCMallMaskOrder::PutMaskBack);
}

void TYCMallMaskOrder::HandleReceived(TYSocket&, TYDraggableObject& toy) {
  // The mask must leave the toy before its pictures are searched, or its own order could count as
  // the lowest.
  PutMaskBack();
  auto pictures = toy.Sprites();
  if (!pictures || !mask) return;
  int lowest = 32000;
  for (auto& picture : pictures->GetComponentsBelow<SpriteRenderer>())
    lowest = std::min<int>(lowest, picture->sortingOrder);
  TYUtilities::SetParent(*mask, pictures);
  // Pictures at 5, 7 and 9 give 6: in front of the hindmost, behind the others.
  mask->sortingOrder = lowest + 1;
}

// A toy has been turned and scaled by the time it is heard to leave, and the mask with it.
void TYCMallMaskOrder::PutMaskBack() {
  if (!mask || !maskDefaultParent) return;
  mask->transform.SetParent(maskDefaultParent);
  mask->transform.SetLocalPosition({});
  mask->transform.SetLocalEulerAngles({});
  mask->transform.SetLocalScale({1, 1, 1});
}

}
