#include "tools/bake/tunes.h"

#include "tools/bake/loudness.h"

namespace Tillory::Test {

static const std::string opening =
    "tune beat .5 bar 2\nvoice song recorder\nvoice steps guitar .5 from C3 plays 1 5,8\npart ask\n";

static std::string Write(const Tune& tune) {
  std::string written;
  for (auto& note : tune.notes)
    written += Text(written.empty() ? "" : " ", note.voice[1], note.pitch, "@", note.start, "/", note.length);
  return written;
}

TEST(TunesTest, NotesAndChordsBecomeSounds) {
  struct Case {
    const char *lines, *notes;
    double seconds;
  };
  for (Case test :
       {Case{"song C5 . | E5+G5 -\nform ask", "o72@0/1 o76@1/0.5 o79@1/0.5", 2},
        {"song C5 D5\nform ask ask", "o72@0/0.5 o74@0.5/0.5 o72@1/0.5 o74@1.5/0.5", 2},
        {"chords A C,G\nform ask", "t57@0/0.5 t64@0.5/0.25 t69@0.75/0.25 t48@1/0.5 t62@1.5/0.25 t67@1.75/0.25", 2},
        {"chords G\nsong D5 .\npart echo\nsteps - C6\nform ask+echo-song",
         "t55@0/0.5 t62@0.5/0.25 t67@0.75/0.25 t84@0.5/0.5", 1}}) {
    SCOPED_TRACE(test.lines);
    std::vector<BakingError> errors;
    Tune tune = ReadTune("a.tune", opening + test.lines, errors);
    EXPECT_TRUE(errors.empty());
    EXPECT_EQ(Write(tune), test.notes);
    EXPECT_DOUBLE_EQ(tune.seconds, test.seconds);
  }
}

TEST(TunesTest, WrongLinesAreNamed) {
  for (auto [lines, text] : {std::pair{"song C5\nform ask", "a bar has 2 beats, not 1"},
                             {"song C5 H5\nform ask", "\"H5\" is no note"},
                             {"song 1 5\nform ask", "its part has no chords"},
                             {"chords F\nform ask", "there is no chord \"F\""},
                             {"sung C5 E5\nform ask", "there is no voice \"sung\""},
                             {"voice bird recordre", "nobody plays the recordre; is it \"recorder\"?"}}) {
    SCOPED_TRACE(lines);
    std::vector<BakingError> errors;
    ReadTune("a.tune", opening + lines, errors);
    ASSERT_FALSE(errors.empty());
    EXPECT_EQ(errors[0].line, 5);
    EXPECT_NE(errors[0].text.find(text), std::string::npos) << errors[0].text;
  }
}

TEST(TunesTest, WhatRingsAtTheEndRingsOnIntoTheBeginning) {
  std::vector<BakingError> errors;
  const std::vector<float> samples =
      PlayTune(ReadTune("a.tune", "tune beat 1 bar 2\nvoice song harp\npart a\nsong . .,C5\nform a", errors));
  auto strength = [&](double from) {
    auto first = samples.begin() + static_cast<std::ptrdiff_t>(from * Tune::frequency);
    return std::inner_product(first, first + 1000, first, 0.);
  };
  EXPECT_GT(strength(0), strength(0.3));
  EXPECT_GT(strength(0.3), 0);
  EXPECT_LT(strength(0), strength(1.9));
  EXPECT_NEAR(Loudness(samples, Tune::frequency), -33, 0.5);
}

}
