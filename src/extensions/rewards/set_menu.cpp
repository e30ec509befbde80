#include "extensions/rewards/set_menu.h"

#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "core/utilities.h"
#include "engine/drawing/camera.h"
#include "engine/interface/canvas.h"
#include "save/sharing.h"

namespace Tillory::Custom {

void FindMenus(Ref<TYHeartsUI>& heartMenu, Ref<TYUserInterface>& overlayCanvas) {
  if (!heartMenu) heartMenu = TYHeartsUI::Instance();
  for (auto& root : TYUserInterface::interfaces) {
    if (!overlayCanvas && root && root->object.name == "OverlayCanvas") overlayCanvas = root;
  }
}

void ShowMenus(const Ref<TYHeartsUI>& heartMenu, const Ref<TYUserInterface>& overlayCanvas, bool value) {
  if (heartMenu) heartMenu->SetActive(value);
  if (!overlayCanvas) return;
  if (auto canvas = overlayCanvas->GetComponent<Canvas>()) canvas->SetEnabled(value);
  if (auto touches = overlayCanvas->GetComponent<GraphicRaycaster>()) touches->SetEnabled(value);
}

void TYCHomeSetMenu::OnStarted() {
  SetupMenuReferences();
  SetButton(true);
  SetupFishes();
  if (auto cameras = TYCameraManager::Instance(); cameras && !roomName.empty())
    cameras->onRoomChanged.Add(*this, &TYCHomeSetMenu::OnRoomChanged);
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCHomeSetMenu::AfterLoad);
}

void TYCHomeSetMenu::SetupMenuReferences() { FindMenus(heartMenu, overlayCanvas); }

void TYCHomeSetMenu::AfterLoad() { SetupFishes(); }

void TYCHomeSetMenu::SetupFishes() {
  if (ignoreFishes || (!fishes.empty() && fishes.front())) return;
  if (auto room = GetComponentAbove<TYRoom>()) fishes = room->GetComponentsBelow<TYCHomeFish>(true);
}

void TYCHomeSetMenu::OnRoomChanged(TYGeneralGameManager::RoomInformations& room) {
  bool isHere = room.RoomName == roomName;
  if (!isHere && !isDisabled) return;
  TYCameraManager::Instance()->DropAllObjects();  // a close-up has no place for toys, nor have its own one elsewhere
  SetMenu(!isHere);
}

void TYCHomeSetMenu::SetMenu(bool value) {
  isDisabled = !value;
  SetButton(value);
  ShowMenus(heartMenu, overlayCanvas, value);
  if (ps) value ? ps->Stop() : ps->Play();
  for (auto& fish : fishes) {
    if (!fish) continue;
    if (value) {
      fish->Deactivate();
    } else {
      StartRoutine(ActivateFish(fish));
    }
  }
}

void TYCHomeSetMenu::SetButton(bool value) {
  if (!backButton || !buttonParent || !TYCameraManager::Instance()) return;
  Camera& camera = TYCameraManager::Instance()->GameCamera();
  TYUtilities::SetParent(*backButton, value ? buttonParent : Ref(camera.transform));
  aspect = camera.Aspect();
  backButton->SetLocalPositionX(aspect < 1.5f   ? buttonLocalPosition43
                                : aspect < 1.7f ? buttonLocalPosition1610
                                                : buttonLocalPosition169);
}

// A window or a screen that unfolds has changed its shape.
void TYCHomeSetMenu::OnFrame() {
  if (isDisabled && TYCameraManager::Instance()->GameCamera().Aspect() != aspect) SetButton(false);
}

// Each in its own time, so that their tails don't beat as one.
Routine TYCHomeSetMenu::ActivateFish(Ref<TYCHomeFish> fish) {
  co_await Seconds(Random::Range(0.f, 0.1f));
  if (fish && isDisabled) fish->Activate();
}

}
