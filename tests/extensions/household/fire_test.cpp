/*
 * Lights and puts out fires, torches and a candle, and checks that flames, health and place agree,
 * also after a restart. Flames are judged by particle systems that emit, growth by fireHealth,
 * which is 0 when a fire is out and 1 when it is grown. The torch cases wait for the stand to hand
 * its fire to a torch before they move anything.
 */
#include "extensions/household/fire.h"

#include "core/toys/sprites.h"
#include "extensions/household/extinguisher.h"
#include "tests/fixtures/bare_room.h"

namespace Tillory::Test {

// One emitting system below the object is enough, so a false result means that none of them emits.
// An object without any counts as flameless.
static bool ShowsFlames(const Which& thing) {
  return std::ranges::any_of(thing.Find().GetComponentsBelow<ParticleSystem>(),
                             [](auto& effect) { return effect->IsEmitting(); });
}

TEST_F(BareRoom, AFireGrowsWhenItIsLitAndNoFlameOutlivesIt) {
  Add("fire", 12, "Blaze");
  auto& fire = Get<TYEFire>("Blaze");
  for (float speed : {0.5f, 0.1f, 1.f}) {
    SCOPED_TRACE(speed);
    EXPECT_FALSE(ShowsFlames("Blaze"));
    fire.FireUp();
    EXPECT_LT(fire.fireHealth, 0.1f);
    // The collider stays off while the fire is small and is on once it has grown.
    EXPECT_FALSE(Get<BoxCollider>("Blaze").IsEnabled());
    Wait(1);
    EXPECT_EQ(fire.fireHealth, 1);
    EXPECT_TRUE(ShowsFlames("Blaze") && Get<BoxCollider>("Blaze").IsEnabled());
    fire.StopFire(speed);
    Wait(1.5f);
    EXPECT_EQ(fire.fireHealth, 0);
    EXPECT_FALSE(ShowsFlames("Blaze") || Get<BoxCollider>("Blaze").IsEnabled());
  }

  fire.FireUp();
  fire.Extinguish();
  fire.Extinguish();  // out before it has grown
  // One second was enough to grow fully in the loop above, so a growth that went on after
  // Extinguish would show here.
  Wait(1);
  EXPECT_EQ(fire.fireHealth, 0);
}

TEST_F(Home, AFirePlaceIsAfterARestartAsItWasLeft) {
  Go("Hearth");
  EXPECT_FALSE(ShowsFlames("Hearth/Fire"));
  Carry("Firewood1", "Hearth/Logs");
  Wait(1);
  Restart();
  Wait(1);
  EXPECT_TRUE(ShowsFlames("Hearth/Fire"));

  Keep("Extinguisher", Position("Hearth/Fire") + Vector2{1.4f, 0});
  Wait(0.4f);
  EXPECT_TRUE(ShowsFlames("Extinguisher"));
  Wait(3);
  EXPECT_FALSE(ShowsFlames("Hearth/Fire") || ShowsFlames("Extinguisher"));
  LetGo();
  // The log still lies in the hearth after this, so its presence alone must not light the fire on
  // loading.
  Restart();
  Wait(1);
  EXPECT_TRUE(IsIn("Firewood1", "Hearth"));
  EXPECT_FALSE(ShowsFlames("Hearth/Fire"));
}

TEST_F(Showroom, AnExtinguisherThatIsLetGoAsItTiltsEndsUprightAndTheFireGrowsBack) {
  Go("Brazier");
  auto& fire = Get<TYEFire>("StubbornFire");
  Wait(1);
  Keep("Extinguisher", Position("Extinguisher") + Vector2{0.2f, 0});
  Get<TYEExtinguisher>("Extinguisher").hitPoint = Position("StubbornFire") - Position("Extinguisher");
  // Letting go past 5 degrees catches the extinguisher in the middle of its tilt.
  ASSERT_TRUE(WaitUntil([] { return Get<TYSprites>("Extinguisher").LocalRotation() > 5; }));
  LetGo();
  Wait(0.8f);
  EXPECT_FALSE(ShowsFlames("Extinguisher"));
  // The remainder is the distance to the nearest full turn, so 359.95 degrees counts as -0.05 and
  // passes.
  EXPECT_NEAR(std::remainder(Get<TYSprites>("Extinguisher").LocalRotation(), 360), 0, 0.1);
  EXPECT_LT(fire.fireHealth, 0.98f);
  Wait(1);
  EXPECT_GE(fire.fireHealth, 1);
}

TEST_F(Showroom, EachNewTorchGetsTheFireAndTheBowlIsEmptied) {
  Go("TorchStand");
  Wait(3);
  ASSERT_TRUE(IsIn("TorchFire", "Torch1"));
  Carry("SpareLog", "Kindling");
  EXPECT_TRUE(ShowsFlames("Torch1"));
  Carry("Torch1", At(-7.5f, 0.8f));
  Wait(4);
  EXPECT_TRUE(ShowsFlames("Torch2"));
  EXPECT_FALSE(IsIn("SpareLog", "Kindling"));
}

TEST_F(Showroom, TheBowlFindsItsFireAgainWhenThatWasSavedInAnotherRoom) {
  Go("TorchStand");
  Wait(3);
  Carry("SpareLog", "Kindling");
  Carry("Torch1", At(-7.5f, 0.8f));
  Wait(4);
  // Holding the burning torch over the signpost changes the room with the torch in hand, so fire
  // and stand are saved apart.
  Hold("Torch2", "Fittings/Signpost/Onward", 1.2f);
  ASSERT_NE(Room(), "Fittings");
  Wait(1);
  Restart();
  Wait(1);
  EXPECT_TRUE(ShowsFlames("Torch2"));
}

TEST_F(Showroom, ABurningTorchInTheBinLeavesItsFireToTheNextOne) {
  Go("TorchStand");
  Wait(3);
  Carry("SpareLog", "Kindling");
  Wait(1);
  Get<TYDraggableObject>("Torch1").DestroyMe();
  Restart();
  Wait(4);
  EXPECT_TRUE(ShowsFlames("TorchStand/Holder"));
}

TEST_F(Home, ACandleFlickersOnAfterARestartAndGoesOutSilentlyWhenItLeavesPlay) {
  Go("Hearth");
  Tap("Candle1/Wick");
  Restart();
  Wait(0.5f);
  Transform& flame = Thing("Candle1/Sprites/Flame").transform;
  float height = flame.LocalScale().y;
  EXPECT_NEAR(height, 1, 0.13f);
  WaitFrames(3);
  EXPECT_NE(flame.LocalScale().y, height);

  Get<TYDraggableObject>("Candle1").DestroyMe();
  EXPECT_FALSE(flame.object.IsActiveSelf() || Get<TYECandle>("Candle1").isLit || Heard("blow"));
}

}
