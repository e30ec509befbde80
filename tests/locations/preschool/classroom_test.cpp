/*
 * Plays the preschool classroom: the season window with its shutter, sliding circles, cubes in a
 * row, switches and moving animals, and at the end a radio in the bedroom. View reads the window
 * as the names of the pictures in sight. Push moves a finger step by step over the screen, so that
 * the circles can slide from cell to cell. Many tests restart on the way and expect either the
 * same state or a motion that is over.
 */
#include "core/sockets/socket.h"
#include "engine/drawing/camera.h"
#include "engine/input/touches.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"
#include "locations/preschool/circles.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Extensions;

class Preschool : public PlayedApp {
 protected:
  Preschool() : PlayedApp("preschool") { Go("Classroom"); }

  // What is to be seen through the window; nothing while the shutter is down.
  static std::string View() {
    if (!Get<TYEClickObjectAnimation>("Shutter").IsOpen()) return {};
    std::string views;
    for (const char* season : {"Spring", "Summer", "Autumn", "Winter"}) {
      // Seasons out of sight stand at a height of 10 or more. The names are strung together, so
      // two seasons in sight at once give a text that no test expects.
      if (Position(season).y < 10) views += Picture(season);
    }
    return views;
  }
  // A finger that pushes a thing by so much, and lifts.
  void Push(const Which& thing, Vector2 way, int frames = 12) {
    // The start is read once, before the finger goes down, so the path does not shift as the thing
    // follows it. With 12 frames a way of 2.4 goes in steps of 0.2.
    Vector2 from = Position(thing);
    auto pixel = [](Vector2 place) { return Camera::Main()->WorldToScreen({place, 0}); };
    Touches::Down(finger, pixel(from));
    for (int frame = 1; frame <= frames; ++frame) {
      WaitFrames(1);
      Touches::Move(finger, pixel(from + way * (static_cast<float>(frame) / static_cast<float>(frames))));
    }
    WaitFrames(1);
    Touches::Up(finger);
    WaitFrames(2);
  }

  static constexpr int finger = 77;
};

// ---- The window

TEST_F(Preschool, TheWindowShowsWhatItsButtonsSay) {
  EXPECT_EQ(View(), "spring-1");
  // The rows build on each other. Summer has three pictures, so Previous from summer-1 wraps to
  // summer-3 and Next leads back. The button of the season in view lets the shutter down; Next
  // then opens it on the following picture, and the season's own button on the one it had. Coming
  // from another season starts again at picture 1.
  for (auto [button, view] : {std::pair{"SummerButton", "summer-1"},
                              {"Next", "summer-2"},
                              {"Previous", "summer-1"},
                              {"Previous", "summer-3"},
                              {"Next", "summer-1"},
                              {"Next", "summer-2"},
                              {"SpringButton", "spring-1"},
                              {"SummerButton", "summer-1"},
                              {"SummerButton", ""},  // lets the shutter down
                              {"Next", "summer-2"},
                              {"SummerButton", ""},
                              {"SummerButton", "summer-2"}}) {
    Tap(button);
    Wait(2.5f);
    EXPECT_EQ(View(), view) << button;
  }
}

TEST_F(Preschool, TheWindowLeftWhileItChangesOpensAgainAndTakesTheNextSeason) {
  for (float seconds : {0.1f, 0.5f, 0.9f, 1.2f}) {
    SCOPED_TRACE(seconds);
    Tap("WinterButton");
    Wait(seconds);
    Restart();
    Wait(2);
    EXPECT_FALSE(View().empty());
    Tap("AutumnButton");
    Wait(2.5f);
    EXPECT_EQ(View(), "autumn-1");
    // The arrow belongs at -24 for autumn, which may also be read as 336; adding 24 and taking the
    // remainder gives 0 for both.
    EXPECT_NEAR(std::remainder(Thing("SeasonDial/Arrow").transform.Angle() + 24, 360), 0, 0.1f);
    // Back to spring, so that the winter button in the next pass changes the season again.
    Tap("SpringButton");
    Wait(2.5f);
  }
}

