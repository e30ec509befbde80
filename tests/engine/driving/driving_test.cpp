/*
 * Checks how a script of timed commands is read, handed out frame by frame and played against the
 * real program. The first tests call Script, Options and FindNamed in this process. The DrivenRoom
 * tests write a script into a folder of their own, run tillory there through the shell, and judge
 * the run by its exit code, its log and the JSON lines of its record. Play has to come first,
 * since Log and Lines look at what the last run left behind. Many expected frames and places come
 * from the rooms of the test apps, so a change there moves these numbers.
 */
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/drawing/image_files.h"
#include "engine/driving/record.h"
#include "engine/driving/script.h"
#include "engine/objects/scene.h"
#include "engine/options.h"

namespace Tillory {

// Drains the commands that are due, as Next hands out one per call and null once nothing more is
// due. The result holds their line numbers in the script, counted from 1; started is the frame in
// which the game started, or -1 before that.
static std::vector<int> LinesDue(Script& script, int frame, int started) {
  std::vector<int> lines;
  while (auto* command = script.Next(frame, started)) lines.push_back(command->line);
  return lines;
}

TEST(Script, ReadsEveryCommand) {
  // The text mixes what the reader has to put up with: a carriage return, an empty line, leading
  // blanks, and comments both on their own and behind a command. A # inside quotes belongs to the
  // value, as "#ff0000" shows.
  Script script = Script::Parse(
      "# a finger\r\n"
      "\n"
      "  30 down 0 827 153.5   # lands\n"
      "30 watch Room/Shelf/Red Ball\n"
      "30 call \"Red Ball\" SayColor \"#ff0000\"\n"
      "30 set Ball TYDraggableObject offsets [{\"x\": 1}, null] # whole\n"
      "picture a shot.png\n",
      "test");
  // Commands of the same frame come out in script order, so each further call with frame 30 yields
  // the next line.
  const ScriptCommand* down = script.Next(30, -1);
  ASSERT_TRUE(down);
  EXPECT_EQ(down->kind, ScriptCommand::Kind::Down);
  EXPECT_EQ(down->position, (Vector2{827, 153.5f}));
  EXPECT_EQ(script.Next(30, -1)->object, "Room/Shelf/Red Ball");
  const ScriptCommand* call = script.Next(30, -1);
  // The value of a call or set is kept as raw JSON text, with its quotes. An object name in quotes
  // loses them, and is thereby free to hold a blank.
  EXPECT_EQ(call->object + "|" + call->member + "|" + call->value, "Red Ball|SayColor|\"#ff0000\"");
  const ScriptCommand* set = script.Next(30, -1);
  EXPECT_EQ(set->component + "|" + set->member + "|" + set->value, "TYDraggableObject|offsets|[{\"x\": 1}, null]");
  // The file name reaches to the end of the line, blanks included. The line has no frame, so it
  // takes that of the command before it or is due by 30 in some other way.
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
  // Nothing below "from started" is due while started is -1, not even its frame 0.
  EXPECT_EQ(LinesDue(script, 0, -1), (std::vector<int>{}));
  EXPECT_EQ(LinesDue(script, 2, -1), (std::vector<int>{2, 3}));
  EXPECT_EQ(LinesDue(script, 4, 4), (std::vector<int>{5}));
  EXPECT_EQ(LinesDue(script, 5, 4), (std::vector<int>{1}));
  EXPECT_FALSE(script.IsOver());
  EXPECT_EQ(LinesDue(script, 7, 4), (std::vector<int>{6}));
  EXPECT_TRUE(script.IsOver());
}

TEST(Script, NamesTheLineItCantRead) {
  for (const char* line : {"3 kick Ball",
                           "3 tap",
                           "3 carry Ball",
                           "3 carry Ball 3",
                           "3 carry Ball Peg 60",
                           "3 hold Ball Peg",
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
      // The bad line is the third, after a command and an empty line, so the number in the message
      // also proves that empty lines are counted. The good line behind it must not hide the error.
      Script::Parse(std::string("1 camera\n\n") + line + "\n4 camera", "play.txt");
      ADD_FAILURE() << "was accepted";
    } catch (const std::runtime_error& error) {
      // The prefix "play.txt:3: " is 12 characters long: 8 for the name and 4 for the number with
      // its colons and blank.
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
  // This is midnight UTC at the start of 28 February 2026, in seconds since 1970, so the result
  // doesn't depend on the time zone of the machine.
  EXPECT_EQ(options.date, 1772236800);
  EXPECT_EQ(options.seed, 7u);

  // Each entry is a whole command line. Among them are a day that February doesn't have, a flag
  // without its value, and --record alone, which passes above in the company of --script.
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
                                                                            {"--hear", "b"},
                                                                            {"--fast", "yes"}}) {
    // The entry with just "--app" has no second element to print.
    SCOPED_TRACE(bad[0] + std::string(" ") + (bad.size() > 1 ? bad[1] : ""));
    EXPECT_THROW(Options::Parse(bad), std::runtime_error);
  }
}

// Two Bedrooms, one at the root and one under Menu, each hold a Ball. A path may begin below the
// root, so "Bedroom/Ball" fits both balls, and the outer one wins although its room was created
// later.
TEST(FindNamed, MeansTheOuterOneAndTheActiveOne) {
  Scene* before = &Scene::Current();
  Scene scene("Names");
  Scene::SetCurrent(&scene);
  auto &menu = SceneObject::Create("Menu"), &shown = SceneObject::Create("Bedroom", &menu.transform);
  auto& room = SceneObject::Create("Bedroom");
  auto &first = SceneObject::Create("Ball", &shown.transform), &second = SceneObject::Create("Ball", &room.transform);
  EXPECT_EQ(FindNamed("Bedroom"), &room);
  EXPECT_EQ(FindNamed("Menu/Bedroom"), &shown);
  EXPECT_EQ(FindNamed("Bedroom/Ball"), &second);
  EXPECT_EQ(FindNamed("Menu/Bedroom/Ball"), &first);
  second.SetActive(false);
  // Being active counts for more than lying further out: the outer ball is off, so the inner one
  // is found. With both off, the outer one is found again, so an inactive object can still be
  // named.
  EXPECT_EQ(FindNamed("Ball"), &first);
  first.SetActive(false);
  EXPECT_EQ(FindNamed("Bedroom/Ball"), &second);
  // Names are compared whole: "Room" doesn't match "Bedroom".
  EXPECT_EQ(FindNamed("Room/Ball"), nullptr);
  // The scene is a local variable, so the former one has to be current again before this one goes
  // out of scope.
  Scene::SetCurrent(before);
}

// The test room in a program of its own, played by a script.
class DrivenRoom : public testing::Test {
 protected:
  // Clears what an earlier run under the same process number may have left, so that no old record
  // or log is read as new.
  DrivenRoom() {
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
  }
  ~DrivenRoom() override { std::filesystem::remove_all(folder); }

