/*
 * Slides two door leaves apart and together, with lamps and sounds. The socket's events open them
 * for the first thing that enters and start the closing when the last one leaves; a tap opens them
 * and starts the closing by itself. Each of these stops the running routines first, so a new event
 * cancels a pending close.
 */
#include "locations/airport/door_opener.h"

#include "core/motions.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "engine/physics/collider.h"
#include "engine/time/tween.h"

namespace Tillory::Custom::Airport {

void TYCAirportDoorOpener::OnStarted() {
  leftOrigin = leftDoor->transform.LocalPosition();
  rightOrigin = rightDoor->transform.LocalPosition();
  ShowLamps(false);
  Socket->OnDraggableEnterOverMe.Add(*this, &TYCAirportDoorOpener::OpenAutomaticlyTheDoors);
  Socket->OnDraggableExitOverMe.Add(*this, &TYCAirportDoorOpener::CloseAutomaticallyTheDoors);
  for (auto& leaf : {clickableR, clickableL})
    leaf->OnPointerDown.Add(*this, &TYCAirportDoorOpener::ClickedTheAirportDoor);
}

void TYCAirportDoorOpener::OpenAutomaticlyTheDoors() {
  if (characterCount++ > 0) return;
  StopAllRoutines();
  StartRoutine(OpenDoors(false));
}

void TYCAirportDoorOpener::CloseAutomaticallyTheDoors() {
  // Kept at 0 or above, so an exit without a matching enter can't upset the next count.
  characterCount = std::max(characterCount - 1, 0);
  if (characterCount > 0) return;
  StopAllRoutines();
  StartRoutine(CloseDoors());
}

void TYCAirportDoorOpener::ClickedTheAirportDoor() {
  StopAllRoutines();
  StartRoutine(OpenDoors(true));
}

Routine TYCAirportDoorOpener::OpenDoors(bool openedManually) {
  ShowLamps(true);
  if (!opened) Slide(true);
  if (!openedManually) co_return;
  // With the wait and the blinking in CloseDoors, a tap keeps the doors open for about five
  // seconds: 2 + 2 + 5 * 0.2.
  co_await Seconds(2);
  StartRoutine(CloseDoors());
}

Routine TYCAirportDoorOpener::CloseDoors() {
  co_await Seconds(2);
  for (int blink = 0; blink < 5; ++blink) {
    // Even steps are red and odd ones green, so the five steps begin and end on red.
    ShowLamps(blink % 2 == 1);
    co_await Seconds(0.2f);
  }
  ShowLamps(false);
  Slide(false);
  // Outlasts the slide of 0.5 seconds, so the leaves can be touched again only when shut. Opening
  // during this wait stops the routine, and their colliders stay off.
  co_await Seconds(0.6f);
  SetLeaves(true);
}

void TYCAirportDoorOpener::Slide(bool opens) {
  opened = opens;
  if (opens) SetLeaves(false);
  Core::PlaySound(opens ? openSound : closeSound);
  float way = opens ? myOpenedXPos : 0;
  // The goals are counted from the stored origins, not from where the leaves are, so a slide cut
  // short adds no drift.
  Tween::MoveTo(*leftDoor, {.x = leftOrigin.x - way, .time = 0.5f, .islocal = true});
  Tween::MoveTo(*rightDoor, {.x = rightOrigin.x + way, .time = 0.5f, .islocal = true});
}

void TYCAirportDoorOpener::ShowLamps(bool isGreen) {
  greenLights->SetActive(isGreen);
  redLights->SetActive(!isGreen);
}

void TYCAirportDoorOpener::SetLeaves(bool areTouched) {
  for (auto& leaf : {leftDoor, rightDoor}) {
    if (auto box = leaf->GetComponent<Collider>()) box->SetEnabled(areTouched);
  }
}

}
