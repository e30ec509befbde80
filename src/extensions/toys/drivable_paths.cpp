/*
 * Finds the gates and spawns of the drivable paths at the start, looks paths and nodes up by name,
 * and keeps a vehicle inside the colliders of a layer. The start routine waits node by node and
 * sets isReady last. The geometry has two stages: one finds where the straight way leaves the
 * zones, the other turns that hit into a step.
 */
#include "extensions/toys/drivable_paths.h"

#include "core/reports/logging.h"

namespace Tillory::Extensions {

Routine TYEDrivableManager::OnStarted() {
  if (!instance) instance = *this;
  if (instance != *this) Destroy(&object);
  if (paths.empty()) Error("Create at least one <b>Path</b> in the <b>Drivable Manager</b>.");
  // By number: a load may replace the table while this waits.
  for (size_t i = 0; i < paths.size(); ++i) {
    if (paths[i].nodes.empty()) {
      Error(Text("Add at least one <b>Node</b> to the '", paths[i].name, "' <b>Path</b>."));
      continue;
    }
    // The header has no increment, because j moves on only when both references of the node are
    // assigned. Bounds and node are read afresh after each wait.
    for (size_t j = 0; i < paths.size() && j < paths[i].nodes.size();) {
      const DrivableManagerNode& node = paths[i].nodes[j];
      if (!node.rgate.IsAssigned() || !node.rspawn.IsAssigned()) {
        co_await NextFrame();
        continue;
      }
      if (!node.Spawn()) {
        Error(Text("Be sure to add a <b>Spawn</b>(Transform) to the '", paths[i].name,
                   "' <b>Drivable System</b>'s node #<b>", j, "</b>"));
      }
      ++j;
    }
    co_await NextFrame();
  }
  isReady = true;
}

const DrivableManagerPath* TYEDrivableManager::GetPath(std::string_view key) const {
  auto found = std::ranges::find(paths, key, &DrivableManagerPath::name);
  if (found != paths.end()) return &*found;
  Error(Text("Requested <b>Drivable Path</b>: ", key, " not existing."));
  return nullptr;
}

// Paths that share a name are searched one after another. A miss gives null without a log entry,
// unlike in GetPath.
const DrivableManagerNode* TYEDrivableManager::GetNode(std::string_view key, const TYRoomNavigator& gate) const {
  for (auto& path : paths) {
    if (path.name != key) continue;
    for (auto& node : path.nodes) {
      if (node.Gate() == gate) return &node;
    }
  }
  return nullptr;
}

void TYEDrivableManager::Error(std::string_view message) {
  TYCDebugLogDisplayer::OwnPrinter("<color=#", errorColor, ">", message, "</color>");
}

RaycastHit PolyNavigation::GetLimitedDestinationInPolygon(Vector2 vDestiny, Vector2 vStart, LayerMask layer) {
  constexpr size_t mostCrossings = 21;
  constexpr float hair = 0.01f;
  struct OnlyFromOutside {
    bool before = std::exchange(Physics::queriesStartInColliders, false);
    ~OnlyFromOutside() { Physics::queriesStartInColliders = before; }
  } filter;

  // A cast finds where it enters a zone, so the way is walked backwards.
  Vector2 back = (vStart - vDestiny).Normalized() * hair;
  std::vector<Vector2> crossings;
  RaycastHit last;
  bool isFar = Distance(vDestiny, vStart) >= 0.15f;
  // With zones from 0 to 4 and from 6 to 10, a way from 1 to 8 is cast from 8, enters the first
  // zone at 4 and goes on from 3.99.
  for (Vector2 at = vDestiny; isFar && Distance(at, vStart) > hair && crossings.size() < mostCrossings;) {
    RaycastHit hit = Physics::Linecast(at, vStart, layer);
    if (!hit) break;
    crossings.push_back(hit.point);
    last = hit;
    at = hit.point + back;
  }
  // Searched from the start's side. A crossing counts as the exit if the spot just beyond it, 4.01
  // in that example, is uncovered; where zones overlap it is covered, and the search goes on.
  auto exit = std::find_if(crossings.rbegin(), crossings.rend(),
                           [&](Vector2 crossing) { return !Physics::OverlapPoint(crossing - back, layer); });
  last.point = exit == crossings.rend() ? vDestiny : *exit;
  return last;
}

Vector2 PolyNavigation::GetSlidedDestinationInPolygon(Vector2 vStart, const RaycastHit& hit, float normalSpeed,
                                                      float slideSpeed, float margin, LayerMask layer) {
  Vector2 way = hit.point - vStart;
  if (way.Length() < margin && hit.point != Vector2()) {
    // For a normal of (1, 0) and a push towards (0.6, 0.8) the cross product is 0.8, so the step
    // is (0, 0.8) times slideSpeed. A push straight at the edge gives 0.
    way = Vector2{-hit.normal.y, hit.normal.x} * (Cross(hit.normal, way.Normalized()) * slideSpeed);
  }
  Vector2 next = vStart + way * Clamp01(normalSpeed);
  return Physics::OverlapPoint(next, layer) ? next : vStart;
}

}
