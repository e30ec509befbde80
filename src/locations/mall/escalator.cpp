#include "locations/mall/escalator.h"

#include "core/rooms/camera_manager.h"
#include "core/rooms/room_navigator.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "extensions/behaviours/sounds/sound_player.h"
#include "extensions/characters/character_controller.h"
#include "map/gps_map.h"
#include "save/sharing.h"

namespace Tillory::Custom {

Ref<TYRoomNavigator> TYCMallEscalator::Room::navigator() const { return rNavigator.GetTarget<TYRoomNavigator>(); }

Routine TYCMallEscalator::OnStarted() {
  if (!Needs(bottom.start && bottom.teleport && top.start && top.teleport, "a mark") || !Needs(speed > 0, "speed"))
    co_return;
  for (auto& step : sockets) {
    if (!Needs(step, "a step")) continue;
    HearComingAndGoing(*step, *this, &TYCMallEscalator::Socket_OnReceivedObject,
                       &TYCMallEscalator::Socket_OnRemovedObject);
  }
  TYCameraManager::Instance->onRoomChanged.Add(*this, &TYCMallEscalator::HandleRoomChanged);
  TYSharing::Instance().onBeforeSave.Add(*this, &TYCMallEscalator::BeforeSave);
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCMallEscalator::StopSoundManagers);
  co_await EndOfStart();
  if (rides.empty()) StopSoundManagers();
}

void TYCMallEscalator::HandleRoomChanged(TYGeneralGameManager::RoomInformations& entered) {
  for (auto& step : sockets) {
    if (step && step->Count() == 0 && !step->FirstToy()) PutAtLanding(*step, FloorOf(&entered));
  }
}

void TYCMallEscalator::Socket_OnReceivedObject(TYSocket& step, TYDraggableObject& toy) {
  auto rider = toy.GetComponent<Extensions::TYECharacterController>();
  if (!rider || RideOn(step) != rides.end()) return;
  for (auto& sound : soundManagers) {
    if (sound) sound->Play(0);
  }
  const Room* from = FloorOf(TYCameraManager::Instance->CurrentRoom());
  if (!from) return;
  const Room* to = from == &bottom ? &top : &bottom;
  // They ride on while the camera looks elsewhere.
  rides.push_back({step, rider, std::exchange(rider->addToMenu, false), from, to, from});
  rides.back().routine = StartRoutine(Move(step, toy, from == &bottom));
}

static Routine GlideByFrames(Ref<TYBehaviour> thing, Vector2 from, Vector2 to, float sharePerFrame) {
  for (float share = 0; share < 1 && thing; share += sharePerFrame) {
    thing->SetWorldPosition(Lerp(from, to, share));
    co_await NextFrame();
  }
  if (thing) thing->SetWorldPosition(to);
}

// Who has gone to the title or the map meanwhile is left there.
static bool IsInPlay(const TYGeneralGameManager::RoomInformations* room) {
  return room && !TYGeneralGameManager::Instance->IsStartRoom(room) && room->RoomName != GPSMap::roomName;
}

Routine TYCMallEscalator::Move(Ref<TYSocket> step, Ref<TYBehaviour> rider, bool goesUp) {
  const Room *from = goesUp ? &bottom : &top, *to = goesUp ? &top : &bottom;
  Vector2 appearsAt = to->teleport->Position(), landing = to->start->Position();
  co_await GlideByFrames(step, from->start->Position(), from->teleport->Position(), speed);
  if (step) step->SetSortingOrder(OrderOn(*to));
  co_await NextFrame();
  if (!step) co_return;

  RideOn(*step)->at = to;
  auto navigator = from->navigator();
  auto* shown = TYCameraManager::Instance->CurrentRoom();
  if (Needs(navigator, "rNavigator") && IsInPlay(shown) && shown->RoomName != navigator->goToRoom.RoomName)
    navigator->ChangeRoom(true, false);
  co_await GlideByFrames(step, appearsAt, landing, speed);
  if (rider)
    co_await GlideByFrames(rider, rider->WorldPosition(), rider->WorldPosition() + Vector2{moveAwayX, 0}, 0.05f);
  if (!step) co_return;

  RideOn(*step)->routine = {};  // it ends by itself
  step->DiscardAll();
  EndRide(*step);  // also when the rider is no more
  if (step->transform.IsBelow(transform)) co_return;
  while (NumOfChilds() > 0) transform.Child(0).SetParent(step->transform.Parent());
}

void TYCMallEscalator::EndRide(TYSocket& step) {
  if (std::ranges::none_of(sockets, [](auto& each) { return each && each->Count() > 0; })) StopSoundManagers();
  if (auto ride = RideOn(step); ride != rides.end()) {
    if (ride->rider) ride->rider->addToMenu = ride->couldBeParked;
    StopRoutine(ride->routine);
    rides.erase(ride);
  }
  PutAtLanding(step, FloorOf(TYCameraManager::Instance->CurrentRoom()));
}

// Riders get off at the landing of the floor that they are on, not out of sight or in the air.
void TYCMallEscalator::BeforeSave() {
  if (rides.empty()) return;
  Ride last = rides.back();
  for (Ride& ride : std::vector(rides)) {
    if (ride.step) ride.step->SetWorldPosition(ride.at->start->Position());
  }
  for (auto& step : sockets) {
    if (!step) continue;
    PutAtLanding(*step, last.from);
    step->SetSortingOrder(OrderOn(*last.to));
  }
}

const TYCMallEscalator::Room* TYCMallEscalator::FloorOf(const TYGeneralGameManager::RoomInformations* room) const {
  for (const Room* floor : {&bottom, &top}) {
    if (room && room->RoomName == floor->room.RoomName) return floor;
  }
  return nullptr;
}

std::vector<TYCMallEscalator::Ride>::iterator TYCMallEscalator::RideOn(const TYSocket& step) {
  return std::ranges::find_if(rides, [&](Ride& ride) { return ride.step == &step; });
}

void TYCMallEscalator::PutAtLanding(TYSocket& step, const Room* floor) {
  for (auto& toy : step.Toys()) toy->SetWorldPositionX(step.WorldPositionX() + moveAwayX);
  step.DiscardAll();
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
