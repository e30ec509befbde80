/*
 * Saves preferences to a folder of its own and opens them again to see what survived. Preferences
 * is one static store and Open rereads the disk, so a second Open stands in for a restart.
 * Files::mayDo can refuse single steps; it is static too and has to be reset before the next step
 * that needs the disk.
 */
#include "engine/services/preferences.h"

#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <iterator>

#include "engine/files.h"
#include "engine/frame.h"

namespace Tillory {

class TestPreferences : public testing::Test {
 protected:
  std::filesystem::path folder = std::filesystem::temp_directory_path() / ("preferences" + std::to_string(getpid()));
  std::filesystem::path file = folder / "preferences";

  void SetUp() override { Preferences::Open(folder); }
  void TearDown() override {
    Preferences::Open("");
    std::filesystem::remove_all(folder);
  }
  // Binary mode keeps the bytes as given, and the temporary stream closes at the end of the
  // statement, so Open sees the whole text.
  void Write(const std::string& text) { std::ofstream(file, std::ios::binary) << text; }
};

TEST_F(TestPreferences, KeepAnyTextUnderAnyKey) {
  // Tabs, line ends and backslashes have a meaning in the file itself and must come back
  // unchanged. The length 3 keeps the text from ending at its zero byte.
  const std::string odd[] = {"", "False", "two\nlines", "tab\t\\t back\\", std::string("a\0b", 3), "\xff\xfe", "\r\n"};
  for (const std::string& text : odd) {
    Preferences::SetText(text, text);
    Preferences::SetInt(text + "!", -2147483647 - 1);
  }
  Preferences::SetInt("gone", 1);
  Preferences::Delete("gone");
  ASSERT_TRUE(Preferences::Save());
  Preferences::SetInt("not saved", 1);
  Preferences::Open(folder);
  for (const std::string& text : odd) {
    EXPECT_EQ(Preferences::GetText(text, "missing"), text);
    EXPECT_EQ(Preferences::GetInt(text + "!"), -2147483647 - 1);
  }
  EXPECT_FALSE(Preferences::Has("gone"));
  EXPECT_FALSE(Preferences::Has("not saved"));
  EXPECT_EQ(Preferences::GetInt("False", 7), 7);  // holds a text
}

TEST_F(TestPreferences, KeepWhatADamagedFileStillHolds) {
  // The number of eleven digits doesn't fit an int, and a backslash before a tab or q is no known
  // escape. The last entry has no line end, so it counts as cut off and is dropped, while "name"
  // survives after the bad lines.
  Write(
      "number\tscore\t12\nnumber\tbig\t99999999999\nnumber\tword\tx1\ntext\tkey\\\tx\ntext\tbad\t\\q\n\n\t\t\n"
      "text\tname\tAda\ntext\tcut\toff");
  Preferences::Open(folder);
  EXPECT_EQ(Preferences::GetInt("score"), 12);
  EXPECT_EQ(Preferences::GetText("name"), "Ada");
  for (auto key : {"big", "word", "key", "key\\", "bad", "", "cut"}) EXPECT_FALSE(Preferences::Has(key)) << key;
}

TEST_F(TestPreferences, AFailedWriteLeavesTheOldFileAlone) {
  Preferences::SetInt("score", 1);
  ASSERT_TRUE(Preferences::Save());
  Preferences::SetInt("score", 2);
  Files::mayDo = [](Files::Step step, const std::string&) { return step != Files::Step::Write; };
  EXPECT_FALSE(Preferences::Save());
  Files::mayDo = nullptr;
  Preferences::Open(folder);
  EXPECT_EQ(Preferences::GetInt("score"), 1);
}

TEST_F(TestPreferences, StayOnTheDiskWhileItDoesNotGiveThemAway) {
  Preferences::SetInt("score", 1);
  ASSERT_TRUE(Preferences::Save());
  // Reading is refused only during Open. The later Save must then fail, or it would replace values
  // that were never loaded.
  Files::mayDo = [](Files::Step step, const std::string&) { return step != Files::Step::Read; };
  Preferences::Open(folder);
  Files::mayDo = nullptr;
  Preferences::SetInt("score", 2);
  EXPECT_FALSE(Preferences::Save());
  Preferences::Open(folder);
  EXPECT_EQ(Preferences::GetInt("score"), 1);
}

TEST_F(TestPreferences, BeginAnewWhereTheFileIsAPipeOrADevice) {
  // Reading a pipe without a writer would block and /dev/zero never ends, so Open must not read
  // either. Save has to put a plain file in their place.
  for (bool isPipe : {true, false}) {
    SCOPED_TRACE(isPipe);
    std::filesystem::remove(file);
    if (isPipe) {
      ASSERT_EQ(mkfifo(file.c_str(), 0600), 0);
    } else {
      std::filesystem::create_symlink("/dev/zero", file);
    }
    Preferences::Open(folder);
    Preferences::SetInt("score", 3);
    EXPECT_TRUE(Preferences::Save());
    Preferences::Open(folder);
    EXPECT_EQ(Preferences::GetInt("score"), 3);
  }
}

TEST_F(TestPreferences, AreSafeWhenTheAppPauses) {
  Preferences::SetInt("hearts", 7);
  // Nothing calls Save here, so pausing has to do it. The second call lets the app run again for
  // the tests that follow.
  App::Pause(true);
  App::Pause(false);
  Preferences::Open(folder);
  EXPECT_EQ(Preferences::GetInt("hearts"), 7);
}

}
