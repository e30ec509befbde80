#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/scene.h"

namespace Tillory {

class Bundle;
struct AppInfo;

// A scene on its way in. It waits at 0.9 until it may take over.
class SceneLoad {
 public:
  bool mayActivate = true;
  float Progress() const { return isDone ? 1 : isRead ? 0.9f : 0; }
  bool IsDone() const { return isDone; }

 private:
  friend struct Scenes;
  void Read();

  int index = 0;
  std::string content;
  std::vector<std::shared_ptr<const Bundle>> bundles;
  bool isRead = false, isDone = false;
};

// The scenes of the app that is played. A load replaces the current one after the current frame; only what was kept
// stays, and static fields and assets with their values. An extension's scenes are called "ID/SCENE". They come from
// its bundles, those that are open or else those that the app carries, and hold them for as long as they are played.
struct Scenes {
  static void Open(const AppInfo& app);
  static const AppInfo* App();
  static int Count();      // of its own
  static int Index();      // of the current one, or -1
  static bool IsEnding();  // its objects are being told goodbye

  static bool CanLoad(std::string_view name);
  static void Load(int index);
  static void Load(std::string_view name);
  static std::shared_ptr<SceneLoad> LoadInBackground(int index);
  static std::shared_ptr<SceneLoad> LoadInBackground(std::string_view name);
  // The root of the object stays for all scenes to come.
  static void Keep(SceneObject& object);

  // When the frame is over.
  static void ChangeIfAsked();
  // At exit: everything is told goodbye.
  static void Close();
};

}
