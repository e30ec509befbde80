/*
 * Damages, swaps or blocks the files of saved games and checks that the game still starts, neither
 * loses nor doubles a toy, and writes nothing outside the family's folder. Most tests move toys
 * with Drop, pause the app so that it saves, change files while it is paused, and open it again to
 * compare what Where finds. Several start twice, since the second start reads what the first has
 * left. Files::mayDo can refuse single steps on the disk; it holds for all file access, so a test
 * has to reset it before it expects normal saving.
 */
#include <sys/stat.h>

#include <ctime>
#include <set>

#include "core/pool/spawner.h"
#include "core/rooms/room.h"
#include "core/sockets/socket.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/files.h"
#include "extensions/characters/character_controller.h"
#include "save/rooms/room_contents.h"
#include "save/save_manager.h"
#include "save/sharing.h"
#include "save/stream/hierarchy.h"
#include "save/travel/shared_objects.h"
#include "save/travel/visitors.h"
#include "tests/fixtures/checkout.h"
#include "tests/fixtures/played_app.h"
#include "tests/fixtures/played_room.h"

namespace Tillory::Test {

// The cottage, after something has happened to its files or to the family's.
class DamagedFilesTest : public PlayedRoom {
 protected:
  DamagedFilesTest() : PlayedRoom(1600, 900, "cottage") { std::filesystem::create_directories(outside); }

  void GoTo(std::string_view app) {
    // The pause makes the app that is left save; what was moved before it is found again later.
    App::Pause(true);
    Open(app);
    Wait(5);
  }
  // Frees the toy from its socket and drops it from a height of 2. By what the tests expect, an x
  // from 0 to 5 lies in the parlour and one from 13 to 17 in the pantry.
  static void Drop(std::string_view name, float x) {
    auto& toy = Get<TYDraggableObject>(name);
    if (auto socket = toy.CurrentSocketParent()) socket->Remove(toy);
    toy.SetWorldPosition({x, 2});
    toy.BeginDrop();
  }
  // Those whose names begin so, each with its room: "Ball:Pantry ".
  static std::string Where(std::string_view name) {
    // Sorted and with doubles kept, so twins show and the order in the scene doesn't matter.
    std::multiset<std::string> found;
    for (auto& toy : Scene::Current().FindAll<TYDraggableObject>(true)) {
      if (!toy->object.name.starts_with(name)) continue;
      auto rooms = TYRoom::rooms;
      auto room = std::ranges::find_if(rooms, [&](auto& each) { return toy->transform.IsBelow(each->transform); });
      // Writes the name asked for, not the toy's own: Yoyo2 and Yoyo3 both give "Yoyo:Parlour ".
      // With an empty name the text only tells how many toys each room has. A toy in no room gives
      // "Teddy: ".
      found.insert(Text(name, ":", room == rooms.end() ? "" : (*room)->RoomTag.RoomName, " "));
    }
    std::string text;
    for (auto& each : found) text += each;
    return text;
  }
  void StartWithLastBuild(int64_t date) {
    // The date is kept in two places, and both have to agree before a start counts as an update.
    TYSaveManager::Instance()->versioning.recievedGameUpdates = {date};
    Preferences::SetText("LastBuild", std::to_string(date));
    GoTo("cottage");
  }
  // A move is saved, and found again.
  void ExpectSavingWorks() {
    // Two rounds with different values, so that nothing left over can pass for saved. The last one
    // leaves the ball in the parlour and the numbers at 0, ready for another call.
    for (auto [x, place] : {std::pair{15.f, "Ball:Pantry "}, {0.f, "Ball:Parlour "}}) {
      Drop("Ball", x);
      TYSaveManager::Instance()->commonData.SetHearts(static_cast<int>(x));
      TYSaveManager::Instance()->dailyGifts.currentWeekDay = static_cast<int>(x);
      GoTo("cottage");
      EXPECT_EQ(Where("Ball"), place);
      EXPECT_EQ(TYSaveManager::Instance()->commonData.Hearts(), x);
      EXPECT_EQ(TYSaveManager::Instance()->dailyGifts.currentWeekDay, x);
    }
  }

