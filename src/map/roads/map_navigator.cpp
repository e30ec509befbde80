/*
 * Turns the first touch into one of three things: holding a map item, panning the camera, or a tap
 * that sends the car somewhere. OnFrame passes the touch to MouseDown, MouseHold and MouseUp, with
 * mouseDown marking a touch in progress and currentItem the item it holds. Camera moves are only
 * wishes written to camNewPos; OnFrame lets the real camera glide there, and SetNearCameraPos
 * draws the wish back into its resting range after the finger has left.
 */
#include "map/roads/map_navigator.h"

#include <cstdio>

#include "engine/drawing/screen.h"
#include "engine/input/touches.h"
#include "engine/physics/layers.h"

namespace Tillory {

static LayerMask RoadGroundAnd(std::string_view layer) { return Layers::Mask({"L_FLOOR_CHARACTER", layer}); }

static Vector2 RoadScreenSize() { return {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())}; }

static Vector2 RoadFingerShare() {
  return {Touches::Pointer().x / RoadScreenSize().x, Touches::Pointer().y / RoadScreenSize().y};
}

void MapNavigator::OnCreated() {
  cam = Camera::Main();
  // Without this the camera would start by gliding away from where the scene put it.
  if (cam) camNewPos = cam->transform.Position();
  instance = *this;
}

void MapNavigator::OnFrame() {
  if (!Needs(car, "car") || !Needs(cam, "cam")) return;
  if (car->following && car->navigateByClick) car->follow = true;
  SetNearCameraPos();
  // The share applies per frame, not per second: at 0.1, a camera 10 away moves 1, then 0.9.
  cam->transform.SetPosition(Lerp(cam->transform.Position(), camNewPos, Clamp01(camDragSpeed)));

  auto touches = Touches::All();
  // This also runs in each frame without a touch; MouseUp returns at once when nothing was down.
  if (touches.empty() || touches[0].phase == TouchPhase::Ended || touches[0].phase == TouchPhase::Cancelled)
    return MouseUp();
  const bool isOverInterface = Touches::IsOverInterface(touches[0].fingerId);
  if (touches[0].phase == TouchPhase::Began) {
    MouseDown(isOverInterface);
  } else if (!isOverInterface) {
    MouseHold();
  }
}

GroundHit MapNavigator::GetHitFromPort(Vector2 position, bool groundOnly) const {
  if (!cam) return {};
  // Asking for the ground names the same layer twice, so items can't get in the way of the ray.
  return CastGroundRay(*cam, position * RoadScreenSize(),
                       RoadGroundAnd(groundOnly ? "L_FLOOR_CHARACTER" : "L_INTERACTIVE"));
}

GroundHit MapNavigator::HitUnderFinger(bool groundOnly) const { return GetHitFromPort(RoadFingerShare(), groundOnly); }

void MapNavigator::MouseDown(bool isOverInterface) {
  if (std::exchange(mouseDown, true)) return;
  mouseDownPosition = Touches::Pointer();
  beganOnInterface = isOverInterface;
  const GroundHit ground = HitUnderFinger(true);
  // Empty when the finger is off the ground; the first MouseHold that hits ground then only fills
  // it, and panning starts after that.
  startPos = ground.box ? std::optional(ground.point) : std::nullopt;
  if (isOverInterface) return;
  if (car->navigateByClick) {
    // The camera stops following so that the finger can pan. A tap lifts this again; after a drag
    // it takes navigateCamReturn, in MouseUp or when the car arrives.
    car->blockFollow = true;
    return;
  }
  const GroundHit hit = HitUnderFinger(false);
  if (!hit.box) return;
  currentItem = hit.box->GetComponent<MapItem>();
  // The box that was hit may be a child of the item, so its parent is asked too.
  if (auto parent = hit.box->transform.Parent(); parent && !currentItem) currentItem = parent->GetComponent<MapItem>();
  if (currentItem) currentItem->MouseDown(hit.point, ground.point);
}

