/*
 * Drives a car over a grid of road squares towards a marker, either after a tap or while a finger
 * drags it. SearchTo moves the marker and has a path searched, FollowPath walks that path node by
 * node in each frame, and TurnCar picks the picture from the movement. The grid's newPath flag
 * hands a path over from the search to the drive. The follow flags, which MapNavigator sets as
 * well, decide whether the camera comes along. The start place and the closest-point lookups use
 * the map's road lines instead of the grid.
 */
#include "map/roads/map_car.h"

#include "map/roads/map_navigator.h"

namespace Tillory {

static constexpr float roadMarkerHeight = 0.22f;
static constexpr float roadCameraDistance = 16;  // along z, from what it looks at

void MapCar::OnStarted() {
  rigidbody = GetComponent<GlidingBody>();
  // Only x and z come from the nearest road line, so the car keeps its own height.
  Vector3 place = transform.Position();
  GetClosestPointFromAll(place);
  transform.SetPosition({place.x, transform.Position().y, place.z});
  target->transform.SetPosition(transform.Position());
}

vMapGrid* MapCar::Grid() const { return map && map->pathfinding ? map->pathfinding->grid.Get() : nullptr; }

void MapCar::MouseDown(Vector3, Vector3 gPos) {
  lastPos = transform.Position();
  offset = lastPos - gPos;
  deltaLerped = {};
  if (rigidbody) rigidbody->drag = 0;
  follow = followPath = true;
}

void MapCar::MouseHold(Vector3 pos) {
  if (!target) return;
  target->transform.SetPosition({pos.x, roadMarkerHeight, pos.z});
  // The finger counts as 0.1 high, so the car's height is part of this distance. Nearer than the
  // minimum, the car keeps the path it already has.
  if (!navigateByClick && Distance(Vector3{pos.x, 0.1f, pos.z}, transform.Position()) > targetMinDistance)
    SearchTo(pos);
  TurnCar();
}

void MapCar::MouseUp(Vector3 pos) {
  follow = false;
  // With the camera on the marker, the car drives on to the end of its path after it is let go.
  if (!navigateByClick && getCamFocus) followPath = false;
  if (!rigidbody) return;
  rigidbody->drag = 10;
  Vector3 fling = pos + offset - transform.Position();
  float length = fling.Length();
  (carDirection == CarDirection::Horizontal ? fling.z : fling.x) = 0;
  // The length dates from before the part across the car's direction was dropped. A length of 0.5
  // gives a speed of 3, and from two thirds on it stays at 4.
  if (length > 0) rigidbody->velocity = fling.Normalized() * std::min(6 * length, 4.f);
}

// FindPath takes no goal but reads the position of its own target, so the marker has to move first
// and be that same object. When nothing is found, the result is still true if an earlier path
// hasn't been taken up.
bool MapCar::SearchTo(Vector3 goal) {
  if (!target || !Grid()) return false;
  target->transform.SetPosition({goal.x, roadMarkerHeight, goal.z});
  map->pathfinding->FindPath();
  return Grid()->newPath;
}

void MapCar::FollowPath() {
  following = false;
  vMapGrid* grid = Grid();
  if (!followPath || !grid || !target) return;
  // The path leaves out the square that the car stands on, and index 1 passes over the first step
  // too. A path of one node or none therefore counts as driven at once.
  if (std::exchange(grid->newPath, false)) targetIndex = 1;
  if (targetIndex == 0) return;  // there has been no path yet
  if (targetIndex >= grid->Path().size()) {
    if (navigateByClick && navigateCamReturn) blockFollow = false;
    if (navigateByClick) followPath = false;
    return target->transform.SetPosition({10000, 0, 0});
  }
  Vector3 goal = GetValidNode(*grid->Path()[targetIndex]).worldPosition;
  following = true;
  lastPos = transform.Position();
  Vector3 way = goal - lastPos;
  // Never farther than the node: at speed 20, a frame of 0.02 seconds moves the car 0.4 at most.
  Vector3 place = lastPos + way.Normalized() * std::min(way.Length(), carSpeed * Clock::FrameSeconds());
  // Heights are levelled so that the arrival test below measures only along the ground.
  place.y = goal.y = lastPos.y;
  transform.SetPosition(place);
  // While dragging, this searches again from the new place, so the next frame starts over at index
  // 1. Once the marker is within targetMinDistance, or after a tap, the index counts on to the end
  // instead.
  MouseHold(target->transform.Position());
  if (Distance(place, goal) <= 0.3f) ++targetIndex;
}

// The lane beside a node, if there is one.
const vMapNode& MapCar::GetValidNode(const vMapNode& node) const {
  if (!node.walkable || node.penalty == 0) return node;
  // The offsets fit the roads of CreateGrid: squares beside a lane column find it one step left or
  // right, and the two rows below a lane row find it one or two steps up. With skipX 4, column 5
  // gives the lane in column 6.
  for (auto [dx, dy] : {std::pair{1, 0}, {-1, 0}, {0, 1}, {0, 2}}) {
    const vMapNode* beside = Grid()->GetNode(node.gridX + dx, node.gridY + dy);
    if (beside && beside->walkable && beside->penalty == 0) return *beside;
  }
  return node;
}

void MapCar::TurnCar() {
  const Vector3 place = transform.Position();
  // The difference is old place minus new, so a positive x means driving left and a positive z
  // towards the viewer. FollowPath and MouseDown set lastPos before the car moves.
  deltaLerped = Lerp(deltaLerped, std::exchange(lastPos, place) - place, Clamp01(10 * Clock::FrameSeconds()));
  auto choose = [](float moved, const Ref<SpriteRenderer>& whenAbove, const Ref<SpriteRenderer>& whenBelow) {
    // Too small a movement keeps the picture that was shown last, so a standing car doesn't
    // flicker.
    if (std::abs(moved) <= 0.01f) return;
    if (whenAbove) whenAbove->SetEnabled(moved > 0);
    if (whenBelow) whenBelow->SetEnabled(moved < 0);
  };
  // This is still the direction that the previous call found; it is renewed further down.
  if (carDirection == CarDirection::Horizontal) {
    choose(deltaLerped.x, backwardRenderer, forwardRenderer);
  } else {
    choose(deltaLerped.z, frontRenderer, backRenderer);
  }
  for (auto& wheel : wheels) {
    if (wheel)
      wheel->transform.SetLocalRotation(wheel->transform.LocalRotation() * Quaternion::Angle(deltaLerped.x * 120));
  }

  // The unsmoothed step takes over here: it decides the direction and is what the next call blends
  // from.
  deltaLerped = std::exchange(lastCarPosition, place) - place;
  // A held car is asked twice a frame; the second time it hasn't moved, which says nothing of its direction.
  if (deltaLerped.x == 0 && deltaLerped.z == 0) return;
  const bool isVertical = std::abs(deltaLerped.z) > std::abs(deltaLerped.x);
  carDirection = isVertical ? CarDirection::Vertical : CarDirection::Horizontal;
  for (auto& picture : {frontRenderer, backRenderer}) {
    if (picture) picture->object.SetActive(isVertical);
  }
  for (auto& picture : {forwardRenderer, backwardRenderer}) {
    if (picture) picture->object.SetActive(!isVertical);
  }
}

void MapCar::OnLateFrame() {
  auto navigator = MapNavigator::instance;
  if (!follow || blockFollow || !navigator || !navigator->cam) return;
  // The grid's target is the place of the last search, so it stays useful when FollowPath has sent
  // the marker far away.
  Vector3 focus = getCamFocus || navigateByClick || !Grid() ? transform.Position() : Grid()->target;
  navigator->SetFarCameraPos({focus.x, navigator->cam->transform.Position().y, focus.z - roadCameraDistance});
}

static const GenerateMap::PathLine* SnapToRoadLines(Vector3& point,
                                                    const std::vector<const GenerateMap::PathLine*>& lines) {
  const GenerateMap::PathLine* best = nullptr;
  Vector3 nearest;
  for (auto* line : lines) {
    Vector3 on = GenerateMap::PathLine::ProjectPointOnLineSegment(line->start.pos, line->end.pos, point);
    // On a tie the earlier line wins.
    if (best && Distance(on, point) >= Distance(nearest, point)) continue;
    best = line;
    nearest = on;
  }
  point = nearest;
  return best;
}

const GenerateMap::PathLine* MapCar::GetClosestPointFromAll(Vector3& point) const {
  std::vector<const GenerateMap::PathLine*> lines;
  for (auto& line : map->ProcessedLines()) lines.push_back(&line);
  return SnapToRoadLines(point, lines);
}

const GenerateMap::PathLine* MapCar::GetClosestPointFromEnds(Vector3& point, const GenerateMap::PathLine& path) const {
  for (auto& crossing : map->intersectionPoints) {
    // This close to an inner crossing, the point stays where it is and keeps its line. Height
    // doesn't count.
    if (std::hypot(crossing.x - point.x, crossing.z - point.z) <= map->intersectionRadius / 200) return &path;
  }
  // Its own line comes first and so wins ties. Connected lines join only when the projection is
  // within 0.1 of an end, which keeps the point from jumping to a road alongside.
  std::vector lines{&path};
  Vector3 on = GenerateMap::PathLine::ProjectPointOnLineSegment(path.start.pos, path.end.pos, point);
  const bool isAtStart = Distance(on, path.start.pos) <= 0.1f;
  if (isAtStart || Distance(on, path.end.pos) <= 0.1f) {
    for (auto* tip : isAtStart ? path.startConnections : path.endConnections) lines.push_back(tip->parentLine);
  }
  return SnapToRoadLines(point, lines);
}

void MapCar::NavigateByClick() {
  navigateByClick = navigateWithClick->IsOn();
  auto show = [](const Ref<Toggle>& toggle, bool isShown) {
    if (toggle && toggle->transform.Parent()) toggle->transform.Parent()->object.SetActive(isShown);
  };
  show(followTheCar, !navigateByClick);
  show(navigateReturnCam, navigateByClick);
  // A change of mode lets go of the camera; in click mode MapNavigator sets follow again once the
  // car moves.
  follow = blockFollow = false;
}

void MapCar::NavigateReturn() { navigateCamReturn = navigateReturnCam->IsOn(); }

void MapCar::FollowTheCar() { getCamFocus = followTheCar->IsOn(); }

void MapCar::CarStartDistance() { targetMinDistance = ShowSliderValue(*carStartDistance, carStartText); }

void MapBuildings::OnStarted() {
  // Five to a row, and children after the twentieth stay where they are. Child 7 is in column 2 of
  // row 1, at (26, 0, 8).
  for (int i = 0; i < std::min(transform.ChildCount(), 20); ++i)
    transform.Child(i).SetLocalPosition(Vector3(13 * (i % 5), 0, 8 * (i / 5)));
}

void MapBuilding::OnStarted() {
  // The field counts on: starting from 5, three pictures get 5, 6 and 7, and it ends at 8.
  for (auto& picture : GetComponentsBelow<SpriteRenderer>()) picture->sortingOrder = sortingOrder++;
}

}
