/*
 * Raises whoever wears the skates by the height of the wheels and rolls them on when they are put
 * down. Receiving the skates listens to the wearer's drag and landing events and lifts them;
 * removal reverses both. The wearer field is set for just that span, so it also tells whether the
 * listeners are in place.
 */
#include "extensions/characters/wearables/rollerblades.h"

#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "engine/physics/contact.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

void TYERollerblades::OnOverSocketRecieve(TYDraggableObject& toy, TYSocket& socket) {
  if (!IsShoeSlot(socket)) return;
  TYEShoes::OnOverSocketRecieve(toy, socket);
  // A second receive while worn stops here, or else the lift and the listeners would be added
  // twice. A mannequin has no character and gets neither.
  if (wearer || !character || !character->DraggableObject()) return;
  wearer = character->DraggableObject();
  ToggleEvents(true);
  auto foot = wearer->Physics()->SupportCollider();
  originalFootOffset = foot ? foot->Offset().y : 0;
  if (socket.IsPlayingSoundThisReceive()) {
    // With wheels of 0.15 and a foot offset of -1, the wearer rises by 0.15 and the collider drops
    // to -1.15, so it still reaches the floor.
    Lift(supportColliderOffset, originalFootOffset - supportColliderOffset);
  } else {
    originalFootOffset += supportColliderOffset;  // they were saved on their wheels
  }
}

void TYERollerblades::OnRemovedFromSocket(TYDraggableObject&, TYSocket& socket) {
  if (!IsShoeSlot(socket) || !wearer) return;
  // Lift and ToggleEvents both use wearer, so it is cleared only after them.
  Lift(-supportColliderOffset, originalFootOffset);
  ToggleEvents(false);
  wearer = nullptr;
  StopRolling();
}

// Who is on a seat stays on it.
void TYERollerblades::Lift(float height, float footOffset) {
  if (!wearer->HoldingSocket()) wearer->transform.SetPosition(wearer->WorldPosition() + Vector2{0, height});
  if (auto foot = wearer->Physics()->SupportCollider()) foot->SetOffset({foot->Offset().x, footOffset});
}

void TYERollerblades::ToggleEvents(bool add) {
  auto toggle = [&](auto& event, auto listener) { add ? event.Add(*this, listener) : event.Remove(*this, listener); };
  toggle(wearer->OnPointerDown, &TYERollerblades::StopRolling);
  toggle(wearer->OnPointerDrag, &TYERollerblades::WearerDragged);
  toggle(wearer->OnGroundDroped, &TYERollerblades::WearerDropped);
  toggle(wearer->OnGroundPlaced, &TYERollerblades::WearerPlaced);
}

void TYERollerblades::WearerDragged() {
  if (rolling.Turn()) StopRolling();
}

void TYERollerblades::WearerDropped(Sender sender, const Contact& contact) {
  if (contact.other) WearerPlaced(sender, *contact.other);
}

void TYERollerblades::WearerPlaced(Sender, Collider& floor) {
  rolling.Start(floor,
                {wearer, wearer, rollDistance, speed, stoppingOffset, cameraLimitOffset, /*stopsAtRightLimit=*/true});
}

}
