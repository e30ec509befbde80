/*
 * Checks that a play script becomes commands handed out in their frames, and that options of the
 * command line become numbers or an error. A test parses a text, then asks Next with the current
 * frame and the frame of the start, -1 while there was none, until nothing more is due. What can't
 * be read must throw std::runtime_error, for scripts with the file and line in front.
 */
#include <gtest/gtest.h>

#include "engine/driving/options.h"
#include "engine/driving/script.h"

namespace Tillory {

// Takes out all that is due by this frame. Next moves on with each call and gives null when
// nothing is left for now, so a second call with the same frame would return an empty list.
static std::vector<int> LinesDue(Script& script, int frame, int started) {
  std::vector<int> lines;
  while (auto* command = script.Next(frame, started)) lines.push_back(command->line);
  return lines;
}

TEST(Script, ReadsEveryCommand) {
  // Both kinds of line ends, a blank line, a comment and leading blanks must do no harm. A #
  // begins a comment only outside quotes: "#ff0000" stays whole, while "# whole" is dropped.
  Script script = Script::Parse(
      "# a finger\r\n"
      "\n"
      "  30 down 0 827 153.5   # lands\n"
      "30 watch Room/Shelf/Red Ball\n"
      "30 call \"Red Ball\" SayColor \"#ff0000\"\n"
      "30 set Ball TYDraggableObject offsets [{\"x\": 1}, null] # whole\n"
      "picture a shot.png\n",
      "test");
  const ScriptCommand* down = script.Next(30, -1);
  ASSERT_TRUE(down);
  EXPECT_EQ(down->kind, ScriptCommand::Kind::Down);
  EXPECT_EQ(down->position, (Vector2{827, 153.5f}));
  EXPECT_EQ(script.Next(30, -1)->object, "Room/Shelf/Red Ball");
  const ScriptCommand* call = script.Next(30, -1);
  // Quotes fall away from a name but stay in a value, which is kept as it was written.
  EXPECT_EQ(call->object + "|" + call->member + "|" + call->value, "Red Ball|SayColor|\"#ff0000\"");
  const ScriptCommand* set = script.Next(30, -1);
  EXPECT_EQ(set->component + "|" + set->member + "|" + set->value, "TYDraggableObject|offsets|[{\"x\": 1}, null]");
  EXPECT_EQ(script.Next(30, -1)->value, "a shot.png");
  EXPECT_TRUE(script.IsOver());
}

TEST(Script, CommandsComeInTheirFrame) {
  Script script = Script::Parse(
      "5 camera\n"
      "2 camera\n"
      "2 quit\n"
      "from started\n"
      "0 camera\n"
      "3 camera\n",
      "test");
  EXPECT_EQ(LinesDue(script, 0, -1), (std::vector<int>{}));
  EXPECT_EQ(LinesDue(script, 2, -1), (std::vector<int>{2, 3}));
  EXPECT_EQ(LinesDue(script, 4, 4), (std::vector<int>{5}));
  EXPECT_EQ(LinesDue(script, 5, 4), (std::vector<int>{1}));
  EXPECT_FALSE(script.IsOver());
  EXPECT_EQ(LinesDue(script, 7, 4), (std::vector<int>{6}));
  EXPECT_TRUE(script.IsOver());
}

TEST(Script, NamesTheLineItCantRead) {
  for (const char* line : {"3 tap Ball",
                           "3",
                           "3.5 camera",
                           "-1 camera",
                           "3 down 0 827",
                           "3 down 0 827 left",
                           "3 down -1 2 3",
                           "3 up",
                           "3 up 0 5 5",
                           "3 key home",
                           "3 camera now",
                           "3 call Ball",
                           "3 set Ball TYBall size big",
                           "3 set Ball TYBall size",
                           "3 watch",
                           "3 picture",
                           "from the start",
                           "99999999999 camera",
                           "3 down 0 nan 1",
                           "3 down 0 inf 1"}) {
    SCOPED_TRACE(line);
    try {
      // The bad line is the third, as the blank one counts too. "play.txt:3: " has the 12
      // characters compared below.
      Script::Parse(std::string("1 camera\n\n") + line + "\n4 camera", "play.txt");
      ADD_FAILURE() << "was accepted";
    } catch (const std::runtime_error& error) {
      EXPECT_EQ(std::string(error.what()).substr(0, 12), "play.txt:3: ") << error.what();
    }
  }
}

TEST(Options, ReadsAndRefuses) {
  const char* good[] = {"--size", "1600x900@300", "--date", "2026-02-28", "--seed",
                        "7",      "--script",     "a",      "--record",   "b"};
  Options options = Options::Parse(good);
  EXPECT_EQ(options.width, 1600);
  EXPECT_EQ(options.height, 900);
  EXPECT_EQ(options.dotsPerInch, 300);
  // Midnight UTC at the beginning of that day, in seconds since 1970.
  EXPECT_EQ(options.date, 1772236800);
  EXPECT_EQ(options.seed, 7u);

  for (std::vector<const char*> bad : std::vector<std::vector<const char*>>{{"--size", "1600"},
                                                                            {"--size", "0x900"},
                                                                            {"--size", "1600x900@"},
                                                                            {"--size", "1600x900@0"},
                                                                            {"--size", "1600x900x3"},
                                                                            {"--date", "2026-02-30"},
                                                                            {"--date", "tomorrow"},
                                                                            {"--seed", "-1"},
                                                                            {"--app"},
                                                                            {"--record", "b"},
                                                                            {"--fast", "yes"}}) {
    // A lone --app has no second word to show.
    SCOPED_TRACE(bad[0] + std::string(" ") + (bad.size() > 1 ? bad[1] : ""));
    EXPECT_THROW(Options::Parse(bad), std::runtime_error);
  }
}

}
