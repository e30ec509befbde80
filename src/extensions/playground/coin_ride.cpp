/*
 * Runs a timed ride when a character is put on the seat. Receiving starts the routine Ride, which
 * waits, plays the sound and moves moveThis frame by frame. Removal, a pause and a save can cut it
 * short, so EndRide does the tidying for all of these.
 */
#include "extensions/playground/coin_ride.h"

#include <numbers>

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sounds/sound_player.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

Routine TYCMallSlotMachine::OnStarted() {
  socket->OnReceivedObject.Add(*this, &TYCMallSlotMachine::Socket_OnReceivedObject);
  socket->OnRemovedObject.Add(*this, &TYCMallSlotMachine::Socket_OnRemovedObject);
  socket->OnDiscardObject.Add(*this, &TYCMallSlotMachine::Socket_OnRemovedObject);
  SetThingsOnStart();
  // The routines are stopped after this wait, along with any ride that began during it.
  co_await Seconds(0.5f);  // who sat there already gets no new ride
  OnBeforeSave();
}

void TYCMallSlotMachine::Socket_OnReceivedObject(Sender, TYDraggableObject& rider) {
  if (!rider.GetComponent<Extensions::TYECharacterController>()) return;
  Play(rider);
  SetSigns(false);
}

void TYCMallSlotMachine::Play(Ref<TYDraggableObject> rider) { StartRoutine(Ride(rider)); }

Routine TYCMallSlotMachine::Ride(Ref<TYDraggableObject> rider) {
  co_await Seconds(delay);
  if (soundManager) soundManager->Play(0);
  if (auto collider = ignoreDraggable && rider ? rider->Physics()->DraggableCollider() : nullptr) {
    collider->SetEnabled(false);
    // Kept in a list, so that EndRide can free the rider even when the routine is stopped halfway.
    locked.push_back(collider);
  }
  angle = std::fmod(angle, 2 * std::numbers::pi_v<float>);
  for (double end = Clock::Now() + duration; Clock::Now() < end && moveThis;) {
    angle += speed * Clock::FrameSeconds();
    // Steps of equal length in a steadily turning direction make a circle. At the default speed a
    // full turn takes 5 seconds, so a ride of 10 goes round twice.
    moveThis->SetPosition(moveThis->Position() + Vector3(std::cos(angle), std::sin(angle), 0) * radius);
    co_await NextFrame();
  }
  EndRide();
}

void TYCMallSlotMachine::EndRide() {
  // The list is emptied first, so a second call finds nothing to do.
  for (auto& collider : std::exchange(locked, {})) {
    if (collider) collider->SetEnabled(true);
  }
  if (soundManager) soundManager->Stop(0);
}

void TYCMallSlotMachine::Socket_OnRemovedObject() {
  SetSigns(true);
  StopAllRoutines();
  // The stopped routine no longer gets to its own EndRide.
  EndRide();
}

void TYCMallSlotMachine::OnBeforeSave() {
  SetThingsOnStart();
  StopAllRoutines();
}

void TYCMallSlotMachine::SetThingsOnStart() {
  angle = 0;
  if (moveThis) moveThis->SetLocalPosition({defPos, moveThis->LocalPosition().z});
  SetSigns(true);
  EndRide();
}

void TYCMallSlotMachine::SetSigns(bool free) {
  if (empty) empty->SetEnabled(free);
  if (occupied) occupied->SetEnabled(!free);
}

}
