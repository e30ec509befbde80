/*
 * A cabin opens in HandlePointerDown, after a press on its call button or a call from another
 * cabin, and shuts in ResetElevator five seconds later unless a floor button is pressed first.
 * ElevatorClose then shuts the doors and calls the next cabin, which puts the floor with its
 * passengers under its own location. That floor is the parent of the line in rCollider, and
 * isOnFloor() tells whether it is here. canPress is off during a ride, and change holds the one
 * animation that the buttons may be running.
 */
#include "locations/hotel/elevator.h"

#include <cmath>

#include "core/motions.h"
#include "core/rooms/room.h"
#include "core/rooms/room_navigator.h"
#include "core/touch/clickable.h"
#include "core/touch/reach.h"
#include "engine/physics/collider.h"
#include "extensions/household/door.h"
#include "extensions/toys/drivable.h"

namespace Tillory::Custom::Hotel {

constexpr float phaseSeconds = 1 / 3.f;
constexpr float buttonDistance = 0.356f;

// ---- The cabin

Routine TYCHotelElevator::OnStarted() {
  co_await EndOfStart();  // its floor has whoever stood there, and the buttons have made themselves ready
  if (!Needs(rCollider.Target(), "the floor")) co_return;
  // It begins as false, so calls from other cabins are turned away until this one is ready.
  canPress = true;
  button->OnPointerUp.Add(*this, &TYCHotelElevator::HandleClick);
  if (auto doors = ElevatorDoor ? ElevatorDoor->GetComponent<TYClickableObject>() : nullptr)
    doors->OnPointerDown.Add(*this, &TYCHotelElevator::HandleKnock);
  button1->OnPointerDown.Add(*this, &TYCHotelElevator::HandleButtonDown1);
  button2->OnPointerDown.Add(*this, &TYCHotelElevator::HandleButtonDown2);
  ResetElevator();
}

void TYCHotelElevator::HandleClick() {
  canPress = true;
  HandlePointerDown();
}

// Whoever knocks at the doors sees what opens them.
void TYCHotelElevator::HandleKnock() {
  if (!IsWithinReach(button->object)) return;  // the buttons are changing
  // The pulse shares its handle with the change of buttons, so that two routines never set the
  // size of the call button at once.
  StopRoutine(change);
  change = StartRoutine(Over(button, 0.3f, [button = button](float share) {
    // The sine takes the size from 1 over 1.3 at half time back to 1.
    float size = 1 + 0.3f * std::sin(share * pi);
    button->transform.SetLocalScale({size, size, 1});
  }));
}

void TYCHotelElevator::HandlePointerDown() {
  auto line = rCollider.GetTarget<Collider>();
  if (!canPress || !line) return;
  ChangeButtons(false);
  auto& cabin = *line->transform.Parent();
  // The floor is still at another cabin. It has to be under location before SetCollidersE, which
  // switches colliders2 on only if isOnFloor() holds.
  if (!isOnFloor()) {
    Floor().Carry(cabin.object);
    cabin.SetPosition(location->transform.Position());
    cabin.SetParent(location->transform);
  }
  SetCollidersE(false);
  SetWithinReach(cabin.object, true);
  Floor().Open();
  PlaySound(openSound, {.is3D = true, .target = transform});
  SwingDoors(true);
  // The two floor buttons need three phases, one second, until they can be pressed, which leaves
  // about four seconds to choose.
  CallLater("ResetElevator", 5);
}

void TYCHotelElevator::ElevatorClose(std::string_view next) {
  if (!canPress) return;
  // Otherwise the reset from the opening could fall into the ride and set canPress again too
  // early.
  CancelCalls("ResetElevator");
  SetWithinReach(button1->object, false);
  SetWithinReach(button2->object, false);
  canPress = false;
  if (isOnFloor()) Floor().Carry(rCollider.Target()->transform.Parent()->object);
  PlaySound(closeSound, {.is3D = true, .target = transform});
  PushDrivable();
  SwingDoors(false);
  // The next cabin is called half a second before this one resets. By then the floor has normally
  // moved on, and the reset leaves it alone; if the other cabin turned the call away, the floor is
  // still here and is closed as usual.
  CallLater(next, 1.5f);
  CallLater("ResetElevator", 2);
}

void TYCHotelElevator::Call(const RComponent& cabin) {
  // Unlike HandleClick this leaves canPress as it is, so a cabin in the middle of its own ride
  // ignores the call.
  if (auto elevator = cabin.GetTarget<TYCHotelElevator>()) elevator->HandlePointerDown();
}

// It also runs at the start, so that a cabin begins in the same state in which it ends after each
// opening.
void TYCHotelElevator::ResetElevator() {
  canPress = true;
  ChangeButtons(true);
  PushDrivable();
  SetCollidersE(true);
  if (isOnFloor()) {
    auto& cabin = rCollider.Target()->transform.Parent()->object;
    Floor().Close(cabin);
    SetWithinReach(cabin, false);
  }
  PlaySound(closeSound, {.is3D = true, .target = transform});
  SwingDoors(false);
}

bool TYCHotelElevator::isOnFloor() const {
  auto line = rCollider.Target();
  return location && line && line->transform.IsBelow(location->transform);
}

Extensions::CarryingFloor& TYCHotelElevator::Floor() const {
  return Extensions::CarryingFloor::Of(rCollider.Target()->transform.Parent()->object);
}

void TYCHotelElevator::SetCollidersE(bool isShut) {
  for (auto& collider : colliders) {
    if (collider) collider->SetEnabled(isShut);
  }
  auto opposite = colliders2.GetTarget<Collider>();
  // After a ride the floor is elsewhere, and colliders2 keeps its state.
  if (opposite && isOnFloor()) opposite->SetEnabled(!isShut);
}

void TYCHotelElevator::PushDrivable() {
  auto vehicle = drivable.GetTarget<Extensions::TYEDrivable>();
  auto opposite = colliders2.GetTarget<Collider>();
  auto room = vehicle ? vehicle->GetComponentAbove<TYRoom>() : nullptr;
  // The name of the vehicle's room need only contain that of this room. A vehicle in another room
  // stays where it is.
  if (!room || !opposite || room->RoomTag.RoomName.find(thisRoom.RoomName) == std::string::npos) return;
  auto parent = opposite->transform.Parent();
  if (vehicle->transform.Parent() == parent) return;
  Vector2 place = vehicle->transform.Position();
  // With minPosY -2 and maxPosY 3, a vehicle at 4 is taken in by the parent of colliders2, one at
  // 1 is set down at -2.1, and one at -3 stays.
  if (place.y > maxPosY) return vehicle->transform.SetParent(parent);
  if (place.y >= minPosY) vehicle->SetWorldPosition({place.x, minPosY - 0.1f});
}

void TYCHotelElevator::SwingDoors(bool toOpen) {
  if (!Needs(ElevatorDoor, "its doors")) return;
  for (auto& door : ElevatorDoor->GetComponentsBelow<Extensions::TYEDoor>(true))
    toOpen ? door->Open(true) : door->Close(true);
}

// ---- Its buttons

void TYCHotelElevator::ChangeButtons(bool showsCall) {
  StopRoutine(change);
  change = StartRoutine(YChangeButtons(showsCall));
}

// Fingers reach none of them until it is over.
Routine TYCHotelElevator::YChangeButtons(bool showsCall) {
  auto picture = [](const auto& thing) { return thing->template GetComponentBelow<SpriteRenderer>(true); };
  auto show = [=](const auto& thing, bool isShown) {
    if (auto sprite = picture(thing)) sprite->SetEnabled(isShown);
  };
  auto scale = [](const auto& thing, float size) { thing->transform.SetLocalScale({size, size, 1}); };
  // At share 0 both buttons lie in the middle at a fifth of their size; at 1 they are full size,
  // button1 at 0.356 and button2 at -0.356.
  auto spread = [=, this](float share) {
    for (auto [floor, side] : {std::pair{button1, 1}, {button2, -1}}) {
      scale(floor, Lerp(0.2f, 1, share));
      Vector3 place = floor->transform.LocalPosition();
      floor->transform.SetLocalPosition({Lerp(0, side * buttonDistance, share), place.y, place.z});
    }
  };
  // Each branch gives reach back only at its end, to the buttons it shows. If the routine is
  // stopped before that, none can be pressed until the next change is over.
  for (SceneObject* thing : {&button->object, &button1->object, &button2->object}) SetWithinReach(*thing, false);
  if (showsCall) {
    co_await Over(phaseSeconds, [=](float share) { spread(1 - share); });
    show(button1, false);
    show(button2, false);
    show(button, true);
    co_await Over(phaseSeconds, [=, this](float share) { scale(button, Lerp(0.2f, 1, share)); });
    SetWithinReach(button->object, true);
    co_return;
  }
  show(button1, false);
  show(button2, false);
  co_await Over(phaseSeconds, [=, this](float share) { scale(button, Lerp(1, 1.3f, share)); });
  co_await Over(phaseSeconds, [=, this](float share) { scale(button, Lerp(1.3f, 0.2f, share)); });
  show(button, false);
  // They are put in the middle while still invisible; otherwise they would flash up where they
  // were last.
  spread(0);
  show(button1, true);
  show(button2, true);
  co_await Over(phaseSeconds, spread);
  SetWithinReach(button1->object, true);
  SetWithinReach(button2->object, true);
}

}
