#include "extensions/characters/drawer_buttons.h"

#include "core/drawer/bottom_menu.h"
#include "core/rooms/camera_manager.h"
#include "core/sound/sound_manager.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Core {

// False when it shows that group already.
static bool OpenDrawerOn(BottomMenu& drawer, const std::string& group) {
  if (!BottomMenu::IsVisible()) {
    drawer.SetActiveMenuGroup(group);
    drawer.ShowMenu();
    return true;
  }
  if (drawer.GetActiveGroup() == group) return false;
  drawer.SwapGroups(group);
  return true;
}

void TYSelectCharacterButton::OnCreated() {
  if (auto camera = TYCameraManager::Instance())
    camera->onRoomChanged.Add(*this, &TYSelectCharacterButton::RoomChanged);
}

void TYSelectCharacterButton::RoomChanged() {
  auto drawer = BottomMenu::Instance();
  object.SetActive(drawer && drawer->GetMenuData().contains(Group()));
}

void TYSelectCharacterButton::OnPointerClick() {
  auto drawer = BottomMenu::Instance();
  if (!drawer || TYGeneralGameManager::Instance()->IsStartRoom(TYCameraManager::Instance()->CurrentRoom())) return;
  object.TellAbove("ChildPressed");
  if (TYSoundManager::Instance()) TYSoundManager::Instance()->PlayGiftSound("ButtonClick");
  if (!OpenDrawerOn(*drawer, Group())) drawer->HideMenu(false);
}

std::string TYSelectCharacterButton::Group() const {
  return Extensions::TYECharacterController::GetGroupString(characterType, characterGender);
}

void TYDeleteCharacterButton::OnPointerClick() {
  if (auto drawer = BottomMenu::Instance()) OpenDrawerOn(*drawer, "DELETE");
}

}
