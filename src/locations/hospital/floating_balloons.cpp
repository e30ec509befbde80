/*
 * Moves balloons from where they are onto another ground, or destroys them, and picks them by
 * number. The lift hears arrivals in its sockets, and button presses for what lies loose; both end
 * in SendOut, which looks up the ground of the room on camera and lets the balloon fly from there.
 * The second class does the same for one fixed ground when it is called, and the third acts on
 * what touches its trigger.
 */
#include "locations/hospital/floating_balloons.h"

#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "core/toys/placement.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sockets/data_holder.h"

namespace Tillory::Custom {

static bool IsOfKind(const TYDraggableObject& toy, int32_t kind) {
  auto data = toy.GetComponent<Extensions::TYEDataHolder>();
  return data && data->ints == kind;
}

// Who rides along keeps what they hold.
static bool IsHeldBySomebody(const TYDraggableObject& balloon) {
  auto socket = balloon.HoldingSocket();
  return socket && socket->DraggableParent();
}

// From there it goes on rising. Whoever has kept it still knows by the handover that it has gone.
static void LetFlyFrom(TYPlacementCollider& ground, TYDraggableObject& balloon) {
  balloon.CountHandover();
  balloon.BeginDrop();
  TYUtilities::SetParent(balloon, ground);
  balloon.SetCurrentPlacementParent(ground);
}

// ---- Out of the lift

void TYCRemoveElevatorBallon::OnStarted() {
  colliders = GetComponentsBelow<TYPlacementCollider>(true);
  for (auto& socket : GetComponentsBelow<TYSocket>(true)) {
    // Sockets that are part of a toy aren't listened to, so what a rider is given during the ride
    // stays with them.
    if (!socket->DraggableParent()) socket->OnReceivedObject.Add(*this, &TYCRemoveElevatorBallon::HandleRecieve);
  }
  if (!hasButtons) return;
  for (auto& each : elevatorButtons) {
    auto button = each.GetTarget<TYClickableObject>();
    if (Needs(button, "a button")) button->OnPointerDown.Add(*this, &TYCRemoveElevatorBallon::HandleClick);
  }
}

void TYCRemoveElevatorBallon::HandleClick() {
  for (auto& collider : colliders) {
    // The list dates from the start, and a ground may have been destroyed since.
    if (!collider) continue;
    for (auto& toy : collider->GetComponentsBelow<TYDraggableObject>(true)) {
      // Toys of any kind may be handed over here, as SendOut itself leaves the wrong ones where
      // they are.
      if (toy && !IsHeldBySomebody(*toy)) SendOut(*toy);
    }
  }
}

void TYCRemoveElevatorBallon::HandleRecieve(Sender, TYDraggableObject& balloon) { SendOut(balloon); }

Ref<TYPlacementCollider> TYCRemoveElevatorBallon::FindGround() const {
  auto* room = TYCameraManager::Instance()->CurrentRoom();
  if (!room) return nullptr;
  for (size_t i = 0; i < roomnames.size(); ++i) {
    // The first entry that contains the name wins. "Hall" has to stand before "Hall2" in the list,
    // or the room "Hall" gets the ground of the other.
    if (roomnames[i].find(room->RoomName) != std::string::npos)
      return roomcolliders[i].GetTarget<TYPlacementCollider>();
  }
  return nullptr;
}

void TYCRemoveElevatorBallon::SendOut(TYDraggableObject& balloon) {
  if (!TYCameraManager::Instance()) return TYCDebugLogDisplayer::OwnPrinter("no camera");
  // FindGround uses one index for both lists, so they must be equally long.
  if (roomnames.empty() || roomnames.size() != roomcolliders.size())
    return TYCDebugLogDisplayer::OwnPrinter("empty list");
  // Null stands for a toy of another kind as well as for a room without an entry; in both cases
  // the balloon stays.
  auto ground = IsOfKind(balloon, ballonID) ? FindGround() : nullptr;
  if (!ground) return;
  TYCDebugLogDisplayer::OwnPrinter("found ", object.name, " remove to", ground->object.name);
  // It leaves its socket before it gets a new parent, or the socket would go on counting a balloon
  // that has flown.
  if (auto socket = balloon.HoldingSocket()) socket->Remove(balloon);
  LetFlyFrom(*ground, balloon);
}

// ---- Onto one ground

void TYCElevatorBalloon::RemoveBalloon() {
  auto ground = someCollider.GetTarget<TYPlacementCollider>();
  if (!Needs(ground, "someCollider")) return;
  for (auto& balloon : GetComponentsBelow<TYDraggableObject>(true)) {
    if (!balloon || !IsOfKind(*balloon, id)) continue;
    if (auto socket = balloon->HoldingSocket()) {
      // Only sockets directly below this object give up their balloon. One that sits deeper, such
      // as on a character, keeps it.
      if (socket->transform.ParentPointer() != &transform) continue;
      socket->Remove(balloon);
    }
    // Ends a fall that is under way before LetFlyFrom begins the next one.
    balloon->StopFalling();
    balloon->SetActive(true);
    balloon->SetCurrentSocketParent(nullptr);
    LetFlyFrom(*ground, *balloon);
    balloon->UpdateSorting(1000, SpriteLayer::S_INTERACTIVE);
  }
}

// ---- Out of sight

void TYCBalloonDestroy::OnTriggerBegan(Collider& other) {
  auto toy = other.GetComponent<TYDraggableObject>();
  // Null is passed on from step to step, so a collider that is no toy, or a toy without a number,
  // is left alone.
  auto data = toy ? toy->GetComponent<Extensions::TYEDataHolder>() : nullptr;
  if (data && std::ranges::count(ids, data->ints)) toy->DestroyMe();
}

}
