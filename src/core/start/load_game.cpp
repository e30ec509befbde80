/*
 * Chooses a scene, waits until the permission handler reports either outcome, then loads in the
 * background with a percentage on show. Both outcomes end in StartLoading, which starts the Load
 * routine; OnFrame turns the image only once that routine has created _asyncLoading.
 */
#include "core/start/load_game.h"

#include "core/reports/logging.h"
#include "core/start/game_information.h"
#include "core/start/game_manager.h"
#include "core/start/permissions.h"
#include "engine/content/scenes.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/drawing/world_text.h"

namespace Tillory::Core {

using Services::Permissions::PermissionHandler;

void LoadGame::OnCreated() {
  // The index must exist: in an app with scenes 0 and 1 the default 2 is out of range, and
  // SceneToLoad stays as set.
  if (lowEndScene < Scenes::Count() && TYGameManager::IsLowEndDevice()) SceneToLoad = lowEndScene;
  auto information = RuntimeGameInformations::Instance();
  if (!backgroundSpriteRenderer) {
    TYCDebugLogDisplayer::OwnPrinterError("BackgroundSpriteRenderer is not assigned: ", *this);
  } else if (!information || !information->loadingScreenMainSprite) {
    TYCDebugLogDisplayer::OwnPrinterError("RuntimeGameInformations.Instance.loadingScreenMainSprite is not assigned");
  } else {
    // Moves the picture out of the shared information, which then no longer holds on to it.
    backgroundSpriteRenderer->sprite = std::exchange(information->loadingScreenMainSprite, nullptr);
  }
}

void LoadGame::OnStarted() {
  // Both must be in place before the handler's StartUp, which reports at once when the permission
  // is already there.
  PermissionHandler::Instance()->OnRequestCompleted.Add(*this, &LoadGame::PermissionManager_OnRequestCompleted);
  PermissionHandler::Instance()->OnDisableSave.Add(*this, &LoadGame::PermissionManager_OnDisableSave);
}

void LoadGame::PermissionManager_OnRequestCompleted() {
  TYCDebugLogDisplayer::OwnPrinter("### Load Game. Permission granted.");
  StartLoading();
}

void LoadGame::PermissionManager_OnDisableSave() {
  LogInfo("### PermissionManager : OnDisableSave");
  StartLoading();
}

void LoadGame::StartLoading() {
  // The handler can report again after a visit to the phone's settings; without this the load
  // would begin anew.
  PermissionHandler::Instance()->OnRequestCompleted.Remove(*this, &LoadGame::PermissionManager_OnRequestCompleted);
  PermissionHandler::Instance()->OnDisableSave.Remove(*this, &LoadGame::PermissionManager_OnDisableSave);
  StopRoutine(_loadCoroutine);
  _loadCoroutine = StartRoutine(Load());
}

Routine LoadGame::Load() {
  co_await NextFrame();
  _asyncLoading = namedScene.empty() ? Scenes::LoadInBackground(SceneToLoad) : Scenes::LoadInBackground(namedScene);
  // Holds the new scene back until the routine has shown 100%.
  _asyncLoading->mayActivate = false;
  if (namedScene.empty()) TYCDebugLogDisplayer::OwnPrinter("Loading scene with index: ", SceneToLoad);
  while (_asyncLoading->Progress() < 0.9f) {
    ShowProgress(_asyncLoading->Progress());
    co_await NextFrame();
  }
  // Passes the rest as time, one hundredth a hundredth of a second: from 0.9 that is about 0.1
  // second, or some three frames at 30 a second.
  for (float done = _asyncLoading->Progress(); done < 1; done += Clock::FrameSeconds()) co_await NextFrame();
  ShowProgress(1);
  _asyncLoading->mayActivate = true;
}

void LoadGame::ShowProgress(float progress) {
  // The cast cuts off the fraction: 0.456 shows as 45%.
  if (ProgressText) ProgressText->text = Text(static_cast<int>(progress * 100), "%");
}

void LoadGame::OnFrame() {
  if (!_asyncLoading || !LoadingImage) return;
  _rotation += Rotation * Clock::FrameSeconds();
  LoadingImage->SetLocalEulerAngles({0, 0, _rotation});
}

}
