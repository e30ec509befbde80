/*
 * Chooses the look of a neck piece as it moves between hand, floor and neck. Show sets each look,
 * and the socket events call it around the base class's own handling. A fitting socket brings the
 * normal look, a press or leaving a socket the dragState look, and removal the folded one.
 */
#include "extensions/characters/wearables/neck.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"

namespace Tillory::Extensions {

void TYENeck::OnCreated() {
  TYEClothItem::OnCreated();
  type = ClothType::NECK;
}

void TYENeck::OnStarted() {
  if (WearPreview::IsCopy(draggableObject->object)) return SetBase();
  // In a socket it folds unless it is worn there; outside one it folds unless its name contains
  // "(Clone)".
  if (draggableObject->HoldingSocket() ? !IsWorn() : object.name.find("(Clone)") == std::string::npos) SetFolded();
}

void TYENeck::Show(BaseClothState state) {
  ShowLook(hatStates, singleState ? BaseClothState::NORMAL : state);
  // The test uses the state asked for, so a singleState piece told to fold refits its collider
  // too.
  if (draggableObject && state != BaseClothState::NORMAL) draggableObject->Physics()->UpdateDragCollider();
}

void TYENeck::OnPointerDown(Sender, Vector2) { Show(dragState); }

void TYENeck::OnPointerUp(Sender, Vector2) {
  if (IsWorn()) return RefitOnNamedSlot();
  SetFolded();
  Refit();
}

void TYENeck::OnOverSocketEnter(TYDraggableObject& toy, TYSocket& socket) {
  if (CheckSocket(socket)) SetBase();
  TYEClothItem::OnOverSocketEnter(toy, socket);
}

void TYENeck::OnOverSocketExit(TYDraggableObject& toy, TYSocket& socket) {
  Show(dragState);
  TYEClothItem::OnOverSocketExit(toy, socket);
}

void TYENeck::OnOverSocketRecieve(TYDraggableObject& toy, TYSocket& socket) {
  TYEClothItem::OnOverSocketRecieve(toy, socket);
  if (CheckSocket(socket)) {
    SetBase();
    MakeTouchable();
  }
  toy.Physics()->UpdateDragCollider();
}

void TYENeck::OnRemovedFromSocket(TYDraggableObject& toy, TYSocket& socket) {
  TYEClothItem::OnRemovedFromSocket(toy, socket);
  SetFolded();
  SwitchToyColliders(toy, true);
  Refit();
}

}
