/*
 * Runs the startroom app for a test from its first scene, with its saved data in a folder that is
 * removed before and after. Tests move it on frame by frame with Wait, WaitFor and Start. Log
 * errors and the names of played sounds are gathered in static texts, which the constructor clears
 * for each test.
 */
#pragma once
#include <gtest/gtest.h>

#include <filesystem>

#include "core/start/game_information.h"
#include "core/start/game_manager.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/drawing/camera.h"
#include "engine/driving/driver.h"
#include "engine/frame.h"
#include "engine/input/touches.h"
#include "engine/interface/element.h"
#include "engine/objects/scene.h"
#include "engine/services/device.h"
#include "engine/sound/audio_source.h"
#include "engine/time/preferences.h"

namespace Tillory::Test {

// An app with three rooms, from its loading scene on, in a folder of its own.
class StartedApp : public testing::Test {
 protected:
  StartedApp() {
    std::filesystem::remove_all(folder);
    ObserveLog([](LogLevel level, std::string_view text) {
      if (level == LogLevel::Error) errors += Text(text, "\n");
    });
    ObserveSound([](const AudioSource& source) { sounds += source.Clip()->name + " "; });
    errors.clear();
    sounds.clear();
    Open();
  }
  ~StartedApp() override {
    // Closing comes before the observers are taken off, so errors logged on the way out are still
    // gathered.
    Scenes::Close();
    ObserveSound(nullptr);
    ObserveLog(nullptr);
    std::filesystem::remove_all(folder);
    FrameworkDirectories::path.clear();
  }

  // The program starts; what it has saved is still there.
  void Open() {
    Scenes::Close();
    FrameworkDirectories::path.clear();
    Device::Open(folder, "tillory.startroom");
    std::filesystem::create_directories(Device::DataFolder());
    Preferences::Open(Device::DataFolder());
    // The baked content is looked for beside the test program itself, so the working directory
    // does not matter. A failed ASSERT leaves only Open, not the constructor that called it.
    ASSERT_TRUE(Resources::Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "baked"));
    Scenes::Open(*Apps::Find("startroom"));
    Scenes::Load(0);
    Scenes::ChangeIfAsked();
  }
  void Wait(int frames) {
    while (frames-- > 0) RunFrame(1 / 30.0);
  }
  void Tap(const InterfaceElement& element) {
    Touches::Down(0, Camera::Main()->WorldToScreen(element.Rectangle().WorldCenter())), Wait(1);
    Touches::Up(0), Wait(1);
  }
  // How many frames it takes; at most 300.
  template <class Condition>
  int WaitFor(Condition isSo) {
    // A result of 0 means the condition held at once; 300, which is ten seconds, can also mean
    // that it never came true.
    int frames = 0;
    while (!isSo() && frames < 300) Wait(1), ++frames;
    return frames;
  }
  int WaitForMainScene() {
    return WaitFor([] { return DrivenGame::isInMainScene(); });
  }
  void Start() {
    WaitForMainScene();
    WaitFor([] { return DrivenGame::hasStarted(); });
  }
  static TYGameManager& Game() { return *TYGameManager::Instance(); }
  static std::string Room() { return DrivenGame::room(); }

  static inline std::string errors, sounds;
  const std::string folder = testing::TempDir() + "tillory-start";
};

}
