/*
 * Builds the table of rooms from the scene, enters the first of them, schedules the hearts and
 * turns the back key into a way out. HandleAwake fills the table, on which HandleStart relies, and
 * subscribes to two of the game manager's notices; HandleDisable takes both subscriptions back. A
 * reset leaves a mark in the preferences, which a later HandleStart answers with a sound and
 * deletes.
 */
#include "core/start/general_game_manager.h"

#include "core/interface/overlays.h"
#include "core/rewards/gift_screen.h"
#include "core/rewards/gifts.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/full_view.h"
#include "core/rooms/room.h"
#include "core/sound/sound_manager.h"
#include "core/start/game_manager.h"
#include "engine/input/touches.h"
#include "engine/services/preferences.h"

namespace Tillory::Core {

auto TYGeneralGameManager::ReturnReferencedRoom(std::string_view name) -> RoomInformations* {
  for (auto& room : rooms) {
    if (room.RoomName == name) return &room;
  }
  return nullptr;
}

bool TYGeneralGameManager::IsStartRoom(const RoomInformations* room) const {
  return room && !rooms.empty() && room->RoomName == rooms[0].RoomName;
}

void TYGeneralGameManager::HandleAwake() {
  ManagerSingleton::HandleAwake();
  FindRooms();
  AfterFocus();
  TYGameManager::Instance()->focused.Add(*this, &TYGeneralGameManager::AfterFocus);
  TYGameManager::Instance()->onBeforeReset.Add(*this, &TYGeneralGameManager::OnBeforeReset);
}

void TYGeneralGameManager::FindRooms() {
  auto found = Scene::Current().FindAll<TYRoom>(true);
  // A scene without a TYRoom keeps the table as it stands. Otherwise it is built afresh, and
  // pointers that ReturnReferencedRoom gave out before are no longer valid.
  if (!found.empty()) rooms.clear();
  for (auto& room : found) {
    RoomInformations& record = rooms.emplace_back(room->RoomTag);
    // With limits of -5 and 5 in its tag, a room at x = 20 gets 15 and 25. Only the table's copy
    // is moved, so finding the rooms again doesn't add the place twice.
    record.leftLimit += room->WorldPosition().x;
    record.rightLimit += room->WorldPosition().x;
    record.room = room;
  }
}

void TYGeneralGameManager::AfterFocus() { Clock::SetTargetFrameRate(30); }
void TYGeneralGameManager::OnBeforeReset() { Preferences::SetInt("RESET", 0); }

void TYGeneralGameManager::HandleStart() {
  auto* first = ReturnReferencedRoom(startRoom);
  // A start room that isn't in the table gives way to the first one; with an empty table no room
  // is entered.
  if (!first && !rooms.empty()) first = &rooms.front();
  if (first && TYCameraManager::Instance()) TYCameraManager::Instance()->GoToRoom(*first, 0.5f);
  TYGameManager::Instance()->eventsDispatcher.AddTimedEvent(*this, &TYGeneralGameManager::GenerateHearts,
                                                            generateHeartsFirstTime, false);
  // Only the presence of the key counts, not the 0 stored under it.
  if (!Preferences::Has("RESET")) return;
  if (TYSoundManager::Instance()) TYSoundManager::Instance()->PlayGiftSound("Reset");
  Preferences::Delete("RESET");
}

// The next time is set already, so the new interval counts from the second time on.
void TYGeneralGameManager::GenerateHearts() {
  TYGameManager::Instance()->eventsDispatcher.SetTimedEventInterval(*this, &TYGeneralGameManager::GenerateHearts,
                                                                    generateHeartsTime);
  if (TYGiftsManager::Instance()) TYGiftsManager::Instance()->onHeartsDue();
}

void TYGeneralGameManager::HandleUpdate() {
  if (!Touches::BackPressed() || !IOverlays::Current) return;
  if (auto gifts = TYGiftSystem::Instance(); gifts && gifts->IsVisible()) return;
  // The order matters: the full view is asked only if the overlay didn't take the key, and the
  // room is left only if neither did.
  if (!IOverlays::Current->TakeBackKey() && !FullView::Interrupt()) GoBack();
}

void TYGeneralGameManager::GoBack() {
  TYCameraManager& camera = *TYCameraManager::Instance();
  RoomInformations* current = camera.CurrentRoom();
  if (!current || IsStartRoom(current)) return;
  for (auto& room : TYRoom::rooms) {
    // The first room that claims the current one decides. If it has no PreviousRoom, the search
    // ends all the same and the camera stays.
    if (!room || !room->IsInThisRoom(*current)) continue;
    // Where it stood there last.
    if (!room->PreviousRoom.RoomName.empty()) camera.GoToRoom(room->PreviousRoom, -0.1f);
    return;
  }
}

void TYGeneralGameManager::HandleDisable() {
  auto game = TYGameManager::Instance();
  if (!game) return;
  game->focused.Remove(*this, &TYGeneralGameManager::AfterFocus);
  game->onBeforeReset.Remove(*this, &TYGeneralGameManager::OnBeforeReset);
}

}
