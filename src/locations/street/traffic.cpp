/*
 * Runs a traffic light that changes by tap and cars that cross the background by themselves. A
 * routine picks a car, waits and calls MoveCar, which hands the drive to a tween. Room changes
 * start and stop the routine, but not a drive that has begun.
 */
#include "locations/street/traffic.h"

#include "core/pick.h"
#include "core/rest.h"
#include "core/rooms/camera_manager.h"
#include "engine/time/tween.h"

namespace Tillory::Custom::Street {

void TYCStreetTrafficLight::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  auto lamp = lightSprite->GetComponent<SpriteRenderer>();
  if (!Needs(lamp, "the lamp's picture")) return;
  auto light = [&](Color color, const Vector3& place) {
    lamp->color = color;
    lightSprite->SetLocalPosition(place);
  };
  // The index counts on before the lamp is lit. A fourth tap finds 3, matches no case, makes the
  // lamp transparent and starts over at 0.
  switch (index++) {
    case 0:
      return light(redColor, redPos);
    case 1:
      return light(yellowColor, yellowPos);
    case 2:
      return light(greenColor, greenPos);
  }
  lamp->color = {1, 1, 1, 0};
  index = 0;
}

void TYCStreetCarInBackground::OnStarted() {
  RestsHere(transform);
  // The right end is wherever the car stands at the start; only the left end is a setting.
  rightPos = transform.LocalPosition().x;
}

void TYCStreetCarInBackground::MoveCar() {
  // A negative x scale mirrors the picture, so the car faces the way it drives.
  transform.SetLocalScale({moveRight ? 1.f : -1.f, 1, 1});
  Tween::MoveTo(object,
                {.x = moveRight ? rightPos : leftPos, .time = moveTime, .easetype = Ease::linear, .islocal = true});
  moveRight = !moveRight;
}

void TYCStreetCarInBackground::StopAndReset() {
  Tween::Stop(object);
  PutAtRest(transform);
  moveRight = false;
}

void TYCStreetStartCarInBG::OnStarted() {
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYCStreetStartCarInBG::ChangeRoom);
  Start();
}

void TYCStreetStartCarInBG::Start() {
  // Ends the earlier routine first, or two would send cars at the same time.
  Stop();
  TheRoutine = StartRoutine(StartCars());
}

Routine TYCStreetStartCarInBG::StartCars() {
  while (true) {
    auto car = Pick(cars);
    co_await Seconds(waitTime);
    if (car) car->MoveCar();
    // Together with the wait above, a waitTime of 3 sends the first car after 3 seconds and later
    // ones 6 seconds apart.
    co_await Seconds(waitTime);
  }
}

void TYCStreetStartCarInBG::ChangeRoom(TYGeneralGameManager::RoomInformations& room) {
  if (room.RoomName == roomName)
    Start();
  else if (room.RoomName != TYGeneralGameManager::Instance()->rooms[0].RoomName)  // the title lets them drive on
    Stop();
}

}
