/*
 * Plays a house app through pauses and fresh openings and compares what comes back with what was
 * there before. Rooms are turned into sorted lists of text, a pause writes the save, and then the
 * files are left alone, harmed or replaced before the house is opened again; an empty Difference
 * means that nothing changed. Error messages run into one static string, which several tests
 * search. A second fixture moves the family between two apps, home and startroom, and follows who
 * belongs where. One test needs no app and checks the blocks of StaticSaves directly.
 */
#include <random>

#include "core/bottom_menu.h"
#include "core/camera_manager.h"
#include "core/draggable.h"
#include "core/game_manager.h"
#include "core/room.h"
#include "core/socket.h"
#include "save/save_manager.h"
#include "save/share_item.h"
#include "save/sharing.h"
#include "tests/disk.h"
#include "tests/played_room.h"

namespace Tillory::Test {

// The house is left and entered again.
class HouseSavesTest : public PlayedRoom {
 protected:
  // The comma operator runs Listen before the base constructor gets "home", so errors logged while
  // the base is set up are gathered too. Listen and errors have to be static for this, since the
  // object doesn't exist yet.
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
      // Leaves out a thing that has all three bits of 0x34 set, and with it whatever is below it,
      // as the return comes before the children. With just one or two of the bits it is still
      // listed.
      if ((thing.object.DoNotSave() & 0x34) == 0x34) return;
      Vector3 place = thing.LocalPosition();
      // Places are rounded to steps of 0.05, so tiny shifts between saving and loading don't
      // count: 1.23 * 20 = 24.6 becomes 25, which gives 1.25.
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
    // set_difference needs sorted input, which a multiset gives, and it counts doubles: two balls
    // against one leave one line.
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
  // Taken between the pause and Open: earlier, a thing still in motion could be saved at another
  // place than the one noted here.
  auto bedroom = Things("Bedroom"), kitchen = Things("Kitchen"), toys = Toys();
  Open("home");
  EXPECT_EQ(Difference(bedroom, Things("Bedroom")), "");
  EXPECT_EQ(Difference(kitchen, Things("Kitchen")), "");
  EXPECT_EQ(Difference(toys, Toys()), "") << "also in the drawer, or in hiding";
  EXPECT_EQ(errors, "");
}

// A room that was loaded, and not built.
static bool IsRestored(std::string_view room) {
  for (auto& each : TYRoom::rooms) {
    // The name of the hierarchy object is what tells a loaded room from a built one. A room that
    // isn't in the list gives false, just as a built one does.
    if (each->RoomTag.RoomName == room) return each->SaveHierarchy->name == "SaveHierarchy";
  }
  return false;
}

TEST_F(HouseSavesTest, EachMainSceneIsRestored) {
  Restart();
  EXPECT_TRUE(IsRestored("Bedroom"));
  auto bedroom = Things("Bedroom");
  // Changes the scene by hand instead of with Open, so that the app can be paused before the rooms
  // are loaded. Such a pause must not write the unloaded rooms over the good save; the comparison
  // at the end would show it.
  Scenes::Load(Scenes::Index());
  Scenes::ChangeIfAsked();
  App::Pause(true), App::Pause(false);  // before anything is loaded
  EXPECT_FALSE(IsRestored("Bedroom"));
  do Wait(1);
  while (!DrivenGame::hasStarted());
  EXPECT_TRUE(IsRestored("Bedroom"));
  EXPECT_EQ(Difference(bedroom, Things("Bedroom")), "");
}

TEST_F(HouseSavesTest, ADamagedFileCostsOneRoom) {
  App::Pause(true), App::Pause(false);
  std::string whole = *Files::Read(Path("Bedroom"));
  // An empty file, one cut in half, one with four bytes too many and one of 1000 equal bytes: a
  // file that is too long has to be refused as well as one that is too short.
  for (std::string damaged :
       {std::string(), whole.substr(0, whole.size() / 2), whole + "more", std::string(1000, '\x7F')}) {
    SCOPED_TRACE(damaged.size());
    errors.clear();
    Files::Replace(Path("Bedroom"), damaged);
    Open("home");
    EXPECT_FALSE(IsRestored("Bedroom"));
    EXPECT_TRUE(IsRestored("Kitchen"));
    EXPECT_EQ(Files::Read(Path("Bedroom") + ".damaged"), damaged);
    EXPECT_NE(errors.find("Put aside"), std::string::npos);
    Restart();
    EXPECT_TRUE(IsRestored("Bedroom")) << "it is saved again";
  }
}

TEST_F(HouseSavesTest, WhatCouldNotBeLoadedIsNotOverwritten) {
  App::Pause(true), App::Pause(false);
  std::string saved = *Files::Read(Path("Bedroom")), lock = TYGameManager::SharedFolder() + "/LockFile.lock";
  std::filesystem::remove(lock);
  std::filesystem::create_directory(lock);  // nobody gets it
  Open("home");
  EXPECT_FALSE(IsRestored("Bedroom"));
  // The lock is free again before the pause, so it can't be what keeps the file from being
  // written. The file has to stay as it was because its room hadn't been loaded.
  std::filesystem::remove(lock);
  App::Pause(true);
  EXPECT_EQ(Files::Read(Path("Bedroom")), saved);
  App::Pause(false);
  Wait(5);
  EXPECT_TRUE(IsRestored("Bedroom")) << "now it can be";
}

TEST_F(HouseSavesTest, AFullDiskKeepsTheOldHouse) {
  App::Pause(true), App::Pause(false), Wait(5);
  std::string saved = *Files::Read(Path("Bedroom"));
  Get<TYRoom>("Bedroom").SaveHierarchy->transform.Children()[0]->object.name = "Wallpaper";
  // Refuses the writing step and lets the others pass. The hook is static, so it is taken off
  // right after the pause, or later saves would fail too.
  Files::mayDo = [](Files::Step step, const std::string&) { return step != Files::Step::Write; };
  App::Pause(true);
  Files::mayDo = nullptr;
  EXPECT_NE(errors.find("Nothing is saved"), std::string::npos);
  EXPECT_EQ(Files::Read(Path("Bedroom")), saved);
  App::Pause(false), Wait(5);
  Restart();
  EXPECT_EQ(Get<TYRoom>("Bedroom").SaveHierarchy->transform.Children()[0]->object.name, "Wallpaper");
}

// Three saves in a row, each of which calls the first thing of both rooms after its number, until the lights go out.
TEST_F(HouseSavesTest, APowerCutLeavesOneHouse) {
  auto first = [](std::string_view room) -> std::string& {
    return Get<TYRoom>(room).SaveHierarchy->transform.Children()[0]->object.name;
  };
  first("Bedroom") = first("Kitchen") = "0";
  Restart();
  int number = 0;
  bool wasCut = true;
  // The cut comes later in each round, at step 1, 8, 15 and so on, until three saves get through
  // without one. As 7 and 4 share no divisor, step % 4 runs through 1, 0, 3, 2 and so changes the
  // aftermath from round to round.
  for (int step = 1; wasCut; step += 7) {
    auto aftermath = Disk::aftermaths[step % 4];
    SCOPED_TRACE(Text("step ", step, ", aftermath ", static_cast<int>(aftermath)));
    int finished = number;
    {
      Disk disk(Device::Storage());
      disk.failing = step;
      disk.isLast = true;
      for (int i = 1; i <= 3; ++i) {
        first("Bedroom") = first("Kitchen") = std::to_string(number + i);
        App::Pause(true);
        if (!disk.IsDark()) finished = number + i;
        App::Pause(false), Wait(5);
      }
      wasCut = disk.IsDark();
      Scenes::Close();
      disk.Restart(aftermath);
    }
    Open("home");
    ASSERT_EQ(first("Bedroom"), first("Kitchen"));
    number = std::atoi(first("Bedroom").c_str());
    // The save that was cut may have come through or not. With number 2 and a cut in the second
    // save, finished is 3, so the house may show 3 or 4, but 2 would mean that a finished save was
    // lost.
    ASSERT_GE(number, finished);
    ASSERT_LE(number, finished + 1);
  }
  EXPECT_GE(number, 3);
}

TEST_F(HouseSavesTest, ANewBuildBeginsAnewAlone) {
  App::Pause(true), App::Pause(false);
  std::string other = TYGameManager::SharedFolder() + "/farm/Stable.roominfo";
  std::filesystem::create_directories(Files::FolderOf(other));
  Files::Write(other, "horses");
  auto saves = TYSaveManager::Instance;
  int32_t resets = saves->commonData.lastReset;

  // A record that was lost doesn't make it a new one.
  saves->versioning.recievedGameUpdates.clear();
  saves->Save();
  Open("home");
  EXPECT_TRUE(IsRestored("Bedroom"));

  // An empty list left the rooms as they were, but one that holds just 1 makes the next opening
  // count as a new build. The instance is asked for again, since saves was taken before Open.
  TYSaveManager::Instance->versioning.recievedGameUpdates = {1};
  TYSaveManager::Instance->Save();
  Open("home");
  EXPECT_FALSE(IsRestored("Bedroom"));
  // The common count has to stay, because a change in it makes the other apps begin anew as well.
  EXPECT_EQ(TYSaveManager::Instance->commonData.lastReset, resets);
  EXPECT_EQ(Files::Read(other), "horses");
  Restart();
  EXPECT_TRUE(IsRestored("Bedroom"));
}

TEST_F(HouseSavesTest, AResetInOneAppReachesTheOthers) {
  App::Pause(true);
  std::string others = TYGameManager::SharedFolder() + "/Save.json",
              cached = TYGameManager::SharedFolder() + "/map.mgi";
  Files::Write(cached, "map");
  Open("startroom");
  TYSharing::Instance().DeleteAllSavesOfGames();
  Open("home");
  EXPECT_FALSE(IsRestored("Bedroom"));
  EXPECT_EQ(Files::Read(cached), "map");

  // While this one is in the background.
  Wait(5);
  App::Pause(true);
  std::string common = *Files::Read(others);
  size_t count = common.find("\"lastReset\":1");
  ASSERT_NE(count, std::string::npos) << common;
  // The text that was found is 13 characters long: 12 for the quoted name and the colon, then the
  // digit. So count + 12 is the 1, and it becomes 2 as if another app had reset the saves.
  common[count + 12] = '2';
  Files::Replace(others, common);
  std::filesystem::remove(Path("Bedroom"));
  Ref<TYRoom> before = Get<TYRoom>("Bedroom");
  App::Pause(false);
  for (int i = 0; i < 100 && before; ++i) Wait(1);
  EXPECT_FALSE(before) << "the scene begins anew";
}

// ---- What is saved apart from the rooms

struct Keepsake : IStaticSaveTarget {
  std::string GetData() override {
    if (text == "torn") throw std::runtime_error(text);
    return text;
  }
  void SetData(std::string_view data) override { text = data; }
  std::string text;
};

TEST(StaticSavesTest, EachHasItsOwnBlock) {
  Keepsake mine, yours, late;
  mine.text = "mine", yours.text = "yours", late.text = "late";
  StaticSaves saves;
  // Number 1 is taken by mine, so the next listener is refused. Its RemoveListener must not push
  // out the owner either, which the first block of the data shows.
  EXPECT_TRUE(saves.AddListener(1, mine));
  EXPECT_FALSE(saves.AddListener(1, yours));
  saves.RemoveListener(1, yours);  // which never had it
  EXPECT_TRUE(saves.AddListener(2, yours));
  EXPECT_TRUE(saves.AddListener(3, late));
  std::string data = saves.SaveData();
  // Four bytes of number and four of length, both with the lowest byte first, then the text: 4 + 4
  // + 4 = 12. The size is given to std::string because the zeros would end the text early.
  EXPECT_EQ(data.substr(0, 12), std::string("\1\0\0\0\4\0\0\0mine", 12));

  StaticSaves next;
  next.AddListener(2, yours);
  yours.text.clear();
  EXPECT_TRUE(next.LoadData(data));
  EXPECT_EQ(yours.text, "yours");
  yours.text = "torn";
  EXPECT_EQ(next.SaveData(), data) << "who isn't there, or fails, keeps what was saved";
  late.text.clear();
  next.AddListener(3, late);
  EXPECT_EQ(late.text, "late");

  // One byte too few is reported as a failure, yet the block of yours is still handed out: its
  // text was "torn" until here.
  EXPECT_FALSE(next.LoadData(data.substr(0, data.size() - 1)));
  EXPECT_EQ(yours.text, "yours");
}

// Who lives in which app, and who is there on a visit: "Mother Father | Dog".
class VisitTest : public HouseSavesTest {
 protected:
  static std::multiset<std::string> People(bool visitors) {
    std::multiset<std::string> names;
    for (auto& item : TYShareItem::All()) {
      // With visitors true this takes those who belong elsewhere, with false those who live here.
      // The multiset keeps doubles, so a person who is there twice shows.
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

// An ordinary thing doesn't travel by itself: whoever was given it keeps it.
TEST_F(VisitTest, WhoeverIsGivenSomethingStays) {
  GoTo("startroom");
  Wait(5);
  auto mother = Person("Mother");
  TYDraggableObject::SimulateOnPointerDown(mother->GetComponent<TYDraggableObject>(), *mother, {});
  GoTo("home");
  Wait(5);
  ASSERT_EQ(People(true), std::multiset<std::string>{"Mother"});
  auto& hat = Get<TYDraggableObject>("BobbleHat");
  ASSERT_TRUE(Person("Mother")->GetComponentBelow<TYSocket>(true)->Receive(hat));
  EXPECT_EQ(People(true).size(), 0u);
  Restart();
  EXPECT_EQ(People(true).size(), 0u);
  EXPECT_TRUE(FindNamed("BobbleHat")->transform.IsBelow(Person("Mother")->transform));
}

TEST_F(VisitTest, NobodyIsLostOrDoubledByDamage) {
  auto family = People(false);
  GoTo("startroom");
  Wait(5);
  auto father = Person("Father");
  TYDraggableObject::SimulateOnPointerDown(father->GetComponent<TYDraggableObject>(), *father, {});
  GoTo("home");
  std::string folder = TYGameManager::SharedFolder();
  auto everybody = [&] {
    auto all = People(false);
    all.merge(People(true));
    return all;
  };
  auto damage = [&](const std::string& file, auto change) {
    SCOPED_TRACE(file);
    // Writes the files afresh, so the damage hits a whole file and not the remains of the last
    // one.
    App::Pause(true);
    std::string whole = *Files::Read(folder + file);
    change(folder + file, whole);
    Open("home");
    EXPECT_EQ(Difference(family, everybody()), "");
    // The second opening shows that the family is still complete after the repaired state has been
    // saved.
    App::Pause(true);
    Open("home");
    EXPECT_EQ(Difference(family, everybody()), "");
    EXPECT_EQ(People(false).size(), family.size() - 1);
  };
  auto remove = [](const std::string& path, const std::string&) { std::filesystem::remove(path); };
  auto cut = [](const std::string& path, const std::string& whole) {
    Files::Replace(path, whole.substr(0, whole.size() - 7));
  };
  auto shift = [](const std::string& path, std::string whole) {
    for (size_t i = 4; i < 12; ++i) whole[i] = 'x';  // an offset
    Files::Replace(path, whole);
  };
  damage("/home/SharedSceneObjectsList.json", remove);
  damage("/home/SharedSceneObjectsList.json", cut);
  damage("/home/Bedroom.roominfo", cut);
  damage("/startroom/SharedSceneObjectsList.json", cut);
  damage("/SharedObjects/home.objects", cut);
  damage("/SharedObjects/startroom.objects.meta", shift);
}

// Bits, cuts and numbers, in any file of the family.
TEST_F(VisitTest, TheGameBeginsWhateverIsDamaged) {
  GoTo("startroom");
  Wait(5);
  auto mother = Person("Mother");
  TYDraggableObject::SimulateOnPointerDown(mother->GetComponent<TYDraggableObject>(), *mother, {});
  GoTo("home");
  App::Pause(true);
  std::string family = TYGameManager::SharedFolder(), kept = family + "-kept";
  std::filesystem::copy(family, kept, std::filesystem::copy_options::recursive);
  std::vector<std::string> files;
  for (auto& entry : std::filesystem::recursive_directory_iterator(kept)) {
    // Empty files are left out, as the choice of a place below divides by the size. The path is
    // cut after the root, so that it fits the copy as well as the original.
    if (entry.is_regular_file() && entry.file_size() > 0) files.push_back(entry.path().string().substr(kept.size()));
  }
  // Directory order isn't fixed. Sorted, and with the fixed seed, the same files are picked in
  // each run.
  std::ranges::sort(files);
  std::minstd_rand random(1);
  for (int i = 0; i < 40; ++i) {
    SCOPED_TRACE(i);
    std::filesystem::remove_all(family);
    std::filesystem::copy(kept, family, std::filesystem::copy_options::recursive);
    std::string path = family + files[random() % files.size()], content = *Files::Read(path);
    for (int count = 1 + random() % 3; count > 0; --count) {
      // The content can't be empty here: cutting leaves place + 1 bytes, and the other changes
      // don't shorten it.
      size_t place = random() % content.size();
      int32_t number = std::array{-1, 0, 0x7FFFFFFF, 1 << 28}[random() % 4];
      switch (random() % 4) {
        case 0:
          content[place] ^= static_cast<char>(1 << random() % 8);
          break;
        case 1:
          content.resize(place + 1);
          break;
        case 2:
          content.insert(place, content.substr(random() % content.size(), 40));
          break;
        case 3:
          // Near the end this makes the file longer: at the last byte one goes and four come.
          content.replace(place, 4, reinterpret_cast<char*>(&number), 4);
          break;
      }
    }
    Files::Write(path, content);
    // Nothing is compared: a round passes if the app opens, runs and pauses without failing.
    Open(random() % 2 ? "home" : "startroom");
    Wait(3);
    App::Pause(true);
  }
  std::filesystem::remove_all(kept);
}

}
