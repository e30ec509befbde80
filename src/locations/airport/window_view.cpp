/*
 * Moves the view outside a window with tweens. A flight first puts land and building at their
 * starting places, then runs in two stages, the second called by name when the first ends. The
 * clouds have a routine that sends them off one by one; it relies on the places noted in
 * OnStarted, to which they return before each new start.
 */
#include "locations/airport/window_view.h"

#include "engine/time/tween.h"

namespace Tillory::Custom::Airport {

// ---- TYCAirportMovingBG

void TYCAirportMovingBG::Place(const Vector3& land, const Vector3& house, float scale, float degrees) {
  // Tweens left running would drag both away from the places set below.
  for (auto& object : {backgrounds, building}) Tween::Stop(*object);  // of the flight before
  backgrounds->transform.SetLocalPosition(land);
  backgrounds->transform.SetLocalScale({scale, 1, 1});
  backgrounds->transform.SetLocalEulerAngles({0, 0, degrees});
  building->transform.SetLocalPosition(house);
}

void TYCAirportMovingBG::TakeOff() {
  Place(toBGTeleport, toBuildingTeleport, 1, landBGRotate);
  // The tween runs on the land, but the method to call is on this object, hence the separate
  // target. The climb follows after 2 seconds and ends at 5.
  Tween::MoveTo(*backgrounds, {.x = toStartMove,
                               .time = 2,
                               .easetype = Ease::easeInSine,
                               .islocal = true,
                               .oncomplete = "FinishTakeOff",
                               .oncompletetarget = object.Handle<SceneObject>()});
}

void TYCAirportMovingBG::FinishTakeOff() {
  Tween::RotateTo(*backgrounds, {.z = toRotateTo, .time = 3, .easetype = Ease::linear, .islocal = true});
  Tween::MoveTo(*backgrounds, {.value = toFlyMove, .time = 3, .easetype = Ease::linear, .islocal = true});
  Tween::MoveTo(*building, {.x = toBuildingMove, .time = 2, .easetype = Ease::linear, .islocal = true});
}

void TYCAirportMovingBG::Land() {
  Place(landBGTeleport, landBuildingTeleport, -1, toBGRotate);
  // Turn and descent both take 3 seconds, so the roll that follows has the land to itself. The
  // building passes from 1.6 to 3.6 seconds, into the first part of the roll.
  Tween::RotateTo(*backgrounds, {.z = landRotateTo,
                                 .time = 3,
                                 .easetype = Ease::linear,
                                 .islocal = true,
                                 .oncomplete = "FinishLanding",
                                 .oncompletetarget = object.Handle<SceneObject>()});
  Tween::MoveTo(*backgrounds, {.value = landFlyMove, .time = 3, .easetype = Ease::linear, .islocal = true});
  Tween::MoveTo(*building,
                {.x = landBuildingMove, .time = 2, .delay = 1.6f, .easetype = Ease::linear, .islocal = true});
}

void TYCAirportMovingBG::FinishLanding() {
  Tween::MoveTo(*backgrounds, {.x = landFinishMove, .time = 2, .easetype = Ease::easeOutSine, .islocal = true});
}

void TYCAirportMovingBG::Fly() {
  // The same end as after FinishTakeOff. The building's tween there changes only x, so y and z
  // come from its starting place.
  Place(toFlyMove, {toBuildingMove, toBuildingTeleport.y, toBuildingTeleport.z}, 1, toRotateTo);
}

// ---- TYCAirportSpawnRandom

void TYCAirportSpawnRandom::OnStarted() {
  for (auto& cloud : spawnList) startPoses.push_back(cloud->transform.LocalPosition());
}

void TYCAirportSpawnRandom::StartSpawnPublic(float time, std::string_view dir, float pos) {
  StopRandomSpawning(0, {});
  // The routine outlives this call, so it gets its own copy of the direction.
  StartRoutine(StartSpawn(time, std::string(dir), pos));
}

Routine TYCAirportSpawnRandom::StartSpawn(float time, std::string dir, float pos) {
  for (auto& cloud : spawnList) {
    bool isSet = randomTimeToSpawn != Vector2();
    // The waits add up: after 4, 6 and 3 seconds the clouds set off at 4, 10 and 13. Each then
    // repeats its pass by itself.
    co_await Seconds(isSet ? Random::Range(randomTimeToSpawn.x, randomTimeToSpawn.y)
                           : static_cast<float>(Random::Range(3, 7)));
    TweenSettings pass{.time = time, .easetype = Ease::linear, .looptype = Loop::loop, .islocal = true};
    (dir == "y" ? pass.y : pass.x) = pos;
    Tween::MoveFrom(*cloud, pass);
  }
}

void TYCAirportSpawnRandom::StopRandomSpawning(float time, std::string_view dir) {
  StopAllRoutines();
  // Both lists go by the same index, so spawnList must stay as it was in OnStarted.
  for (size_t i = 0; i < spawnList.size(); ++i) {
    Tween::Stop(*spawnList[i]);
    if (dir.empty()) {
      spawnList[i]->transform.SetLocalPosition(startPoses[i]);
      continue;
    }
    TweenSettings back{.time = time, .easetype = Ease::linear, .islocal = true};
    (dir == "y" ? back.y : back.x) = dir == "y" ? startPoses[i].y : startPoses[i].x;
    Tween::MoveTo(*spawnList[i], back);
  }
}

}