void MapNavigator::MouseHold() {
  const GroundHit ground = HitUnderFinger(true);
  if (!mouseDown || !ground.box) return;
  if (currentItem) {
    currentItem->MouseHold(ground.point);
  } else if (startPos) {
    // The camera goes against the finger: ground that moved 2 to the right under it takes the
    // camera 2 to the left.
    SetFarCameraPos(camNewPos - Vector3{ground.point.x - startPos->x, 0, ground.point.z - startPos->z});
  }
  startPos = ground.point;
}

void MapNavigator::MouseUp() {
  if (!std::exchange(mouseDown, false) || !car) return;
  // The item is cleared before its MouseUp runs, so the edge rule in SetFarCameraPos no longer
  // applies. Off the ground, the last known ground point stands in.
  if (auto item = std::exchange(currentItem, nullptr)) {
    const GroundHit ground = HitUnderFinger(true);
    item->MouseUp(ground.box ? ground.point : startPos.value_or(ground.point));
  } else if (car->navigateByClick && !beganOnInterface) {
    GetPathFromMouseUp();
    if (car->navigateCamReturn && car->following) car->blockFollow = false;
  }
}

void MapNavigator::GetPathFromMouseUp() {
  // More than 100 away from where it began, the touch was a pan and not a tap.
  if (Distance(Touches::Pointer(), mouseDownPosition) > 100 || !cam || !car->map) return;
  car->blockFollow = false;
  const GroundHit hit = CastGroundRay(*cam, Touches::Pointer(), RoadGroundAnd("L_FLOOR"));
  if (!hit.box) return;
  Vector3 goal = hit.point;
  if (SceneObject& block = hit.box->object; block.Layer() == Layers::Find("L_FLOOR")) {
    // A second tap on the same block changes no path; a tap on other ground in between makes the
    // block count again.
    if (lastTargetBuilding == block) return;
    lastTargetBuilding = block;
    // Half a block and half a road down from the block's position: with 6 and 2, that is 4 less in
    // z.
    goal = block.transform.Position() - Vector3{0, 0, (car->map->islandHeight + car->map->roadWidth) / 2};
  } else {
    LogInfo("IN");
    lastTargetBuilding = nullptr;
  }
  if (!car->SearchTo(goal)) car->SearchTo(goal - Vector3{0, 0, 1});
  car->followPath = true;
}

void MapNavigator::SetFarCameraPos(Vector3 newPos) {
  // Runs from -1 to 1 across the screen. A finger at 0.7 of the width gives 0.4, which at an edge
  // setting of 0.5 leaves the camera alone while an item is held.
  const Vector2 finger = RoadFingerShare() * 2 - Vector2{1, 1};
  if (currentItem && std::max(std::abs(finger.x), std::abs(finger.y)) < camDragEdgePercent) return;
  // The y of each limit is how far it can be pulled; SetNearCameraPos uses the x, the range it
  // returns to.
  camNewPos = {Clamp(newPos.x, minX.y, maxX.y), newPos.y, Clamp(newPos.z, minZ.y, maxZ.y)};
}

void MapNavigator::SetNearCameraPos() {
  if (mouseDown) return;
  // A higher speed returns more slowly: at 0.9, a wish 10 outside the range is 9 outside after one
  // frame, then 8.1. At 1 it would stay out.
  camNewPos.x = Lerp(Clamp(camNewPos.x, minX.x, maxX.x), camNewPos.x, Clamp01(camReturnSpeed));
  camNewPos.z = Lerp(Clamp(camNewPos.z, minZ.x, maxZ.x), camNewPos.z, Clamp01(camReturnSpeed));
}

void MapNavigator::PanStartDistance() { camDragEdgePercent = ShowSliderValue(*panStartDistance, panStartText); }

float ShowSliderValue(const Slider& slider, const Ref<InterfaceText>& label) {
  char text[48];
  std::snprintf(text, sizeof text, "%.2f", slider.Value());
  if (label) label->text = text;
  // The value goes back unrounded; only the label has two decimals.
  return slider.Value();
}

}
