/*
 * Feeds short texts to ReadTune and compares the notes, the length and the first error that come
 * back, then measures the samples that PlayTune makes of one text. Most of these texts go behind a
 * shared opening that sets the beat, two voices and a part. The last test reads the tunes of the
 * checkout instead, judges each song with ExpectSingable and compares the songs pair by pair with
 * LongestRunInCommon.
 */
#include "tools/bake/tunes.h"

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>

#include "tests/fixtures/checkout.h"
#include "tools/bake/loudness.h"

namespace Tillory::Test {

static const std::string opening =
    "tune beat .5 bar 2\nvoice song recorder\nvoice steps guitar .5 from C3 plays 1 5,8\npart ask\n";

// The second letter stands for the voice, because song and steps share their first: "o72@0/1" is
// the song at pitch 72, from second 0, for 1 second.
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
  // The chord A gives 57 on the first beat, then 64 and 69, a fifth and an octave higher, in the
  // halves of the second. With "C,G" the second beat is already G's, hence 62 and 67. Key G moves
  // notes five half tones down, 72 to 67. In the last case echo sounds together with ask, whose D5
  // "-song" leaves out.
  for (Case test :
       {Case{"song C5 . | E5+G5 -\nform ask", "o72@0/1 o76@1/0.5 o79@1/0.5", 2},
        {"song C5 D5\nform ask ask", "o72@0/0.5 o74@0.5/0.5 o72@1/0.5 o74@1.5/0.5", 2},
        {"chords A C,G\nform ask", "t57@0/0.5 t64@0.5/0.25 t69@0.75/0.25 t48@1/0.5 t62@1.5/0.25 t67@1.75/0.25", 2},
        {"tune key G\nchords G\nsong C5 .\nform ask", "o67@0/1 t50@0/0.5 t57@0.5/0.25 t62@0.75/0.25", 1},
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
                             {"chords H\nform ask", "there is no chord \"H\""},
                             {"sung C5 E5\nform ask", "there is no voice \"sung\""},
                             {"part ask\nform ask", "there are two parts \"ask\""},
                             {"voice song bell", "there are two voices \"song\""},
                             {"tune beat .5 bar", "\"bar\" has no number"},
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
  // The tune lasts two seconds and C5 starts at 1.5. What still sounds at its end is mixed into
  // the start, so second 0 is louder than 0.3, but fainter than 1.9.
  const std::vector<float> samples =
      PlayTune(ReadTune("a.tune", "tune beat 1 bar 2\nvoice song harp\npart a\nsong . .,C5\nform a", errors));
  auto strength = [&](double from) {
    auto first = samples.begin() + static_cast<std::ptrdiff_t>(from * Tune::frequency);
    return std::inner_product(first, first + 1000, first, 0.);
  };
  EXPECT_GT(strength(0), strength(0.3));
  EXPECT_GT(strength(0.3), 0);
  EXPECT_LT(strength(0), strength(1.9));
  EXPECT_NEAR(Loudness(samples, Tune::frequency), -33, 3);
}

// How many notes in a row two songs have in common, however high or fast.
static size_t LongestRunInCommon(const std::vector<std::pair<int, int>>& one,
                                 const std::vector<std::pair<int, int>>& other) {
  std::vector<size_t> runs(other.size() + 1);
  size_t longest = 0;
  for (auto& step : one) {
    // Goes down because runs[i] needs runs[i - 1] as the previous step of one left it. Going up, a
    // single step against the same step twice would count as a run of 2.
    for (size_t i = other.size(); i > 0; --i) {
      runs[i] = other[i - 1] == step ? runs[i - 1] + 1 : 0;
      longest = std::max(longest, runs[i]);
    }
  }
  return longest;
}

// What children sing stays within an octave, leaps no further than a fifth, has a note for each syllable, so that many
// repeat the one before, and leaves time to breathe.
static void ExpectSingable(const std::vector<Tune::Note>& song, double seconds, double secondsOfBar) {
  // Needs at least one note; the caller has asserted more than 30.
  auto [lowest, highest] = std::ranges::minmax(song, {}, &Tune::Note::pitch);
  EXPECT_LE(highest.pitch - lowest.pitch, 12);
  double repeated = 0;
  for (size_t i = 1; i < song.size(); ++i) {
    const int leap = std::abs(song[i].pitch - song[i - 1].pitch);
    EXPECT_LE(leap, 7) << "at " << song[i].start;
    repeated += leap == 0;
  }
  EXPECT_GE(repeated / static_cast<double>(song.size()), 0.25);
  const auto bars = std::lround(seconds / secondsOfBar);
  long silent = 0;
  for (long bar = 0; bar < bars; ++bar) {
    // The hundredth of a second at both ends keeps a note that stops right on the bar line from
    // counting in the next bar: with bars of 2 seconds, the second one is looked at from 2.01 to
    // 3.99.
    const double start = static_cast<double>(bar) * secondsOfBar + 0.01, end = start + secondsOfBar - 0.02;
    silent +=
        std::ranges::none_of(song, [&](auto& note) { return note.start < end && note.start + note.length > start; });
  }
  EXPECT_GE(silent * 8, bars) << "bars that rest: " << silent;
}

TEST(TunesTest, EachSongIsItsOwnAndCanBeSung) {
  std::map<std::string, std::vector<std::pair<int, int>>> steps;  // half tones, and how much longer than the last note
  for (auto& file : std::filesystem::recursive_directory_iterator(Checkout() / "content")) {
    if (file.path().extension() != ".tune") continue;
    SCOPED_TRACE(file.path());
    std::ifstream stream(file.path());
    const std::string text{std::istreambuf_iterator<char>(stream), {}};
    std::vector<BakingError> errors;
    Tune tune = ReadTune(file.path(), text, errors);
    ASSERT_TRUE(errors.empty()) << errors[0].text;
    EXPECT_GE(tune.seconds, 60);
    std::set notes{0, 2, 4, 7, 9};
    if (file.path().stem() == "title") {  // where only C, E and G are struck: they lie in these keys
      // Beside the five notes above, the scale of the key: G has F sharp (6) for F (5), and F has
      // B flat (10) for B (11).
      notes.insert(text.find(" key G") != text.npos ? 6 : 5);
      notes.insert(text.find(" key F") != text.npos ? 10 : 11);
    }
    std::vector<Tune::Note> song;
    for (auto& note : tune.notes) {
      if (note.voice == "song") song.push_back(note);
      EXPECT_TRUE(notes.contains(note.pitch % 12)) << note.pitch << " doesn't agree with the game's sounds";
    }
    ASSERT_GT(song.size(), 30u);
    std::smatch pace;
    ASSERT_TRUE(std::regex_search(text, pace, std::regex("tune beat (\\S+) bar (\\d+)")));
    ExpectSingable(song, tune.seconds, std::stod(pace[1]) * std::stod(pace[2]));
    for (size_t i = 2; i < song.size(); ++i) {
      int leap = song[i].pitch - song[i - 1].pitch;
      double lasts = song[i].start - song[i - 1].start, before = song[i - 1].start - song[i - 2].start;
      // Leaps and ratios stay the same when a song is moved higher or played faster. Notes that
      // follow evenly give 4, one that takes twice as long as the last gives 8.
      steps[file.path()].emplace_back(leap, std::lround(lasts / before * 4));
    }
  }
  for (auto one = steps.begin(); one != steps.end(); ++one) {
    for (auto other = std::next(one); other != steps.end(); ++other)
      EXPECT_LT(LongestRunInCommon(one->second, other->second), 10u) << one->first << " " << other->first;
  }
}

}
