/*
 * Makes a sliding door and its handle lock each other by switching their box colliders. Turning
 * the handle lets the door be tapped, and an open door keeps the handle from being tapped. Both
 * flip their isOpen at the start of DoStuff, then free the other part only when their own movement
 * is over.
 */
#include "locations/airport/handle_door.h"

#include "core/motions.h"
#include "core/rest.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom::Airport {

static void Allow(const Component& part, bool taps) { SwitchOnOrOff(part.GetComponent<BoxCollider>(), taps); }

// ---- TYCAirportAirplaneDoor

void TYCAirportAirplaneDoor::OnStarted() {
  auto panel = transform.Parent();
  if (!Needs(panel, "something that it hangs on")) return;
  float height = panel->LocalPosition().y;
  // Both ends share the panel's present height, so it slides sideways only.
  leaf.Add(panel->object.Handle<SceneObject>(), {closedXPos, height}, {openXPos, height});
  auto inside = panel->Parent() ? panel->Parent()->Find("Inside") : nullptr;
  if (inside) leaf.AddContents(inside->object);
  leaf.Stand(isOpen);
}

void TYCAirportAirplaneDoor::OnPointerDown(Sender, Vector2) {
  if (!leaf.AreSliding()) StartRoutine(DoStuff());
}

Routine TYCAirportAirplaneDoor::DoStuff() {
  isOpen = !isOpen;
  // The handle is shut off before the door opens but comes back only after the second that closing
  // takes, so it can't lock a door that is still moving.
  if (isOpen) Allow(*handle, false);
  leaf.Slide(isOpen, {.time = 1, .easetype = Ease::linear});
  co_await Seconds(1);
  if (!isOpen) Allow(*handle, true);
}

// ---- TYCAirportAirplaneDoorHandle

void TYCAirportAirplaneDoorHandle::OnStarted() {
  RestsHere(transform);
  Allow(*door, isOpen);
  if (door->isOpen) Allow(*this, false);
  exitSign->object.SetActive(isOpen);
}

void TYCAirportAirplaneDoorHandle::OnPointerDown(Sender, Vector2) { StartRoutine(DoStuff()); }

Routine TYCAirportAirplaneDoorHandle::DoStuff() {
  isOpen = !isOpen;
  Allow(*this, false);
  if (!isOpen) {
    // Locking takes effect before the handle turns and unlocking after it, so the door can't be
    // tapped during a turn.
    Allow(*door, false);
    exitSign->object.SetActive(false);
  }
  if (auto plate = transform.Parent()) StartRoutine(ScaleTo(plate, isOpen ? Vector2{0.98f, 0.98f} : Vector2{1, 1}, 1));
  // A value of 0.5 turns it by 180 degrees, and by -180 on the way back.
  co_await TurnBy(*this, (isOpen ? 360 : -360) * rotateByNormalized, 1);
  Allow(*this, true);
  if (!isOpen) co_return;
  Allow(*door, true);
  exitSign->object.SetActive(true);
}

}
