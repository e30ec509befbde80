/*
 * Sends the patrol car out and home again, and keeps its doors and seats in step. The gate starts
 * it: once fully open it asks whether the car is ready, and the drive then runs as one routine
 * that locks everything, moves the car and finally unlocks it and shuts the gate. When the gate is
 * shut, what is left of the drive is ended. Apart from that, each car door's animation decides
 * which seats can be reached and which window shows.
 */
#include "locations/police/car.h"

#include "core/rest.h"
#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "locations/police/car_jack.h"

namespace Tillory::Custom::Police {

using Extensions::TYEClickObjectAnimation;

// ---- It drives

static constexpr Vector2 parking{9.81f, 3.04f};
static constexpr float outside = 24, speed = 5;
static constexpr float tireRadius = 0.56f;
static constexpr int mountedOrder = 33, emptyOrder = 85;

Routine TYCPoliceCarController::OnStarted() {
  // Must come before the resting place is noted and before Roll, which then gives the tyres an
  // angle of 0.
  SetLocalPositionX(parking.x);  // a save may have met it on its way
  RestsHere(transform);
  Roll();
  for (auto& socket : {leftTireSocket, rightTireSocket}) {
    socket->OnReceivedObject.Add(*this, &TYCPoliceCarController::TireSocket_OnReceivedObject);
    socket->OnRemovedObject.Add(*this, &TYCPoliceCarController::TireSocket_OnRemovedObject);
  }
  particle = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>();
  co_await EndOfStart();
  doorAnim = door.Target() ? door.Target()->GetComponent<Frames>() : nullptr;
  // SetLocked uses the gate without asking, so nothing that leads there may be connected or called
  // if it is not found.
  if (!Needs(doorAnim, "its gate")) co_return;
  doorAnim->onEndAnimReached.Add(*this, &TYCPoliceCarController::DoorAnim_onEndAnimReached);
  doorAnim->onStartAnimReached.Add(*this, &TYCPoliceCarController::DoorAnim_onStartAnimReached);
  EnableButton();
}

void TYCPoliceCarController::TireSocket_OnReceivedObject(TYSocket& socket, TYDraggableObject&) {
  socket.SetSortingOrder(mountedOrder);
}
void TYCPoliceCarController::TireSocket_OnRemovedObject(TYSocket& socket, TYDraggableObject&) {
  socket.SetSortingOrder(emptyOrder);
}

// Starts from the level place each time, so tilts do not add up: a call with 1 and then one with 2
// leave 2 degrees, not 3. The position is reset too, because turning about a pivot moves it.
void TYCPoliceCarController::Tilt(const Transform& pivot, float degrees) {
  SetLocalPosition(parking);
  SetLocalRotation(0);
  RotateAround(pivot.Position(), degrees);
  RestsHere(transform);
}

void TYCPoliceCarController::DoorAnim_onEndAnimReached() {
  // Asked only at this moment: a driver who gets in while the gate stands open has to wait until
  // it opens anew.
  if (IsReady()) StartRoutine(Drive());
}

bool TYCPoliceCarController::IsReady() const {
  return leftTireSocket->Count() > 0 && rightTireSocket->Count() > 0 && frontSitSocket->Count() > 0 &&
         !carJack->IsSet();
}

Routine TYCPoliceCarController::Drive() {
  for (auto& each : GetComponentsBelow<TYCPoliceCarDoor>()) Shut(each->GetComponent<Frames>());
  // This also covers the gate. If it could be shut during the drive, its start event would stop
  // all routines and leave the car on its way.
  SetLocked(true);
  passengers.Carry(object);
  if (particle) particle->Play();
  ac.Play();
  co_await Seconds(2.5f);
  ac.Stop();
  ac2.Play();
  // Not awaited, so it runs beside the drive: the exhaust stops after 2.3 seconds, shortly before
  // the car is outside at about 2.8, and starts again at 6.4, some 1.4 seconds before it sets off
  // for home.
  StartRoutine(Puff());
  co_await DriveTo(outside, Ease::easeInSine);
  ac2.Stop();
  co_await Seconds(3.5f);
  ac3.Play();
  co_await Seconds(1.5f);
  co_await DriveTo(parking.x, Ease::easeOutSine);
  EnableButton();
}

Routine TYCPoliceCarController::Puff() {
  co_await Seconds(2.3f);
  if (particle) particle->Stop();
  co_await Seconds(4.1f);
  if (particle) particle->Play();
}

// The time follows from the distance, 14.19 / 5 or about 2.8 seconds each way, so the easing
// changes the speed only around that average. The start is taken once, at the call.
Motion TYCPoliceCarController::DriveTo(float place, Ease ease) {
  float from = LocalPositionX();
  return Over(
      *this, std::abs(place - from) / speed,
      [this, from, place](float share) {
        SetLocalPositionX(Lerp(from, place, share));
        Roll();
      },
      ease);
}

// Taken from the place alone and not summed up, so the tyres match after any jump. At the far end
// it is (9.81 - 24) / 0.56 radians, about -1452 degrees or four turns; parked it is 0.
void TYCPoliceCarController::Roll() {
  float degrees = (parking.x - LocalPositionX()) / tireRadius * radiansToDegrees;
  for (auto& socket : {leftTireSocket, rightTireSocket}) socket->SetLocalRotation(degrees);
}

void TYCPoliceCarController::SetLocked(bool isLocked) {
  SetWithinReach(doorAnim->object, !isLocked);
  for (auto& each : GetComponentsBelow<TYCPoliceCarDoor>()) SetWithinReach(each->object, !isLocked);
  auto body = GetComponentBelow<TYCPoliceCarDoors>();
  if (body && body->sitSockets) SetWithinReach(*body->sitSockets, !isLocked);
  carJack->SetUsable(!isLocked);
}

// Runs at the end of the drive and again when the gate has shut; the second time Shut finds
// nothing to do.
void TYCPoliceCarController::EnableButton() {
  passengers.Open();
  SetLocked(false);
  Shut(doorAnim);
}

void TYCPoliceCarController::DoorAnim_onStartAnimReached() {
  EnableButton();
  StopAllRoutines();
  // The sound of the way back loops and Drive does not stop it, so it lasts until the gate is
  // shut.
  ac3.Stop();
  if (particle) particle->Stop();
}

// Also one that is just opening.
void TYCPoliceCarController::Shut(const Ref<Frames>& frames) {
  // Nothing to do without an animation, at the first picture, or when it already plays backwards.
  if (!frames || frames->index == 0 || (frames->isPlaying && frames->inverse)) return;
  frames->inverse = true;
  frames->PlayAnimation();
}

// ---- People get in

void TYCPoliceCarDoors::OnStarted() {
  if (sitSockets->transform.ChildCount() < 4) return ComplainOnce("it has fewer than four seats");
  auto ignore = [&](int seat, auto question) {
    sitSockets->transform.Child(seat).GetComponent<TYSocket>()->draggableIgnoreInterogations.Add(*this, question);
  };
  // A true answer makes a seat refuse. The second seat of each pair refuses while the first is
  // empty, and the first refuses once it is taken, so people fill 0 before 1 and 2 before 3.
  ignore(1, &TYCPoliceCarDoors::IgnoreFrontSockets);
  ignore(0, &TYCPoliceCarDoors::IgnoreFrontSockets2);
  ignore(3, &TYCPoliceCarDoors::IgnoreBackSockets);
  ignore(2, &TYCPoliceCarDoors::IgnoreBackSockets2);
  for (auto& each : GetComponentsBelow<TYCPoliceCarDoor>()) {
    auto door = each->GetComponent<TYEClickObjectAnimation>();
    if (!door) continue;
    door->onEndAnimReached.Add(*this, &TYCPoliceCarDoors::DoorOpened);
    door->onStartAnimReached.Add(*this, &TYCPoliceCarDoors::DoorClosed);
    // The events tell only of changes, so the state at the start is applied here.
    SetOpen(*door, door->IsOpen());
  }
}

void TYCPoliceCarDoors::SetOpen(Component& door, bool isOpen) {
  // Any other name counts as the front door. The second seat behind each door, 3 or 1, must have a
  // box collider of its own.
  bool isBack = door.object.name == "Police_backDoor";
  (isBack ? clickableLeft : clickableRight)->SetEnabled(!isOpen);
  (isBack ? sitLeft : sitRight)->SetEnabled(isOpen);
  sitSockets->transform.Child(isBack ? 3 : 1).GetComponent<BoxCollider>()->SetEnabled(isOpen);
}

bool TYCPoliceCarDoors::IsTaken(int seat) const {
  return sitSockets->transform.Child(seat).GetComponent<TYSocket>()->Count() > 0;
}

void TYCPoliceCarDoor::OnStarted() {
  auto anim = GetComponent<TYEClickObjectAnimation>();
  if (!Needs(anim, "its animation")) return;
  // The same events also reach TYCPoliceCarDoors, which sees to the seats; here they change only
  // the window.
  anim->onEndAnimReached.Add(*this, &TYCPoliceCarDoor::Anim_onEndAnimReached);
  anim->onStartAnimReached.Add(*this, &TYCPoliceCarDoor::Anim_onStartAnimReached);
  SetOpen(anim->IsOpen());
}

void TYCPoliceCarDoor::SetOpen(bool isOpen) {
  window_up->SetActive(!isOpen);
  window_down->SetActive(isOpen);
}

}
