/*
 * Small things of a room that answer a tap or a visitor: sliding doors, a flower that changes
 * colour, a drawer, a phone's charger and a trampoline. They share no state with each other. The
 * doors and the drawer hand their parts to a SlidingParts in OnStarted, which must run before a
 * tap can move them.
 */
#include "locations/dance_school/small_props.h"

#include "core/motions.h"
#include "core/rooms/room_navigator.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/machines/state_machine.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom {

// ---- The doors

void TYCDanceSchoolDoors::OnStarted() {
  leaves.AddShut(leftDoor->object, {-myOpenedXPos, 0});
  leaves.AddShut(rightDoor->object, {myOpenedXPos, 0});
  if (auto way = GetComponentBelow<TYRoomNavigator>()) leaves.AddBehind(way->GetComponent<Collider>());
  leaves.Stand(false);
  for (auto& leaf : {leftDoor, rightDoor}) leaf->OnPointerDown.Add(*this, &TYCDanceSchoolDoors::OpenDoors);
}

// Neither leaf takes taps until both are shut again, so no second run starts in between. The last
// wait, 1.6 seconds, outlasts the slide of 1.5.
Routine TYCDanceSchoolDoors::OpenDoors() {
  TakeTaps(false);
  Slide(true);
  co_await Seconds(5);
  Slide(false);
  co_await Seconds(1.6f);
  TakeTaps(true);
}

void TYCDanceSchoolDoors::Slide(bool opens) {
  PlaySound(sound);
  leaves.Slide(opens, {.time = 1.5f});
}

void TYCDanceSchoolDoors::TakeTaps(bool areTaken) {
  for (auto& leaf : {leftDoor, rightDoor}) SwitchOnOrOff(leaf ? leaf->EventCollider() : nullptr, areTaken);
}

// ---- The flower

void TYCDanceSchoolColorChanger::OnStarted() {
  if (!toBeColored) toBeColored = GetComponentBelow<SpriteRenderer>();
  ColorFlower();
}

void TYCDanceSchoolColorChanger::OnPointerDown(Sender, Vector2) {
  if (auto collider = Clickable()->EventCollider()) SwitchOffFor(*collider, coloringDuration);
  ColorFlower();
}

void TYCDanceSchoolColorChanger::ColorFlower() {
  auto share = [] { return Random::Range(0.f, 1.f); };
  // The tint that OnStarted begins leaves the collider on, so a tap can come while it runs. Two
  // tints at once would both write the colour.
  StopRoutine(fading);
  fading = StartRoutine(TintTo(toBeColored, {share(), share(), share(), 1}, coloringDuration));
}

// ---- The drawer

void TYCDanceSchoolDrawer::OnStarted() {
  drawer.Add(object, closedLimits, openLimits);
  drawer.AddParked(socket->object, socketPosOpen);
  drawer.Stand(isOpen);
}

void TYCDanceSchoolDrawer::OnPointerDown(Sender, Vector2) {
  if (drawer.Pull(isOpen)) PlaySound(isOpen ? open : close);
}

// ---- The charger

void TYCDanceSchoolPhoneCharger::Tell(TYDraggableObject& phone, std::string_view event) {
  if (auto machine = phone.GetComponent<StateMachine>()) machine->Send(event);
}

// ---- The trampoline

void TYCDanceSchoolTrampoline::LeaveThemHere() {
  auto ground = transform.Parent();
  LeaveBehind(ground ? Ref(ground->object) : nullptr);
}

}
