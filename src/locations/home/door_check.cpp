#include "locations/home/door_check.h"

#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "extensions/household/door.h"
#include "extensions/stacking/stackable.h"

namespace Tillory::Custom {

static void SetStackable(TYDraggableObject& toy, bool piles) {
  if (auto stackable = toy.GetComponent<Extensions::TYEStackable>()) stackable->SetEnabled(piles);
}

void TYCHomeDoorCheck::OnStarted() {
  HearComingAndGoing(*socket, *this, &TYCHomeDoorCheck::ReceivedObject, &TYCHomeDoorCheck::RemovedObject);
  if (auto door = GetComponent<Extensions::TYEDoor>()) door->onClosing.Add(*this, &TYCHomeDoorCheck::SpringOpen);
}

void TYCHomeDoorCheck::ReceivedObject(TYSocket&, TYDraggableObject& toy) {
  if (IsLarger(toy)) SetDoor(false);
  SetStackable(toy, false);
  StartRoutine(SpringOpen());
}

// A second finger may shut the door just as something large comes, which nobody could get at ever again.
Routine TYCHomeDoorCheck::SpringOpen() {
  for (auto door = GetComponent<Extensions::TYEDoor>(); door && !door->open && HoldsLarge();) {
    co_await NextFrame();
    if (door && !door->open) door->NextState();  // does nothing while it swings
  }
}

void TYCHomeDoorCheck::RemovedObject(TYSocket&, TYDraggableObject& toy) {
  SetStackable(toy, true);
  if (!HoldsLarge()) SetDoor(true);
}

bool TYCHomeDoorCheck::HoldsLarge() const {
  return socket && std::ranges::any_of(socket->Toys(), [&](auto& toy) { return IsLarger(*toy); });
}

bool TYCHomeDoorCheck::IsLarger(const TYDraggableObject& toy) const {
  Rectangle size = TYUtilities::CalculateBoundsFromRenderers(toy);
  return size.width > limit.x || size.height > limit.y;
}

void TYCHomeDoorCheck::SetDoor(bool canBeTouched) {
  if (auto box = GetComponent<BoxCollider>()) box->SetEnabled(canBeTouched);
  for (Transform* leaf : transform.Children()) {
    if (auto box = leaf->GetComponent<BoxCollider>()) box->SetEnabled(canBeTouched);
  }
}

}
