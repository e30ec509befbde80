// The home among 26 other apps, each with ten people of its own. Prints how many people it shows, and medians in
// milliseconds: the save before a launch, and the load when it comes back.
#include <cstdio>

#include "bench/started.h"
#include "core/rooms/room.h"
#include "core/start/game_manager.h"
#include "extensions/characters/character_controller.h"
#include "save/save_manager.h"
#include "save/sharing.h"
#include "save/travel/share_item.h"

using namespace Tillory;
using Extensions::TYECharacterController;

int main() {
  std::string folder = std::filesystem::current_path() / "bench-family";  // on a disk, not in memory
  std::string baked = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "baked";
  if (!Resources::Open(baked)) return 1;
  auto& sharing = TYSharing::Instance();
  std::filesystem::remove_all(folder);

  // The mall is saved under 26 names, each time with other people.
  Start(*Apps::Find("mall"), folder);
  std::string mall = TYSharing::MyGameDirectory();
  for (int app = 1; app <= 26; ++app) {
    TYGameManager::Instance()->GameName = Text("app", app);
    for (auto& item : TYShareItem::All()) {
      item->shareInformations.originGame = item->shareInformations.currentGame = Text("app", app);
      item->shareInformations.objectID++;
    }
    TYSaveManager::Instance()->Save();
    sharing.Save();
  }
  Scenes::Close();
  std::filesystem::remove_all(mall);

  if (!Resources::Open(baked)) return 1;
  Start(*Apps::Find("home"), folder);
  size_t people = TYECharacterController::characters.size();
  std::vector<double> saves, loads;
  for (int trip = 0; trip < 5; ++trip) {
    SceneObject::Create("Changed", &TYRoom::rooms.back()->SaveHierarchy->transform);  // so that all get a new file
    saves.push_back(MedianMilliseconds(1, [&] { sharing.Save(); }));
    Step();
    loads.push_back(MedianMilliseconds(1, [&] { sharing.Load(); }));
    for (int frame = 0; frame < 10; ++frame) Step();
  }
  std::ranges::sort(saves);
  std::ranges::sort(loads);
  std::printf("%zu %.0f %.0f\n", people, saves[2], loads[2]);
  Scenes::Close();
  std::filesystem::remove_all(folder);
}
