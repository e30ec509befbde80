/*
 * Fills the hooks of DrivenGame while static objects are initialised, so that scripts reach the
 * game through plain functions. Gestures go to DrivenFinger, and rooms and pictures to the
 * functions of places.h.
 */
#include "core/driving/finger.h"
#include "core/driving/places.h"
#include "core/start/game_manager.h"
#include "core/start/load_game.h"
#include "core/start/passing_scene.h"
#include "engine/content/scenes.h"
#include "engine/driving/driver.h"
#include "engine/driving/script.h"

namespace Tillory::Core {

// What scripts ask of the game. Apps with a single scene have no loading scene, and some are no game at all.
[[maybe_unused]] static const bool isGameDriven = [] {
  DrivenGame::isInMainScene = [] {
    if (Scenes::Index() > 0 || Scenes::Count() == 1) return !Scene::Current().FindFirst<PassingScene>();
    return Scenes::Index() == 0 && !Scene::Current().FindFirst<LoadGame>();  // where a game is chosen
  };
  DrivenGame::hasStarted = [] {
    auto game = TYGameManager::Instance();
    // Without a game manager there is nothing to wait for, so it counts as started.
    return !game || (game->GameStarted() && !game->IsLoading());
  };
  DrivenGame::room = CurrentRoomName;
  DrivenGame::findManager = [](std::string_view className) -> Object* {
    if (auto game = TYGameManager::Instance()) {
      for (auto& manager : game->managers) {
        if (manager && manager->Class().ShortName() == className) return manager.Get();
      }
    }
    return nullptr;
  };
  DrivenGame::beginGesture = [](const ScriptCommand& command) -> DrivenGame::Gesture {
    SceneObject& thing = FindNear(command.object);
    // A command without a target name leaves the goal's target null, and its position is used
    // instead.
    DrivenFinger::Goal goal{command.target.empty() ? nullptr : &FindNear(command.target), command.position};
    bool isTap = command.kind == ScriptCommand::Kind::Tap;
    auto finger = isTap ? DrivenFinger::Tap(thing) : DrivenFinger::Carry(thing, goal, command.stayFrames);
    // The finger is already down here, as Tap and Carry press or throw. The closure keeps its own
    // copy, whose frame count advances with each call.
    return [finger]() mutable { return finger.Step(); };
  };
  DrivenGame::go = GoToNamed;
  DrivenGame::panorama = TakePanorama;
  return true;
}();

}
