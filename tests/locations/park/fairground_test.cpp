#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/animation/animator.h"
#include "extensions/behaviours/sounds/sound_player.h"
#include "locations/park/colors.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;

class Fairground : public PlayedApp {
 protected:
  Fairground() : PlayedApp("park") { Go("Fairground"); }
};

TEST_F(Fairground, TheCarouselTurnsStopsAndChangesItsSpeedAndBeginsAnewAfterARestart) {
  auto moved = [&](float seconds) {
    Vector2 before = Position("Animal1");
    Wait(seconds);
    return Distance(before, Position("Animal1"));
  };
  auto speed = [&] { return Get<Animator>("Carousel").speed; };
  Carry("CH_ParkLionChild", "Animal1/Seat");
  EXPECT_TRUE(Thing("Flag").IsActive());
  EXPECT_LT(moved(1), 0.01f);
  Tap("StartKnob");
  EXPECT_GT(moved(1), 0.5f);
  for (float expected : {1.6f, 0.6f, 1.f, 1.6f}) {
    Tap("SpeedLever");
    Wait(0.5f);
    EXPECT_NEAR(speed(), expected, 0.01f);
  }
  Tap("StopKnob");
  Wait(0.2f);
  EXPECT_LT(moved(1), 0.01f);
  Tap("SpeedLever");
  EXPECT_LT(moved(1), 0.01f);
  Tap("StartKnob");
  EXPECT_GT(moved(3), 0.3f);
  EXPECT_NEAR(speed(), 0.6f, 0.01f);
  Restart();
  Go("Carousel");
  EXPECT_LT(moved(1), 0.01f);
  EXPECT_TRUE(IsIn("CH_ParkLionChild", "Animal1/Seat"));
  EXPECT_NEAR(speed(), 1, 0.01f);
  Tap("StartKnob");
  EXPECT_GT(moved(1), 0.5f);
  Tap("SpeedLever");
  Wait(0.5f);
  EXPECT_NEAR(speed(), 1.6f, 0.01f);
}

TEST_F(Fairground, TheCarouselsOrganAndLampsGoWithItAlsoWhenTheGameIsLeft) {
  Go("Carousel");
  Tap("StartKnob");
  for (bool isRestart : {false, true}) {
    SCOPED_TRACE(isRestart);
    isRestart ? Restart() : Pause();
    Wait(1);
    Vector2 before = Position("Animal1");
    Wait(1);
    bool turns = Distance(before, Position("Animal1")) > 0.1f;
    EXPECT_EQ(Get<TYCMallSoundManager>("Carousel").IsPlaying(), turns);
    EXPECT_EQ(Get<Animator>("Carousel/Lamps").IsEnabled(), turns);
    if (!turns) Tap("StartKnob");
  }
  Tap("StopKnob");
  Wait(0.5f);
  EXPECT_FALSE(Get<TYCMallSoundManager>("Carousel").IsPlaying());
  EXPECT_FALSE(Get<Animator>("Carousel/Lamps").IsEnabled());
}

TEST_F(Fairground, TheBellsLampGoesOutAgainAlsoWhenTheGameIsLeftMeanwhile) {
  auto color = [&] { return Get<SpriteRenderer>("Signal").color; };
  Color dark = color();
  Tap("Carousel/Bell");
  WaitFrames(2);
  EXPECT_NE(color(), dark);
  Pause();
  EXPECT_EQ(color(), dark);
  Tap("Carousel/Bell");
  WaitFrames(2);
  EXPECT_NE(color(), dark);
  Restart();
  EXPECT_EQ(color(), dark);
}

TEST_F(Fairground, BalloonsHaveTheColourOfTheirBunchAndCupsThatOfTheirLemonade) {
  Color honey = Get<SpriteRenderer>("HoneyBalloons").color, berry = Get<TYCFroskWaterFillerColor>("BerryTap").color;
  for (bool isRestored : {false, true}) {
    SCOPED_TRACE(isRestored);
    if (isRestored) Restart();
    Go("HoneyBalloons");
    Carry("HoneyBalloons", Position("HoneyBalloons") + Vector2{0, 2});
    auto& balloon = Thing(isRestored ? "Balloon2" : "Balloon1");
    EXPECT_EQ(balloon.GetComponentBelow<TYDraggableObject>()
                  ->Sprites()
                  ->transform.Find("color")
                  ->GetComponent<SpriteRenderer>()
                  ->color,
              honey);
  }
  auto straw = [&] { return Get<SpriteRenderer>("BerryCup/Sprites/color").color; };
  Tap("BerryTap/Handle");
  Wait(0.5f);
  Tap("BerryTap/Handle");
  Color half = straw();
  EXPECT_LT(half.g, 0.95f);
  EXPECT_GT(half.g, berry.g + 0.05f);
  Wait(1);
  EXPECT_EQ(straw(), half);
  Tap("BerryTap/Handle");
  Wait(3);
  EXPECT_EQ(straw(), berry);
}

TEST_F(Fairground, TheTentIsOpenWhileSomebodyIsHeldThereAlsoAfterARestart) {
  for (bool isRestored : {false, true}) {
    SCOPED_TRACE(isRestored);
    if (isRestored) Restart();
    Go("StarTent");
    Wait(0.5f);  // it shuts its curtain
    EXPECT_FALSE(Thing("StarTent/Inside").IsActive());
    Keep("CH_ParkLionChild", "Doorway");
    Wait(1);
    EXPECT_TRUE(Thing("StarTent/Inside").IsActive());
    if (isRestored) Pause();
    LetGo();
    Wait(2);
    EXPECT_FALSE(Thing("StarTent/Inside").IsActive());
  }
  Tap("StarTent");
  Wait(1);
  Tap("BackDoor/Knock");
  Wait(1);
  EXPECT_EQ(Room(), "Midway");
}

TEST_F(Fairground, WhoHasGoneOnIsntCalledBackByTheTelescopeOrTheTentsBackDoor) {
  Tap("StarTent");
  Wait(1);
  for (auto way : {"Telescope", "BackDoor/Knock"}) {
    Go("Fairground");
    Tap(way);
    Tap("ToSplash");
    Wait(2);
    EXPECT_EQ(Room(), "Splash") << way;
  }
}

TEST_F(Fairground, AGhostComesWithTheMirrorsLampAndGoesWithIt) {
  auto alpha = [&] { return Get<SpriteRenderer>("Ghost").color.a; };
  Tap("MirrorLamp");
  Wait(0.8f);
  EXPECT_GT(alpha(), 0.2f);
  EXPECT_LT(alpha(), 0.8f);
  Wait(1);
  EXPECT_EQ(alpha(), 1);
  Tap("MirrorLamp");
  Wait(2);
  EXPECT_FALSE(Thing("Ghost").IsActive());
  Tap("MirrorLamp");
  Restart();
  EXPECT_FALSE(Thing("Ghost").IsActive());
}

TEST_F(Fairground, NothingStaysOnTheArcadesRoof) {
  Go("ToArcade");
  for (float x : {11.f, 15.8f}) {
    Carry("CH_ParkClown", At(x, 8));
    Wait(4);
    EXPECT_LT(Position("CH_ParkClown").y, 5);
  }
}

}
