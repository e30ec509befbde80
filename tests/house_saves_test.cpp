#include <fstream>

#include "core/bottom_menu.h"
#include "core/camera_manager.h"
#include "core/draggable.h"
#include "core/game_manager.h"
#include "core/room.h"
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
  std::string Path(std::string_view room) {
    return TYSharing::MyGameDirectory() + "/" + std::string(room) + ".roominfo";
  }

  static inline std::string errors;
};

TEST_F(HouseSavesTest, AllIsAsItWasLeft) {
  // As a child leaves a house.
  Wait(60);
  App::Pause(true);
  auto bedroom = Things("Bedroom"), kitchen = Things("Kitchen"), toys = Toys();
  App::Pause(false);
  Open("home");
  EXPECT_EQ(Difference(bedroom, Things("Bedroom")), "");
  EXPECT_EQ(Difference(kitchen, Things("Kitchen")), "");
  EXPECT_EQ(Difference(toys, Toys()), "") << "also in the drawer, or in hiding";
  EXPECT_EQ(errors, "");
}

// Who lives in which app, and who is there on a visit: "Mother Father | Dog".
class VisitTest : public HouseSavesTest {
 protected:
  static std::multiset<std::string> People(bool visitors) {
    std::multiset<std::string> names;
    for (auto& item : TYShareItem::All()) {
      if (item->BelongToThisGame() != visitors) names.insert(item->object.name);
    }
    return names;
  }
  static Ref<TYShareItem> Person(std::string_view name) {
    for (auto& item : TYShareItem::All()) {
      if (item->object.name == name) return item;
    }
    return nullptr;
  }
  void GoTo(std::string_view app) {
    App::Pause(true);
    App::Pause(false);
    Open(app);
  }
};

TEST_F(VisitTest, WhoeverIsTouchedStays) {
  auto family = People(false);
  ASSERT_GT(family.size(), 3u);
  EXPECT_EQ(People(true).size(), 0u);
  GoTo("startroom");
  EXPECT_EQ(People(true), family);
  EXPECT_EQ(People(false).size(), 0u);
  App::Pause(true);
  EXPECT_EQ(People(true).size(), 0u);
  App::Pause(false);
  Wait(5);
  EXPECT_EQ(People(true), family) << "they are back when the app is";

  auto mother = Person("Mother");
  ASSERT_TRUE(BottomMenu::ContainsObjectSlowCheck(mother->object));
  TYDraggableObject::SimulateOnPointerDown(mother->GetComponent<TYDraggableObject>(), *mother, {});
  EXPECT_EQ(People(false), std::multiset<std::string>{"Mother"});
  GoTo("home");
  EXPECT_EQ(People(true), std::multiset<std::string>{"Mother"});
  EXPECT_EQ(People(false).size(), family.size() - 1);
  EXPECT_EQ(Person("Mother")->shareInformations.originGame, "home");
  GoTo("startroom");
  EXPECT_EQ(People(false), std::multiset<std::string>{"Mother"});
  EXPECT_EQ(People(true).size(), family.size() - 1);

  // Thrown away here, she goes home.
  Person("Mother")->DestroyMe();
  Wait(1);
  EXPECT_FALSE(Person("Mother"));
  GoTo("home");
  EXPECT_EQ(People(false), family);
  EXPECT_TRUE(BottomMenu::ContainsObjectSlowCheck(Person("Mother")->object));
  GoTo("home");
  EXPECT_EQ(People(false), family);
  EXPECT_EQ(errors, "");
}

}
