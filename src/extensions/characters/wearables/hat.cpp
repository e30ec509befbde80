/*
 * Changes a hat's look, colliders and place among the things on a head as it is held, landed and
 * taken off. ChangeState joins a look with a refit, so the colliders match the picture shown.
 * Hovering sorts the head as if the hat were on it, while leaving, landing and removal go back to
 * what is worn.
 */
#include "extensions/characters/wearables/hat.h"

#include "core/sockets/socket.h"

namespace Tillory::Extensions {

void TYEHat::OnCreated() {
  TYEClothItem::OnCreated();
  type = ClothType::HAT;
}

void TYEHat::ShowHideHeadStuff(TYSocket& socket, bool isPreview) {
  Wearer(socket).SortHead(isPreview ? this : nullptr, nullptr, nullptr);
}

void TYEHat::ChangeState(BaseClothState state) {
  ShowLook(hatStates, state);
  Refit();
}

// It keeps the size in which it will land.
void TYEHat::OnPointerDown(Sender, Vector2) {
  // The refit happens in the folded look. Then ShowLook alone changes the picture and leaves the
  // colliders as they are.
  ChangeState(BaseClothState::FOLDED);
  ShowLook(hatStates, BaseClothState::NORMAL);
}

void TYEHat::OnPointerUp(Sender sender, Vector2 position) {
  IsWorn() ? RefitOnNamedSlot() : ChangeState(BaseClothState::FOLDED);
  TYEClothItem::OnPointerUp(sender, position);
}

void TYEHat::OnOverSocketEnter(TYDraggableObject& toy, TYSocket& socket) {
  if (!CheckSocket(socket)) return;
  ShowHideHeadStuff(socket, true);
  TYEClothItem::OnOverSocketEnter(toy, socket);
}

void TYEHat::OnOverSocketExit(TYDraggableObject& toy, TYSocket& socket) {
  if (!CheckSocket(socket)) return;
  ShowHideHeadStuff(socket, false);
  TYEClothItem::OnOverSocketExit(toy, socket);
}

void TYEHat::OnOverSocketRecieve(TYDraggableObject& toy, TYSocket& socket) {
  TYEClothItem::OnOverSocketRecieve(toy, socket);
  // Any other socket gets a folded hat, and no head is sorted for it.
  if (!CheckSocket(socket)) return ChangeState(BaseClothState::FOLDED);
  ChangeState(BaseClothState::NORMAL);
  ShowHideHeadStuff(socket, false);
  MakeTouchable();
}

void TYEHat::OnRemovedFromSocket(TYDraggableObject& toy, TYSocket& socket) {
  TYEClothItem::OnRemovedFromSocket(toy, socket);
  if (!CheckSocket(socket)) return;
  SwitchToyColliders(toy, true);
  ChangeState(BaseClothState::FOLDED);
  ShowHideHeadStuff(socket, false);
}

}
