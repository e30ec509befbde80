/*
 * Moves the two leaves of one garage door, the street's and the inner one, which find each other
 * through references. A press on either side starts a move on both, and a new move first stops the
 * one still running on its side. The street door changes isUp when its move begins, the inner door
 * only when its leaf arrives, so the two values differ on the way. Each side blocks its own button
 * while its leaf moves.
 */
#include "locations/fire_station/garage_doors.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

// No second tap on the way: a save holds the collider on.
static void LetPress(const Ref<TYClickableObject>& button, bool canBe) {
  SwitchOnOrOff(button ? button->GetComponent<Collider>() : nullptr, canBe);
}

void TYCFireStationGarageDoorExterior::OnStarted() {
  buttonUp->OnPointerDown.Add(*this, &TYCFireStationGarageDoorExterior::ButtonDown_OnPointerDown);
  ShowThing(navigator, isUp);
}

Ref<TYCFireStationInteriorDoor> TYCFireStationGarageDoorExterior::interiorDoor() const {
  return InteriorDoor.GetTarget<TYCFireStationInteriorDoor>();
}

void TYCFireStationGarageDoorExterior::ButtonDown_OnPointerDown() {
  isUp = !isUp;
  if (auto inside = interiorDoor(); Needs(inside, "InteriorDoor")) {
    inside->Move(isUp);
    // The inner door's own move turns the lever's picture only on arrival; here it turns at once.
    inside->SetLever(isUp);
  }
  Move(isUp);
}

void TYCFireStationGarageDoorExterior::Move(bool up) {
  StopRoutine(moving);
  moving = StartRoutine(YMove(up));
}

Routine TYCFireStationGarageDoorExterior::YMove(bool up) {
  if (!Needs(garageDoor, "garageDoor")) co_return;
  ShowThing(navigator, up);
  LetPress(buttonUp, false);
  isUp = up;
  co_await MoveLocalTo(garageDoor, {garageDoor->LocalPosition().x, up ? 7.72f : 3.62f}, 1);
  LetPress(buttonUp, true);
  // Reached only if the leaf arrives: a move that a newer one stops doesn't call OnDown.
  if (!up) OnDown(*this);
}

void TYCFireStationInteriorDoor::OnStarted() {
  lever->OnPointerDown.Add(*this, &TYCFireStationInteriorDoor::PointerDown);
  ShowThing(navigator, false);
  // Plays the move towards the stored state on both sides, so that they start out in agreement.
  Move(isUp);
  if (auto outside = doorExterior()) outside->Move(isUp);
}

Ref<TYCFireStationGarageDoorExterior> TYCFireStationInteriorDoor::doorExterior() const {
  return DoorExterior.GetTarget<TYCFireStationGarageDoorExterior>();
}

void TYCFireStationInteriorDoor::PointerDown() {
  bool up = !isUp;
  Move(up);
  if (auto outside = doorExterior()) outside->Move(up);
}

void TYCFireStationInteriorDoor::Open() { StartRoutine(YOpen()); }

Routine TYCFireStationInteriorDoor::YOpen() {
  while (isMoving) co_await NextFrame();
  if (!isUp) PointerDown();
}

void TYCFireStationInteriorDoor::SetLever(bool up) {
  auto picture =
      lever ? lever->GetComponent<Extensions::TYEClickObjectAnimation>() : Ref<Extensions::TYEClickObjectAnimation>();
  if (!picture || picture->objects.empty()) return;
  picture->StopAnimation(true);
  // Down is the first picture and up the last: of 5 pictures, index 0 or 4.
  picture->index = up ? static_cast<int32_t>(picture->objects.size()) - 1 : 0;
  picture->inverse = up;
  picture->LoadedStaticData();
}

void TYCFireStationInteriorDoor::Move(bool up) {
  StopRoutine(moving);
  // A stopped routine can't clear its own flag. If the new one gives up for want of a leaf, YOpen
  // would otherwise wait for ever.
  isMoving = false;
  moving = StartRoutine(YMove(up));
}

Routine TYCFireStationInteriorDoor::YMove(bool up) {
  if (!Needs(garageDoor, "garageDoor")) co_return;
  Ref<SceneObject> leaf = garageDoor.Target();
  Vector2 down, raised{0, 5.5f};
  isMoving = true;
  // The way out closes before the leaf comes down, and opens only after it has gone up.
  if (!up && navigator) navigator->SetActive(false);
  LetPress(lever, false);
  // Begins at the end opposite the goal, so a leaf stopped halfway jumps there first.
  leaf->transform.SetLocalPosition({up ? down : raised, 0});
  co_await Seconds(0.25f);
  co_await MoveLocalTo(leaf, up ? raised : down, 0.75f);
  isMoving = false;
  isUp = up;
  SetLever(up);
  if (up && navigator) navigator->SetActive(true);
  LetPress(lever, true);
}

// What is on the way in a save has arrived.
void TYCFireStationInteriorDoor::OnBeforeSave() {
  if (!isMoving) return;
  // The street's door says where they are going.
  if (auto outside = doorExterior()) isUp = outside->isUp;
}

}
