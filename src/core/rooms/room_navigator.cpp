/*
 * Turns a press on a door or arrow into a change of room through TYCameraManager. While a change
 * is under way the collider is off; it comes back after two seconds, or at once when CallOff
 * succeeds. Two methods that schedule each other make the arrow blink.
 */
#include "core/rooms/room_navigator.h"

#include "core/reports/analytics.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/start/game_manager.h"
#include "engine/physics/collider.h"
#include "save/save_manager.h"

namespace Tillory::Core {

void TYRoomNavigator::OnStarted() {
  if (!spriteRenderer) spriteRenderer = GetComponent<SpriteRenderer>();
  EnableCollider();
  OnPointerDown.Add(*this, &TYRoomNavigator::HandlePointerClick);
  if (spriteRenderer) EnableArrow1();
}

void TYRoomNavigator::HandlePointerClick() {
  if (TYGameManager::Instance()->GameStarted()) ChangeRoom(true, false);
}

void TYRoomNavigator::ChangeRoom(bool useDelay, bool isCalledByDraggable) {
  if (isCalledByDraggable && ignoreRoomChangeByDraggable) return;
  if (auto collider = EventCollider()) collider->SetEnabled(false);  // one change is enough

  TYCameraManager& camera = *TYCameraManager::Instance();
  auto room = GetComponentAbove<TYRoom>();
  if (FBManager::Instance() && room && TYGeneralGameManager::Instance()->IsStartRoom(room->RoomTag))
    FBManager::Instance()->Analytics()->LogNewEvent(FBAnalytics::PLAY);

  TYSaveManager::RoomInformations last;
  if (navigateToLastRoom && TYSaveManager::Instance()) last = TYSaveManager::Instance()->roomInformations;
  // The last room is tried first. Without one, or when GoToRoom refuses it, goToRoom follows, and
  // only that way passes on the delay.
  if (last.lastRoom.empty() || !camera.GoToRoom(last.lastRoom, last.lastRoomPosition)) {
    auto* current = camera.CurrentRoom();
    // This overwrites the field itself, so the place is kept for later changes too.
    if (keepRelativeCameraPosition && current) startLocation = camera.PlaceInRoom(*current, current->navigator);
    camera.GoToRoom(goToRoom, startLocation, useDelay ? delay : 0);
  }
  // The method is given by its name as text, so renaming it means changing this string as well.
  CallLater("EnableCollider", 2);
}

bool TYRoomNavigator::CallOff() {
  if (!TYCameraManager::Instance()->CallOffChange(goToRoom)) return false;
  EnableCollider();
  return true;
}

void TYRoomNavigator::EnableCollider() {
  if (auto collider = EventCollider()) collider->SetEnabled(true);
}

void TYRoomNavigator::EnableArrow1() {
  if (arrowSprites.empty()) return;
  spriteRenderer->sprite = arrowSprites[0];
  CallLater("EnableArrow2", 0.5f);
}

void TYRoomNavigator::EnableArrow2() {
  // A single sprite is shown once by EnableArrow1 and the blinking ends here; with two, each stays
  // for half a second.
  if (arrowSprites.size() < 2) return;
  spriteRenderer->sprite = arrowSprites[1];
  CallLater("EnableArrow1", 0.5f);
}

void TYRoomNavigator::OnDestroyed() {
  // Calls for the arrows or the collider may still be pending.
  CancelCalls();
  OnPointerDown.Remove(*this, &TYRoomNavigator::HandlePointerClick);
}

}
