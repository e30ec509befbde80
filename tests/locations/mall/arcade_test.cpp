/*
 * Plays the arcade's machines: the basket hoop, the claw, the drums, the lamp shows, the gong and
 * a few small props. The fixture goes to the arcade and offers helpers that throw or swipe balls,
 * start a game and read the hoop's displays. Many tests break off something that is still moving,
 * with a pause or a restart, and then check that it has come to a proper end. Their waits are
 * matched to how long the machines run, so a change to those durations may call for new waits
 * here.
 */
#include <set>

#include "core/toys/draggable.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/world_text.h"
#include "engine/effects/particle_system.h"
#include "engine/input/touches.h"
#include "extensions/toys/ball_with_toy.h"
#include "locations/mall/ball_throw.h"
#include "locations/mall/basket_hoop.h"
#include "locations/mall/claw_machine.h"
#include "locations/mall/drums.h"
#include "locations/mall/light_shows.h"
#include "locations/mall/scale_on_enable.h"
#include "tests/fixtures/inspection.h"
#include "tests/fixtures/mall.h"

namespace Tillory::Test {

class Arcade : public Mall {
 protected:
  Arcade() { Go("Arcade"); }

  // Let go at the height of the net, so far beside it.
  void Throw(const char* ball, float aside = 0) { Carry(ball, Position("Hoop/Net") + Vector2{aside, 0.3f}); }
  // Draws a finger over the ball in four equal steps with a frame between them, so that the game
  // sees a movement and not a jump. A way of {0, 0} amounts to a tap. The ASSERT leaves this
  // helper alone when it fails; the calling test runs on.
  void Swipe(const char* ball, Vector2 way) {
    ASSERT_TRUE(CanTouch(ball));
    // The start is kept by value, so the path of the finger stays straight even when the ball
    // moves along with it.
    auto pixel = [from = Position(ball), way](float share) {
      return Camera::Main()->WorldToScreen(from + way * share);
    };
    Touches::Down(0, pixel(0));
    for (float share : {0.25f, 0.5f, 0.75f, 1.f}) {
      WaitFrames(1);
      Touches::Move(0, pixel(share));
    }
    WaitFrames(1);
    Touches::Up(0);
    WaitFrames(1);
  }
  void StartGame() {
    Tap("Hoop/Start");
    Wait(1);
  }
  static std::string Score() { return Get<WorldText>("Hoop/Score").text; }
  static std::string TimeLeft() { return Get<WorldText>("Hoop/Time").text; }
  static Custom::TYCMallBasketHoop& Hoop() { return Get<Custom::TYCMallBasketHoop>("Hoop"); }
  static Custom::TYCMallClawMachine& Claw() { return Get<Custom::TYCMallClawMachine>("Claw"); }
  // One sign per lamp, in order. A lamp that is on but still fading, with an alpha of 0.9 or less,
  // counts as dark.
  static std::string Lit(const std::vector<Ref<SpriteRenderer>>& lamps) {
    std::string lit;
    for (auto& lamp : lamps) lit += lamp->IsEnabled() && lamp->color.a > 0.9f ? '*' : '.';
    return lit;
  }
};

TEST_F(Arcade, BallsWaitBehindTheGateUntilAGameInWhichOnlyBasketsCount) {
  // Without a game the basket isn't counted, and the ball ends up in Kept instead of the tray.
  Throw("Basketball3");
  Wait(3);
  EXPECT_TRUE(IsIn("Basketball3", "Hoop/Kept"));
  EXPECT_EQ(Score(), "");
  EXPECT_EQ(Picture("Hoop/Flag"), "flag-3");

  StartGame();
  Wait(1);
  EXPECT_TRUE(IsIn("Basketball3", "Hoop/Tray"));
  EXPECT_EQ(Picture("Hoop/Gate"), "gate-3");
  EXPECT_EQ(Picture("Hoop/Flag"), "flag-1");
  // The score adds up over the four throws: a hit in the middle makes 1, the throws 1.7 to the
  // right and 2.25 to the left miss, and the one at -1 makes 2. The ball has to be back in the
  // tray each time, as the next throw uses it again.
  for (auto [aside, score] : {std::pair{0.f, "1"}, {1.7f, "1"}, {-2.25f, "1"}, {-1.f, "2"}}) {
    SCOPED_TRACE(aside);
    Throw("Basketball3", aside);
    Wait(3);
    EXPECT_EQ(Score(), score);
    EXPECT_TRUE(IsIn("Basketball3", "Hoop/Tray"));
  }
}

TEST_F(Arcade, AGameEndsByItselfAndKeepsItsScoreOnShow) {
  // Has to be set before the game starts, as the display shows 4 right after that.
  Hoop().gameDuration = 4;
  StartGame();
  EXPECT_EQ(TimeLeft(), "4");
  Throw("Basketball3");
  EXPECT_TRUE(WaitUntil([] { return TimeLeft() == "0"; }));
  // The game isn't over the moment the clock shows 0, so a ball on its way can still count. The
  // score of 1 has to stay while the time goes blank.
  Wait(2.5f);
  EXPECT_FALSE(Hoop().isActive);
  EXPECT_EQ(TimeLeft(), "");
  EXPECT_EQ(Score(), "1");
  EXPECT_EQ(Picture("Hoop/Gate"), "gate-1");
}

TEST_F(Arcade, AGameThatWasLeftIsOverAndTheNextOneBeginsAtNothing) {
  // The first round leaves by a pause and the second by a restart. The score has to be 1 in both,
  // since a second game that kept the old score would show 2.
  for (bool restarts : {false, true}) {
    SCOPED_TRACE(restarts);
    StartGame();
    Throw("Basketball3");
    Wait(1);
    EXPECT_EQ(Score(), "1");
    restarts ? Restart() : Pause();
    Wait(1);
    EXPECT_FALSE(Hoop().isActive);
    EXPECT_EQ(Picture("Hoop/Gate"), "gate-1");
    EXPECT_TRUE(IsIn("Basketball3", "Hoop/Tray"));
    EXPECT_TRUE(CanTouch("Basketball3"));
  }
}

TEST_F(Arcade, ABallThatIsCaughtStaysInTheFingerAtItsOwnSize) {
  // A long flight makes sure that the ball is still on its way when it is caught 2 s later. After
  // another second in the finger, the throw must no longer move or scale it.
  Hoop().throwDuration = 20;
  Throw("Basketball3");
  Wait(2);
  Keep("Basketball3", At(-9, 6));
  Wait(1);
  EXPECT_NEAR(Position("Basketball3").x, At(-9, 6).x, 0.05);
  EXPECT_EQ(Get<TYDraggableObject>("Basketball3").Scale(), Vector2(1, 1));
  EXPECT_FALSE(Hoop().IsMoving(Thing("Basketball3").transform));
  LetGo();
}

TEST_F(Arcade, ALongSwipeScoresAndAPauseEndsItWhereItWouldHave) {
  StartGame();
  // A way of 0.4 upwards is too short to score, while 5 upwards is enough.
  Swipe("SwipeBall1", {0, 0.4f});
  Wait(3);
  EXPECT_EQ(Score(), "0");
  Swipe("SwipeBall1", {0.2f, 5});
  Wait(4);
  EXPECT_EQ(Score(), "1");
  EXPECT_NEAR(Position("SwipeBall1").y, Position("Hoop/Tray").y, 0.1);

  Pause();
  // No game is running now, and the restart comes three frames into the flight. The ball has to
  // land in Kept and not stay hanging in the air.
  Swipe("SwipeBall2", {-4, 3});
  WaitFrames(3);
  Restart();
  Wait(1);
  EXPECT_TRUE(IsIn("SwipeBall2", "Hoop/Kept"));
  EXPECT_NEAR(Position("SwipeBall2").x, Position("Hoop").x, 2);
  EXPECT_TRUE(CanTouch("SwipeBall2"));
}

TEST_F(Arcade, ASwipedBallComesBackAtItsOwnSizeWithItsArrowUp) {
  StartGame();
  // A mere tap stands before and after the real swipe, so that a size or a turn left over from the
  // flight would show.
  for (Vector2 way : {Vector2{0, 0}, {1, 3}, {0, 0}}) {
    SCOPED_TRACE(way.y);
    Swipe("SwipeBall1", way);
    Wait(3);
    auto& ball = Thing("SwipeBall1").transform;
    EXPECT_EQ(ball.LocalScale().x, 1);
    EXPECT_NEAR(ball.LocalEulerAngles().z, 0, 0.01);
  }
}

TEST_F(Arcade, TheClawBringsTheHighestCapsuleAndPushesOutTheLastOne) {
  Wait(1);
  ASSERT_EQ(Claw().items.size(), 6u);
  // Holds the capsule itself, as it leaves this place and can't be found by the same path later.
  Ref<TYDraggableObject> first = Get<TYDraggableObject>("Claw/Case/Place5");
  EXPECT_FALSE(CanTouch(first));
  Tap("Claw/Grab");
  Wait(2);
  // A tap while the claw is at work must not start a second grab: the same capsule has to arrive,
  // and nothing may be held at the end.
  Tap("Claw/Grab");
  Wait(5);
  EXPECT_FALSE(Claw().currentItem);
  EXPECT_LT(Distance(Position(first), Position("Claw/Output")), 0.01);
  EXPECT_LT(Distance(Position("Claw/Carriage"), Claw().claw.bodyDefaultPosition), 0.01);

  // The first capsule lies in the output until this grab, which has to push it out of the machine.
  Tap("Claw/Grab");
  Wait(7);
  EXPECT_FALSE(IsIn(first, "Claw"));
  Tap(first);
  EXPECT_TRUE(Get<Extensions::TYEBallWithToy>(first).isToy);
  Carry(first, "Rest/Bin");
  Wait(30);
  EXPECT_EQ(Claw().items.size(), 6u);
  auto& gifts = Claw().gifts;
  // The set drops repeated names, so twelve entries mean that the toy in the output and the gifts
  // still to come are all different.
  std::set<std::string> toys{Get<Extensions::TYEBallWithToy>("Claw/Output").toySprite->sprite->name};
  for (auto& gift : gifts) toys.insert(gift->name);
  EXPECT_EQ(toys.size(), 12u);
}

TEST_F(Arcade, TheClawIsSavedAtRestAndItsCapsuleIsWon) {
  // Breaks off the grab at three points, early and late. The name is noted first, because no
  // current item is left after the restart.
  for (float seconds : {0.2f, 3.8f, 4.7f}) {
    SCOPED_TRACE(seconds);
    Wait(1);
    Tap("Claw/Grab");
    std::string capsule = Claw().currentItem->object.name;
    Wait(seconds);
    Restart();
    Wait(2);
    EXPECT_FALSE(Claw().currentItem);
    EXPECT_NEAR(Position("Claw/Carriage/Head").y, Claw().claw.headDefaultY, 0.01);
    EXPECT_LT(Position(capsule).y, 2.5);
    EXPECT_TRUE(CanTouch(capsule));
  }
  Wait(45);
  ASSERT_EQ(Claw().items.size(), 6u);
  for (auto& capsule : Claw().items) EXPECT_FALSE(CanTouch(capsule));
}

TEST_F(Arcade, ASaveEmptiesTheTrayOfTheClawAndTheRandomChildKnowsIt) {
  Wait(1);
  Tap("Claw/Grab");
  std::string capsule = Claw().currentItem->object.name;
  Wait(7);
  Vector2 inTray = Position(capsule);
  // Noted while the capsule still lies in the tray. The restart then moves it by more than 0.5,
  // and FindMoved must not report that.
  auto places = Inspection::NotePlaces();
  Restart();
  Wait(2);
  EXPECT_GT(Distance(Position(capsule), inTray), 0.5f);
  EXPECT_TRUE(Inspection::FindMoved(places).empty());
}

TEST_F(Arcade, TheDrummerHasNoHandFreeUntilTheyLeaveAndCanBeHushed) {
  auto hand = [] { return Person("CH_MallSkater").socketData.leftHand; };
  // Reads the looping sound, as the drums may have other sounds below them that don't loop.
  auto volume = [] {
    for (auto& sound : Thing("Drums").GetComponentsBelow<TYAudioController>()) {
      if (sound->Loop()) return sound->Source()->volume;
    }
    return 0.f;
  };
  Carry("Basketball4", hand());
  ASSERT_TRUE(IsIn("Basketball4", "CH_MallSkater"));
  // Hushed before anybody plays, so the drumming has to begin at the low volume.
  Tap("Hush");
  Carry("CH_MallSkater", "Drums");
  Wait(1);
  EXPECT_FALSE(IsIn("Basketball4", "CH_MallSkater"));
  // Leaves in three ways: by a pause, by a restart after looking away and by a plain restart. Each
  // time the sound, the switch, the notes and the sticks have to be as before, and the hand still
  // closed to toys.
  for (int time = 0; time < 3; ++time) {
    SCOPED_TRACE(time);
    Wait(1);
    EXPECT_TRUE(Get<Custom::TYCMallSoundManager>("Drums").IsPlaying());
    EXPECT_FLOAT_EQ(volume(), 0.25f);
    EXPECT_EQ(Picture("Hush"), "switch-hushed");
    EXPECT_TRUE(Get<ParticleSystem>("Drums/Notes").IsEmitting());
    EXPECT_FALSE(hand()->Collider()->IsEnabled());
    EXPECT_LT(Distance(Position("Drums/LeftStick"), hand()->WorldPosition()), 0.1);
    if (time == 1) LookAway();
    time == 0 ? Pause() : Restart();
    Go("Drums");
  }
  Tap("Hush");
  EXPECT_FLOAT_EQ(volume(), 1);
  Carry("CH_MallSkater", At(4, 0.8f));
  EXPECT_FALSE(Get<Custom::TYCMallSoundManager>("Drums").IsPlaying());
  EXPECT_FALSE(Thing("Drums/LeftStick").IsActive());
  EXPECT_TRUE(hand()->Collider()->IsEnabled());
}

TEST_F(Arcade, TheLampsRunThroughTheirPatternsAndAreOpaqueAfterAFadeAndARestart) {
  auto lamps = [] { return Lit(Get<Custom::TYCMallLightAnimation>("Buzzer").items); };
  // The first three patterns stand still: every other lamp, all ten, and the other five. In the
  // last two a single lamp is lit at a time, so WaitUntil catches the moment when it gets to the
  // given place.
  for (auto pattern : {"*.*.*.*.*.", "**********", ".*.*.*.*.*", "...*......", ".*........"}) {
    Tap("Buzzer");
    EXPECT_TRUE(WaitUntil([&] { return lamps() == pattern; }, 3)) << pattern;
    Wait(0.4f);
  }
  Restart();
  EXPECT_EQ(Get<Custom::TYCMallLightAnimation>("Buzzer").style, Custom::TYCMallLightAnimation::Style::Sequence);
  EXPECT_TRUE(WaitUntil([&] { return lamps() == "...*......"; }, 5));
}

TEST_F(Arcade, TheLightWallDancesForAWhileAndIsNeverLeftHalfDark) {
  // Counts the renderers that the search finds, so a lamp that is switched off drops out of the
  // number.
  auto lit = [] { return Thing("LightWall").GetComponentsBelow<SpriteRenderer>().size(); };
  size_t all = lit();
  Tap("LightWall");
  Wait(6);
  EXPECT_LT(lit(), all);
  Tap("LightWall");
  Wait(4.5f);
  EXPECT_EQ(lit(), all);
  Tap("LightWall");
  Wait(3);
  Restart();
  EXPECT_EQ(lit(), all);
}

TEST_F(Arcade, TheGongSoundsForWhatFallsOnItAndABalloonBurstsAtTheThirdTap) {
  Carry("Beanbag1", Position("Gong") + Vector2{0, 3});
  Wait(1.5f);
  EXPECT_TRUE(Heard("gong"));
  for (int taps = 0; taps < 3; ++taps) Tap("Balloon2");
  EXPECT_EQ(Picture("Balloon2"), "");
}

TEST_F(Arcade, WhatPopsUpGrowsAnewEachTimeThatItIsSwitchedOn) {
  auto& star = Thing("Poster");
  // Switched off first, so that the target, the size and the time are set before the component is
  // enabled for the first time.
  star.SetActive(false);
  auto& popUp = star.AddComponent<Custom::TYCMallScaleOnEnable>();
  popUp.target = star;
  popUp.scaleTo = {2, 2, 1};
  popUp.time = 1;
  for (int time = 0; time < 2; ++time) {
    star.SetActive(true);
    // In the second round the star still has the size 2 from the first, so it has to be set back
    // to 0 at once.
    EXPECT_EQ(star.transform.LocalScale().x, 0);
    Wait(1.2f);
    EXPECT_FLOAT_EQ(star.transform.LocalScale().x, 2);
    star.SetActive(false);
  }
}

}
