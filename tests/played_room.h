#pragma once
#include <gtest/gtest.h>
#include <unistd.h>

#include <deque>
#include <filesystem>

#include "core/start/game_information.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/drawing/screen.h"
#include "engine/driving/driver.h"
#include "engine/driving/record.h"
#include "engine/frame.h"
#include "engine/input/touches.h"
#include "engine/objects/scene.h"
#include "engine/services/device.h"
#include "engine/time/preferences.h"

namespace Tillory::Test {

// The test room, or another app, played frame by frame within the test. Places are pixels of a screen of 1600x900; At()
// gives those of a point in the world while the camera stands at x 0.
class PlayedRoom : public testing::Test {
 protected:
  static Vector2 At(float x, float y) { return {800 + 90 * x, 90 * y}; }

  explicit PlayedRoom(int width = 1600, int height = 900, std::string_view app = "testroom") {
    Screen::SetSize(width, height, 300);
    std::filesystem::remove_all(folder);
    Open(app);
  }
  // The program begins; what it, or another app, has saved is still there.
  void Open(std::string_view app) {
    EventBase::observer = nullptr;
    Scenes::Close();
    App::Pause(false);
    FrameworkDirectories::path.clear();
    Device::Open(folder, Text("tillory.", app));
    std::filesystem::create_directories(Device::DataFolder());
    Preferences::Open(Device::DataFolder());
    EXPECT_TRUE(Resources::Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "baked"));
    Scenes::Open(*Apps::Find(app));
    Scenes::Load(0);
    Scenes::ChangeIfAsked();
    do Wait(1);
    while (!DrivenGame::isInMainScene() || !DrivenGame::hasStarted());
    EventBase::observer = [](const EventBase::Watch& watch) { heard += std::string(watch.event) + " "; };
    heard.clear();
  }
  ~PlayedRoom() override {
    EventBase::observer = nullptr;
    Touches::CancelAll();
    Wait(2);
    Scenes::Close();
    App::Pause(false);
    std::filesystem::remove_all(folder);
  }

  void Wait(int frames) {
    while (frames-- > 0) RunFrame(1 / 30.0);
  }
  // Each takes a frame.
  void Down(int finger, Vector2 pixel) { Touches::Down(finger, pixel), Wait(1); }
  void Move(int finger, Vector2 pixel) { Touches::Move(finger, pixel), Wait(1); }
  void Up(int finger) { Touches::Up(finger), Wait(1); }
  void Tap(Vector2 pixel) { Down(0, pixel), Wait(1), Up(0); }

  template <class T>
  static T& Get(std::string_view name) {
    return *FindNamed(name)->GetComponent<T>();
  }

  // From now on all its events are written down; Heard() gives those since the last time: "OnPointerDown OnPointerUp ".
  void Listen(Object& part) {
    for (const FieldInfo* field : part.Class().allFields) {
      if (field->type->kind != TypeKind::Event) continue;
      watches.push_back({part, field->name.data()});
      static_cast<EventBase*>(FieldAccess(*field, &part).Get())->SetWatch(&watches.back());
    }
  }
  std::string Heard() { return std::exchange(heard, {}); }

 private:
  static inline std::string heard;
  const std::string folder = testing::TempDir() + "tillory-played" + std::to_string(getpid());
  std::deque<EventBase::Watch> watches;
};

}
