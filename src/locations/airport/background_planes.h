#pragma once
#include "core/behaviour.h"
#include "core/start/general_game_manager.h"
#include "locations/airport/sounds_manager.h"

namespace Tillory::Custom::Airport {

class TYCAirportControlRoomPlaneManager;

// A small plane that takes off or lands in the background now and then, while the camera is in one of its rooms. Its
// two children are two planes, each with its sound. All places are local ones.
class TYCAirportBgAirplane : public TYBehaviour {
 public:
  using RoomInformations = TYGeneralGameManager::RoomInformations;

  Ref<TYCAirportControlRoomPlaneManager> bigPlane;
  Vector2 landingPos, flyingPos;    // near the ground
  Vector2 landingPos2, flyingPos2;  // in the sky
  float minWait = 0, maxWait = 0;
  float animationTime = 1, animationTime2 = 1;
  bool restrictFlight = false;  // the big plane comes next
  bool isInFlight = false;
  std::vector<RoomInformations> allowedRooms;

  void Reset();    // out of sight, and no flight follows
  void Restart();  // flights may follow again

 private:
  void OnStarted();
  void TYCameraManager_Instance_onRoomChanged(RoomInformations& room);
  bool IsAllowedIn(const RoomInformations* room) const;
  Routine Fly();
  Routine Pass(Vector2 from, Vector2 to, float seconds, float fromDegrees, float toDegrees, bool gathersSpeed);

  Ref<TYCAirportSoundsManager> engines;  // of the plane that flies
};

// Three trucks that drive past behind the windows, one at a time, while the camera is in their room. They stand outside
// the save.
class TYCAirportTrucksInBG : public TYBehaviour {
 public:
  using RoomInformations = TYGeneralGameManager::RoomInformations;

  std::vector<Ref<SceneObject>> trucks;  // each with its sound; their wheels are their children from the third on
  Vector2 waitTime;
  float timeToMove = 0;
  float leftPos = 0, rightPos = 0;  // local ones
  float rotateTime = 0;             // turns of a wheel in one drive
  RoomInformations room;

 private:
  void OnStarted();
  void TYCameraManager_Instance_onRoomChanged(RoomInformations& entered);
  Routine GetIndex();
  void MoveCar(size_t truck);
  void StopTrucks();

  int index = 0;
  std::vector<bool> right;
};

}
