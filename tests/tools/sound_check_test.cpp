/*
 * Checks the fault finder on sounds made from short recipes, then runs it over the baked sounds
 * that rooms and prefabs play on a touch. The first test pins down which fault each recipe earns.
 * The second collects sound names from the content's text and opens their baked files, so the
 * sounds have to be baked before it runs.
 */
#include "tools/bake/sound_check.h"

#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

#include "tests/fixtures/checkout.h"
#include "tools/bake/sounds.h"
#include "tools/bake/work.h"

namespace Tillory::Test {

TEST(SoundCheckTest, NamesWhatASmallSpeakerSpoils) {
  // The process number keeps test runs that share a temporary folder from writing over each
  // other's file.
  const std::string file = testing::TempDir() + "checked" + std::to_string(getpid()) + ".ogg";
  struct Case {
    const char *recipe, *fault;
  };
  // An empty fault means the sound has to pass. The sounds of 4 seconds are judged as loops too:
  // 440 Hz makes 1760 whole waves, so the end meets the beginning, while 440.1 Hz makes 1760.4 and
  // breaks off within a wave.
  for (Case test : {Case{".35 tri E5 fade l .003 .35 .34 gain -n -12", ""},
                    {".35 tri E5 fade l .003 .35 .34 gain -n -26", "too quiet: heard at -42 dB"},
                    {".35 tri E5 fade l .003 .35 .34 gain -n -3", "its peak is -3 dB"},
                    {".35 sin 110 fade l .003 .35 .34 gain -n -9", "a tablet swallows"},
                    {".35 saw E5 fade q .25 gain -n -12", "is cut off"},
                    {".01 sin E5 gain -n -12", "too short"},
                    {"4 sin 440 gain -n -32", ""},
                    {"4 sin 440.1 gain -n -32", "clicks where it begins anew"},
                    {"4 sin 440 gain -n -12", "too loud"}}) {
    SCOPED_TRACE(test.recipe);
    std::string made = MakeSound({"a.sounds", 1, "a", test.recipe}, file);
    std::string fault = FindSoundFault(SoundFile::Open({made.begin(), made.end()}).value());
    EXPECT_NE(fault.find(test.fault), std::string::npos) << fault;
    // An empty text is found in every string, so the line above can't tell when a good sound is
    // blamed; this one does.
    EXPECT_EQ(fault.empty(), std::string_view(test.fault).empty()) << fault;
  }
}

// A long one could pass as something that lies behind the music, and be drowned by it.
TEST(SoundCheckTest, WhatATouchSetsOffIsAsLoudAsAnAnswer) {
  const std::regex touch("(?:pointerDownSound=|pointerDown=\\{sound=)([a-z0-9/-]+)");
  const auto content = Checkout() / "content", baked = Checkout() / "build/testing/baked";
  std::set<std::filesystem::path> answers;
  for (auto& file : std::filesystem::recursive_directory_iterator(content)) {
    if (file.path().extension() != ".room" && file.path().extension() != ".prefab") continue;
    const auto path = file.path().lexically_relative(content);
    // A file under apps/chess looks in baked/apps/chess first, and any file outside apps in the
    // shared folder.
    const auto app = *path.begin() == "apps" ? baked / "apps" / *std::next(path.begin()) : baked;
    const std::string text = ReadWholeFile(file.path());
    for (std::sregex_iterator found(text.begin(), text.end(), touch), end; found != end; ++found) {
      if (found->str(1) == "none") continue;
      const std::string sound = "sounds/" + found->str(1) + ".ogg";
      answers.insert(exists(app / sound) ? app / sound : baked / sound);
    }
  }
  // Without this the test would pass on an empty set, for instance when the pattern no longer fits
  // the content.
  EXPECT_GT(answers.size(), 300u);
  for (auto& answer : answers) {
    const std::string made = ReadWholeFile(answer);
    auto sound = SoundFile::Open({made.begin(), made.end()});
    ASSERT_TRUE(sound) << answer;
    EXPECT_EQ(FindSoundFault(*sound, true), "") << answer;
  }
}

}
