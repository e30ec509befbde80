// What people cost: in each frame, at a change of posture, and when they come on a visit.
#include <unistd.h>

#include <cstdio>
#include <filesystem>

#include "bench/started.h"
#include "core/driving/places.h"
#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "engine/drawing/screen.h"
#include "extensions/characters/character_controller.h"
#include "extensions/characters/emotions.h"
#include "save/sharing.h"
#include "save/travel/share_item.h"

using namespace Tillory;
using Extensions::TYECharacterController;

// Empties the street of people and takes the time of a frame as a base, then adds 112 copies and
// measures what they add. With the same crowd it times a change of posture and the opening of the
// emotion wheel, twice. At last the crowd leaves the first app through the sharing save, and the
// second app, started in the same folder, loads it as visitors. The steps build on each other, so
// their order matters.
int main() {
  if (!Resources::Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "baked")) return 1;
  std::string folder = std::filesystem::current_path() / Text("bench-people-", getpid());
  Start(*Apps::Find("home"), folder);
  GoToNamed("Street");
  auto settle = [] {
    for (int frame = 0; frame < 45; ++frame) Step();
  };
  // Goes through a copy, since destroying people may change the list itself.
  for (auto& person : std::vector(TYECharacterController::characters)) Destroy(&person->object);
  settle();
  double without = MedianMilliseconds(101, Step);

  TYRoom& street = *TYCameraManager::Instance()->CurrentRoom()->room;
  constexpr std::array kinds{"people/father", "people/mother", "people/teen-sister", "people/brother"};
  int number = 0;
  for (int i = 0; i < 112; ++i) {
    // The first twelve stand one apart from -6 to 5, the other hundred all at 15. The four kinds
    // take turns, so number 5 is a mother.
    Vector2 place{i < 12 ? static_cast<float>(i) - 6 : 15, 1};
    SceneObject& copy = Copy(*Resources::Load<SceneObject>(kinds[static_cast<size_t>(i) % kinds.size()]),
                             street.WorldPosition() + place, {}, &street.SaveHierarchy->transform);
    // Or they and their clothes would count as the same on the way.
    for (auto& item : copy.GetComponentsBelow<TYShareItem>(true)) item->shareInformations.objectID = ++number;
  }
  settle();
  auto& all = TYECharacterController::characters;
  // Asks the people themselves instead of relying on the hundred placed there.
  auto parked = std::ranges::count_if(all, [](auto& person) { return person->IsInMenu(); });
  std::printf("%2td on screen and %3td parked, a frame  %8.3f ms (limit 1)\n", std::ssize(all) - parked, parked,
              MedianMilliseconds(101, Step) - without);
  auto first = all.front();
  // Each run makes two changes, hence the half. It ends standing, so the next one begins alike.
  std::printf("a change of posture                   %8.3f ms (limit 0.1)\n",
              MedianMilliseconds(101, [&] { first->ChangeToSit(), first->ChangeToStanding(); }) / 2);

  Step(), Screen::Read(0, 0, 1, 1);  // as in a window, the room has been drawn before
  for (auto* turn : {"first", "again"}) {
    double opening = MedianMilliseconds(1, [&] { first->Emotions()->HandleBegin(), Step(); });
    // Without an open wheel the time would say nothing, so the program ends with an error.
    if (!first->Emotions()->IsActive()) return 1;
    std::printf("opening the wheel, %s              %8.3f ms (limit 20)\n", turn, opening);
    // 135 frames go by, so that the second opening does not run into the first.
    for (int time = 0; time < 3; ++time) settle();
  }

  App::Pause(true);
  Scenes::Close();
  App::Pause(false);
  Start(*Apps::Find("startroom"), folder);
  TYSharing::Instance().Save();  // they leave
  Step();
  double loading = MedianMilliseconds(1, [] { TYSharing::Instance().Load(); });
  // The name still refers to the one list of characters, so it now counts those in the second app.
  std::printf("loading %3zu visitors                  %8.3f ms (limit 300)\n", all.size(), loading);
  Scenes::Close();
  std::filesystem::remove_all(folder);
}
