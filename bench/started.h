#pragma once
#include <algorithm>
#include <chrono>
#include <filesystem>

#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/driving/driver.h"
#include "engine/frame.h"
#include "engine/services/device.h"
#include "engine/services/preferences.h"

// For those that measure a whole app.
namespace Tillory {

inline void Step() { RunFrame(1 / 30.0); }

template <class F>
inline double MedianMilliseconds(int runs, F work) {
  std::vector<double> times;
  for (int i = 0; i < runs; ++i) {
    auto start = std::chrono::steady_clock::now();
    work();
    times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
  }
  std::ranges::sort(times);
  return times[times.size() / 2];
}

inline void Start(const AppInfo& app, const std::string& folder) {
  Device::Open(folder, app.package);
  std::filesystem::create_directories(Device::DataFolder());
  Preferences::Open(Device::DataFolder());
  Scenes::Open(app);
  Scenes::Load(0);
  Scenes::ChangeIfAsked();
  for (int frame = 0; frame == 0 || !DrivenGame::isInMainScene() || !DrivenGame::hasStarted(); ++frame) {
    if (frame > 60 * 30) throw std::runtime_error("it has not started in a minute");
    Step();
  }
}

}