  // The folder of the running test program, found through the link that Linux keeps for each
  // process. The tests expect tillory and its baked files there.
  static std::string Programs() { return std::filesystem::read_symlink("/proc/self/exe").parent_path().string() + "/"; }

  // Runs the script to its end and returns the exit code, or -1 if the shell didn't end by
  // exiting. The options in more come after the standard ones, and a repeated option overrides the
  // first, which is how tests choose another app.
  int Play(const std::string& script, const std::string& more = "", const std::string& programs = Programs()) {
    // The temporary stream closes at the end of this statement, so the script is complete on disk
    // before the program starts.
    std::ofstream(folder + "/script.txt") << script;
    int status =
        std::system(("cd " + folder + " && " + programs + "tillory --app testroom --size 1600x900@300 --data data " +
                     "--script script.txt --record record.txt " + more + " 2>log.txt")
                        .c_str());
    // The record holds the last run alone, so a test that plays twice must keep copies of the
    // lines it wants to compare.
    record.clear();
    std::ifstream lines(folder + "/record.txt");
    for (std::string line; std::getline(lines, line);) record.push_back(nlohmann::json::parse(line));
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
  }
  std::string Log() {
    std::stringstream text;
    text << std::ifstream(folder + "/log.txt").rdbuf();
    return text.str();
  }
  // Every line of the record that has such a member.
  std::vector<nlohmann::json> Lines(const char* kind) {
    std::vector<nlohmann::json> found;
    for (auto& line : record) {
      if (line.contains(kind)) found.push_back(line);
    }
    return found;
  }

