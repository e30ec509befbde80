/*
 * Switches a toy between three looks according to the socket it is over or in, and ties up the
 * reader's hands while it is open. Entering a socket just previews the look. Being received also
 * raises the slot's drawing order and locks the hands, and removal undoes both. Show is the one
 * place where looks change, so the colliders are refitted there too.
 */
#include "extensions/characters/props/newspaper.h"

#include "core/optional_parts.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/wearables/wearing.h"

namespace Tillory::Extensions {

void TYENewspaper::OnOverSocketEnter(TYDraggableObject&, TYSocket& socket) {
  if (IsForReading(socket)) PlaySound(inAccessoriesSock.enterClip);
  Show(IsHand(socket) ? inHand : IsForReading(socket) ? inAccessories : lying);
}

void TYENewspaper::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  if (IsHand(socket)) return Show(inHand);
  if (!IsForReading(socket)) return;
  Show(inAccessories);
  BringToFront(socket, true);
  ToggleHands(socket, false);
}

void TYENewspaper::OnRemovedFromSocket(TYDraggableObject&, TYSocket& socket) {
  // Sockets of other kinds were never changed on receipt, so there is nothing to undo for them.
  if (!IsHand(socket) && !IsForReading(socket)) return;
  Show(lying);
  BringToFront(socket, false);
  ToggleHands(socket, true);
}

void TYENewspaper::OnPointerUp(Sender, Vector2) {
  // Let go inside a socket, it keeps the look which that socket gave it.
  if (!GetComponentAbove<TYSocket>()) Show(lying);
}

void TYENewspaper::ToggleHands(TYSocket& socket, bool enable) {
  auto reader = socket.GetComponentAbove<TYECharacterController>();
  // Without an enabled character above the socket, no hands are touched.
  if (!reader || !reader->IsEnabled()) return;
  for (auto& hand : reader->socketData.Hands()) {
    LockHand(hand, *this, !enable);
    hand->SetCollider(enable);
  }
}

bool TYENewspaper::IsHand(const TYSocket& socket) const {
  return socket.HasTag(inHandRightSock.socketTag) || socket.HasTag(inHandLeftSock.socketTag);
}

bool TYENewspaper::IsForReading(const TYSocket& socket) const { return socket.HasTag(inAccessoriesSock.socketTag); }

// The slot lies behind the body, for rucksacks.
void TYENewspaper::BringToFront(TYSocket& slot, bool isInFront) {
  constexpr int beforeClothes = 75;
  // Raising a slot twice would store 75 as its own order and lose the real one. A slot at 20 is
  // stored as 20 and raised to 75; lowering puts 20 back, and a second lowering does nothing.
  if ((slot.SortingOrder() == beforeClothes) == isInFront) return;
  if (isInFront) slotOrder = slot.SortingOrder();
  slot.SetSortingOrder(isInFront ? beforeClothes : slotOrder);
}

void TYENewspaper::Show(const Ref<SceneObject>& look) {
  // A missing look leaves the current one showing, rather than switching off all three.
  if (!Needs(look, "one of its looks")) return;
  for (auto& each : {lying, inHand, inAccessories}) {
    ShowThing(each, each == look);
  }
  if (Draggable()) RefitToyColliders(*Draggable());
}

}
