#pragma once
#include <sys/wait.h>
#include <unistd.h>

#include "core/rooms/room.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "save/save_manager.h"
#include "save/share_item.h"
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
  // All that can be carried, wherever it is.
  static std::multiset<std::string> Toys() {
    std::multiset<std::string> names;
    for (auto& toy : Scene::Current().FindAll<TYDraggableObject>(true)) names.insert(toy->object.name);
    return names;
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
  // What the first thing in a room is called, for tests that change the house.
  static std::string& FirstThing(std::string_view room) {
    return Get<TYRoom>(room).SaveHierarchy->transform.Child(0).object.name;
  }
  // A room that was loaded, and not built.
  static bool IsRestored(std::string_view room) {
    for (auto& each : TYRoom::rooms) {
      if (each->RoomTag.RoomName == room) return each->SaveHierarchy->name == "SaveHierarchy";
    }
    return false;
  }
  // Another app of the family is played, and left, while this one stays on the screen.
  template <class F>
  void PlayBeside(std::string_view app, F play) {
    pid_t process = fork();
    if (process == 0) {
      Open(app);
      play();
      App::Pause(true);
      _exit(HasFailure());
    }
    int result = -1;
    waitpid(process, &result, 0);
    EXPECT_EQ(result, 0);
  }
  std::string Path(std::string_view room) {
    return TYSharing::MyGameDirectory() + "/" + std::string(room) + ".roominfo";
  }

  static inline std::string errors;
};

// Who lives in which app, and who is there on a visit.
class VisitTest : public HouseSavesTest {
 protected:
  static std::multiset<std::string> People(bool visitors) {
    std::multiset<std::string> names;
    for (auto& item : TYShareItem::All()) {
      if (item->IsCharacter() && item->BelongToThisGame() != visitors) names.insert(item->object.name);
    }
    return names;
  }
  static std::multiset<std::string> Everybody() {
    auto all = People(false);
    all.merge(People(true));
    return all;
  }
  static Ref<TYShareItem> Person(std::string_view name) {
    for (auto& item : TYShareItem::All()) {
      if (item->object.name == name) return item;
    }
    return nullptr;
  }
  void GoTo(std::string_view app) {
    App::Pause(true);
    Open(app);
  }
};

}
