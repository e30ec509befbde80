#include "locations/home/door_check.h"

#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "extensions/stacking/stackable.h"

namespace Tillory::Custom {

static void SetStackable(TYDraggableObject& toy, bool piles) {
  if (auto stackable = toy.GetComponent<Extensions::TYEStackable>()) stackable->SetEnabled(piles);
}

void TYCHomeDoorCheck::OnStarted() {
  if (!Needs(socket, "socket")) return;
  HearComingAndGoing(*socket, *this, &TYCHomeDoorCheck::ReceivedObject, &TYCHomeDoorCheck::RemovedObject);
}

void TYCHomeDoorCheck::ReceivedObject(TYSocket&, TYDraggableObject& toy) {
  if (IsLarger(toy)) SetDoor(false);
  SetStackable(toy, false);
}

void TYCHomeDoorCheck::RemovedObject(TYSocket& sender, TYDraggableObject& toy) {
  SetStackable(toy, true);
  if (std::ranges::none_of(sender.Toys(), [&](auto& other) { return IsLarger(*other); })) SetDoor(true);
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
