/*
 * Slides a pair of door leaves apart and together, for draggables over a socket and for taps on a
 * leaf. Both ways end in Slide, which sets the flag, the sound and the motion at once. An event
 * that moves the doors first stops the routines under way, so an earlier countdown can't shut
 * them.
 */
#include "locations/street/doors.h"

#include "core/sockets/socket.h"
#include "core/touch/clickable.h"

namespace Tillory::Custom::Street {

void TYCStreetDoors::OnStarted() {
  leaves.AddShut(leftDoor, {openedLeftX - leftDoor->transform.LocalPosition().x, 0});
  leaves.AddShut(rightDoor, {openedRightX - rightDoor->transform.LocalPosition().x, 0});
  for (auto& leaf : {rightDoor, leftDoor}) {
    if (auto clickable = leaf->GetComponent<TYClickableObject>(); Needs(clickable, "a leaf's button"))
      clickable->OnPointerDown.Add(*this, &TYCStreetDoors::ClickedTheAirportDoor);
  }
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "its socket")) return;
  socket->OnDraggableEnterOverMe.Add(*this, &TYCStreetDoors::OpenAutomaticlyTheDoors);
  socket->OnDraggableExitOverMe.Add(*this, &TYCStreetDoors::CloseAutomaticallyTheDoors);
}

void TYCStreetDoors::OpenAutomaticlyTheDoors() {
  if (characterCount++ > 0) return;
  StopAllRoutines();
  StartRoutine(OpenDoors(false));
}

void TYCStreetDoors::CloseAutomaticallyTheDoors() {
  // Without the floor at zero, a stray exit would leave -1, and with two inside the first to go
  // would shut the doors.
  characterCount = std::max(characterCount - 1, 0);
  if (characterCount > 0) return;
  StopAllRoutines();
  StartRoutine(CloseDoors(3));
}

void TYCStreetDoors::ClickedTheAirportDoor() {
  StopAllRoutines();
  StartRoutine(opened ? CloseDoors(0) : OpenDoors(true));
}

Routine TYCStreetDoors::OpenDoors(bool openedManually) {
  if (!opened) Slide(true);
  // After a tap they shut by themselves, 2 + 3 seconds later; otherwise they wait for the last
  // exit.
  if (!openedManually) co_return;
  co_await Seconds(2);
  StartRoutine(CloseDoors(3));
}

Routine TYCStreetDoors::CloseDoors(float waitBefore) {
  if (waitBefore > 0) co_await Seconds(waitBefore);
  Slide(false);
}

void TYCStreetDoors::Slide(bool opens) {
  PlaySound(opens ? openSound : closeSound);
  leaves.Slide(opened = opens, {.time = 0.5f, .easetype = Ease::easeOutSine});
}

}
