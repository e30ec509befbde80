// Saves and loads the house with toys in it until a room holds 5,000 objects. Prints medians in milliseconds: the save,
// a plain file of the same size that is synced, and the load.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>

#include "core/rooms/room.h"
#include "core/toys/draggable.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/driving/driver.h"
#include "engine/files.h"
#include "engine/frame.h"
#include "engine/services/device.h"
#include "engine/services/preferences.h"
#include "save/sharing.h"

using namespace Tillory;

template <class F>
static double Median(F work) {
  std::vector<double> times;
  for (int i = 0; i < 11; ++i) {
    auto start = std::chrono::steady_clock::now();
    work();
    times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
  }
  std::ranges::sort(times);
  return times[times.size() / 2];
}

int main() {
  std::string folder = std::filesystem::current_path() / "bench-saves";  // on a disk, not in memory
  std::filesystem::remove_all(folder);
  Device::Open(folder, "brightlane.home");
  std::filesystem::create_directories(Device::DataFolder());
  Preferences::Open(Device::DataFolder());
  if (!Resources::Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "baked")) return 1;
  Scenes::Open(*Apps::Find("home"));
  Scenes::Load(0);
  Scenes::ChangeIfAsked();
  do RunFrame(1 / 30.0);
  while (!DrivenGame::isInMainScene() || !DrivenGame::hasStarted());

  TYRoom& room =
      **std::ranges::find_if(TYRoom::rooms, [](auto& each) { return static_cast<bool>(each->SaveHierarchy); });
  auto count = [&] { return room.SaveHierarchy->GetComponentsBelow<Transform>(true).size(); };
  while (count() < 5000) Copy(*Resources::Load<TYDraggableObject>("toys/ball"), &room.SaveHierarchy->transform);
  auto& sharing = TYSharing::Instance();
  sharing.Save();  // the first one exports pictures
  std::string file = TYSharing::MyGameDirectory() + "/" + room.RoomTag.RoomName + ".roominfo";
  std::string bytes = Files::Read(file).value_or("");

  double save = Median([&] {
    room.SaveHierarchy->transform.Children()[0]->object.name += "'";
    sharing.Save();
  });
  double plain = Median([&] { Files::Replace(folder + "/plain", bytes); });
  double load = Median([&] {
    sharing.SetupSharing();  // as if the game began
    sharing.Load();
  });
  std::printf("%zu objects, %zu bytes: %.1f %.1f %.1f\n", count(), bytes.size(), save, plain, load);
  Scenes::Close();
  std::filesystem::remove_all(folder);
}
