/*
 * Small reactions to rooms, presses and contacts: leading the camera into another room, showing
 * things by room, setting the menus, and throwing toys off a roof.
 */
#include "locations/park/rooms.h"

#include "core/optional_parts.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/contact.h"

namespace Tillory::Custom {

// Names the room that the component stands in as the one to leave; outside of any room nothing
// happens.
static void LeadOn(const Component& from, const TYGeneralGameManager::RoomInformations& to, float startLocation,
                   float delay) {
  if (auto room = from.GetComponentAbove<TYRoom>())
    TYCameraManager::Instance()->TakeAlong(room->RoomTag, to, startLocation, delay);
}

void TYCFrosk1RoomChanger::ChangeRoomToGotoRoom() { LeadOn(*this, goToRoom, startLocation, delay); }

void TYCFrosk1DisableByRoom::OnStarted() {
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCFrosk1DisableByRoom::HandleRoomChanged);
}

// Runs at every change of room and sets each target either way, comparing names only.
void TYCFrosk1DisableByRoom::HandleRoomChanged(TYGeneralGameManager::RoomInformations& entered) {
  for (auto& target : targets) {
    ShowThing(target, entered.RoomName == room.RoomName);
  }
}

void TYCFrosk1OnActivateRoomChange::OnEnabled() { LeadOn(*this, onActivateRoom, startLocation, delay); }

void TYCFrosk1InteractiveMenuSetter::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  SetMenu(value);
}

void TYCFrosk1InvalidCollider::Push(Sender, const Contact& contact) {
  auto toy = contact.otherObject ? contact.otherObject->GetComponent<TYDraggableObject>() : nullptr;
  if (toy && toy->Physics()) StartRoutine(ThrowOff(toy));
}

Routine TYCFrosk1InvalidCollider::ThrowOff(Ref<TYDraggableObject> toy) {
  // Asked again after each wait, since meanwhile the toy may have been picked up, put into a
  // socket or destroyed.
  auto isFree = [&] { return toy && !toy->IsMoving() && !toy->HaveASocketParent(); };
  co_await EndOfFrame();  // it hears of the same contact, and lands
  if (!isFree()) co_return;
  toy->BeginDrop();  // what has landed isn't moved by any force
  toy->Physics()->AddForce(forceValue, forceMode);
  co_await Seconds(0.1f);  // until they are apart it lands again and again
  // If it has landed again, it is dropped once more, this time without a push.
  if (isFree() && !toy->IsFalling()) toy->BeginDrop();
}

}
