/*
 * Records the way points that a pointer passes over and gives them out one by one as destinations.
 * Update adds to the schedule or shortens it, and GetNextDestination returns the entry at next,
 * moving on when it is reached. Without a scheduled point it heads for the nearest one towards the
 * pointer. The schedule points into waypoints, and entries already passed are null.
 */
#include "map/roads/way_point_system.h"

#include <cstdio>

#include "engine/log.h"

namespace Tillory {

// One step along x or z, whichever is more against the direction.
static Vector3 WayPointStepAgainst(const Vector3& direction) {
  // Equal amounts go to z: (3, 0, -1) gives (-1, 0, 0), while (2, 0, 2) gives (0, 0, -1), as does
  // no direction at all.
  if (std::abs(direction.x) > std::abs(direction.z)) return {direction.x < 0 ? 1.f : -1.f, 0, 0};
  return {0, 0, direction.z < 0 ? 1.f : -1.f};
}

vWayPointSystem::vWayPointSystem(int sizeX, int sizeY, float size, const Vector3& offset)
    : waypoints(std::max(sizeX, 0), std::vector<vWayPoint>(std::max(sizeY, 0))), size(size), offset(offset) {}

void vWayPointSystem::AddWaypoint(int x, int y, const Vector3& point) {
  // Throws std::out_of_range outside the size given to the constructor.
  waypoints.at(x).at(y) = {point + offset, x, y};
}

void vWayPointSystem::Begin() {
  End();
  // Moves next from -1 to 0, so the first point that Update adds becomes the current one.
  Next();
}

void vWayPointSystem::End() {
  schedule.clear();
  next = -1;
}

void vWayPointSystem::Next() {
  // A passed point becomes null, so Update no longer finds it and may schedule it again.
  if (next >= 0 && next < std::ssize(schedule)) schedule[next] = nullptr;
  ++next;
}

void vWayPointSystem::Update(const Vector3& mouse) {
  for (auto& column : waypoints) {
    for (auto& waypoint : column) {
      if (waypoint.x < 0 || Distance(waypoint.point, mouse) > size) continue;
      if (auto known = std::ranges::find(schedule, &waypoint); known != schedule.end()) {
        // Going back shortens the way: with A, B and C scheduled, returning to B drops C.
        schedule.erase(known + 1, schedule.end());
        continue;
      }
      const vWayPoint* last = schedule.empty() ? nullptr : schedule.back();
      // Only a direct neighbour may follow: after (2, 3), (3, 3) is taken, but (3, 4) ends this
      // update. When the last entry has been passed it is null, and the way may go on from
      // anywhere.
      if (last && std::abs(waypoint.x - last->x) + std::abs(waypoint.y - last->y) > 1) return;
      schedule.push_back(&waypoint);
    }
  }
}

Vector3 vWayPointSystem::GetNextDestination(const Vector3& mouse, const Vector3& currentPos) {
  // A pointer this near drops the whole schedule and starts a new one.
  if (Distance(mouse, currentPos) <= 1.5f) {
    Begin();
    return currentPos;
  }
  auto current = [&] { return next >= 0 && next < std::ssize(schedule) ? schedule[next] : nullptr; };
  if (current()) {
    if (Distance(current()->point, currentPos) <= 0.3f) Next();
    // Asked again because Next may have moved past the last entry; the current place then means to
    // stay.
    return current() ? current()->point : currentPos;
  }
  const vWayPoint* found = GetFromDirection(mouse, currentPos);
  if (!found) return currentPos;
  char place[160];
  std::snprintf(place, sizeof place, "(%.1f, %.1f, %.1f)", found->point.x, found->point.y, found->point.z);
  LogInfo(found->x, " ", found->y, " ", place);
  return found->point;
}

void vWayPointSystem::GetBetween(const Vector3& point) {
  closest2 = closest1 = GetClosestPoint(point);
  if (!closest1) return;
  Vector3 step = WayPointStepAgainst(point - closest1->point);
  closest2 = At(closest1->x + static_cast<int>(step.x), closest1->y + static_cast<int>(step.z));
}

const vWayPointSystem::vWayPoint* vWayPointSystem::At(int x, int y) const {
  // The order matters: x has to be checked before waypoints[x] is read. A place whose x is
  // negative holds no point and gives null.
  bool isInside = x >= 0 && x < std::ssize(waypoints) && y >= 0 && y < std::ssize(waypoints[x]);
  return isInside && waypoints[x][y].x >= 0 ? &waypoints[x][y] : nullptr;
}

const vWayPointSystem::vWayPoint* vWayPointSystem::GetClosestPoint(const Vector3& point,
                                                                   const Vector3& direction) const {
  const vWayPoint* best = nullptr;
  for (auto& column : waypoints) {
    for (auto& waypoint : column) {
      // A zero direction lets all points through. Otherwise only those ahead count, so a point
      // exactly at the given place is left out.
      if (waypoint.x < 0 || (direction != Vector3{} && Dot(waypoint.point - point, direction) <= 0)) continue;
      if (!best || Distance(waypoint.point, point) < Distance(best->point, point)) best = &waypoint;
    }
  }
  return best;
}

const vWayPointSystem::vWayPoint* vWayPointSystem::GetFromDirection(const Vector3& mouse, const Vector3& pos) const {
  // The direction is reversed twice and so leads to the mouse: from the origin to a mouse at (5,
  // 0, 1), the step is (1, 0, 0).
  return GetClosestPoint(pos, WayPointStepAgainst(pos - mouse));
}

}
