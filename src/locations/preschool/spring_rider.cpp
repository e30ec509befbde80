/*
 * Rocks a toy by adding a swing to a rest pose that is read once at the start. Riders coming,
 * riders becoming visible and taps on the button all call Start, which runs at most one
 * RockVehicle at a time. That routine counts the riders anew in each frame, raises or lowers its
 * strength accordingly and hands it to Pose, which moves body, seats and spring together. It ends
 * once the strength is back at 0.
 */
#include "locations/preschool/spring_rider.h"

#include "core/rest.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom {

void TYCPreschoolSpringVehichle::OnStarted() {
  auto body = rBody.Target(), spring = rSpring.Target();
  if (!Needs(body, "rBody") || !Needs(spring, "rSpring")) return;
  for (auto* part : {&body->transform, &spring->transform, sockets.Get()}) RestsHere(*part);
  // Pose works from these values and not from the present pose; read in mid-swing, they would take
  // the swing for rest.
  oRot = body->transform.LocalEulerAngles();
  yPos = body->transform.LocalPosition().y;
  yScale = spring->transform.LocalScale().y;
  seatsHeight = sockets->LocalPosition().y;
  step = 0;
  ac = creak.Controller();
  for (auto& seat : seatSockets) {
    if (!seat) continue;
    HearComingAndGoing(*seat, *this, &TYCPreschoolSpringVehichle::HandleRecieveSocket,
                       &TYCPreschoolSpringVehichle::HandleRemoveSocket);
  }
  for (Transform* part : sockets->Children()) {
    if (auto button = part->GetComponent<TYClickableObject>())
      button->OnPointerDown.Add(*this, &TYCPreschoolSpringVehichle::Nudge);
  }
}

void TYCPreschoolSpringVehichle::HandleRecieveSocket(TYSocket& seat, TYDraggableObject& rider) {
  // Read before CountRiders, which already includes the new rider.
  bool isFirst = occupiedSeats == 0;
  CountRiders();
  // Rocking stops while all riders are hidden, so one who shows up again has to start it.
  // HandleRemoveSocket takes this off, or somebody who has left would still set it going.
  if (auto person = rider.GetComponent<Extensions::TYECharacterController>())
    person->OnBecameVisible.Add(*this, &TYCPreschoolSpringVehichle::Start);
  if (isFirst && seat.IsPlayingSoundThisReceive()) PlaySound(startSound, {.is3D = true, .target = transform});
  Start();
}

void TYCPreschoolSpringVehichle::HandleRemoveSocket(TYSocket&, TYDraggableObject& rider) {
  if (auto person = rider.GetComponent<Extensions::TYECharacterController>())
    person->OnBecameVisible.Remove(*this, &TYCPreschoolSpringVehichle::Start);
  CountRiders();
}

// Who is parked in the drawer still has their seat, but doesn't sit there.
void TYCPreschoolSpringVehichle::CountRiders() {
  occupiedSeats = nrOfHiddenCharacters = 0;
  for (auto& seat : seatSockets) {
    if (!seat) continue;
    occupiedSeats += seat->Count();
    // Count includes the parked ones and Toys does not: with one rider sitting and one parked,
    // occupiedSeats is 2 and nrOfHiddenCharacters 1, so it is still ridden.
    nrOfHiddenCharacters += seat->Count() - static_cast<int>(seat->Toys().size());
  }
}

void TYCPreschoolSpringVehichle::Nudge() {
  // Strength climbs for 0.5 seconds, stays full for 0.3 and fades for 0.5, so an empty toy rocks
  // for about 1.3 seconds. Another tap starts the 0.8 anew.
  nudgedUntil = Clock::Now() + 0.8;
  Start();
}

void TYCPreschoolSpringVehichle::Start() {
  if (!rocking.IsRunning()) rocking = StartRoutine(RockVehicle());
}

// Swings up when it begins, and comes to rest by itself.
Routine TYCPreschoolSpringVehichle::RockVehicle() {
  constexpr float easingSeconds = 0.5f, halfTurn = 3.14159265f;
  float strength = 0;
  // The test comes last because strength begins at 0. The final pass has posed it with strength 0,
  // exactly at rest.
  do {
    CountRiders();
    bool isRidden = occupiedSeats > nrOfHiddenCharacters;
    isRidden ? creak.KeepPlaying() : creak.Stop();
    float change = Clock::FrameSeconds() / easingSeconds;
    strength = Clamp01(strength + (isRidden || Clock::Now() < nudgedUntil ? change : -change));
    // Wrapped at a full turn, where the sine repeats, so the tilt doesn't jump. One swing to and
    // fro takes about 3.1 seconds.
    step = std::fmod(step + 2 * Clock::FrameSeconds(), 2 * halfTurn);
    Pose(strength);
    co_await NextFrame();
  } while (strength > 0);
  step = 0;
}

void TYCPreschoolSpringVehichle::Pose(float strength) {
  auto body = rBody.Target(), spring = rSpring.Target();
  if (!body || !spring || !sockets) return;
  // At most 11 degrees to either side; at half strength 5.5.
  float tilt = std::sin(step) * 11 * strength;
  float bob = static_cast<float>(std::sin(8 * Clock::Now())) * 0.07f * strength;
  auto place = [&](Transform& part, float height) {
    part.SetLocalEulerAngles({0, 0, oRot.z + tilt});
    part.SetLocalPosition({part.LocalPosition().x, height + bob, part.LocalPosition().z});
  };
  place(body->transform, yPos);
  place(*sockets, seatsHeight);
  Vector3 scale = spring->transform.LocalScale();
  // The spring stretches by as much as the body rises, and the rest scale is the base, so nothing
  // adds up over the frames.
  spring->transform.SetLocalScale({scale.x, yScale + bob, scale.z});
}

}
