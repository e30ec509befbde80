#include <fstream>

#include "core/camera_manager.h"
#include "core/draggable.h"
#include "core/game_manager.h"
#include "core/room.h"
#include "save/save_manager.h"
#include "save/sharing.h"
#include "tests/disk.h"
#include "tests/played_room.h"

namespace Tillory::Test {

// The house is left and entered again.
class HouseSavesTest : public PlayedRoom {
 protected:
  HouseSavesTest() : PlayedRoom(1600, 900, (Listen(), "home")) {}
  ~HouseSavesTest() override { ObserveLog(nullptr); }

  static void Listen() {
    errors.clear();
    ObserveLog([](LogLevel level, std::string_view text) {
      if (level == LogLevel::Error) errors += Text(text, "\n");
    });
  }
  void Restart() {
    App::Pause(true);
    App::Pause(false);
    Open("home");
  }
  // A line for each thing in a room: its name, whether it is there, and its place.
  static std::multiset<std::string> Things(std::string_view room) {
    std::multiset<std::string> lines;
    auto describe = [&](auto& self, Transform& thing, const std::string& path) -> void {
      if ((thing.object.DoNotSave() & 0x34) == 0x34) return;
      Vector3 place = thing.LocalPosition();
      lines.insert(Text(path, thing.object.IsActiveSelf() ? "" : " (off)", " at ", std::round(place.x * 20) / 20, " ",
                        std::round(place.y * 20) / 20));
      for (Transform* child : thing.Children()) self(self, *child, path + "/" + child->object.name);
    };
    describe(describe, Get<TYRoom>(room).SaveHierarchy->transform, "");
    return lines;
  }
  // What stands in only one of the lists.
  static std::string Difference(const std::multiset<std::string>& one, const std::multiset<std::string>& other) {
    std::string lines;
    std::vector<std::string> only;
    std::ranges::set_difference(one, other, std::back_inserter(only));
    for (auto& line : only) lines += "- " + line + "\n";
    only.clear();
    std::ranges::set_difference(other, one, std::back_inserter(only));
    for (auto& line : only) lines += "+ " + line + "\n";
    return lines;
  }
  std::string Path(std::string_view room) {
    return TYSharing::MyGameDirectory() + "/" + std::string(room) + ".roominfo";
  }

  static inline std::string errors;
};

TEST_F(HouseSavesTest, AllIsAsItWasLeft) {
  // As a child leaves a house.
  Wait(60);
  App::Pause(true);
  auto bedroom = Things("Bedroom"), kitchen = Things("Kitchen");
  App::Pause(false);
  Open("home");
  EXPECT_EQ(Difference(bedroom, Things("Bedroom")), "");
  EXPECT_EQ(Difference(kitchen, Things("Kitchen")), "");
  EXPECT_EQ(errors, "");
}

}