TEST_F(Preschool, ATapOnTheWindowCallsAnotherVisitorButNotThroughTheShutter) {
  auto visitor = [] {
    for (const char* who : {"First", "Second", "Third"}) {
      std::string path = Text("Spring/Visitors/RUNTIME LIST/", who, "/", who);
      if (Position(path).y < 10) return std::string(who);
    }
    return std::string();
  };
  Wait(1);
  EXPECT_EQ(visitor(), "First");
  Tap("Spring/Panes/Right");
  Wait(1);
  EXPECT_EQ(visitor(), "Second");
  Pause();
  Wait(0.5f);
  EXPECT_EQ(visitor(), "Second");
  Tap("Spring/Panes/Left");
  Wait(1);
  EXPECT_EQ(visitor(), "First");
  Tap("SpringButton");
  Wait(1);
  EXPECT_FALSE(CanTouch("Spring/Panes/Right"));
  Tap("Shutter");
  Wait(1);
  EXPECT_EQ(View(), "spring-1");
  EXPECT_TRUE(CanTouch("Spring/Panes/Right"));
}

// ---- Circles and cubes

TEST_F(Preschool, CirclesSlideFromCellToFreeCellAlsoAfterARestart) {
  auto cell = [](const char* circle) { return Thing(circle).transform.LocalPosition(); };
  auto expectAt = [&](const char* circle, Vector2 place) {
    EXPECT_LT(Distance(Vector2(cell(circle)), place), 0.01f)
        << circle << " " << cell(circle).x << " " << cell(circle).y;
  };
  struct Move {
    const char* circle;
    Vector2 way, end;
  };
  // The cells used here lie 0.9 apart across and 1.8 up, and a push ends in a cell, not where the
  // finger lifts: Honey1 pushed up by 2.5 from 1.8 stops at 3.6. Later rows start from where
  // earlier ones left a circle.
  for (auto [circle, way, end] : std::vector<Move>{{"Poppy3", {0, 2}, {-2.7f, 0}},        // another one is above it
                                                   {"Honey1", {1.5f, 0}, {-2.7f, 1.8f}},  // no cell there
                                                   {"Honey1", {0, 0.4f}, {-2.7f, 1.8f}},  // not far enough
                                                   {"Honey1", {0, 2.5f}, {-2.7f, 3.6f}},
                                                   {"Honey1", {-1.3f, 0}, {-3.6f, 3.6f}},
                                                   {"Sky1", {0.9f, 1.5f}, {0, 3.6f}},  // round the corner
                                                   {"Sky1", {-0.9f, 0}, {-0.9f, 3.6f}}}) {
    Push(circle, way);
    expectAt(circle, end);
  }
  Restart();
  // A push of 6 would lead far past the others, but Honey1 sits at -3.6, so Sky1 stops one cell
  // before it.
  Push("Sky1", {-6, 0});
  expectAt("Sky1", {-2.7f, 3.6f});
  Push("Sky1", {0, -2.5f});
  expectAt("Sky1", {-2.7f, 1.8f});
}

TEST_F(Preschool, ACubePutOnAnotherGoesToTheFirstFreePlace) {
  Carry("HeartWagon", "CubeRow/Place1");
  Wait(1);
  Carry("Engine", "StarWagon");
  Wait(1);
  EXPECT_TRUE(IsIn("Engine", "CubeRow/Place2"));
  Carry("HeartWagon", At(0, 0.5f));
  Wait(1);
  Carry("BallWagon", "Engine");
  Wait(1);
  EXPECT_TRUE(IsIn("BallWagon", "CubeRow/Place1"));
  Restart();
  float x = 0;
  for (auto [cube, place] : {std::pair{"Engine", "CubeRow/Place2"}, {"BallWagon", "CubeRow/Place1"}}) {
    SCOPED_TRACE(cube);
    EXPECT_TRUE(IsIn(cube, place));
    // One and no more, so the restart has not entered the cube twice.
    EXPECT_EQ(Get<TYSocket>(place).Count(), 1);
    Carry(cube, At(x -= 2, 0.5f));
    EXPECT_FALSE(IsIn(cube, place));
    EXPECT_EQ(Get<TYSocket>(place).Count(), 0);
  }
}

