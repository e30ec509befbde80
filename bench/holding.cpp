// Ten fingers carry ten toys to and fro over 200 others, a peg and a nest.
// Prints the median and the 95th percentile of a frame in milliseconds, first with nothing held.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>

#include "core/toys/draggable.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/drawing/screen.h"
#include "engine/driving/driver.h"
#include "engine/frame.h"
#include "engine/input/touches.h"
#include "engine/services/device.h"
#include "engine/services/preferences.h"

using namespace Tillory;

// Opens the test room with a device and preferences in a temporary folder, runs frames until the
// game has started, and strews 200 copies of a toy. Then it times 300 frames without fingers and
// 300 with ten fingers down. The touches are moved before the clock starts, so the figures hold
// the frame's own work. The first number printed is how many toys were found moving, which shows
// whether the fingers really hold something.
int main() {
  Screen::SetSize(1600, 900, 300);
  std::string folder = std::filesystem::temp_directory_path() / "tillory-bench-holding";
  std::filesystem::create_directories(folder);
  Device::Open(folder, "tillory.testroom");
  Preferences::Open(folder);
  if (!Resources::Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "baked")) return 1;
  Scenes::Open(*Apps::Find("testroom"));
  Scenes::Load(0);
  Scenes::ChangeIfAsked();
  do RunFrame(1 / 30.0);
  while (!DrivenGame::hasStarted());

  auto& toy = *Resources::Load<TYDraggableObject>("testroom/plaything");
  for (int i = 0; i < 200; ++i) {
    // Five rows of forty: the last toy is at 7.6, 5.5.
    Copy(toy).SetWorldPosition(Vector2{static_cast<float>(i % 40) * 0.4f - 8, 1.5f + static_cast<float>(i / 40)});
  }
  for (int fingers : {0, 10}) {
    for (int finger = 0; finger < fingers; ++finger) Touches::Down(finger, {80.f + 145.f * finger, 135});
    std::vector<double> times;
    int held = 0;
    for (int frame = 0; frame < 300; ++frame) {
      for (int finger = 0; finger < fingers; ++finger) {
        // Sideways each finger starts again after 30 frames, upwards after 60. It climbs from 135
        // to 725 and then jumps back down.
        Touches::Move(finger, {80.f + 145.f * finger + static_cast<float>(frame % 30), 135.f + 10 * (frame % 60)});
      }
      auto start = std::chrono::steady_clock::now();
      RunFrame(1 / 30.0);
      times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
      // Counted halfway, after the time of this frame was taken, so the search is in none of the
      // figures.
      if (frame == 150) {
        for (auto& each : Scene::Current().FindAll<TYDraggableObject>()) held += each->IsMoving();
      }
    }
    std::ranges::sort(times);
    std::printf("%d %.3f %.3f\n", held, times[times.size() / 2], times[times.size() * 95 / 100]);
  }
  Scenes::Close();
  std::filesystem::remove_all(folder);
}
