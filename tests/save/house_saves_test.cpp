/*
 * Checks that a house comes back from disk as it was left, even after damaged files, refused
 * writes, power cuts, kills and resets from other apps. The tests change things in memory, save
 * them with App::Pause(true), then use Open or Restart and compare what is shown, or read the
 * files themselves. Trouble comes in through Files::mayDo, a failing Disk, forked processes and
 * PlayBeside. The hook stays in force until it is set back, so a test has to clear it before it
 * expects a save or a load to work again.
 */
#include <signal.h>
#include <sys/mman.h>

#include <atomic>
#include <chrono>
#include <random>

#include "extensions/behaviours/sockets/data_holder.h"
#include "save/travel/family_lock.h"
#include "tests/fixtures/house.h"
#include "tests/props/saved_props.h"

namespace Tillory::Test {

using Extensions::TYEDataHolder;

TEST_F(HouseSavesTest, AllIsAsItWasLeft) {
  // As a child leaves a house.
  Wait(60);
  // Pausing saves, so lists taken now show the same moment as the files. Difference gives an empty
  // text when two lists agree.
  App::Pause(true);
  auto bedroom = Things("Bedroom"), kitchen = Things("Kitchen"), toys = Toys();
  Open("home");
  Wait(1);  // outfits unfold as their slots take them back
  EXPECT_EQ(Difference(bedroom, Things("Bedroom")), "");
  EXPECT_EQ(Difference(kitchen, Things("Kitchen")), "");
  EXPECT_EQ(Difference(toys, Toys()), "") << "also in the drawer, or in hiding";
  EXPECT_EQ(errors, "");
}

TEST_F(HouseSavesTest, EachMainSceneIsRestored) {
  Restart();
  EXPECT_TRUE(IsRestored("Bedroom"));
  auto bedroom = Things("Bedroom");
  // After these two calls the scene is new but its rooms aren't restored yet, and the pause falls
  // just there. If it saved, the rooms as they were built would replace the saved ones, and the
  // comparison at the end would fail.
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
  // The rounds all spoil this same first copy: nothing at all, its first half, the whole with four
  // letters too many, and a thousand equal bytes.
  std::string whole = *Files::Read(Path("Bedroom"));
  for (std::string damaged :
       {std::string(), whole.substr(0, whole.size() / 2), whole + "more", std::string(1000, '\x7F')}) {
    SCOPED_TRACE(damaged.size());
    errors.clear();
    Files::Replace(Path("Bedroom"), damaged);
    Open("home");
    EXPECT_FALSE(IsRestored("Bedroom"));
    EXPECT_TRUE(IsRestored("Kitchen"));
    // The spoiled file is kept byte for byte under another ending. Each round expects its own
    // contents there, so a later one has to replace what the round before put aside.
    EXPECT_EQ(Files::Read(Path("Bedroom") + ".damaged"), damaged);
    EXPECT_NE(errors.find("Put aside"), std::string::npos);
    Restart();
    EXPECT_TRUE(IsRestored("Bedroom")) << "it is saved again";
  }
}

// A lever in one room, and what it rings in the other.
TEST_F(CabinSavesTest, RoomsReferToEachOtherForGood) {
  // Gives the name of the thing a lamp refers to, or an empty text when the reference is empty, so
  // that a lost partner can be compared like a name.
  auto partner = [](std::string_view thing) {
    auto& lamp = Get<RememberingLamp>(thing);
    return lamp.shade ? lamp.shade->name : "";
  };
  FindNamed("Duck")->AddComponent<RememberingLamp>().shade = *FindNamed("Duckling");
  FindNamed("Duckling")->AddComponent<RememberingLamp>().shade = *FindNamed("Duck");
  // The second round saves references that were themselves loaded, so one that is right only in
  // the first file would show up here.
  for (int times = 0; times < 2; ++times) {
    Restart();
    EXPECT_EQ(partner("Duck"), "Duckling");
    EXPECT_EQ(partner("Duckling"), "Duck");
  }
  App::Pause(true);
  Files::Replace(Path("Kitchen"), "damaged");
  Open("cabin");
  EXPECT_TRUE(IsRestored("Bedroom"));
  EXPECT_FALSE(IsRestored("Kitchen"));
  // Duck's own room was loaded, so its lamp is there, but its partner was in the damaged file. A
  // Duckling stands in the Kitchen again, as built, and the old reference must not settle on it.
  EXPECT_EQ(partner("Duck"), "") << "that one is gone";
  EXPECT_FALSE(FindNamed("Duckling")->GetComponent<RememberingLamp>()) << "it is as it was built";
  Restart();
  EXPECT_TRUE(IsRestored("Kitchen"));
}

// Other apps write the map's room, too, and a number may mean anything there.
TEST_F(HouseSavesTest, TheMapsRoomRefersOnlyToItself) {
  auto& map = *Get<TYRoom>("GPS").SaveHierarchy;
  // The first thing refers to the Duck in another room, the second to its neighbour in the same
  // one. After the restart the first reference has to be empty and the second whole.
  auto& first = map.transform.Child(0).object;
  first.AddComponent<TYEDataHolder>().sceneObjectsArray = {*FindNamed("Duck")};
  auto& second = map.transform.Child(1).object;
  second.AddComponent<TYEDataHolder>().sceneObjectsArray = {first};
  std::string names[] = {first.name, second.name};
  Restart();
  ASSERT_TRUE(IsRestored("GPS"));
  auto& restored = Get<TYRoom>("GPS").SaveHierarchy->transform;
  // The checks below go by position, so they mean something only if the children kept their order.
  ASSERT_EQ(restored.Child(0).object.name, names[0]);
  EXPECT_FALSE(restored.Child(0).GetComponent<TYEDataHolder>()->sceneObjectsArray.at(0));
  EXPECT_EQ(restored.Child(1).GetComponent<TYEDataHolder>()->sceneObjectsArray.at(0), restored.Child(0).object);
}

TEST_F(HouseSavesTest, WhatCouldNotBeLoadedIsNotOverwritten) {
  App::Pause(true), App::Pause(false);
  std::string saved = *Files::Read(Path("Bedroom"));
  // Even an empty list of moves gives the load something to finish, and the hook refuses each step
  // on it. The room's file is whole, but the load can't get to it.
  Files::Write(TYGameManager::SharedFolder() + "/Moving.txt", "");
  Files::mayDo = [](Files::Step, const std::string& path) { return !path.ends_with("/Moving.txt"); };
  Open("home");
  EXPECT_FALSE(IsRestored("Bedroom"));
  Files::mayDo = nullptr;
  // The screen now shows a room that wasn't restored. Saving it would destroy the good copy, so
  // this pause has to leave the file alone.
  App::Pause(true);
  EXPECT_EQ(Files::Read(Path("Bedroom")), saved);
  App::Pause(false);
  Wait(5);
  EXPECT_TRUE(IsRestored("Bedroom")) << "now it can be";
}

TEST_F(HouseSavesTest, AFullDiskKeepsTheOldHouse) {
  App::Pause(true), App::Pause(false), Wait(5);
  std::string saved = *Files::Read(Path("Bedroom"));
  FirstThing("Bedroom") = "Wallpaper";
  // While writes are refused, the new name exists only in memory. The failed save has to leave
  // both the old file and the changed house as they are, since the restart below still expects
  // Wallpaper.
  Files::mayDo = [](Files::Step step, const std::string&) { return step != Files::Step::Write; };
  App::Pause(true);
  Files::mayDo = nullptr;
  EXPECT_NE(errors.find("Nothing is saved"), std::string::npos);
  EXPECT_EQ(Files::Read(Path("Bedroom")), saved);
  App::Pause(false), Wait(5);
  Restart();
  EXPECT_EQ(FirstThing("Bedroom"), "Wallpaper");
}

// Three saves in a row, each of which calls the first thing of both rooms after its number, until the lights go out.
TEST_F(CabinSavesTest, APowerCutLeavesOneHouse) {
  FirstThing("Bedroom") = FirstThing("Kitchen") = "0";
  Restart();
  int number = 0;
  bool wasCut = true;
  // Steps 1, 4, 7 and 10 go with aftermaths 1, 0, 3 and 2, then round again: three and four share
  // no divisor, so the four take turns although two steps in three are passed over. The first
  // round whose three saves end with the disk still lit stops the loop.
  for (int step = 1; wasCut; step += 3) {
    auto aftermath = Disk::aftermaths[step % 4];
    SCOPED_TRACE(Text("step ", step, ", aftermath ", static_cast<int>(aftermath)));
    int finished = number;
    {
      Disk disk(Device::Storage());
      disk.failing = step;
      disk.isLast = true;
      for (int i = 1; i <= 3; ++i) {
        FirstThing("Bedroom") = FirstThing("Kitchen") = std::to_string(number + i);
        App::Pause(true);
        // A save counts as finished only if the disk was still lit when it returned. Saves tried
        // in the dark go on all the same and must leave no trace.
        if (!disk.IsDark()) finished = number + i;
        App::Pause(false), Wait(5);
      }
      wasCut = disk.IsDark();
      // The scene goes before the disk is restarted, so that Open shows what the aftermath left
      // and not what was still in memory.
      Scenes::Close();
      disk.Restart(aftermath);
    }
    Open("cabin");
    ASSERT_EQ(FirstThing("Bedroom"), FirstThing("Kitchen"));
    number = std::atoi(FirstThing("Bedroom").c_str());
    // Say number was 3 and the light went out in the second save, that of 5. Then finished is 4,
    // and the house may show 4 or 5, as the cut may come just after the files were in place. A 3
    // would be a lost save, a 6 one made in the dark.
    ASSERT_GE(number, finished);
    ASSERT_LE(number, finished + 1);
  }
  EXPECT_GE(number, 3);
}

// The disk fails once, at any step of a save or of the load behind it.
TEST_F(CabinSavesTest, AFailureCostsNothing) {
  FirstThing("Bedroom") = FirstThing("Kitchen") = "0";
  Restart();
  auto toys = Toys();
  bool hasFailed = true;
  // The step also serves as name and as number of hearts, so each round looks for values that no
  // earlier round has saved.
  for (int step = 1; hasFailed; step += 3) {
    SCOPED_TRACE(step);
    std::string number = std::to_string(step);
    FirstThing("Bedroom") = FirstThing("Kitchen") = number;
    TYSaveManager::Instance()->commonData.SetHearts(step);
    {
      Disk disk(Device::Storage());
      disk.failing = step;
      App::Pause(true), App::Pause(false), Wait(5);
      // When the disk took fewer steps than the one that was to fail, nothing failed, and later
      // steps needn't be tried.
      hasFailed = disk.steps >= step;
    }
    ASSERT_EQ(FirstThing("Bedroom"), number) << "the game plays on";
    Restart();
    ASSERT_EQ(FirstThing("Bedroom"), number);
    ASSERT_EQ(FirstThing("Kitchen"), number);
    ASSERT_EQ(TYSaveManager::Instance()->commonData.Hearts(), step);
    ASSERT_EQ(Difference(toys, Toys()), "");
  }
}

TEST_F(CabinSavesTest, AFailureAtTheStartCostsNothing) {
  // These values are set once and not again in the loop, so what one round loses stays lost and is
  // found by the checks.
  FirstThing("Bedroom") = FirstThing("Kitchen") = "mine";
  TYSaveManager::Instance()->commonData.SetHearts(7);
  TYSaveManager::Instance()->dailyGifts.currentWeekDay = 3;
  Restart();
  auto toys = Toys();
  bool hasFailed = true;
  for (int step = 1; hasFailed; step += 3) {
    SCOPED_TRACE(step);
    {
      Disk disk(Device::Storage());
      disk.failing = step;
      Restart();
      // Saves right after the load that met the failure. What couldn't be read must not be written
      // here as if it were empty, or the Open below, with the disk working again, would show the
      // loss.
      App::Pause(true);
      hasFailed = disk.steps >= step;
    }
    Open("cabin");
    ASSERT_EQ(FirstThing("Bedroom"), "mine");
    ASSERT_EQ(FirstThing("Kitchen"), "mine");
    ASSERT_EQ(TYSaveManager::Instance()->commonData.Hearts(), 7);
    ASSERT_EQ(TYSaveManager::Instance()->dailyGifts.currentWeekDay, 3);
    ASSERT_EQ(Difference(toys, Toys()), "");
  }
}

TEST_F(CabinSavesTest, ItMayBeKilledWhileItSaves) {
  FirstThing("Bedroom") = FirstThing("Kitchen") = "0";
  Restart();
  auto toys = Toys();
  auto begin = std::chrono::steady_clock::now();
  App::Pause(true), App::Pause(false), Wait(5);
  std::chrono::duration<double, std::micro> once = std::chrono::steady_clock::now() - begin;
  // The counter lies in shared memory, since after a fork an ordinary variable would change only
  // in the child's own copy.
  auto& finished = *static_cast<std::atomic<int>*>(
      mmap(nullptr, sizeof(std::atomic<int>), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
  std::minstd_rand random(1);
  int number = 0;
  for (int i = 0; i < 20; ++i) {
    SCOPED_TRACE(i);
    finished = number;
    pid_t process = fork();
    if (process == 0) {
      // The child never leaves this loop; it is ended from outside. It notes a number only after
      // its save has returned, so the files may be one ahead of the counter but must not be behind
      // it.
      for (int next = number + 1;; ++next) {
        FirstThing("Bedroom") = FirstThing("Kitchen") = std::to_string(next);
        App::Pause(true);
        finished = next;
        App::Pause(false), Wait(5);
      }
    }
    for (int waits = 0; finished == number && waits < 300'000; ++waits) usleep(100);
    EXPECT_NE(finished, number) << "its first save never ended";  // then it saves again and again
    // Spreads the kills over about twice the time of one save with its load, so they hit different
    // moments of either.
    usleep(random() % static_cast<unsigned>(2 * once.count()));
    kill(process, SIGKILL);
    waitpid(process, nullptr, 0);
    Open("cabin");
    ASSERT_EQ(FirstThing("Bedroom"), FirstThing("Kitchen"));
    number = std::atoi(FirstThing("Bedroom").c_str());
    ASSERT_GE(number, finished);
    ASSERT_LE(number, finished + 1);
    ASSERT_EQ(Difference(toys, Toys()), "");
  }
  munmap(&finished, sizeof finished);
}

// Losing the list of updates alone leaves the house as it is. With both the list and LastBuild
// naming build 1, the rooms begin anew. The count of resets has to stay, because a higher one
// makes other apps begin anew, too.
TEST_F(HouseSavesTest, ANewBuildBeginsAnewAlone) {
  App::Pause(true), App::Pause(false);
  std::string other = TYGameManager::SharedFolder() + "/farm/Stable.roominfo";
  std::filesystem::create_directories(Files::FolderOf(other));
  Files::Write(other, "horses");
  auto saves = TYSaveManager::Instance();
  int32_t resets = saves->commonData.lastReset;

  // A record that was lost doesn't make it a new one.
  saves->versioning.recievedGameUpdates.clear();
  saves->Save();
  Open("home");
  EXPECT_TRUE(IsRestored("Bedroom"));

  TYSaveManager::Instance()->versioning.recievedGameUpdates = {1};
  Preferences::SetText("LastBuild", "1");
  TYSaveManager::Instance()->Save();
  Open("home");
  EXPECT_FALSE(IsRestored("Bedroom"));
  EXPECT_EQ(TYSaveManager::Instance()->commonData.lastReset, resets);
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
  // Plays the other app's part by hand: the key with its quotes and colon takes 12 characters, so
  // the digit is at count + 12, and the reset above has made it 1.
  size_t count = common.find("\"lastReset\":1");
  ASSERT_NE(count, std::string::npos) << common;
  common[count + 12] = '2';
  Files::Replace(others, common);
  std::filesystem::remove(Path("Bedroom"));
  // The Ref turns empty when its room is destroyed, which shows that the scene was replaced.
  Ref<TYRoom> before = Get<TYRoom>("Bedroom");
  App::Pause(false);
  for (int i = 0; i < 100 && before; ++i) Wait(1);
  EXPECT_FALSE(before) << "the scene begins anew";
}

// This one was on the screen all the time: what it shows must not come back.
TEST_F(HouseSavesTest, AResetIsNotUndoneByAnAppThatIsStillPlayed) {
  App::Pause(true), App::Pause(false), Wait(5);
  // The files are deleted while this house is still in memory. The next pause would write the old
  // rooms out again if it didn't notice the reset first.
  PlayBeside("startroom", [] { TYSharing::Instance().DeleteAllSavesOfGames(); });
  App::Pause(true);
  EXPECT_FALSE(std::filesystem::exists(Path("Bedroom")));
  Ref<TYRoom> before = Get<TYRoom>("Bedroom");
  App::Pause(false);
  // Ends early once the old room is gone and the new scene has started; before that, IsRestored
  // would tell nothing about the new one.
  for (int i = 0; i < 200 && (before || !DrivenGame::hasStarted()); ++i) Wait(1);
  EXPECT_FALSE(before) << "the scene begins anew";
  EXPECT_FALSE(IsRestored("Bedroom"));
  Restart();
  EXPECT_TRUE(IsRestored("Bedroom")) << "and is saved again";
}

TEST_F(HouseSavesTest, ADamagedCountOfResetsDoesNotTurnRound) {
  // One more than INT32_MAX doesn't fit into an int32_t, so the count has to stay at its limit.
  TYSaveManager::Instance()->commonData.lastReset = INT32_MAX;
  TYSharing::Instance().DeleteAllSavesOfGames();
  EXPECT_EQ(TYSaveManager::Instance()->versioning.lastReset, INT32_MAX);
}

TEST_F(HouseSavesTest, AResetStaysWithinTheFamily) {
  std::string outside = Device::Storage() + "/letters";
  std::filesystem::create_directories(outside);
  Files::Write(outside + "/letter", "Dear aunt");
  // The link makes the outside folder look like a part of the shared one. Deleting may remove the
  // link but must not follow it to the letter.
  std::filesystem::create_directory_symlink(outside, TYGameManager::SharedFolder() + "/letters");
  App::Pause(true);
  TYSharing::Instance().DeleteAllSavesOfGames();
  EXPECT_FALSE(std::filesystem::exists(Path("Bedroom")));
  EXPECT_EQ(Files::Read(outside + "/letter"), "Dear aunt");
}

TEST_F(HouseSavesTest, RoomsOfOneNameDoNotReplaceOneAnother) {
  Restart();
  std::string bedroom = *Files::Read(Path("Bedroom")), kitchen = *Files::Read(Path("Kitchen"));
  FirstThing("Bedroom") = FirstThing("Kitchen") = "new";
  // Both rooms would now go into one file, and one would be lost. The save has to leave both old
  // files as they are, the new names unsaved.
  Get<TYRoom>("Kitchen").RoomTag.RoomName = "Bedroom";
  App::Pause(true);
  EXPECT_EQ(Files::Read(Path("Bedroom")), bedroom);
  EXPECT_EQ(Files::Read(Path("Kitchen")), kitchen);
}

static void Fail() { throw std::runtime_error("a listener fails"); }

TEST_F(HouseSavesTest, AFailingListenerStopsNothing) {
  TYSharing& sharing = TYSharing::Instance();
  SaveEvent<>* events[] = {&sharing.onBeforeSave, &sharing.onBeforeLoad, &sharing.onAfterLoad};
  for (auto* event : events) event->Add(&Fail);
  FirstThing("Bedroom") = "saved";
  Restart();
  EXPECT_EQ(FirstThing("Bedroom"), "saved");
  EXPECT_FALSE(sharing.IsLoading());
  EXPECT_NE(errors.find("Please stop testing sharing and wait for a bugfix of this error: a listener fails"),
            std::string::npos);
  // The sharing instance outlives this test, so the listeners have to be taken off again.
  for (auto* event : events) event->Remove(&Fail);
  PlayBeside("startroom", [] { EXPECT_TRUE(FamilyLock(0)) << "nobody keeps the lock"; });
}

// The system may freeze another app while it saves.
TEST_F(HouseSavesTest, NobodyWaitsForEver) {
  int isLocked[2];
  ASSERT_EQ(pipe(isLocked), 0);
  pid_t other = fork();
  if (other == 0) {
    FamilyLock lock(0);
    if (write(isLocked[1], "!", 1) == 1) pause();
    // Unlike a return or exit, this runs neither the rest of the test nor its cleanup in the
    // child.
    _exit(0);
  }
  char sign;
  // Blocks until the child has tried for the lock; without this the parent could be first and get
  // it.
  ASSERT_EQ(read(isLocked[0], &sign, 1), 1);
  FamilyLock lock(0.02);
  EXPECT_FALSE(lock);
  EXPECT_TRUE(lock.IsTaken());
  kill(other, SIGKILL);
  waitpid(other, nullptr, 0);
  // SIGKILL lets no destructor run, so it is the system that frees the lock when the holder is
  // gone.
  EXPECT_TRUE(FamilyLock(1)) << "it ends with its holder";
}

// ---- What is saved apart from the rooms

struct Keepsake : IStaticSaveTarget {
  // The text "torn" stands for a target that fails while it is asked for its data.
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
  EXPECT_TRUE(saves.AddListener(1, mine));
  EXPECT_FALSE(saves.AddListener(1, yours));
  saves.RemoveListener(1, yours);  // which never had it
  EXPECT_TRUE(saves.AddListener(2, yours));
  EXPECT_TRUE(saves.AddListener(3, late));
  std::string data = saves.SaveData();
  // A block is the number and the length, four bytes each with the lowest first, and then the
  // text: 4 + 4 + 4 makes 12. The size is given because the literal has zeros in it.
  EXPECT_EQ(data.substr(0, 12), std::string("\1\0\0\0\4\0\0\0mine", 12));

  StaticSaves next;
  next.AddListener(2, yours);
  yours.text.clear();
  EXPECT_TRUE(next.LoadData(data));
  EXPECT_EQ(yours.text, "yours");
  yours.text = "torn";
  // Blocks 1 and 3 have no listener here and block 2 throws, yet all three come out as they were
  // loaded.
  EXPECT_EQ(next.SaveData(), data) << "who isn't there, or fails, keeps what was saved";
  late.text.clear();
  // A target that is added after the load gets its waiting block at once.
  next.AddListener(3, late);
  EXPECT_EQ(late.text, "late");

  // The missing byte belongs to the last block, that of late. The load reports failure, but the
  // whole block before it is still handed out, which turns "torn" back into "yours".
  EXPECT_FALSE(next.LoadData(data.substr(0, data.size() - 1)));
  EXPECT_EQ(yours.text, "yours");
}

}