  // The process number keeps test processes that run side by side out of each other's folders.
  std::string folder = testing::TempDir() + "tillory-driven-" + std::to_string(getpid());
  std::vector<nlohmann::json> record;
};

// Gestures unfold over frames: the tap at 10 lifts at 13, the carry at 20 lifts at 50 after 30
// frames, and the hold at 25 drops at 75, which is 30 frames of carrying and 20 of holding. The
// Duck sets out while the Ball is still on its way, so two fingers are down at once.
TEST_F(DrivenRoom, AFingerGoesByNames) {
  ASSERT_EQ(Play("from started\n"
                 "0 watch Lamp\n"
                 "0 watch Ball\n"
                 "0 watch Nest\n"
                 "10 tap Lamp\n"
                 "20 carry Ball Peg\n"
                 "25 hold Duck Nest 20\n"
                 "80 carry Kite -15 1.5\n"
                 "150 state Ball\n"
                 "150 state Kite\n"
                 "150 panorama room.png\n"
                 "151 go Next\n"
                 "151 camera\n"
                 "152 go Lamp\n"
                 "152 camera\n"),
            0)
      << Log();
  // Later events overwrite earlier ones under the same key, so each entry tells the last frame in
  // which that object had that event.
  std::map<std::string, int> last;
  for (auto& line : Lines("event"))
    last[Text(std::string(line["object"]), " ", std::string(line["event"]))] = line["frame"];
  EXPECT_EQ(last["Lamp OnPointerDown"], 10);
  EXPECT_EQ(last["Lamp OnPointerUp"], 13);
  EXPECT_EQ(last["Ball OnPointerUp"], 50);
  EXPECT_EQ(last["Nest OnDraggableDropOverRegion"], 75);
  EXPECT_EQ(Lines("state")[0]["state"]["parent"], "Play/Peg");
  EXPECT_NEAR(Lines("state")[1]["state"]["position"][0], -15, 0.01);
  // "go Next" moves the camera to the next room at x 60, and "go Lamp" brings it back to the
  // object's own x of about 7.
  EXPECT_EQ(Lines("camera")[0]["camera"][0], 60);
  EXPECT_NEAR(Lines("camera")[1]["camera"][0], 7, 0.1);

  std::stringstream file;
  file << std::ifstream(folder + "/room.png").rdbuf();
  DecodedImage room = DecodeImage(file.str());
  ASSERT_EQ(room.width, 3600);
  ASSERT_EQ(room.height, 900);
  // The panorama has 90 pixels to a unit, so 3600 pixels are 40 units with x 0 at column 1800. The
  // kite was dropped at x -15, y 1.5, which is column 450, row 135. Each object is compared with a
  // spot at the same height beside it, which has to differ.
  auto red = [&](int x, int y) { return room.pixels[static_cast<size_t>(y * 3600 + x)].r; };
  EXPECT_NE(red(1800 - 15 * 90, 135), red(1800 - 17 * 90, 135)) << "the kite";
  EXPECT_NE(red(1800 + 7 * 90, 180), red(1800 + 17 * 90, 180)) << "the lamp";

  // The view has moved to x 60, so the lamp at about 7 is out of sight. A tap that can't reach its
  // object ends the run with 1 and names the script line.
  EXPECT_EQ(Play("from started\n0 go Next\n1 tap Lamp\n"), 1);
  EXPECT_NE(Log().find("Line 3 of the script: no touch finds Play/Lamp"), std::string::npos) << Log();
}

// Values are set as JSON, so a sprite goes by its name in quotes and a vector is a list. The turn
// at frame 90 stands for 3 of the cloud's 6 seconds, so the program has to run at 30 frames a
// second here.
TEST_F(DrivenRoom, RecordsStatesEventsAndTheCamera) {
  ASSERT_EQ(Play("0 watch SmallCloud\n"
                 "0 state Play/SmallCloud\n"
                 "10 set SmallCloud Cloud distance [1, 0]\n"
                 "10 set SmallCloud SpriteRenderer sprite \"testroom/ball\"\n"
                 "10 call SmallCloud MoveBy -2.5\n"
                 "90 state SmallCloud\n"
                 "90 state TYCameraManager\n"
                 "91 camera\n"),
            0)
      << Log();
  auto states = Lines("state");
  ASSERT_EQ(states.size(), 3u);
  EXPECT_TRUE(states[2]["state"]["components"].contains("TYCameraManager"));
  EXPECT_EQ(states[0]["frame"], 0);
  auto before = states[0]["state"], after = states[1]["state"];
  EXPECT_EQ(before["path"], "Play/SmallCloud");
  EXPECT_EQ(before["parent"], "Play");
  EXPECT_EQ(before["order"], -20001);
  EXPECT_EQ(before["scale"], nlohmann::json({0.6, 0.6, 1}));
  EXPECT_EQ(before["components"]["Cloud"]["distance"], nlohmann::json({-2, 0.2}));
  EXPECT_EQ(before["components"]["SpriteRenderer"]["sprite"], "testroom/cloud");
  EXPECT_EQ(after["components"]["SpriteRenderer"]["sprite"], "testroom/ball");
  // The cloud starts from x 4, MoveBy takes it 2.5 to the left, and the new distance of 1 puts its
  // far end at 2.5.
  EXPECT_NEAR(after["position"][0], 4 - 2.5 + 1, 0.1) << "half of 6 seconds are over: it is at the far end";

  auto events = Lines("event");
  ASSERT_EQ(events.size(), 1u);
  EXPECT_EQ(events[0],
            nlohmann::json({{"frame", 90}, {"object", "SmallCloud"}, {"component", "Cloud"}, {"event", "OnTurned"}}));
  EXPECT_EQ(record.back(), nlohmann::json({{"frame", 91}, {"camera", {0, 5}}, {"size", 5}, {"room", "Play"}}));
}

// Whatever the record shows of an object can be written back: also the one of several pictures of that name.
TEST_F(DrivenRoom, SetsWhatStatesShow) {
  ASSERT_EQ(Play("0 state Play/Shelf\n0 state Play/Lamp\n"), 0) << Log();
  auto before = Lines("state");
  std::string script;
  for (auto& line : before) {
    // Each member becomes a set command of its own. dump() writes the value on one line, which the
    // script format needs.
    for (auto& [component, members] : line["state"]["components"].items()) {
      for (auto& [member, value] : members.items())
        script += "0 set " + line["state"]["path"].get<std::string>() + " " + component + " " + member + " " +
                  value.dump() + "\n";
    }
  }
  // All the set commands stand before the state commands of the same frame, so the states are
  // taken after the last value was written.
  ASSERT_EQ(Play(script + "0 state Play/Shelf\n0 state Play/Lamp\n"), 0) << Log();
  EXPECT_EQ(Lines("state"), before);
  EXPECT_EQ(Play(""), 0) << "nothing to do";
}

// The second touch lands 210 pixels from the first, more than 2 units away, and must leave no
// line. The lamp isn't watched, yet its sound is in the record: sounds are noted without a watch
// command.
TEST_F(DrivenRoom, HearsTouchesAndSounds) {
  ASSERT_EQ(Play("from started\n"
                 "0 watch BigCloud\n"
                 "30 down 0 777 810\n"
                 "31 up 0\n"
                 "32 down 0 777 600\n"  // beside it
                 "33 up 0\n"
                 "40 call Lamp Play\n"),
            0)
      << Log();
  ASSERT_EQ(record.size(), 2u);
  EXPECT_EQ(record[0],
            nlohmann::json({{"frame", 30}, {"object", "BigCloud"}, {"component", "Cloud"}, {"event", "OnPoked"}}));
  EXPECT_EQ(record[1], nlohmann::json({{"frame", 40}, {"sound", "tap"}, {"object", "Lamp"}, {"volume", 0.5}}));
}

// Past the loading scene, and past the time that the game takes to start.
TEST_F(DrivenRoom, FramesCountFromTheMainScene) {
  ASSERT_EQ(Play("0 state Game\n"
                 "70 camera\n"
                 "from started\n"
                 "0 watch TYCameraManager\n"
                 "2 camera\n"
                 "3 call TYCameraManager SendRoomChangedEvent\n",
                 "--app startroom"),
            0)
      << Log();
  auto cameras = Lines("camera");
  ASSERT_EQ(cameras.size(), 2u);
  EXPECT_EQ(Lines("state")[0]["state"]["components"]["TYGameManager"]["GameName"], "startroom");
  EXPECT_EQ(cameras[1]["room"], "Hall");
  // The record counts from the start, too, once the game has started: this line bears 2 although
  // the script asked for a camera line at frame 70 as well.
  EXPECT_EQ(cameras[1]["frame"], 2);
  EXPECT_EQ(Lines("event").back()["event"], "onRoomChanged");
}

// Script frames go on during the pause, or "90 resume" would not come due. The game's own time
// stands still: the cloud would turn at frame 120, and the 60 frames from 30 to 90 push that to
// 180. The script quits at 185, just late enough to catch it.
TEST_F(DrivenRoom, FramesCountOnDuringAPause) {
  ASSERT_EQ(Play("0 watch BigCloud\n"
                 "10 down 0 777 810\n"
                 "30 pause\n"
                 "90 resume\n"
                 "91 up 0\n"  // the pause has lifted that finger already
                 "185 quit\n"),
            0)
      << Log();
  auto events = Lines("event");
  ASSERT_EQ(events.size(), 2u);
  EXPECT_EQ(events[0]["frame"], 10);
  EXPECT_EQ(events[1]["event"], "OnTurned");
  EXPECT_NEAR(events[1]["frame"], 120 + 60, 1);
}

TEST_F(DrivenRoom, PicturesShowTheRoom) {
  ASSERT_EQ(Play("1 picture shot.png\n"), 0) << Log();
  std::stringstream file;
  file << std::ifstream(folder + "/shot.png", std::ios::binary).rdbuf();
  DecodedImage picture = DecodeImage(file.str());
  ASSERT_EQ(picture.width, 1600);
  ASSERT_EQ(picture.height, 900);
  // 90 pixels are one unit, and x 0 lies in the middle.
  auto at = [&](float x, float y) {
    // Row 0 is the lower edge of the room, as the camera stands at y 5 and shows 5 units up and
    // down. The ball at (0, 1.2) is thus read at column 800, row 108.
    return picture.pixels[static_cast<size_t>(90 * y) * 1600 + static_cast<size_t>(800 + 90 * x)];
  };
  EXPECT_EQ(at(0, 1.2f), Color32(0xEE, 0x5A, 0x45)) << "the ball";
  EXPECT_EQ(at(5, 3.8f), Color32(0x74, 0xB6, 0xDD)) << "the tower, in front of the shelf";
  EXPECT_EQ(at(-8.5f, 0.5f), Color32(0xDD, 0xBB, 0x8E)) << "the floor";
}

// The first script fails while it is read, the others while they are played, and both ways must
// end with 1. A near miss in a name brings a suggestion from state, while watch words its
// complaint differently. In the last case the error comes from the game's own code during a call.
TEST_F(DrivenRoom, FailsWhereTheScriptOrTheGameDoes) {
  for (auto [script, said] : {std::pair{"1 camera\n2 kick Ball\n", "script.txt:2: unknown command \"kick\""},
                              {"1 call Ball FlyAway\n", "Ball has no method FlyAway"},
                              {"1 set Ball Cloud distance 3\n", "Ball has no component Cloud"},
                              {"1 set BigCloud Cloud distance 3\n", "3 isn't a list of the right length"},
                              {"1 state Bal\n", "there is no object Bal; is it \"Ball\"?"},
                              {"1 state Attic/Ball\n", "there is no object Attic/Ball; is it Play/"},
                              {"1 watch Bal\n", "there never was an object Bal"},
                              {"1 call BigCloud Burst\n9 camera\n", "BigCloud/Cloud: Use of a reference to nothing"}}) {
    SCOPED_TRACE(script);
    EXPECT_EQ(Play(script), 1);
    EXPECT_NE(Log().find(said), std::string::npos) << Log();
  }
  EXPECT_EQ(Play("1 quit\n", "--app nowhere"), 1);
  EXPECT_NE(Log().find("There is no app nowhere"), std::string::npos) << Log();
}

// Builds a program folder that lacks one baked part. Pictures and sounds can be missing and the
// run still ends with 0; without the app's rooms or the index it ends with 1.
TEST_F(DrivenRoom, PlaysOnWithoutPicturesButNotWithoutRooms) {
  for (auto [missing, result, said] : {std::tuple{"pictures", 0, "No pictures"},
                                       {"sounds", 0, ""},
                                       {"testroom", 1, "The app testroom can't be opened"},
                                       {"index", 1, "The game's rooms and pictures are missing"}}) {
    SCOPED_TRACE(missing);
    std::string game = folder + "/without-" + missing + "/";
    std::filesystem::create_directories(game + "baked");
    std::filesystem::copy_file(Programs() + "tillory", game + "tillory");
    for (auto& part : std::filesystem::directory_iterator(Programs() + "baked")) {
      // Links spare copying the baked files, and remove_all in the destructor deletes the links
      // without following them to the real ones.
      if (part.path().filename() != missing)
        std::filesystem::create_symlink(part.path(), game + "baked/" + part.path().filename().string());
    }
    // The script runs in the test's folder while the program lies in another, so the program has
    // to look beside itself for its files.
    EXPECT_EQ(Play("from started\n0 call Lamp Play\n5 picture shot.png\n6 picture shot.png\n", "", game), result)
        << Log();
    EXPECT_NE(Log().find(said), std::string::npos) << Log();
  }
}

}
