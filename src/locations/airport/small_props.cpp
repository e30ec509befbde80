/*
 * Small props that answer a tap, a socket or a change of room by showing, hiding or moving
 * something. OnStarted puts the stored state on show or binds the events, and the handlers then
 * change it. What hangs on a picture door never keeps a state of its own, but asks IsOpen afresh
 * after each tap.
 */
#include "locations/airport/small_props.h"

#include "core/motions.h"
#include "core/rooms/camera_manager.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/tap_block.h"
#include "engine/animation/animator.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Airport {

// ---- TYCAirportActivateGOInSocket

void TYCAirportActivateGOInSocket::OnStarted() {
  auto socket = GetComponent<TYSocket>();
  if (!Needs(socket, "a socket") || !Needs(!gosToActivate.empty(), "gosToActivate")) return;
  HearComingAndGoing(*socket, *this, &TYCAirportActivateGOInSocket::Received, &TYCAirportActivateGOInSocket::Removed);
}

void TYCAirportActivateGOInSocket::Switch(bool isEvent, bool isHeard) {
  if (isEvent && isHeard) ac.Play();
  for (auto& thing : gosToActivate) {
    // With activate and onReceived both set, a toy put in gives true == true and shows the things,
    // and taking it out gives true == false and hides them.
    if (auto object = thing.Target()) object->SetActive(activate == isEvent);
  }
}

// ---- Beside doors of pictures

static bool IsOpen(const Component& prop) {
  auto door = prop.GetComponent<Extensions::TYEClickObjectAnimation>();
  return door && door->IsOpen();
}

void TYCAirportActivateWhileOpenADoor::OnStarted() { whatToDeactivate->SetActive(IsOpen(*this)); }

Routine TYCAirportActivateWhileOpenADoor::Clicked() {
  co_await NextFrame();  // the door has heard of the tap, too
  whatToDeactivate->SetActive(IsOpen(*this));
}

Routine TYCAirportDisableAComponentWithObjectAnimation::Clicked() {
  co_await NextFrame();
  if (auto box = colliderToDeactivate.GetTarget<Collider>()) box->SetEnabled(IsOpen(*this));
}

// ---- TYCAirportAnimationCulling

void TYCAirportAnimationCulling::OnStarted() {
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCAirportAnimationCulling::HandleRoomChanged);
  // The event tells only of later changes, so the room already on show is handled by hand.
  if (auto* room = TYCameraManager::Instance()->CurrentRoom()) HandleRoomChanged(*room);
}

void TYCAirportAnimationCulling::HandleRoomChanged(TYGeneralGameManager::RoomInformations& room) {
  animator->SetEnabled(
      std::ranges::count(allowedRooms, room.RoomName, &TYGeneralGameManager::RoomInformations::RoomName) > 0);
}

// ---- TYCAirportChangeSpriteOnClick

void TYCAirportChangeSpriteOnClick::OnStarted() {
  // A timed picture starts off, as no TurnBack is under way that would end a stored on.
  if (timeToChangeBack > 0) isOn = false;
  spriteRenderer->sprite = isOn ? onSprite : offSprite;
}

void TYCAirportChangeSpriteOnClick::OnPointerDown(Sender, Vector2) {
  Turn();
  if (timeToChangeBack > 0) StartRoutine(TurnBack());
}

void TYCAirportChangeSpriteOnClick::Turn() {
  isOn = !isOn;
  spriteRenderer->sprite = isOn ? onSprite : offSprite;
}

Routine TYCAirportChangeSpriteOnClick::TurnBack() {
  // Taps stay off twice as long as the picture: with 1 second it turns back after 1 and can be
  // tapped after 2.
  if (auto box = GetComponent<BoxCollider>()) SwitchOffFor(*box, 2 * timeToChangeBack);
  co_await Tillory::Seconds(timeToChangeBack);
  Turn();
}

// ---- TwoStates

void TwoStates::OnPointerDown(Sender, Vector2) {
  if (!std::exchange(isAnimating, true)) StartRoutine(Change());
}

Routine TwoStates::Change() {
  // The state turns before the motion, so whoever reads it on the way gets the goal. Closing runs
  // backwards: a share of 0.25 puts 0.75.
  bool opens = State() = !State();
  co_await Over(Seconds(), [&](float share) { Put(opens ? share : 1 - share); });
  isAnimating = false;
}

}
