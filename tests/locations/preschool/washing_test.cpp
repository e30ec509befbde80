/*
 * Tests the preschool's bedroom and bathroom: alarm clocks and sleepers, the cradle, the water
 * from the elephant, the toilet and its brush, and the step for washing. Each of the two fixtures
 * goes to its room in its constructor; the bedroom one also puts a child there, whose open eyes
 * tell whether he is awake. The tests then tap and carry things in a fixed order, where each step
 * starts from the state the one before has left.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"
#include "extensions/food/water_filler.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Extensions;

class PreschoolBeds : public PlayedApp {
 protected:
  PreschoolBeds() : PlayedApp("preschool") {
    Go("Bedroom");
    PutPerson(CharacterBodyType::Child, CharacterGender::Male, At(-1, 0.6f), "CH_Tim");
    // A few frames let the new person settle in before a test carries him.
    WaitFrames(3);
  }
  static bool IsAwake() { return Person("CH_Tim").visualData.AreEyesOpen(); }
  // Of so many seconds, how many he has his eyes open.
  float SecondsAwake(float seconds) {
    // Looks once a frame, at 30 frames a second, and moves time on by itself. Of 8 seconds it sees
    // 240 frames; 123 with open eyes give 4.1.
    int awake = 0, frames = static_cast<int>(seconds * 30);
    for (int frame = 0; frame < frames; ++frame, WaitFrames(1)) awake += IsAwake();
    return static_cast<float>(awake) / 30;
  }
};

TEST_F(PreschoolBeds, AnAlarmClockWakesWhoLiesBelowItForAWhile) {
  Carry("CH_Tim", "Bed3/Place");
  Wait(1);
  EXPECT_FALSE(IsAwake());
  Tap("Clock2");
  EXPECT_EQ(SecondsAwake(3), 0) << "that is another bed's";
  EXPECT_EQ(Picture("Clock2"), "clock-honey-1");

  Tap("Clock3");
  Wait(0.3f);
  EXPECT_NE(Picture("Clock3"), "clock-leaf-1");
  // A range instead of an exact time: with the 0.3 seconds already waited, he is awake for about
  // 4.4 after the tap.
  EXPECT_NEAR(SecondsAwake(8), 4.1f, 0.5f);
  EXPECT_FALSE(IsAwake());
  EXPECT_EQ(Picture("Clock3"), "clock-leaf-1");
}

TEST_F(PreschoolBeds, WhoIsTakenOutOfBedBlinksAsBeforeEvenBetweenTwoAlarms) {
  Carry("CH_Tim", "Bed3/Place");
  Wait(1);
  Tap("Clock3");
  Wait(2.5f);
  // The second alarm starts 2.5 seconds after the first, while its effect still lasts, and he is
  // taken out a second later. Neither of them may close his eyes afterwards.
  Tap("Clock3");
  Wait(1);
  Carry("CH_Tim", At(-1, 0.6f));
  Wait(0.5f);
  // Blinks take up some of the nine seconds, so 7.5 with open eyes are enough. The two lines below
  // make sure that he does blink, and briefly.
  EXPECT_GT(SecondsAwake(9), 7.5f);
  EXPECT_TRUE(WaitUntil([] { return !IsAwake(); }));
  EXPECT_TRUE(WaitUntil(IsAwake, 1));
}

TEST_F(PreschoolBeds, AClockLeftWhileItRingsIsSilentAndTheSleeperSleeps) {
  Carry("CH_Tim", "Bed3/Place");
  Wait(1);
  Tap("Clock3");
  Wait(0.5f);
  Restart();
  Go("Bed3");
  Wait(1);
  EXPECT_EQ(Picture("Clock3"), "clock-leaf-1");
  EXPECT_FALSE(IsAwake());
  // The ringing that was cut off must not block the clock: a new tap wakes him as usual.
  Tap("Clock3");
  Wait(0.3f);
  EXPECT_TRUE(IsAwake());
}

TEST_F(PreschoolBeds, SleepersTakeOffEvenAWarmHat) {
  Put("clothes/bobble-hat", At(1, 0.6f), "WoollyHat");
  WaitFrames(3);
  Carry("WoollyHat", "CH_Tim");
  Wait(0.5f);
  // Makes sure that he wore the hat at all, or its absence in bed would prove nothing.
  EXPECT_TRUE(IsIn("WoollyHat", "CH_Tim"));
  Carry("CH_Tim", "Bed3/Place");
  Wait(1);
  EXPECT_FALSE(IsIn("WoollyHat", "CH_Tim"));
}

TEST_F(PreschoolBeds, TheCradleRocksWithAllInItAndRestsInEverySave) {
  Tap("Cradle/Cradle");
  Wait(0.3f);
  // The remainder brings an angle to between -180 and 180, so a tilt of 359 counts as -1 and not
  // as nearly a full turn.
  EXPECT_GT(std::abs(std::remainder(Thing("Cradle/Cradle").transform.Angle(), 360)), 1);
  EXPECT_TRUE(IsIn("doll_mimi", "Cradle"));
  Restart();
  // The app was restarted while the cradle was tilted, yet it comes back level, so no tilt may be
  // saved.
  EXPECT_NEAR(std::remainder(Thing("Cradle/Cradle").transform.Angle(), 360), 0, 0.01f);
  Press("Cradle/Cradle", 1);
  // The doll is taken out while the cradle may still be rocking, and must not keep its tilt.
  Carry("doll_mimi", At(11, 0.6f));
  EXPECT_TRUE(WaitUntil([] { return Thing("Cradle/Cradle").transform.Angle() == 0; }));
  EXPECT_FALSE(IsIn("doll_mimi", "Cradle"));
  EXPECT_NEAR(std::remainder(Thing("doll_mimi").transform.Angle(), 360), 0, 0.01f);
}

class PreschoolBath : public PlayedApp {
 protected:
  PreschoolBath() : PlayedApp("preschool") { Go("BathRoom"); }
  static bool Runs() { return Get<TYEWaterFiller>("Sink").particle->IsPlaying(); }
};

TEST_F(PreschoolBath, TheElephantShowsWhetherItsWaterRuns) {
  // Water and picture are checked together after each step, so neither can change without the
  // other.
  auto expect = [](bool runs, const char* when) {
    EXPECT_EQ(Runs(), runs) << when;
    EXPECT_EQ(Picture("Elephant"), runs ? "elephant-on" : "elephant-off") << when;
  };
  expect(false, "at first");
  Tap("Elephant");
  expect(true, "after a tap");
  Restart();
  Wait(0.5f);
  expect(true, "after a restart");
  // A mug in the basin stops the running water. From here on a tap fills the mug, and the water
  // stops by itself when that is done.
  Carry("Mug1", "Basin");
  Wait(1);
  expect(false, "with a mug in the basin");
  Tap("Elephant");
  Wait(0.5f);
  expect(true, "while it fills");
  Restart();
  Wait(0.5f);
  // Unlike water that runs freely, a filling is not taken up again after a restart and needs a new
  // tap.
  expect(false, "after a restart in the middle of that");
  Tap("Elephant");
  Wait(5);
  expect(false, "when the mug is full");
  Carry("Mug1", At(6, 0.5f));
  Tap("Elephant");
  expect(true, "with nothing there again");
  Tap("Elephant");
  expect(false, "after the last tap");
}

TEST_F(PreschoolBath, WhoSitsOnTheToiletIsHeardAndItFlushesAsTheyGetUp) {
  PutPerson(CharacterBodyType::Child, CharacterGender::Female, At(-9, 0.6f), "CH_Mia");
  WaitFrames(3);
  // Which of the four noises comes is left open. Sounds is called between the two waits, so the
  // second noise has to be a new one.
  auto isHeard = [&] { return Heard("trickle") || Heard("plop") || Heard("toot") || Heard("toot-2"); };
  Carry("CH_Mia", "Toilet/Seat");
  Sounds();
  EXPECT_TRUE(WaitUntil(isHeard, 2));
  Sounds();
  EXPECT_TRUE(WaitUntil(isHeard, 5));
  EXPECT_FALSE(Heard("flush"));
  Carry("CH_Mia", At(-9, 0.6f));
  EXPECT_TRUE(Heard("flush"));
  Sounds();
  EXPECT_FALSE(WaitUntil(isHeard, 5));
}

TEST_F(PreschoolBath, ABrushGoesUpAndDownBehindTheRim) {
  float x = Position("Toilet/Toilet").x;
  // The brush keeps to the middle of the toilet whatever the finger's x is. Its height follows the
  // finger's but isn't equal to it: 1.6 gives 2.05, and 2.75 gives 2.6.
  for (auto [finger, height] : {std::pair{At(-6.3f, 1.6f), 2.05f}, {At(-6.9f, 2.75f), 2.6f}}) {
    Keep("ToiletBrush", finger);
    WaitFrames(3);
    EXPECT_NEAR(Position("ToiletBrush").x, x, 0.01f);
    EXPECT_NEAR(Position("ToiletBrush").y, height, 0.01f);
    LetGo();
    Wait(1);
    EXPECT_TRUE(CanTouch("ToiletBrush"));
  }
  Carry("ToiletBrush", "BrushPot");
  Wait(1);
  EXPECT_TRUE(IsIn("ToiletBrush", "BrushPot"));
}

TEST_F(PreschoolBath, WhoWashesHasTheirHandsFree) {
  PutPerson(CharacterBodyType::Child, CharacterGender::Female, At(5, 0.6f), "CH_Mia");
  WaitFrames(3);
  Carry("Mug1", "CH_Mia");
  Wait(0.5f);
  EXPECT_TRUE(IsIn("Mug1", "CH_Mia"));
  Carry("CH_Mia", "Step/Place");
  Wait(1);
  EXPECT_FALSE(IsIn("Mug1", "CH_Mia"));
  // The mug is offered again while she stands on the step and must be refused. Once she has
  // stepped down, the same move succeeds.
  Carry("Mug1", "CH_Mia");
  EXPECT_FALSE(IsIn("Mug1", "CH_Mia"));
  Carry("CH_Mia", At(5, 0.6f));
  Wait(1);
  Carry("Mug1", "CH_Mia");
  EXPECT_TRUE(IsIn("Mug1", "CH_Mia"));
}

}
