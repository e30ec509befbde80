#pragma once
#include <vector>

#include "engine/math.h"

namespace Tillory {

// Steers a car over a table of waypoints: the finger sweeps from neighbour to neighbour, and the car drives after it.
class vWayPointSystem {
 public:
  struct vWayPoint {
    Vector3 point;
    int32_t x = -1, y = -1;  // below 0 while its cell is empty
  };
  std::vector<std::vector<vWayPoint>> waypoints;  // [x][y]
  std::vector<const vWayPoint*> schedule;         // those that were passed are none
  int32_t next = -1;                              // of the schedule; -1 without a route
  // What GetBetween found; at the table's edge there may be no second one.
  const vWayPoint* closest1 = nullptr;
  const vWayPoint* closest2 = nullptr;

  // A waypoint within `size` of the finger is under it.
  vWayPointSystem(int sizeX, int sizeY, float size, const Vector3& offset);
  vWayPointSystem(const vWayPointSystem&) = delete;
  void AddWaypoint(int x, int y, const Vector3& point);

  void Begin();
  void End();
  void Next();
  // Adds what is under the finger to the schedule, or cuts it back to there.
  void Update(const Vector3& mouse);
  // Along the schedule, or else the nearest waypoint on the finger's side.
  Vector3 GetNextDestination(const Vector3& mouse, const Vector3& currentPos);
  void GetBetween(const Vector3& point);

 private:
  const vWayPoint* At(int x, int y) const;
  // With a direction: of those that lie that way.
  const vWayPoint* GetClosestPoint(const Vector3& point, const Vector3& direction = {}) const;
  const vWayPoint* GetFromDirection(const Vector3& mouse, const Vector3& pos) const;

  float size;
  Vector3 offset;
};

}
