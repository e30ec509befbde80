/*
 * Carries characters between two floors on steps that are sockets. A character received by a step
 * gets an entry in rides, and Move glides the step from start to teleport on one floor, then from
 * teleport to start on the other, taking the camera along. The direction follows from the room the
 * camera is in. EndRide clears the entry and puts the step back at a landing, while empty steps
 * follow the camera to whichever of the two floors it enters.
 */
#include "locations/mall/escalator.h"

#include "core/rooms/camera_manager.h"
#include "core/rooms/room_navigator.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/sounds/sound_player.h"
#include "extensions/characters/character_controller.h"
#include "save/sharing.h"

namespace Tillory::Custom {

Ref<TYRoomNavigator> TYCMallEscalator::Room::navigator() const { return rNavigator.GetTarget<TYRoomNavigator>(); }

Routine TYCMallEscalator::OnStarted() {
  // A speed of 0 would keep GlideByFrames from ever arriving.
  if (!Needs(bottom.start && bottom.teleport && top.start && top.teleport, "a mark") || !Needs(speed > 0, "speed"))
    co_return;
  for (auto& step : sockets) {
    if (!Needs(step, "a step")) continue;
    HearComingAndGoing(*step, *this, &TYCMallEscalator::Socket_OnReceivedObject,
                       &TYCMallEscalator::Socket_OnRemovedObject);
  }
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCMallEscalator::HandleRoomChanged);
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCMallEscalator::StopSoundManagers);
  // A step may report its rider during the start, so silence is decided only after it.
  co_await EndOfStart();
  if (rides.empty()) StopSoundManagers();
}

void TYCMallEscalator::HandleRoomChanged(TYGeneralGameManager::RoomInformations& entered) {
  for (auto& step : sockets) {
    if (step && step->Count() == 0 && !step->FirstToy()) PutAtLanding(*step, FloorOf(&entered));
  }
}

void TYCMallEscalator::Socket_OnReceivedObject(TYSocket& step, TYDraggableObject& toy) {
  if (!toy.GetComponent<Extensions::TYECharacterController>() || RideOn(step) != rides.end()) return;
  for (auto& sound : soundManagers) {
    if (sound) sound->Play(0);
  }
  const Room* from = FloorOf(TYCameraManager::Instance()->CurrentRoom());
  if (!from) return;
  // Entered before the routine starts, because Move looks up its ride by the step.
  rides.push_back({step, Extensions::Carried(toy, GetOffPlace(*from)), from, {}});
  rides.back().routine = StartRoutine(Move(step, toy, from == &bottom));
}

// The share is of the whole way: 0.05 takes about 20 frames. The exact end is set last, since the
// sum of shares may miss it.
static Routine GlideByFrames(Ref<TYBehaviour> thing, Vector2 from, Vector2 to, float sharePerFrame) {
  for (float share = 0; share < 1 && thing; share += sharePerFrame) {
    thing->SetWorldPosition(Lerp(from, to, share));
    co_await NextFrame();
  }
  if (thing) thing->SetWorldPosition(to);
}

Routine TYCMallEscalator::Move(Ref<TYSocket> step, Ref<TYBehaviour> rider, bool goesUp) {
  const Room *from = goesUp ? &bottom : &top, *to = goesUp ? &top : &bottom;
  Vector2 appearsAt = to->teleport->Position(), landing = to->start->Position();
  co_await GlideByFrames(step, from->start->Position(), from->teleport->Position(), speed);
  if (step) step->SetSortingOrder(OrderOn(*to));
  co_await NextFrame();
  if (!step) co_return;

  // The entry must still exist here, and does because EndRide stops the routine of a ride that it
  // erases.
  RideOn(*step)->at = to;
  RideOn(*step)->rider.SetGround(GetOffPlace(*to));
  if (auto stairs = from->navigator(); Needs(stairs, "rNavigator"))
    TYCameraManager::Instance()->TakeAlong(from->room, stairs->goToRoom, stairs->startLocation, stairs->delay);
  co_await GlideByFrames(step, appearsAt, landing, speed);
  if (rider)
    co_await GlideByFrames(rider, rider->WorldPosition(), rider->WorldPosition() + Vector2{moveAwayX, 0}, 0.05f);
  if (!step) co_return;

  RideOn(*step)->routine = {};  // it ends by itself
  step->DiscardAll();
  EndRide(*step);  // also when the rider is no more
  // When the step no longer hangs below the escalator, the escalator's children move to the step's
  // parent. Child 0 is the next each time, as the one just moved has left the list.
  if (step->transform.IsBelow(transform)) co_return;
  while (NumOfChilds() > 0) transform.Child(0).SetParent(step->transform.Parent());
}

void TYCMallEscalator::EndRide(TYSocket& step) {
  if (std::ranges::none_of(sockets, [](auto& each) { return each && each->Count() > 0; })) StopSoundManagers();
  const Room* floor = FloorOf(TYCameraManager::Instance()->CurrentRoom());
  if (auto ride = RideOn(step); ride != rides.end()) {
    // With the camera on neither floor, the step goes to the one its ride was on last.
    if (!floor) floor = ride->at;
    StopRoutine(ride->routine);
    rides.erase(ride);
  }
  PutAtLanding(step, floor);
}

const TYCMallEscalator::Room* TYCMallEscalator::FloorOf(const TYGeneralGameManager::RoomInformations* room) const {
  for (const Room* floor : {&bottom, &top}) {
    if (room && room->RoomName == floor->room.RoomName) return floor;
  }
  return nullptr;
}

Vector2 TYCMallEscalator::GetOffPlace(const Room& floor) const {
  return Vector2(floor.start->Position()) + Vector2{moveAwayX, 0};
}

std::vector<TYCMallEscalator::Ride>::iterator TYCMallEscalator::RideOn(const TYSocket& step) {
  return std::ranges::find_if(rides, [&](Ride& ride) { return ride.step == &step; });
}

void TYCMallEscalator::PutAtLanding(TYSocket& step, const Room* floor) {
  // Moved aside first, so that they are let go beside the step and not on it.
  for (auto& toy : step.Toys()) toy->SetWorldPositionX(step.WorldPositionX() + moveAwayX);
  step.DiscardAll();
  // Without a floor the step is emptied but stays where it is.
  if (!floor || !floor->start) return;
  step.SetWorldPosition(floor->start->Position());
  step.SetSortingOrder(OrderOn(*floor));
}

void TYCMallEscalator::StopSoundManagers() {
  for (auto& sound : soundManagers) {
    if (sound) sound->Stop(0);
  }
}

}
