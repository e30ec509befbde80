/*
 * Tests the bath's bombs, floating toys, whirlpool, side table and shower, and the sauna's stove.
 * The fixture opens the spa at the bath, and the stove test moves on to the sauna. Many checks
 * compare a value noted beforehand, such as a colour, height or place, with the same value after a
 * hold, a wait or a restart.
 */
#include "locations/spa/bath.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/sounds/sound_controller.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;

class SpaBath : public PlayedApp {
 protected:
  SpaBath() : PlayedApp("spa") { Go("Bath"); }

  static Color Water() { return Get<SpriteRenderer>("WaterSurface/Water").color; }
};

TEST_F(SpaBath, ABombColoursTheWaterForGoodAndIsWholeAgain) {
  Color before = Water();
  const std::string whole = Picture("BombRed");
  Hold("BombRed", "ColourPlace", 0.3f);  // let go too early
  Wait(1);
  EXPECT_EQ(Water(), before);
  Wait(2);
  Hold("BombRed", "ColourPlace", 2);
  // 252 / 255 is about 0.988, so values from 0.978 to 0.998 pass and a full red of 1 does not.
  EXPECT_NEAR(Water().r, 252 / 255.f, 0.01f);
  Wait(1);
  EXPECT_FALSE(Get<TYDraggableObject>("BombRed").lockPosition);
  Restart();
  Wait(1);
  EXPECT_NEAR(Water().r, 252 / 255.f, 0.01f);
  EXPECT_EQ(Picture("BombRed"), whole);
}

TEST_F(SpaBath, ASecondBombIsWaitedForWhileItIsHeld) {
  Hold("BombRed", "ColourPlace", 2);
  Color red = Water();
  // Held twice as long as the first bomb, which leaves time for the wait before the water takes
  // the new colour.
  Hold("BombBlue", "ColourPlace", 4);
  EXPECT_NE(Water(), red);
}

TEST_F(SpaBath, ABombThatHasDissolvedStaysInTheHand) {
  Keep("BombRed", "ColourPlace");
  Wait(2);
  ASSERT_NEAR(Water().r, 252 / 255.f, 0.01f);
  // Looks every 0.1 seconds for 5 seconds, so that even a short lock is noticed while the finger
  // still holds the bomb; the printed i tells when.
  for (int i = 0; i < 50; ++i) {
    Wait(0.1f);
    ASSERT_FALSE(Get<TYDraggableObject>("BombRed").lockPosition) << i;
  }
  LetGo();
}

TEST_F(SpaBath, ToysFloatInTheWhirlpoolAndDucksSwim) {
  for (float place = -7; auto toy : {"BathSponge", "BathSoap", "BathDuck1"}) {
    // The lowest start, 2.3, lies under the 2.5 asked for below, so from there a toy has to rise,
    // while from 3 and 3.8 it must not sink too far.
    for (float height : {2.3f, 3.f, 3.8f}) {
      SCOPED_TRACE(Text(toy, " let go at ", height));
      Carry(toy, At(place, height));
      Wait(2);
      EXPECT_GT(Position(toy).y, 2.5f);
      EXPECT_TRUE(CanTouch(toy));
    }
    place += 2;
  }
  float before = Position("BathDuck1").x;
  Tap("BathDuck1/Sprites/Switch");
  Wait(2);
  EXPECT_GT(std::abs(Position("BathDuck1").x - before), 0.5f);
}

TEST_F(SpaBath, ABombMakesAStillWhirlpoolBubbleOnlyForAWhile) {
  auto bubbles = [](const char* effect) {
    return Get<TYEInstantiateParticleSystem>(Text("WaterSurface/", effect)).ParticleSystem()->ParticleCount();
  };
  Hold("BombRed", "ColourPlace", 2);
  EXPECT_GT(bubbles("Fizz"), 5);
  Wait(6);
  // Neither count can be negative, so a sum of 0 means that both effects have run out of
  // particles.
  EXPECT_EQ(bubbles("Fizz") + bubbles("Bubbles"), 0);
}

TEST_F(SpaBath, TheWhirlpoolIsAsItsLastTapLeftIt) {
  struct Case {
    int taps;
    bool isOn;
  };
  // The taps add up over the passes: one switches it on, two more switch it off and on again, and
  // the last one switches it off.
  for (auto [taps, isOn] : {Case{1, true}, {2, true}, {1, false}}) {
    SCOPED_TRACE(taps);
    for (int i = 0; i < taps; ++i) Tap("Whirlpool");
    Wait(2);
    EXPECT_EQ(Get<TYCSpaJacuzzi>("Whirlpool").isOn, isOn);
    EXPECT_EQ(Thing("Bubbling").IsActive(), isOn);
    EXPECT_EQ(Thing("Still").IsActive(), !isOn);
    EXPECT_FALSE(Thing("Rising").IsActive());
    EXPECT_EQ(Thing("Whirlpool/OnLit").IsActive(), isOn);
    if (taps == 2) {
      Restart();
      Wait(1);
      EXPECT_TRUE(Thing("Bubbling").IsActive());
    }
  }
}

TEST_F(SpaBath, ThingsStayOnASideTableWhileItStandsThere) {
  Put("toys/duck", At(-10.6f, 4), "Duck");
  Get<TYDraggableObject>("Duck").BeginDrop();
  Wait(2);
  float onTable = Position("Duck").y;
  EXPECT_GT(onTable, 2.4f);
  // Lifts the table straight up from its stand, so the duck loses its support and must fall by
  // more than 1.
  Keep("BathTable1", At(-10.6f, 5));
  Wait(1);
  EXPECT_TRUE(Get<SpriteRenderer>("LeftStand/Ghost").IsEnabled());
  EXPECT_LT(Position("Duck").y, onTable - 1);
  LetGo();
  Wait(1);
  EXPECT_FALSE(Get<SpriteRenderer>("LeftStand/Ghost").IsEnabled());
}

TEST_F(SpaBath, TheShowerRunsOnAndItsHandleSaysSo) {
  Tap("ShowerTap");
  Wait(0.4f);
  Restart();
  Wait(1);
  // Half a turn can be read as 180 or -180, hence the absolute value.
  auto isUp = [] { return std::abs(Thing("ShowerTap/Handle").transform.LocalAngle()) > 179; };
  EXPECT_TRUE(isUp());
  EXPECT_TRUE(Get<TYCHomeSoundController>("ShowerWater").isPlaying);
  EXPECT_TRUE(Get<TYEInstantiateParticleSystem>("ShowerWater").ParticleSystem()->IsPlaying());
  Tap("ShowerTap");
  Wait(1.2f);
  EXPECT_FALSE(isUp());
  EXPECT_TRUE(CanTouch("ShowerTap"));
}

TEST_F(SpaBath, TheStoveHissesAndTheNeedleCreepsBack) {
  Go("Sauna");
  auto needle = [] { return Thing("Needle").transform.LocalAngle(); };
  Hold("196_others_saunaSpoon", "Stones", 0.5f);
  EXPECT_TRUE(Heard("hiss"));
  EXPECT_NEAR(needle(), 81, 1);
  Wait(3);
  // The angle drops to about 81 when the stones hiss and then grows again: past 84 after 3
  // seconds, and 110 after a restart.
  EXPECT_GT(needle(), 84);
  Restart();
  Wait(1);
  EXPECT_NEAR(needle(), 110, 0.1f);
}

}
