#pragma once
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>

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

// In a process of its own, as on a device: no app finds what another has loaded, or counts its memory.
template <class F>
inline bool RunApart(const AppInfo& app, F work) {
  std::fflush(stdout);
  pid_t child = fork();
  if (child == 0) {
    try {
      work();
    } catch (const std::exception& error) {
      std::printf("%s: %s\n", app.name.c_str(), error.what());
      std::fflush(stdout);
      _exit(1);
    }
    std::fflush(stdout);
    _exit(0);
  }
  int status = 1;
  if (child > 0) waitpid(child, &status, 0);
  if (status != 0) std::printf("%s could not be measured\n", app.name.c_str());
  return status == 0;
}

// Each app of the family runs once in that folder, as with a child who has them all.
inline bool PlayAll(const std::string& folder) {
  bool hasWorked = true;
  for (auto& app : Apps::All()) {
    if (!app.package.starts_with("brightlane.")) continue;
    hasWorked &= RunApart(app, [&] {
      Start(app, folder);
      App::Quit();
    });
  }
  return hasWorked;
}

inline double ResidentMegabytes() {
  double all = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> all >> resident;
  return resident * static_cast<double>(getpagesize()) / (1 << 20);
}

}
