/*
 * Tilts a board by who sits on it. Each seat reports arrivals and departures; these close or open
 * the seat beside it and then call FollowRiders, which counts both sides afresh and replaces the
 * running motion. One rider gives a single turn, two give an endless rocking, and none brings it
 * back to level. Tilt sets every angle of the board and turns the seats against it.
 */
#include "extensions/playground/see_saw.h"

#include "core/motions.h"
#include "core/sockets/coming_and_going.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/pets/pet_controller.h"

namespace Tillory::Custom::Petstore {

static constexpr float lowestTilt = 10;  // degrees, with the left end down

// The seats tell anew of those who sat there. Without anybody it is level, however it was saved.
Routine TYCPetstoreBoskel::OnStarted() {
  auto listen = [&](const Ref<TYSocket>& seat, bool isOpen, auto received) {
    if (!seat) return;
    if (!isOpen) {
      // A seat for a kind that isn't accepted has no room and isn't listened to.
      seat->maxAcceptedItems = 0;
      return;
    }
    HearComingAndGoing(*seat, *this, received, &TYCPetstoreBoskel::HandleRemoved);
  };
  for (auto* side : {&leftSide, &rightSide}) {
    // The handler is virtual, so a limited board gets its own version called here.
    listen(side->petSock, acceptPets, &TYCPetstoreBoskel::PetHandleReceived);
    listen(side->charSock, acceptChars, &TYCPetstoreBoskel::CharHandleReceived);
  }
  co_await EndOfStart();
  // A motion by now means that a seat has reported somebody, and its turn must not be overwritten.
  if (!motion) Tilt(0);
}

void TYCPetstoreBoskel::PetHandleReceived(TYSocket& seat, TYDraggableObject& rider) { CharHandleReceived(seat, rider); }

void TYCPetstoreBoskel::CharHandleReceived(TYSocket& seat, TYDraggableObject&) {
  auto other = SeatBeside(seat);
  if (other && other->Collider()) SwitchOff(*other->Collider());
  FollowRiders();
  if (seat.IsPlayingSoundThisReceive()) PlaySound(soundOnReceive, {.is3D = true, .target = transform});
}

void TYCPetstoreBoskel::HandleRemoved(TYSocket& seat, TYDraggableObject&) {
  auto other = SeatBeside(seat);
  // The neighbour opens only when the last rider has left this seat.
  if (other && other->Collider() && seat.Count() == 0) SwitchOn(*other->Collider());
  FollowRiders();
}

Ref<TYSocket> TYCPetstoreBoskel::SeatBeside(const TYSocket& seat) const {
  for (auto* side : {&leftSide, &rightSide}) {
    if (side->petSock == seat) return side->charSock;
    if (side->charSock == seat) return side->petSock;
  }
  return nullptr;
}

// Who is parked in the drawer still sits there.
void TYCPetstoreBoskel::FollowRiders() {
  auto isUsed = [](auto& side) {
    return (side.petSock && side.petSock->Count() > 0) || (side.charSock && side.charSock->Count() > 0);
  };
  bool left = isUsed(leftSide), right = isUsed(rightSide);
  // Two motions at once would both set the angle.
  StopRoutine(motion);
  // Left alone goes to 10 degrees, right alone to -10, nobody to 0.
  motion = StartRoutine(left && right ? RotatePingPong() : rotateSeesaw(left ? lowestTilt : right ? -lowestTilt : 0));
}

Routine TYCPetstoreBoskel::rotateSeesaw(float angle) {
  float from = transform.LocalAngle();
  // Brings the angle into -180 to 180. A board at 350 counts as -10 and turns 20 degrees to reach
  // 10, not 340 the other way round.
  from = std::remainder(from, 360.f);
  co_await Over(1, [=, this](float share) { Tilt(Lerp(from, angle, share)); });
}

Routine TYCPetstoreBoskel::RotatePingPong() {
  // Begins away from the side that is down: at -10 the first target is 10, and from any other
  // angle it is -10. Rounding forgives small errors in the stored angle.
  bool isLeftUp = std::round(std::remainder(transform.LocalAngle(), 360.f)) == -lowestTilt;
  for (float target = isLeftUp ? lowestTilt : -lowestTilt;; target = -target) {
    co_await rotateSeesaw(target);
    PlaySound(soundOnSwing, {.is3D = true, .target = transform});
  }
}

void TYCPetstoreBoskel::Tilt(float degrees) {
  SetLocalRotation(degrees);
  for (auto& seat : {leftSide.charSock, leftSide.petSock, rightSide.charSock, rightSide.petSock}) {
    // The opposite angle cancels that of the board, which keeps the riders upright.
    if (seat) seat->SetLocalRotation(-degrees);
  }
}

void TYCPetstoreLimitedBoskel::PetHandleReceived(TYSocket& seat, TYDraggableObject& rider) {
  auto pet = rider.GetComponent<Extensions::TYEPetController>();
  if (pet && std::ranges::count(acceptedPetTypes, pet->bodyType))
    return TYCPetstoreBoskel::PetHandleReceived(seat, rider);
  // The base handler isn't called for a refused rider, so that one doesn't close the seat beside
  // it.
  seat.Discard(rider);
}

}
