#pragma once
#include "core/start/manager.h"
#include "core/start/timed_events.h"

namespace Tillory {
class Camera;
}

namespace Tillory::Core {

// Runs the game: wakes the managers, drives them every frame, and saves and loads when the app pauses and comes back.
// It is the first object of the main scene, so that all others find the managers awake.
class [[not_saved, priority(1000)]] TYGameManager : public SceneSingleton<TYGameManager> {
 public:
  using TimedEventsDispatcher = Core::TimedEventsDispatcher;

  Ref<SceneObject> loadObject;       // covers the scene while it is saved or loaded
  std::string GameName = "default";  // among the family's apps; names its folder. The app's own unless set
  uint32_t gameHash = 0;             // of that name
  std::vector<Ref<Asset>> managers;  // in the order in which they are driven
  Ref<Camera> gameCamera;
  bool enableSharing = false;  // whether the rooms are saved and loaded; settled when the game is created
  bool IsPaused = false;       // what the next notice must say to count
  Delegate focused;            // the game begins or comes back, and will load
  Delegate unfocused;          // the app pauses, and the game will save
  Delegate onBeforeReset;
  Delegate onFoundPath;              // the shared folder is known
  bool listenToFocusUnfocus = true;  // off while an advertisement is shown: that pause is none
  [[not_saved]] TimedEventsDispatcher eventsDispatcher;

  // The folder of the whole family of apps.
  static const std::string& SharedFolder() { return sharedFolder; }
  // All objects have started. Until then nothing reacts to touch.
  bool GameStarted() const { return gameStarted; }
  void SetGameStarted(bool started) { gameStarted = started; }
  bool IsLoading() const { return loadingData.IsRunning(); }
  static bool IsLowEndDevice();

  // The manager of exactly that class.
  template <class T>
  Ref<T> GetManager() const {
    for (auto& manager : managers) {
      if (manager && &manager->Class() == &ClassTable<T>::info) return manager.As<T>();
    }
    return nullptr;
  }
  template <class T>
  bool GetManager(Ref<T> & manager) const {
    return static_cast<bool>(manager = GetManager<T>());
  }

  void OnAppPause(bool pauseStatus);
  // Forgets everything that all apps of the family have saved, and begins anew.
  void ResetGame();
  static void Reset();
  void DeleteSharing();

 private:
  void OnCreated() override;
  Routine OnStarted();
  void OnFrame();
  void OnLateFrame();
  void OnDisabled();

  bool CanSave() const;
  void ObtainedPathCallback(const std::string& path);
  void ShowCover();
  Routine LoadData();
  void Drive(void(IManager::*hook)());

  static inline std::string sharedFolder;
  bool gameStarted = false;
  RoutineHandle loadingData;
};

}
