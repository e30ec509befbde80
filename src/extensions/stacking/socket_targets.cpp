/*
 * Spots answer whether an offered toy may go to them, by its identifier, its distance or the
 * number of toys already there; the limiter instead hooks a query into its own socket and answers
 * true while that senses more than one toy.
 */
#include "extensions/stacking/socket_targets.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/in_use.h"

namespace Tillory::Extensions {

bool TYEMultipleSocketPositionWithID::ValidateDraggable(TYDraggableObject& draggable, Vector2) {
  return ID == draggable.Identifier();
}

bool TYEMultipleSocketTarget::ValidateDraggable(TYDraggableObject& draggable, Vector2 pointerPosition) {
  return IsDraggableInRadius(draggable, pointerPosition) && CountToysOn(transform) < maxAcceptedItems;
}

bool TYESimpleSensitiveTargetLists::ValidateDraggable(TYDraggableObject& draggable, Vector2 pointerPosition) {
  auto identifier = draggable.Identifier();
  // With maxAcceptedItems 1 a count of 0 passes and a count of 1 refuses; an empty IDList lets no
  // toy in.
  return CountToysOn(transform) < maxAcceptedItems &&
         std::ranges::any_of(IDList, [&](auto& wanted) { return wanted == identifier; }) &&
         IsDraggableInRadius(draggable, pointerPosition);
}

void TYELimitSocketInteractionToOne::OnStarted() {
  socket = GetComponent<TYSocket>();
  if (socket) socket->draggableIgnoreInterogations.Add(*this, &TYELimitSocketInteractionToOne::CheckSocketForIgnore);
}

bool TYELimitSocketInteractionToOne::CheckSocketForIgnore(TYDraggableObject&, Vector2) {
  return socket && socket->GetSensedObjects().size() > 1;
}

}
