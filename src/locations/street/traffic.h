#pragma once
#include "core/interactive.h"
#include "core/start/general_game_manager.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/objects/routine.h"

namespace Tillory::Custom::Street {

// Each tap lights the next lamp: red, yellow, green, none. Its places are local ones.
class TYCStreetTrafficLight : public TYInteractive {
 public:
  [[needed]] Ref<Transform> lightSprite;
  Color redColor, yellowColor, greenColor;
  Vector3 redPos, yellowPos, greenPos;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  int index = 0;
};

// A car that drives to the other end of its way, and back the next time. It begins at the right one.
class TYCStreetCarInBackground : public TYBehaviour {
 public:
  float moveTime = 1;   // seconds
  float leftPos = 149;  // a local place

  void MoveCar();
  void StopAndReset();

 private:
  void OnStarted();

  float rightPos = 0;
  bool moveRight = false;
};

// Sends one of the cars on its way now and then, while the camera is in their room.
class TYCStreetStartCarInBG : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<TYCStreetCarInBackground>> cars;
  float waitTime = 0;
  std::string roomName = "Dentist Waiting Room";

  Routine StartCars();

 private:
  void OnStarted();
  void OnBeforeSave() { Stop(); }
  void ChangeRoom(TYGeneralGameManager::RoomInformations& room);
  void Start();
  void Stop() { StopRoutine(TheRoutine); }

  RoutineHandle TheRoutine;
};

}
