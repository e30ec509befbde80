#include "tools/bake/sound_check.h"

#include "tools/bake/sounds.h"

namespace Tillory::Test {

TEST(SoundCheckTest, NamesWhatASmallSpeakerSpoils) {
  const std::string file = testing::TempDir() + "checked" + std::to_string(getpid()) + ".ogg";
  struct Case {
    const char *recipe, *fault;
  };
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
    EXPECT_EQ(fault.empty(), std::string_view(test.fault).empty()) << fault;
  }
}

}
