#include "core/rooms/camera_manager.h"
#include "core/start/game_manager.h"
#include "engine/content/scenes.h"
#include "engine/driving/driver.h"

namespace Tillory::Core {

// What scripts ask of the game. Apps with a single scene have no loading scene, and some are no game at all.
[[maybe_unused]] static const bool isGameDriven = [] {
  DrivenGame::isInMainScene = [] { return Scenes::Index() > 0 || Scenes::Count() == 1; };
  DrivenGame::hasStarted = [] {
    auto game = TYGameManager::Instance();
    return !game || (game->GameStarted() && !game->IsLoading());
  };
  DrivenGame::room = []() -> std::string {
    auto* room = TYCameraManager::Instance ? TYCameraManager::Instance->CurrentRoom() : nullptr;
    return room ? room->RoomName : "";
  };
  DrivenGame::findManager = [](std::string_view className) -> Object* {
    if (auto game = TYGameManager::Instance()) {
      for (auto& manager : game->managers) {
        if (manager && manager->Class().ShortName() == className) return manager.Get();
      }
    }
    return nullptr;
  };
  return true;
}();

}