  const std::string family = TYGameManager::SharedFolder(), outside = Device::Storage() + "/outside";
  // The year is 365 days in units of 100 nanoseconds, as 86,400 s times 10,000,000 gives
  // 864,000,000,000.
  const int64_t build = RuntimeGameInformations::Instance()->BinaryBuildDate(), year = 365 * 864'000'000'000;
};

TEST_F(DamagedFilesTest, OnlyAnOlderBuildGivesUpItsRoomsAndTheyAreKept) {
  // The second round finds the .old file of the first in place and must replace it; the other x
  // makes the saved room differ.
  for (float x : {15.f, 17.f}) {
    SCOPED_TRACE(x);
    Drop("Ball", x);
    Wait(60);
    // A recorded build later than the running one is no reason to give up rooms.
    StartWithLastBuild(build + year);
    EXPECT_EQ(Where("Ball"), "Ball:Pantry ");
    EXPECT_FALSE(TYSaveManager::Instance()->versioning.IsUpdateInstall()) << "or the next update would be missed";

    TYSaveManager::Instance()->versioning.recievedGameUpdates = {build - year};
    GoTo("cottage");
    EXPECT_EQ(Where("Ball"), "Ball:Pantry ") << "a single wrong digit is no update";

    TYSaveManager::Instance()->versioning.recievedGameUpdates = {build - year};
    // Now both records are a year back, so the rooms are built anew and the ball is in the parlour
    // again.
    Preferences::SetText("LastBuild", std::to_string(build - year));
    App::Pause(true);
    std::string saved = *Files::Read(family + "/cottage/Pantry.roominfo");
    Open("cottage");
    EXPECT_EQ(Where("Ball"), "Ball:Parlour ");
    EXPECT_TRUE(Files::Read(family + "/cottage/Pantry.roominfo.old") == saved);
  }
}

// The disk is busy, or a right is missing for a moment.
TEST_F(DamagedFilesTest, ARoomThatCannotBeReadOnceCostsNothing) {
  Drop("Ball", 15);
  Drop("Yoyo3", 5);
  Wait(30);
  for (bool isClosed : {true, false}) {
    SCOPED_TRACE(isClosed);
    App::Pause(true);
    std::string left = Where("");
    // Refuses only to read the parlour; all other steps work, so this start could write over what
    // it failed to read.
    Files::mayDo = [](Files::Step step, const std::string& path) {
      return step != Files::Step::Read || !path.ends_with("Parlour.roominfo");
    };
    Open("cottage");
    Wait(5);
    // Not to be kept: it is done while the parlour can't be read, and afterwards each room must
    // have as many toys as before.
    Drop("Teddy", 15);
    App::Pause(true);
    Files::mayDo = nullptr;
    if (isClosed) {
      Open("cottage");
    } else {
      // Coming back from the pause, the game has to load again by itself. The Ref turns empty when
      // the old room is destroyed, so the loop waits for that and for the new start.
      Ref<TYRoom> before = TYRoom::rooms[0];
      App::Pause(false);
      for (int i = 0; i < 200 && (before || !DrivenGame::hasStarted()); ++i) Wait(1);
    }
    Wait(5);
    EXPECT_EQ(Where(""), left);
  }
}

TEST_F(DamagedFilesTest, WhatWasCarriedOutOfADamagedRoomIsNotDoubled) {
  Drop("Cap", 5);
  Drop("Teddy", 13);
  Drop("Ball", 15);
  auto yoyo = Get<TYSpawnerBase>("Box").poolTransform->Child(0).GetComponent<TYDraggableObject>();
  // Takes a yoyo out of the box's pool, which leaves one of the two it was built with.
  yoyo->transform.SetParent(nullptr);
  yoyo->SetActive(true);
  Drop("Yoyo", 17);
  Wait(30);
  App::Pause(true);
  // A text that is no saved room. The parlour then comes back as it was built, but without the
  // toys that the pantry's file already holds.
  Files::Write(family + "/cottage/Parlour.roominfo", "torn");
  for (int start = 0; start < 2; ++start) {
    SCOPED_TRACE(start);
    Open("cottage");
    Wait(30);
    EXPECT_EQ(Where("Teddy") + Where("Ball"), "Teddy:Pantry Ball:Pantry ");
    EXPECT_EQ(Where("Cap"), "Cap:Parlour ") << "he wore it when the room was built, but left without it";
    EXPECT_EQ(Where("Yoyo"), "Yoyo:Pantry Yoyo:Pantry Yoyo:Parlour ") << "all three have one number";
    EXPECT_EQ(Get<TYSpawnerBase>("Box").AvailItemsCount(), 1);
    App::Pause(true);
  }
}

TEST_F(DamagedFilesTest, WhatWasCarriedIntoADamagedRoomIsGivenBack) {
  std::string built = Where("");
  Drop("Cap", 13);
  Drop("Ball", 15);
  auto yoyo = Get<TYSpawnerBase>("Box").poolTransform->Child(0).GetComponent<TYDraggableObject>();
  yoyo->transform.SetParent(nullptr);
  yoyo->SetActive(true);
  Drop("Yoyo", 17);
  Wait(30);
  // Without a real move the comparison below would prove nothing.
  EXPECT_NE(Where(""), built);
  App::Pause(true);
  // The moved toys lay in this file, so they must turn up where they were built, and the yoyo in
  // its pool.
  Files::Write(family + "/cottage/Pantry.roominfo", "torn");
  for (int start = 0; start < 2; ++start) {
    SCOPED_TRACE(start);
    Open("cottage");
    Wait(30);
    EXPECT_EQ(Where(""), built);
    EXPECT_EQ(Get<TYSpawnerBase>("Box").AvailItemsCount(), 2);
    App::Pause(true);
  }
}

// The disk lost all that was written last: a room, the people, and the map that comes after all rooms.
TEST_F(Home, NobodyIsLostWithSeveralFiles) {
  Go("CH_Brother");
  Carry("Firewood1", Person("CH_Brother").socketData.leftHand);
  for (const char* name : {"CH_Brother", "Cat"}) {
    Go(name);
    auto& toy = Get<TYDraggableObject>(name);
    if (auto socket = toy.CurrentSocketParent()) socket->Remove(toy);
    Go("Kitchen");
    toy.SetWorldPosition(At(0, 2));
    toy.BeginDrop();
    Wait(1);
  }
  auto toys = [] {
    std::multiset<std::string> names;
    for (auto& toy : Scene::Current().FindAll<TYDraggableObject>(true)) names.insert(toy->object.name);
    return names;
  };
  // Names without places: after such a loss people may stand elsewhere, but each must be there
  // exactly as often as before.
  auto before = toys();
  Pause();
  std::string app = TYSharing::MyGameDirectory();
  for (std::string file : {app + "/Kitchen.roominfo", app + "/GPS.roominfo", app + "/../SharedObjects/home.objects"})
    EXPECT_TRUE(Files::Replace(file, "torn")) << file;
  Crash();
  for (int start = 0; start < 2; ++start) {
    EXPECT_EQ(toys(), before) << start;
    for (const char* name : {"CH_Brother", "Cat"}) {
      Go(name);
      // Being in the scene isn't enough; a player must be able to reach them.
      EXPECT_TRUE(CanTouch(name)) << name;
    }
    Restart();
  }
  // The torn files have to be reported, not passed over in silence.
  EXPECT_NE(Errors(), "");
}

// Out of a backup, or since the disk lost what was done last.
TEST_F(DamagedFilesTest, AFileFromAnEarlierSaveDoublesAndLosesNothing) {
  auto path = [&](std::string_view name) { return Text(family, "/cottage/", name); };
  Copy(Get<TYDraggableObject>("Yoyo2"), Get<TYDraggableObject>("Yoyo2").transform.ParentPointer());  // made in play
  Wait(30);
  // Writes the state that old keeps, before the toys are moved.
  App::Pause(true), App::Pause(false), Wait(5);
  std::map<std::string, std::string> old;
  for (const char* name : {"Parlour.roominfo", "Pantry.roominfo", "Rooms.json"}) old[name] = *Files::Read(path(name));
  // As it was saved before there was a record of what lies where.
  auto parlour = Get<TYRoom>("Parlour").SaveHierarchy;
  DestroyNow(parlour->GetComponent<TYRoomVersion>());
  FastSerializer::SerializationWriter unnumbered;
  FastSerializer::SceneObjectWrapperSerializer::Serialize(unnumbered, *parlour);

  Drop("Ball", 15);
  Drop("Teddy", 13);
  Drop("Yoyo2", 17);
  Drop("Yoyo3", 5);
  Wait(30);
  App::Pause(true);
  std::string left = Where("");
  const std::string moved = "Ball:Pantry Cap:Pantry Teddy:Pantry ",
                    yoyos = "Yoyo:Pantry Yoyo:Parlour Yoyo:Parlour Yoyo:Parlour ";
  std::filesystem::copy(family, outside + "/saved", std::filesystem::copy_options::recursive);
  // Each case puts one file back to an earlier state or takes it away, and isRecordOld does the
  // same to Rooms.json. With an old parlour both files hold the ball, cap and teddy, and the
  // pantry has to win. With an old pantry neither holds them, and they return to the parlour. If
  // the pantry's file is gone, one of the four yoyos goes with it, as a copy made in play is no
  // part of a built room.
  struct {
    const char *what, *file;
    std::string content, things, yoyos;
    bool isRecordOld = false;
  } cases[] = {{"nothing", "Rooms.json", *Files::Read(path("Rooms.json")), moved, yoyos},
               {"what left the parlour is there again", "Parlour.roominfo", old["Parlour.roominfo"], moved, yoyos},
               {"the same, as older saves are", "Parlour.roominfo", std::string(unnumbered.Bytes()), moved, yoyos},
               {"what came into the pantry is nowhere", "Pantry.roominfo", old["Pantry.roominfo"],
                "Ball:Parlour Cap:Parlour Teddy:Parlour ", yoyos},
               {"the pantry's file is gone, with a copy that was made in play", "Pantry.roominfo", "none",
                "Ball:Parlour Cap:Parlour Teddy:Parlour ", "Yoyo:Parlour Yoyo:Parlour Yoyo:Parlour "},
               {"what left the parlour is there again, and the record is as old", "Parlour.roominfo",
                old["Parlour.roominfo"], moved, yoyos, true},
               {"what came into the pantry is nowhere, and the record is as old", "Pantry.roominfo",
                old["Pantry.roominfo"], "Ball:Parlour Cap:Parlour Teddy:Parlour ", yoyos, true},
               {"the record itself is the old one", "Rooms.json", old["Rooms.json"], moved, yoyos},
               {"and there is none", "Rooms.json", "", moved, yoyos}};
  for (auto& [what, file, content, things, yoyos, isRecordOld] : cases) {
    SCOPED_TRACE(what);
    // Starting the app changes the files, so each case gets the same save afresh.
    std::filesystem::remove_all(family);
    std::filesystem::copy(outside + "/saved", family, std::filesystem::copy_options::recursive);
    content == "none" ? Files::Remove(path(file)) : Files::Replace(path(file), content);
    if (isRecordOld) Files::Replace(path("Rooms.json"), old["Rooms.json"]);
    for (int start = 0; start < 2; ++start) {
      Open("cottage");
      Wait(30);
      EXPECT_EQ(Where("Ball") + Where("Cap") + Where("Teddy"), things);
      EXPECT_EQ(Where("Yoyo"), yoyos);
      App::Pause(true);
    }
  }
}

TEST_F(DamagedFilesTest, AnUpdateDoublesNothingThatIsWornInAnotherApp) {
  GoTo("startroom");
  Get<TYShareItem>("Teddy").UpdateCurrentGame();
  GoTo("cottage");
  StartWithLastBuild(build - year);
  // Each is in the scene once and below no room. The parlour, built anew by the update, must not
  // bring a second teddy with a second cap.
  EXPECT_EQ(Where("Teddy") + Where("Cap"), "Teddy: Cap: ");
  Get<TYShareItem>("Teddy").UpdateCurrentGame();
  GoTo("cottage");
  EXPECT_EQ(Where("Teddy") + Where("Cap"), "Teddy: Cap: ");
}

// Nothing can be written, not even the lock.
TEST_F(DamagedFilesTest, WhatIsThereIsShownFromADiskThatOnlyReads) {
  Drop("Ball", 15);
  Wait(30);
  App::Pause(true);
  // Lets reading and syncing through and refuses every other step.
  Files::mayDo = [](Files::Step step, const std::string&) {
    return step == Files::Step::Read || step == Files::Step::Sync || step == Files::Step::SyncFolder;
  };
  Open("cottage");
  EXPECT_EQ(Where("Ball"), "Ball:Pantry ");
  // This pause can't write either; only after it is the disk released, and then saving has to work
  // as usual.
  App::Pause(true);
  Files::mayDo = nullptr;
  Open("cottage");
  ExpectSavingWorks();
}

// Whatever stands in the place of a file, the game goes on, and writes nowhere else.
TEST_F(DamagedFilesTest, PipesAndLinksDoNoHarm) {
  namespace fs = std::filesystem;
  GoTo("startroom");
  GoTo("cottage");
  Files::Write(outside + "/letter", "Dear aunt");
  for (std::string_view kind : {"pipe", "endless", "letter", "huge", "folder", "folder outside"}) {
    SCOPED_TRACE(kind);
    App::Pause(true);
    std::vector<std::string> names = {"Moving.txt",
                                      "Save.json",
                                      "cottage/Save.json",
                                      "cottage/Save.json.new",
                                      "cottage/Pantry.roominfo",
                                      "cottage/Other.data",
                                      "cottage/Restore/guest.prefab",
                                      "LockFile.lock",
                                      "startroom/SharedSceneObjectsList.json",
                                      "SharedObjects/startroom.objects",
                                      "SharedTextures/SpriteList.json"};
    // Here whole folders lead outside, so a file saved by its usual path would land there.
    if (kind == "folder outside") names = {"cottage", "startroom", "SharedObjects", "SharedTextures"};
    if (kind == "folder") names = {"LockFile.lock"};
    for (auto& name : names) {
      std::string path = family + "/" + name;
      fs::remove_all(path);
      // Opening a pipe to which nobody writes blocks, and /dev/zero has no end, so a plain read of
      // either would hold the start up for good.
      if (kind == "pipe") mkfifo(path.c_str(), 0600);
      if (kind == "endless") fs::create_symlink("/dev/zero", path);
      if (kind == "letter") fs::create_symlink(outside + "/letter", path);
      if (kind == "folder outside") fs::create_directory_symlink(outside, path);
      if (kind == "folder") fs::create_directory(path);
      // One byte over the limit; the size is set without writing that much content.
      if (kind == "huge") Files::Write(path, ""), fs::resize_file(path, Files::largestFile + 1);
    }
    Open("cottage");
    ExpectSavingWorks();
    EXPECT_EQ(Files::Read(outside + "/letter"), "Dear aunt");
    // Only the letter may lie there. A second entry would show that a save went through a link.
    EXPECT_EQ(std::distance(fs::directory_iterator(outside), {}), 1);
    for (auto& game : TYSharing::GetOtherGamesPath()) EXPECT_EQ(game.find("damaged"), std::string::npos) << game;
  }
}

// By the processor's time, as below.
TEST_F(DamagedFilesTest, HeapsOfNonsenseHoldNobodyUp) {
  GoTo("startroom");
  // Grows past 7 MiB in steps of three bytes, which makes about 2.4 million empty entries. The
  // closing brackets keep the lists well formed, so that only their length is a burden.
  std::string entries;
  while (entries.size() < 7 << 20) entries += "{},";
  entries += "{}]}";
  auto secondsOfStart = [&] {
    App::Pause(true);
    // Begins after the pause, so the time for saving isn't counted.
    std::clock_t begin = std::clock();
    Open("cottage");
    return static_cast<double>(std::clock() - begin) / CLOCKS_PER_SEC;
  };
  double usual = secondsOfStart();
  for (auto& [name, content] : {std::pair{"SharedObjects/other.objects", std::string(2 << 20, '\0')},
                                {"startroom/SharedSceneObjectsList.json", R"({"version":11,"data":[)" + entries},
                                {"SharedTextures/SpriteList.json", R"({"sprites":[)" + entries}}) {
    SCOPED_TRACE(name);
    std::filesystem::copy_file(family + "/SharedObjects/startroom.objects.meta",
                               family + "/SharedObjects/other.objects.meta",
                               std::filesystem::copy_options::overwrite_existing);
    Files::Write(family + "/" + name, content);
    double seconds = secondsOfStart();
    LogInfo(name, ": ", seconds, " s; usually ", usual, " s");
    EXPECT_LT(seconds, usual + 3);
    // Each heap is measured alone.
    std::filesystem::remove(family + "/" + name);
  }
}

// Each file is small enough, and there is no end to them.
TEST_F(DamagedFilesTest, ManyFilesOfNonsenseHoldNobodyUp) {
  GoTo("startroom");
  // people is made of pieces of 4 + 28 = 32 bytes, so it ends at 32,000 with 1,000 of them. The
  // length 4 is given because the literal would otherwise end at its first zero byte.
  std::string people, things = "[";
  while (people.size() < 32'000) people += std::string("\x1C\0\0\0", 4) + std::string(28, '\x7F');
  while (things.size() < 500'000) things += R"({"originGame":"a","currentGame":"b","objectID":7,"staticObjectID":0},)";
  things = R"({"version":11,"data":)" + things + "{}]}";
  auto secondsOfStart = [&] {
    std::clock_t begin = std::clock();
    App::Pause(true);
    Open("cottage");
    // The lists of the other apps must not take the teddy away from home either.
    EXPECT_EQ(Where("Teddy"), "Teddy:Parlour ");
    return static_cast<double>(std::clock() - begin) / CLOCKS_PER_SEC;
  };
  double usual = secondsOfStart();
  std::string index = Files::Read(family + "/SharedObjects/startroom.objects.meta").value();
  // Some 532,000 bytes for each app come to about 53 MB in all, though no single file is large.
  for (int i = 0; i < 100; ++i) {
    std::string name = Text("another", i);
    Files::Write(Text(family, "/SharedObjects/", name, ".objects.meta"), index);
    Files::Write(Text(family, "/SharedObjects/", name, ".objects"), people);
    std::filesystem::create_directory(family + "/" + name);
    Files::Write(Text(family, "/", name, "/SharedSceneObjectsList.json"), things);
  }
  double seconds = secondsOfStart();
  LogInfo("With 100 apps of nonsense: ", seconds, " s; usually ", usual, " s");
  EXPECT_LT(seconds, usual + (IsChecked() ? 20 : 3));
}

TEST_F(DamagedFilesTest, WhoTravelsBringsOnlyWhatPeopleAndToysHave) {
  GoTo("startroom");
  auto& teddy = Get<TYShareItem>("Teddy");
  teddy.UpdateCurrentGame();
  // A part that belongs to a saved room, not to a toy; it must not arrive with the teddy.
  teddy.object.AddComponent<TYRoomVersion>();
  std::vector<std::string> classes;
  for (auto& part : teddy.object.Components()) classes.emplace_back(part->Class().ShortName());
  // Makes sure that the next line drops the added part and no other.
  EXPECT_EQ(classes.back(), "TYRoomVersion");
  classes.pop_back();
  GoTo("cottage");
  std::vector<std::string> arrived;
  for (auto& part : FindNamed("Teddy")->Components()) arrived.emplace_back(part->Class().ShortName());
  EXPECT_EQ(arrived, classes);
}

TEST_F(Home, TheMapBringsOnlyWhatItWasBuiltOf) {
  auto parts = [] {
    auto map = std::ranges::find_if(TYRoom::rooms, [](auto& room) { return room->RoomTag.RoomName == "GPS"; });
    std::multiset<std::string> names;
    for (auto& part : (*map)->SaveHierarchy->GetComponentsBelow<Component>(true)) {
      names.insert(std::string(part->Class().ShortName()));
      // True only after the first name was noted, so one foreign part is added per call. The next
      // restart must not bring it back, or the second list would be longer.
      if (names.size() == 1) part->object.AddComponent<TYRoomVersion>();
    }
    return names;
  };
  Restart();
  auto before = parts();
  Restart();
  EXPECT_EQ(parts(), before);
}

TEST_F(DamagedFilesTest, NobodyIsSentOutOfTheFamilysFolder) {
  GoTo("startroom");
  auto& teddy = Get<TYShareItem>("Teddy");
  std::filesystem::create_directories(family + "/two\nlines/Restore");
  // Neither name may pass as a folder, though both lead to one that exists: a C path ends at the
  // zero byte and would reach the cottage, and the folder with the line break was made above. The
  // length 8 keeps the zero in the string.
  for (std::string home : {std::string("cottage\0", 8), std::string("two\nlines")}) {
    teddy.shareInformations.originGame = home;
    EXPECT_FALSE(SharedObjects::SendHome(teddy));
  }
  teddy.shareInformations.originGame = "cottage";
  std::filesystem::remove(family + "/cottage/Restore");
  std::filesystem::create_directory_symlink(outside, family + "/cottage/Restore");
  EXPECT_FALSE(SharedObjects::SendHome(teddy));
  EXPECT_TRUE(std::filesystem::is_empty(outside));

  // Nor does a list of what is to be moved reach there.
  Files::Write(outside + "/letter.aaaaaaaa.new", "x");
  // Through the link this entry reaches the file outside. Had the move been done, it would lie
  // there as "letter", without its ending.
  Files::Write(family + "/Moving.txt", "cottage/Restore/letter.aaaaaaaa.new\n");
  GoTo("startroom");
  EXPECT_FALSE(std::filesystem::exists(outside + "/letter"));
}

// By the processor's time, which doesn't depend on how busy the machine is.
TEST_F(DamagedFilesTest, VisitorsDoNotCostMoreInALargeHouse) {
  auto& teddy = Get<TYShareItem>("Teddy");
  // Teddies get 1 to 99 and what they wear 101 to 199, so no two of the copies share a number.
  for (int number = 1; number < 100; ++number) {
    auto& twin = Copy(teddy, teddy.transform.ParentPointer());
    twin.shareInformations.objectID = number;
    twin.GetComponentBelow<TYSocket>()->GetComponentBelow<TYShareItem>()->shareInformations.objectID = 100 + number;
  }
  GoTo("startroom");
  auto secondsOfLoad = [] {
    // Sends away those who are there, so that each load brings in all of them; this is not timed.
    SharedObjects::SayGoodbye();
    std::clock_t begin = std::clock();
    Visitors::Load();
    return static_cast<double>(std::clock() - begin) / CLOCKS_PER_SEC;
  };
  double small = secondsOfLoad();
  SceneObject& attic = SceneObject::CreateInactive("Attic");
  for (int i = 0; i < 50'000; ++i) SceneObject::CreateInactive("Junk", &attic.transform);
  double large = secondsOfLoad();
  // 100 teddies, each with the one thing it wears.
  EXPECT_EQ(TYShareItem::All().size(), 200u);
  LogInfo("100 visitors: ", small, " s; among 50,000 objects: ", large, " s");
  // The 0.02 s keep the limit from getting too tight when the first measure is close to zero.
  EXPECT_LT(large, 3 * small + 0.02);
}

}
