/*
 * Makes fingers let go of toys on room changes, and moves or brakes what is inside a trigger. Both
 * droppers listen to the camera manager's onRoomChanged; the one for a single toy also answers
 * that toy's question whether a room is to be ignored, by the same test. The trigger effects do a
 * little with each call, for as long as something stays inside.
 */
#include "extensions/behaviours/motion/droppers.h"

#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"

namespace Tillory::Extensions {

Routine TYEAllObjectsDropper::OnStarted() {
  while (!TYCameraManager::Instance()) co_await NextFrame();
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYEAllObjectsDropper::CameraManager_onRoomChanged);
}

void TYEAllObjectsDropper::CameraManager_onRoomChanged(TYGeneralGameManager::RoomInformations& info) {
  // Noted before the tests below, so that it is kept even after a change that they turn down. At
  // the first change it is still empty and equals no name, so useOnlyFrom rules that one out.
  auto from = std::exchange(previousRoom, info.RoomName);
  if (useOnlyFrom && from != onlyFrom.RoomName) return;
  if (info.RoomName == roomInfo.RoomName) TYCameraManager::Instance()->DropAllObjects();
}

void TYEDraggableDropper::OnStarted() {
  draggable = GetComponentAbove<TYDraggableObject>();
  if (!draggable) return TYCDebugLogDisplayer::OwnPrinter("[TYEDraggableDropper] Missing draggable!");
  TYCameraManager::Instance()->onRoomChanged.Add(*this, &TYEDraggableDropper::RoomChanged);
  draggable->roomIgnoreInterogations.Add(*this, &TYEDraggableDropper::ShouldIgnoreRoomChange);
}

bool TYEDraggableDropper::ShouldIgnoreRoomChange(const TYGeneralGameManager::RoomInformations& roomInfo) {
  return ignoreAll || std::ranges::any_of(roomInfos, [&](auto& each) { return each.RoomName == roomInfo.RoomName; });
}

void TYEDraggableDropper::RoomChanged(TYGeneralGameManager::RoomInformations& roomInfo) {
  if (draggable && ShouldIgnoreRoomChange(roomInfo)) TYCameraManager::Instance()->DropDraggable(*draggable);
}

void TYERepelObject::OnCreated() {
  object.SetLayer(PhysicsLayer::L_NON_FLOOR());
  CalculatePeriphery();
}

void TYERepelObject::CalculatePeriphery() {
  auto polygon = GetComponent<PolygonCollider>();
  if (!Needs(polygon, "a PolygonCollider") || !Needs(polygon->Points(), "its polygon")) return;
  polygon->SetTrigger(true);
  auto [left, right] = std::ranges::minmax(polygon->Points(), {}, &Vector2::x);
  xMin = transform.Position().x + left.x;
  xMax = transform.Position().x + right.x;
  xMid = (xMin + xMax) / 2;
}

void TYERepelObject::OnTriggerPersists(Collider& other) {
  if (interactive) CalculatePeriphery();
  auto toy = other.GetComponent<TYDraggableObject>();
  if (!toy || other.object.Layer() != PhysicsLayer::L_INTERACTIVE()) return;
  if (toy->CurrentSocketParent() || std::ranges::count(excludeDraggables, toy)) return;
  if (toy->transform.IsBelow(TYCameraManager::Instance()->CameraTransform())) return;
  float x = toy->WorldPositionX();
  // Between 0 and 4 the middle is 2: with a power of 0.1 a toy at 3 moves by (4 - 2) * 0.1 = 0.2
  // to 3.2, and one at exactly 2 goes left.
  toy->SetWorldPositionX(x + ((xMid < x ? xMax : xMin) - xMid) * power);
}

void TYLimitsEffector::OnTriggerPersists(Collider& other) {
  // Each call leaves two fifths of the sideways speed: 5 becomes 2, then 0.8.
  if (auto body = other.Body()) body->SetVelocity({0.4f * body->Velocity().x, body->Velocity().y});
}

}
