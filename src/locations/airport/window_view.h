#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom::Airport {

// What passes outside a window while the plane takes off and lands. It stands beside the things of its room, outside
// the save. All places are local ones. "land" is what lies ready for the ground, "to" for the air.
class TYCAirportMovingBG : public TYBehaviour {
 public:
  [[needed]] Ref<SceneObject> backgrounds, building;
  float toStartMove = 0, landFinishMove = 0;  // where the land stops to climb, and after its roll
  float toBuildingMove = 0, landBuildingMove = 0;
  float toRotateTo = 0, landRotateTo = 0;
  Vector3 toFlyMove, landFlyMove;                // far below in the air; at touchdown
  Vector3 landBGTeleport, landBuildingTeleport;  // where a landing begins
  Vector3 toBGTeleport, toBuildingTeleport;      // where a take-off begins
  float toBGRotate = 0, landBGRotate = 0;

  void TakeOff();
  void Land();
  void FinishTakeOff();
  void FinishLanding();
  void Fly();  // at once

 private:
  void Place(const Vector3& land, const Vector3& house, float scale, float degrees);
};

// Clouds that pass a window one after the other, from where it stands itself to where they stand. Also outside the
// save.
class TYCAirportSpawnRandom : public TYBehaviour {
 public:
  Vector2 randomTimeToSpawn;  // seconds before each one; without, 3 to 6 whole ones
  [[needed]] std::vector<Ref<SceneObject>> spawnList;
  float moveTime = 0;  // only stored

  // Along "x" or "y", each pass in so many seconds, from that local place.
  Routine StartSpawn(float time, std::string dir, float pos);
  void StartSpawnPublic(float time, std::string_view dir, float pos);
  // They glide back in that time; without a direction they are back at once.
  void StopRandomSpawning(float time, std::string_view dir);

 private:
  void OnStarted();

  std::vector<Vector3> startPoses;
};

}