TEST_F(Preschool, ACubeStandsOnAnotherWhenTheRowIsFarOrFull) {
  Carry("Engine", At(-15, 0.5f));
  Carry("BallWagon", "Engine");
  Wait(1);
  EXPECT_TRUE(IsIn("BallWagon", "Engine"));
  Restart();
  for (float x : {-9, 0}) {
    Carry("Engine", At(x, 0.5f));
    Restart();
    Wait(1);
    EXPECT_TRUE(IsIn("BallWagon", "Engine")) << x;
  }
  Carry("BallWagon", At(-4, 0.5f));
  EXPECT_FALSE(IsIn("BallWagon", "Engine"));
}

// ---- What is switched on and off

TEST_F(Preschool, EachTapSwitchesAlsoTheFirstOneAfterARestart) {
  for (auto [button, light] : {std::pair{"Lamp", "Lamp/Glow"},
                               {"LanternSwitch", "Lanterns/Lit"},
                               {"Fan", "Fan/Breeze"},
                               {"MusicBox", "MusicBox/Open"}}) {
    SCOPED_TRACE(button);
    // Read rather than assumed, as a thing may start switched on.
    bool isOn = Thing(light).IsActive();
    for (int tap = 0; tap < 4; ++tap) {
      Tap(button);
      isOn = !isOn;
      EXPECT_EQ(Thing(light).IsActive(), isOn);
      // The restart after each tap makes the next tap the first one of a new start.
      Restart();
      EXPECT_EQ(Thing(light).IsActive(), isOn);
    }
  }
}

TEST_F(Preschool, BirdsAndBeesMoveAndRestAgainAlsoWhenTheyWereLeftOnTheWay) {
  for (auto [prop, resting] : {std::pair{"Parrot", "parrot-1"}, {"CuckooClock", "cuckoo-1"}, {"BeeClock", "bees-1"}}) {
    SCOPED_TRACE(prop);
    for (bool isLeft : {true, false}) {
      Sounds();
      Tap(prop);
      EXPECT_FALSE(Sounds().empty());
      Wait(0.4f);
      EXPECT_NE(Picture(prop), resting);
      isLeft ? Restart() : Wait(2);
      EXPECT_EQ(Picture(prop), resting);
    }
  }
}

TEST_F(Preschool, TheRadioWakesWhoLiesInBedAndItsSilenceLetsThemSleep) {
  Go("Bedroom");
  PutPerson(CharacterBodyType::Child, CharacterGender::Male, At(3, 0.6f), "CH_Tim");
  WaitFrames(3);
  auto isAwake = [] { return Person("CH_Tim").visualData.AreEyesOpen(); };
  Carry("CH_Tim", "Bed4/Place");
  Wait(1);
  EXPECT_FALSE(isAwake());
  // The third tap, not the second, silences the radio, and the eyes must agree both at once and a
  // second later.
  for (bool plays : {true, true, false, true}) {
    Tap("BearRadio");
    EXPECT_EQ(isAwake(), plays);
    Wait(1);
    EXPECT_EQ(isAwake(), plays);
  }
  Restart();
  Go("Bed4");
  Wait(1);
  EXPECT_TRUE(isAwake()) << "it still plays";
  Carry("CH_Tim", At(3, 0.6f));
  Wait(1);
  // Out of bed the eyes shut and open by themselves, so a single look proves nothing; the test
  // waits for both states.
  EXPECT_TRUE(WaitUntil([&] { return !isAwake(); })) << "who has got up blinks";
  EXPECT_TRUE(WaitUntil(isAwake));
  Carry("CH_Tim", "Bed4/Place");
  Wait(1);
  EXPECT_TRUE(isAwake());
}

}
