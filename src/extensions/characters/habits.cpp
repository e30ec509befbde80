/*
 * Small mechanisms for a person or pet to hold or call: an outline for touches, timed blinking,
 * telling taps from holds, and a gap in the open drawer. Blinking has no state but the owner's
 * pending calls, while Gestures and DrawerGap remember theirs between calls and so belong to one
 * owner.
 */
#include "extensions/characters/habits.h"

#include "core/drawer/bottom_menu.h"
#include "core/rooms/camera_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"

namespace Tillory::Extensions {

void MakeTouchOutline(TYDraggableObject& toy) {
  TYPhysics& physics = *toy.Physics();
  // Destroyed at once, so that the next test already finds no collider and adds the polygon. One
  // that isn't a box is kept, so a second call adds nothing.
  if (physics.DraggableCollider().As<BoxCollider>()) DestroyNow(physics.DraggableCollider());
  if (!physics.DraggableCollider()) {
    auto& outline = toy.object.AddComponent<PolygonCollider>();
    outline.SetTrigger(true);
    physics.SetDraggableCollider(outline);
  }
  physics.DraggableCollider()->SetDoNotSave(neverSaved);
}

void Blinking::AfterOpening(Component& owner) {
  // Drops both pending calls, or else a second call would start another chain of blinks beside the
  // first.
  Stop(owner);
  owner.CallLater("CloseEyes", static_cast<float>(Random::Range(5, 10)));
}

void Blinking::AfterClosing(Component& owner) {
  Stop(owner);
  owner.CallLater("OpenEyes", 0.2f);
}

void Blinking::Stop(Component& owner) {
  owner.CancelCalls("OpenEyes");
  owner.CancelCalls("CloseEyes");
}

void Gestures::Press(Vector2 place) {
  holdNotMoved = 0;
  startPosition = place;
}

bool Gestures::IsHeldStill(Vector2 place) {
  const bool isAtRest = TYCameraManager::Instance()->IsAtRest(startPosition, place);
  holdNotMoved = isAtRest ? holdNotMoved + Clock::FrameSeconds() : 0;  // or else it would add up while a baby is rocked
  if (holdNotMoved <= holdNotMoveTime) return false;
  // Moves the start to where no finger gets, so the same press can't be at rest and report again.
  Press({-9999, -9999});
  return true;
}

bool Gestures::IsDoubleTap(bool isHeard) {
  // Releases at 10.0 and 10.2 make a double tap; lastClick then goes far back, so one at 10.4
  // starts a new pair.
  if (Clock::Now() - lastClick >= clickInterval) return CountRelease(), false;
  if (isHeard) lastClick = longAgo;
  return isHeard;
}

void Gestures::CountRelease() { lastClick = Clock::Now(); }

void DrawerGap::Follow(TYDraggableObject& held) {
  if (!BottomMenu::IsVisible() || held.Physics()->Bottom() >= 0) return Close(held);
  BottomMenu& drawer = *BottomMenu::Instance();
  if (!empty) {
    empty = SceneObject::Create("menuEmpty", &held.transform);
    empty->SetDoNotSave(neverSaved);
  }
  if (!IsOpen()) {
    held.UpdateSorting(32767, SpriteLayer::S_DRAGGABLE);
    return drawer.AddObjectToMenu({}, *empty, true, false);
  }
  Transform* row = empty->transform.ParentPointer();
  if (!row) return;
  Transform* nearest = nullptr;
  float distance = INFINITY;
  for (auto& entry : drawer.Layout().Entrys()) {
    // The gap's own entry is measured too, and while it is the nearest the row stays as it is.
    float away = std::abs(row->Position().x + entry.localOffset - held.WorldPositionX());
    if (entry.sceneObject && away <= distance) distance = away, nearest = &entry.sceneObject->transform;
  }
  if (nearest && nearest != &empty->transform) empty->transform.SetSiblingIndex(nearest->SiblingIndex());
}

void DrawerGap::Close(TYDraggableObject& held) {
  if (!IsOpen()) return;
  BottomMenu::Instance()->RemoveIfInMenu({}, *empty);
  empty->transform.SetParent(&held.transform);
  empty->transform.SetLocalPosition({});
}

bool DrawerGap::IsOpen() const { return empty && BottomMenu::ContainsObjectSlowCheck(*empty); }

void DrawerGap::End() { Destroy(empty); }

}
