/*
 * Checks in each frame, once the game has started, whether the object's width reaches into the
 * camera's view from the left or right, and reports changes: coming in at once, going out through
 * a delayed call that coming in cancels. The other classes switch objects on after the start, and
 * hang people and pets below the object they touch.
 */
#include "extensions/behaviours/pictures/visibility.h"

#include "core/optional_parts.h"
#include "core/rooms/camera_bounds.h"
#include "core/start/game_manager.h"
#include "core/toys/person.h"
#include "engine/physics/collider.h"
#include "engine/physics/contact.h"

namespace Tillory::Extensions {

static bool HasGameStarted() {
  auto game = TYGameManager::Instance();
  return game && game->GameStarted();
}

void TYEVisibility::OnFrame() {
  if (!HasGameStarted()) return;
  bool isVisible = IsObjectVisible();
  auto status = isVisible ? VisibleStatus::Visible : VisibleStatus::Invisible;
  // The status begins as Unknown, so the first check counts as a change.
  if (status == isVisibleStatus) return;
  if (isVisible) {
    CancelCalls("ReportInvisible");
    onVisibility(true);
  } else {
    ObjBecameInvisible();
  }
  isVisibleStatus = status;
}

bool TYEVisibility::IsObjectVisible() const {
  const Rectangle& view = TYCameraBounds::Instance()->Rect();
  float x = WorldPositionX();
  // With width 1 and a view from 0 to 10, x = -0.4 is visible and x = -0.5 is not: merely touching
  // the edge doesn't count.
  return view.XMin() < x + width / 2 && view.XMax() > x - width / 2;
}

void TYEVisibility::ObjBecameInvisible() {
  CancelCalls("ReportInvisible");
  if (object.IsActive()) CallLater("ReportInvisible", 1);
}

Routine TYEDisableUntilGameStarts::OnStarted() {
  while (!HasGameStarted()) co_await NextFrame();
  co_await NextFrame();
  SwitchTargets(true);
}

void TYEDisableUntilGameStarts::SwitchTargets(bool active) {
  for (auto& target : targets) {
    ShowThing(target, active);
  }
}

void TYEUpdateSortingGroupHome::OnContactBegan(const Contact& contact) {
  if (!contact.other) return;
  SceneObject& other = contact.other->object;
  if (IsCharacter(other) || other.GetComponent<IPet>()) other.transform.SetParent(&transform);
}

}
