#include "extensions/behaviours/sockets/held_things.h"

#include "core/optional_parts.h"
#include "core/reports/logging.h"
#include "core/toys/physics_link.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

void TYEOnHoldObject::OnStarted() {
  if (myObject) return Show(false);
  TYCDebugLogDisplayer::OwnPrinter(object.name, "TYEOnHoldObject has no myObject!");
  SetEnabled(false);
}

void TYEOnHoldObject::Show(bool isShown) { ShowThing(myObject, isShown); }

// None for a socket that is nobody's hand.
static Ref<TYSocket> FindOtherHand(TYSocket& hand) {
  auto character = hand.GetComponentAbove<TYECharacterController>();
  if (!character) return nullptr;
  auto& slots = character->socketData;
  if (slots.leftHand == hand) return slots.rightHand;
  return slots.rightHand == hand ? slots.leftHand : nullptr;
}

void TYETwoHandObject::OnOverSocketRecieve(TYDraggableObject&, TYSocket& socket) {
  auto other = FindOtherHand(socket);
  if (!other) return;
  other->DiscardAll();  // first: a hand that lets go opens itself
  other->SetCollider(false);
}

void TYETwoHandObject::OnRemovedFromSocket(TYDraggableObject&, TYSocket& socket) {
  if (auto other = FindOtherHand(socket)) other->SetCollider(true);
}

// A tap that wobbles is heard here too, and after that nothing would switch it on again.
void TYEWallPicture::OnPointerDrag(Sender, Vector2) {
  if (Draggable() && Draggable()->IsMoving()) Draggable()->Physics()->SetSimulated(false);
}

}
