/*
 * Runs the traffic behind the airport's rooms: a small plane that takes off or lands after random
 * waits, and trucks that drive past in turn. Both are loops in routines that the camera's room
 * changes start and stop, so nothing moves for a room that doesn't show it. The plane's loop also
 * ends once restrictFlight is set, and then hands over to the big plane.
 */
#include "locations/airport/background_planes.h"

#include <cmath>
#include <numbers>

#include "core/motions.h"
#include "core/pick.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/full_view.h"
#include "engine/time/tween.h"
#include "locations/airport/cockpit.h"
#include "locations/airport/tower_screen.h"

namespace Tillory::Custom::Airport {

// ---- TYCAirportBgAirplane

void TYCAirportBgAirplane::OnStarted() {
  isInFlight = restrictFlight = false;  // as it was when the game was left
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCAirportBgAirplane::TYCameraManager_Instance_onRoomChanged);
  Restart();
}

bool TYCAirportBgAirplane::IsAllowedIn(const RoomInformations* room) const {
  return room && std::ranges::count(allowedRooms, room->RoomName, &RoomInformations::RoomName);
}

void TYCAirportBgAirplane::TYCameraManager_Instance_onRoomChanged(RoomInformations& room) {
  // While flights are restricted a room change must not stop the routine, since the end of Fly is
  // what brings on the big plane.
  if (restrictFlight) return;
  if (IsAllowedIn(&room)) {
    // A plane in the air flies on from one allowed room to the next; one that still waits begins
    // its wait anew.
    if (isInFlight) return;
    StopAllRoutines();
    StartRoutine(Fly());
    return;
  }
  StopAllRoutines();
  isInFlight = false;
  SetLocalPosition(landingPos);
}

void TYCAirportBgAirplane::Reset() {
  StopAllRoutines();
  SetLocalPosition(landingPos2);
}

void TYCAirportBgAirplane::Restart() {
  Reset();
  restrictFlight = isInFlight = false;
  if (IsAllowedIn(TYCameraManager::Instance()->CurrentRoom())) StartRoutine(Fly());
}

Routine TYCAirportBgAirplane::Pass(Vector2 from, Vector2 to, float seconds, float fromDegrees, float toDegrees,
                                   bool gathersSpeed) {
  co_await Over(seconds, [&](float share) {
    // Only the height and the tilt are eased; x moves evenly. Halfway through the time a pass that
    // gathers speed has made 1 - cos(0.25 * 90 degrees), about 8% of its climb, and the other kind
    // sin(45 degrees), about 71% of its descent.
    float quarter = std::numbers::pi_v<float> / 2;
    float eased = gathersSpeed ? 1 - std::cos(share * share * quarter) : std::sin(share * quarter);
    SetLocalPosition({Lerp(from.x, to.x, share), Lerp(from.y, to.y, eased)});
    SetWorldRotation(Lerp(fromDegrees, toDegrees, eased));
    if (engines) Core::FullView::IsAnyOn() ? engines->Mute() : engines->UnMute(false);  // a game hides it
  });
}

Routine TYCAirportBgAirplane::Fly() {
  // The flag is looked at only between flights: if it is set during a wait or in the air, that
  // flight is still flown to its end.
  while (!restrictFlight) {
    co_await Seconds(Random::Range(minWait, maxWait));
    isInFlight = true;
    bool takesOff = Random::Range(0.f, 1.f) < 0.5f;
    // The picture is mirrored for a landing, which flies the same two legs the other way round.
    SetScale({takesOff ? 1.f : -1.f, Scale().y});
    int variant = Random::Range(0, 2);
    for (int i = 0; i < 2; ++i) transform.Child(i).object.SetActive(i == variant);
    engines = transform.Child(variant).GetComponent<TYCAirportSoundsManager>();
    if (engines) engines->Play(0);
    if (takesOff) {
      co_await Pass(landingPos, flyingPos, animationTime, 0, -6, true);
      // The second leg begins at another place but with the -6 degrees at which the first ended,
      // so the tilt doesn't jump.
      co_await Pass(landingPos2, flyingPos2, animationTime2, -6, -18, true);
    } else {
      co_await Pass(flyingPos2, landingPos2, animationTime2, 15, 8, false);
      co_await Pass(flyingPos, landingPos, animationTime, 8, 0, false);
    }
    if (engines) engines->Stop(0);
    isInFlight = false;
  }
  if (!Needs(bigPlane, "bigPlane")) co_return;
  bigPlane->TakePlaneAlong();
  if (auto plane = bigPlane->Plane()) bigPlane->ShowLights(plane->inAir);
}

// ---- TYCAirportTrucksInBG

void TYCAirportTrucksInBG::OnStarted() {
  // One flag for each truck, false at first: its next drive goes to leftPos. MoveCar flips it each
  // time.
  right.resize(trucks.size());
  if (!trucks.empty())
    TYCameraManager::Instance()->onRoomChanged.Add(*this,
                                                   &TYCAirportTrucksInBG::TYCameraManager_Instance_onRoomChanged);
}

void TYCAirportTrucksInBG::TYCameraManager_Instance_onRoomChanged(RoomInformations& entered) {
  if (entered.RoomName != room.RoomName) {
    index = 0;
    StopTrucks();
  } else if (index++ == 0) {
    // Only the first event for this room since the last one for another room starts the loop. A
    // second loop would send out trucks while others still drive.
    StartRoutine(GetIndex());
  }
}

Routine TYCAirportTrucksInBG::GetIndex() {
  while (true) {
    // The last drive has to be over before the next truck is picked. With a timeToMove of 5 and a
    // waitTime from 2 to 4, drives begin 7.01 to 9.01 seconds apart.
    co_await Seconds(timeToMove + 0.01f);
    auto truck = static_cast<size_t>(PickPlace(trucks));
    co_await Seconds(Random::Range(waitTime.x, waitTime.y));
    MoveCar(truck);
  }
}

void TYCAirportTrucksInBG::MoveCar(size_t truck) {
  Transform& car = trucks[truck]->transform;
  for (int i = 2; i < car.ChildCount(); ++i)
    Tween::RotateBy(car.Child(i).object, {.z = rotateTime, .time = timeToMove, .easetype = Ease::linear});
  // The picture turns round by a change of sign, so it depends on the drives going left and right
  // by turns.
  car.SetLocalScale({-car.LocalScale().x, car.LocalScale().y, 1});
  Tween::MoveTo(
      car.object,
      {.x = right[truck] ? rightPos : leftPos, .time = timeToMove, .easetype = Ease::linear, .islocal = true});
  right[truck] = !right[truck];
  if (auto engine = car.GetComponent<TYCMallSoundManager>())
    Core::PlaySound(engine->sound, {.is3D = true, .target = car.Handle<Transform>()});
}

void TYCAirportTrucksInBG::StopTrucks() {
  StopAllRoutines();
  for (auto& truck : trucks) {
    Tween::Stop(*truck);
    Vector3 place = truck->transform.LocalPosition();
    truck->transform.SetLocalPosition({rightPos, place.y, place.z});
  }
}

}
