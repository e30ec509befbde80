/*
 * Runs the game's managers and decides when rooms are saved and loaded. On creation it settles
 * whether sharing is possible, wakes the managers and then fixes the shared folder; after that it
 * passes start, frame and disable events on to each manager in list order. A pause shows the first
 * room and saves, and a return loads behind a cover. The start ends with such a return, so the
 * first load takes the same path as later ones. Sharing can be off, in which case the folder lies
 * in the app's own data and the load is left out.
 */
#include "core/start/game_manager.h"

#include <filesystem>

#include "core/optional_parts.h"
#include "core/pool/references.h"
#include "core/reports/analytics.h"
#include "core/reports/logging.h"
#include "core/rooms/camera_manager.h"
#include "core/sound/sound_manager.h"
#include "core/start/game_information.h"
#include "core/start/permissions.h"
#include "core/utilities.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/renderer.h"
#include "engine/files.h"
#include "engine/frame.h"
#include "engine/objects/boundary.h"
#include "engine/services/device.h"
#include "engine/services/preferences.h"
#include "engine/time/tween.h"
#include "save/save_manager.h"
#include "save/sharing.h"
#include "save/travel/share_item.h"

namespace Tillory::Core {

// ---- Creation

void TYGameManager::OnCreated() {
  SceneSingleton::OnCreated();
  ShowThing(loadObject, false);
  if (GameName == "default" && Scenes::App()) GameName = Scenes::App()->name;
  // CanSave reads the old value of enableSharing, so this line replaces a setting by a result.
  enableSharing = CanSave();
  gameHash = TYUtilities::Hash(GameName);
  for (auto& manager : managers) {
    if (!manager)
      TYCDebugLogDisplayer::OwnPrinterError("Please reselect the manager in inspector tu update references!");
  }
  Drive(&IManager::HandleAwake);
  ObtainedPathCallback(FrameworkDirectories::GetSharingPath());
}

bool TYGameManager::CanSave() const {
  if (IsLowEndDevice() || Device::FreeSpace() <= 99) {
    TYCDebugLogDisplayer::OwnPrinter("Low disk space, disabling sharing!");
    return false;
  }
  bool isDeclined = Preferences::GetInt("DisableSave") == 1;
  // A player's refusal outweighs the rest; otherwise either the permission or the earlier setting
  // is enough.
  return !isDeclined && (Services::Permissions::PermissionHandler::IsNotPermissionBlocked() || enableSharing);
}

bool TYGameManager::IsLowEndDevice() {
  // A memory size of 1549 still counts as low end, 1550 does not.
  if (Device::MemorySize() > 1549) return false;
  LogInfo("##### This is a low end device!!!");
  return true;
}

void TYGameManager::ObtainedPathCallback(const std::string& path) {
  std::string family = "/" + FrameworkDirectories::GetSharingFolderName();
  sharedFolder = path + family;
  std::error_code error;
  if (enableSharing) std::filesystem::create_directories(sharedFolder, error);
  // If the folder can't be made, sharing goes off, and the next line falls back to the app's own
  // folder. Listeners of onFoundPath are called after this and see the final choice.
  if (error) enableSharing = false;
  if (!enableSharing) sharedFolder = Device::DataFolder() + family;
  Files::distrustedFolder = sharedFolder;
  onFoundPath(*this);
  if (enableSharing) TYSharing::Instance().SetupSharing();
}

// ---- Frames

void TYGameManager::Drive(void (IManager::*hook)()) {
  for (auto& asset : managers) {
    // Each manager is guarded on its own, so that one that fails does not keep the others from
    // their turn. Empty entries and assets that are no IManager are skipped.
    if (IManager* manager = asset.As<IManager>().Get()) Guard(asset.Get(), [&] { (manager->*hook)(); });
  }
}

Routine TYGameManager::OnStarted() {
  // The references are assigned before the managers start, so that HandleStart can already use
  // them.
  RSceneObject::AssignAllSceneObjects();
  RComponent::AssignAllComponents();
  RShareItem::AssignAll();
  Drive(&IManager::HandleStart);
  if (enableSharing) co_await Seconds(2.6f);
  // Until this is set, OnAppPause ignores every call, so nothing is saved before the first load
  // was asked for.
  gameStarted = true;
  OnAppPause(false);
}

void TYGameManager::OnFrame() {
  Drive(&IManager::HandleUpdate);
  eventsDispatcher.Update();
}

void TYGameManager::OnLateFrame() { Drive(&IManager::HandleLateUpdate); }
void TYGameManager::OnDisabled() { Drive(&IManager::HandleDisable); }

// ---- Pause, and what is loaded after it

void TYGameManager::OnAppPause(bool pauseStatus) {
  bool isHeeded = listenToFocusUnfocus || App::IsPausingForGood();
  // IsPaused holds the status that the next call must bring. After a heeded pause it is false, so
  // a second pause in a row is dropped and only a return gets through; after a return it is the
  // other way round.
  if (!isHeeded || IsLoading() || !gameStarted || pauseStatus != IsPaused) return;
  IsPaused = !pauseStatus;
  // Whatever a listener does wrong, the rooms are saved and loaded.
  if (!pauseStatus) {
    Guard(this, [&] { focused(*this); });
    loadingData = StartRoutine(LoadData());
    return;
  }
  Guard(this, [&] { unfocused(*this); });
  if (enableSharing) ShowCover();
  Guard(this, [&] {
    auto general = TYGeneralGameManager::Instance();
    // This return leaves only the lambda: the save below is reached even without a camera or
    // rooms.
    if (!TYCameraManager::Instance() || !general || general->rooms.empty()) return;
    TYCameraManager::Instance()->GoToRoom(general->rooms[0], 0.5f);
    if (gameCamera) gameCamera->Render();
  });
  TYSharing::Instance().Save();
}

void TYGameManager::ShowCover() {
  if (!loadObject) return;
  loadObject->SetActive(true);
  if (auto renderer = loadObject->GetComponent<Renderer>()) {
    renderer->SetSortingLayerName("L_DRAGGABLE");
    renderer->sortingOrder = 32767;
  }
}

Routine TYGameManager::LoadData() {
  if (enableSharing) {
    ShowCover();
    // The cover must be on the screen before the load, which holds everything up.
    co_await EndOfFrame();
    if (gameCamera) gameCamera->Render();
    co_await NextFrame();
    if (gameCamera) gameCamera->Render();
    co_await NextFrame();
    // Guarded, so that the cover is taken away even if the load fails.
    Guard(this, [] { TYSharing::Instance().Load(); });
    ShowThing(loadObject, false);
  }
  // Also sent without sharing, when nothing was loaded.
  if (TYCameraManager::Instance()) TYCameraManager::Instance()->SendRoomChangedEvent();
}

// ---- Reset

void TYGameManager::ResetGame() {
  // Listeners are told first, while the saves still exist.
  onBeforeReset(*this);
  Tween::StopAll();
  if (FBManager::Instance()) FBManager::Instance()->Analytics()->LogNewEvent(FBAnalytics::RESET);
  if (TYSoundManager::Instance()) TYSoundManager::Instance()->PlayGiftSound("Reset");
  TYSharing::Instance().DeleteAllSavesOfGames();
  // The last room is cleared and saved before the scene loads again, or the old one would still be
  // in the save then.
  TYSaveManager::Instance()->roomInformations.lastRoom.clear();
  TYSaveManager::Instance()->Save();
  Scenes::Load(Scenes::Index());
}

void TYGameManager::Reset() {
  if (auto game = Instance()) game->ResetGame();
}

void TYGameManager::DeleteSharing() {
  std::string folder = sharedFolder + "/" + FrameworkDirectories::GetSharingFolderName();
  std::error_code error;
  if (!std::filesystem::exists(folder, error)) return;
  LogInfo("DeleteSharing");
  std::filesystem::remove_all(folder, error);
}

}
