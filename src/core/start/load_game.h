#pragma once
#include "core/behaviour.h"

namespace Tillory {
class SceneLoad;
class SpriteRenderer;
class WorldText;
}

namespace Tillory::Core {

// Shows a picture while the game's rooms are loaded, as soon as it is settled whether the game may save.
class [[not_saved]] LoadGame : public TYBehaviour {
 public:
  int32_t SceneToLoad = 1;
  int32_t lowEndScene = 2;  // in its place on a device with little memory, when the app has it
  std::string namedScene;   // in place of both: one of the app's, or of an extension
  Ref<WorldText> ProgressText;
  Ref<Transform> LoadingImage;  // spins
  float Rotation = 8;           // degrees a second
  Ref<SpriteRenderer> backgroundSpriteRenderer;

 private:
  void OnCreated();
  void OnStarted();
  void OnFrame();

  void PermissionManager_OnRequestCompleted();
  void PermissionManager_OnDisableSave();
  void StartLoading();
  Routine Load();
  void ShowProgress(float progress);

  std::shared_ptr<SceneLoad> _asyncLoading;
  RoutineHandle _loadCoroutine;
  float _rotation = 0;
};

}
