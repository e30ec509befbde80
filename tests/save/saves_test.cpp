#include <fcntl.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include "core/start/binary_date.h"
#include "engine/files.h"
#include "engine/time/calendar.h"
#include "save/save_manager.h"
#include "tests/fixtures/started_app.h"

namespace Tillory::Test {

// The two small files: what the family of apps shares, and what is this app's own.
class SavesTest : public StartedApp {
 protected:
  SavesTest() {
    // As an earlier run of the family's first app has left them.
    std::filesystem::create_directories(family + "/startroom");
  }
  TYSaveManager& Begin() {
    WaitForMainScene();
    return *TYSaveManager::Instance();
  }
  std::string Common() { return *Files::Read(family + "/Save.json"); }
  std::string Own() { return *Files::Read(family + "/startroom/Save.json"); }
  void WriteCommon(std::string_view text) { Files::Replace(family + "/Save.json", text); }

  const std::string family = folder + "/Android/data/group.brightlane";
};

TEST_F(SavesTest, AFirstRunWritesBothFiles) {
  Begin();
  EXPECT_EQ(Common(),
            "commonData\n"
            R"({"_hearts":0,"lastReset":0,"mapVersion":0,"showInFront":"","showCarInFront":"","car":""})"
            "\n");
  EXPECT_EQ(Own(),
            "dailyGifts\n"
            R"({"currentWeekDay":0,"lastYearDay":0})"
            "\nversioning\n"
            R"({"recievedGameUpdates":[],"gameName":"startroom","lastReset":0})"
            "\nroomInformations\n"
            R"({"lastRoom":"","lastRoomPosition":0})"
            "\n");
}

TEST_F(SavesTest, ASecondAppFindsTheHeartsOfTheFirst) {
  WriteCommon("commonData\n{\"_hearts\":7,\"lastReset\":2,\"car\":\"taxi \\u00fc\",\"news\":[1]}\n");
  auto& saves = Begin();
  EXPECT_EQ(saves.commonData.Hearts(), 7);
  EXPECT_EQ(saves.commonData.car, "taxi ü");
  EXPECT_EQ(saves.versioning.lastReset, 2);
  EXPECT_NE(Own().find("\"lastReset\":2"), std::string::npos);
}

// Both apps run, and both change something.
TEST_F(SavesTest, AppsDoNotUndoWhatOthersHaveWritten) {
  WriteCommon("commonData\n{\"_hearts\":7,\"lastReset\":1,\"mapVersion\":1,\"car\":\"taxi\"}\n");
  auto& saves = Begin();
  WriteCommon("commonData\n{\"_hearts\":9,\"lastReset\":3,\"mapVersion\":2,\"car\":\"taxi\"}\n");
  saves.commonData.SetHearts(8);
  saves.commonData.car = "bus";
  saves.Save();
  EXPECT_EQ(Common(),
            "commonData\n"
            R"({"_hearts":10,"lastReset":3,"mapVersion":2,"showInFront":"","showCarInFront":"","car":"bus"})"
            "\n");

  struct stat before, after;
  stat((family + "/Save.json").c_str(), &before);
  saves.Save();
  stat((family + "/Save.json").c_str(), &after);
  EXPECT_EQ(before.st_ino, after.st_ino) << "nothing has changed, so nothing is written";
}

TEST_F(SavesTest, AppsWaitForOneAnother) {
  auto& saves = Begin();
  int isLocked[2];
  ASSERT_EQ(pipe(isLocked), 0);
  std::string lockPath = family + "/LockFile.lock", path = family + "/Save.json";
  pid_t other = fork();
  if (other == 0) {
    int lock = open(lockPath.c_str(), O_RDWR);
    struct flock firstByte {};
    firstByte.l_type = F_WRLCK;
    firstByte.l_len = 1;
    bool isHeld = fcntl(lock, F_SETLK, &firstByte) == 0 && write(isLocked[1], "!", 1) == 1;
    usleep(50'000);
    constexpr std::string_view text = "commonData\n{\"_hearts\":5}\n";
    int file = open(path.c_str(), O_WRONLY | O_TRUNC);
    _exit(isHeld && write(file, text.data(), text.size()) > 0 ? 0 : 1);
  }
  char sign;
  ASSERT_EQ(read(isLocked[0], &sign, 1), 1);
  saves.commonData.SetHearts(1);
  saves.Save();
  EXPECT_NE(Common().find("\"_hearts\":6"), std::string::npos) << Common();
  int status;
  waitpid(other, &status, 0);
  EXPECT_EQ(status, 0);
}

TEST_F(SavesTest, HeartsThatCouldNotBeSavedAreNotForgotten) {
  auto& saves = Begin();
  int other = open((family + "/LockFile.lock").c_str(), O_RDWR);
  struct flock firstByte {};
  firstByte.l_type = F_WRLCK;
  firstByte.l_len = 1;
  ASSERT_EQ(fcntl(other, F_OFD_SETLK, &firstByte), 0);
  saves.commonData.SetHearts(3);
  saves.Save();
  EXPECT_NE(Common().find("\"_hearts\":0"), std::string::npos);
  close(other);
  saves.Load();
  EXPECT_EQ(saves.commonData.Hearts(), 3);
  EXPECT_NE(Common().find("\"_hearts\":3"), std::string::npos);
}

TEST_F(SavesTest, ADamagedLineCostsOneRecord) {
  WriteCommon("commonData\n{\"_hearts\":7,\"lastReset\":1e99}\n");
  Files::Replace(family + "/startroom/Save.json",
                 "dailyGifts\n"
                 "{\"currentWeekDay\":3}\n"
                 "versioning\n"
                 "{\"recievedGameUpdates\":[5],\"lastReset\":4,\"gameNa\n"
                 "roomInformations\n"
                 "{\"lastRoom\":\"Attic\",\"lastRoomPosition\":0.25}\n"
                 "commonData");
  auto& saves = Begin();
  EXPECT_EQ(saves.commonData.Hearts(), 0);
  EXPECT_EQ(saves.dailyGifts.currentWeekDay, 3);
  EXPECT_TRUE(saves.versioning.recievedGameUpdates.empty());
  EXPECT_EQ(saves.roomInformations.lastRoom, "Attic");
  EXPECT_EQ(saves.roomInformations.lastRoomPosition, 0.25f);
}

TEST_F(SavesTest, TheOldFileStaysWholeUntilTheNewOneIs) {
  auto& saves = Begin();
  std::string before = Own(), kept = folder + "/kept";
  ASSERT_EQ(link((family + "/startroom/Save.json").c_str(), kept.c_str()), 0);
  saves.roomInformations = {"Attic", std::numeric_limits<float>::quiet_NaN()};
  saves.Save();
  EXPECT_EQ(Files::Read(kept), before);
  EXPECT_NE(Own().find(R"({"lastRoom":"Attic","lastRoomPosition":0})"), std::string::npos);

  // No room on the disk.
  Files::mayDo = [](Files::Step step, const std::string&) { return step != Files::Step::Write; };
  saves.roomInformations.lastRoom = "Cellar";
  saves.Save();
  EXPECT_NE(errors.find("DISK IS FULL ON SAVE :"), std::string::npos);
  EXPECT_NE(Own().find("Attic"), std::string::npos);
  Files::mayDo = nullptr;
  saves.Save();
  EXPECT_NE(Own().find("Cellar"), std::string::npos);
}

// An app that was left while it showed the world map doesn't go back to it.
TEST_F(SavesTest, WhatTheMapShowedIsForgottenOnTheWayBack) {
  auto& saves = Begin();
  Start();
  App::Pause(true);
  saves.roomInformations = {"Attic", 0.5f};
  saves.commonData.showInFront = "tillory.startroom";
  saves.Save();
  App::Pause(false);
  EXPECT_EQ(saves.roomInformations.lastRoom, "");
  EXPECT_EQ(Common().find("tillory.startroom"), std::string::npos);
}

static int heartsHeard, dayHeard;

TEST_F(SavesTest, ListenersHearOfHeartsAndDays) {
  auto& saves = Begin();
  heartsHeard = dayHeard = -1;
  saves.commonData.OnHeartsChaged.Add(+[](int32_t hearts) { heartsHeard = hearts; });
  saves.dailyGifts.OnNewDay.Add(+[](int32_t day) { dayHeard = day; });
  saves.commonData.SetHearts(4);
  EXPECT_EQ(std::exchange(heartsHeard, -1), 4);
  saves.Save(), saves.Load();
  EXPECT_EQ(heartsHeard, -1);
  saves.commonData.SetHearts(5);
  EXPECT_EQ(heartsHeard, 5) << "they stay when the record is read anew";

  constexpr int64_t noon = 1767268800;
  EXPECT_TRUE(saves.dailyGifts.IsNewDay());
  Calendar::Set(noon);
  saves.dailyGifts.CollectDay();
  for (auto [hours, isNew] : {std::pair{-3, true}, {0, false}, {23, false}, {24, true}}) {
    SCOPED_TRACE(hours);
    dayHeard = -1;
    Calendar::Set(noon + hours * 3600);
    EXPECT_EQ(saves.dailyGifts.IsNewDay(), isNew);
    EXPECT_EQ(dayHeard, isNew ? 1 : -1);
  }
}

TEST_F(SavesTest, ANewBuildIsNoticedOnce) {
  auto& saves = Begin();
  EXPECT_TRUE(saves.versioning.IsUpdateInstall());
  saves.versioning.AddCurrentGameVersion();
  EXPECT_FALSE(saves.versioning.IsUpdateInstall());
  saves.Save(), saves.Load();
  EXPECT_FALSE(saves.versioning.IsUpdateInstall());
}

}
