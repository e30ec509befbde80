/*
 * Drops people and toys into the sea and checks that they sink, come up and float at a steady
 * height, each with one ring on the water. Things are let go above or below the surface, and
 * restarts at different moments check that a save neither loses them nor leaves them halfway.
 */
#include "locations/beach/water.h"

#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "extensions/characters/character_controller.h"
#include "tests/fixtures/beach.h"

namespace Tillory::Test {

class Sea : public BeachApp {
 protected:
  Sea() {
    StopTheAngler();
    Go("Shore");
    Carry("Surfboard", At(12, 0.8f));  // out of the way
  }

  static int Rings() { return Thing("Rings").transform.ChildCount(); }
  static bool Floats(const char* who) { return IsIn(who, "Surface"); }
};

TEST_F(Sea, WhoFallsInBobsUpAgainAndIsStillThereAfterARestart) {
  Carry("CH_BeachLifeguard", At(-10, 3));
  Wait(3.5f);
  ASSERT_TRUE(Floats("CH_BeachLifeguard"));
  EXPECT_EQ(Rings(), 1);
  float height = Position("CH_BeachLifeguard").y;
  EXPECT_LT(height, 0);
  Restart();
  EXPECT_NEAR(Position("CH_BeachLifeguard").y, height, 0.01f);
  EXPECT_EQ(Rings(), 1);
  Carry("CH_BeachLifeguard", At(6, 0.6f));
  Wait(0.2f);
  EXPECT_FALSE(Floats("CH_BeachLifeguard"));
  EXPECT_EQ(Rings(), 0);
}

TEST_F(Sea, ASaveOnTheWayFindsItWhereItWillFloat) {
  Put("toys/ball", At(6, 0.6f), "WaterBall");
  Wait(0.5f);
  Carry("WaterBall", At(-8, 3));
  ASSERT_TRUE(WaitUntil([] { return Rings() == 1; }));
  // The ring has just appeared, so the ball is still moving when the restart comes. The height
  // found then is compared below with that of a second, undisturbed fall.
  Wait(0.15f);
  Restart();
  float height = Position("WaterBall").y;
  EXPECT_NEAR(height, 0.25f, 0.2f);
  Carry("WaterBall", At(-10, 3));  // not into the crane's basket
  Wait(3.5f);
  EXPECT_NEAR(Position("WaterBall").y, height, 0.02f);
}

TEST_F(Sea, WhatIsLetGoBelowTheSurfaceSinksAndComesUp) {
  Carry("CH_BeachFrogBoy", At(-7, 0.6f));
  ASSERT_TRUE(WaitUntil([] { return Position("CH_BeachFrogBoy").y < -1; }, 2));
  EXPECT_TRUE(WaitUntil([] { return Floats("CH_BeachFrogBoy"); }, 4));
  Wait(2.5f);
  EXPECT_TRUE(CanTouch("CH_BeachFrogBoy"));
  EXPECT_EQ(Rings(), 1);
}

TEST_F(Sea, WhatIsLeftOnItsWayUpGoesOnAfterARestart) {
  Carry("CH_BeachFrogBoy", At(-7, 0.6f));
  // Waits for the moment at the bottom, so that the restart falls between sinking and floating.
  ASSERT_TRUE(WaitUntil([] { return IsIn("CH_BeachFrogBoy", "Bottom"); }, 2));
  Wait(0.2f);
  Restart();
  EXPECT_TRUE(WaitUntil([] { return Floats("CH_BeachFrogBoy"); }, 3));
}

TEST_F(Sea, ThereIsRoomForTwoInOnePlace) {
  Carry("CH_BeachLifeguard", At(-10, 3));
  Wait(3);
  Put("toys/duck", At(6, 0.6f), "Drake");
  Wait(0.5f);
  // The duck is dropped at the same x where the lifeguard already floats.
  Carry("Drake", At(-10, 2));
  Wait(5);
  EXPECT_TRUE(Floats("Drake"));
}

TEST_F(Sea, FlatThingsComeUpToo) {
  Put("toys/duck", At(6, 0.6f), "Flounder");
  // Squeezed to a tenth of its height, the duck has hardly any body left to measure, yet it must
  // still rise.
  Get<TYSprites>("Flounder").SetScale({1, 0.1f});
  Wait(0.5f);
  Carry("Flounder", At(-9, 0.3f));
  Wait(4);
  EXPECT_TRUE(Floats("Flounder"));
}

TEST_F(Sea, NothingHangsOverTheEndOfThePier) {
  Carry("DuckRing", At(-2.9f, 3));
  Wait(2);
  // Let go at -2.9, just past the pier's end, the ring must come to rest to the right of -2.3.
  EXPECT_GT(Position("DuckRing").x, At(-2.3f, 0).x);
}

TEST_F(Sea, ASwimRingLiftsWhoWearsIt) {
  // Used twice, without and with the ring. In between he is carried ashore, so both falls start
  // alike, and the second must end 0.15 higher.
  auto depth = [&] {
    Carry("CH_BeachStrongMan", At(-10, 3));
    Wait(3.5f);
    return Position("CH_BeachStrongMan").y;
  };
  float without = depth();
  Carry("CH_BeachStrongMan", At(6, 0.6f));
  Wait(0.5f);
  Carry("DuckRing", "CH_BeachStrongMan");
  Wait(0.5f);
  EXPECT_TRUE(Thing("DuckRing/Sprites/Worn").IsActive());
  EXPECT_NEAR(depth(), without + 0.15f, 0.02f);
}

TEST_F(Sea, AFishSwimsAway) {
  auto& fish = Put("toys/duck", At(6, 0.6f), "Herring");
  // The same duck floats in the other tests; here the tag alone makes it swim off and take its
  // ring with it.
  fish.tag = "fish";
  Wait(0.5f);
  Carry("Herring", At(-8, 3));
  EXPECT_TRUE(WaitUntil([] { return !Floats("Herring"); }, 3));
  Wait(0.5f);
  EXPECT_EQ(Rings(), 0);
}

}
