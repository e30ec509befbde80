/*
 * Plays the bakery's sliding doors, glass pane and water tap by touch and checks what is left of
 * their state after a pause or restart. Each test goes to a room, taps or carries things, lets
 * time pass and then reads components and the local positions of child objects. Several restarts
 * fall in the middle of a movement, so a half-finished slide or animation has to end in one of its
 * two resting states. The steps within a test build on each other: a tap toggles, so its meaning
 * depends on the taps before it.
 */
#include "engine/drawing/sprite_renderer.h"
#include "extensions/food/cup.h"
#include "locations/bakery/faucet.h"
#include "locations/bakery/glasses.h"
#include "locations/bakery/sliding_doors.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class BakeryProps : public PlayedApp {
 protected:
  BakeryProps() : PlayedApp("bakery") {}

  static float Leaf(const char* name) { return Thing(name).transform.LocalPosition().x; }
  static float Level(const char* cup) { return Get<Extensions::TYECup>(cup).scale; }
  static SpriteRenderer& Water() { return Get<SpriteRenderer>("WaterTap/Water"); }
};

TEST_F(BakeryProps, TheSlidingDoorsLetPeopleInOnlyWhileTheyAreOpen) {
  auto isOpen = [] { return Get<Custom::TYCBakerySlidingDoors>("SlidingDoors").isOpen; };
  Go("Terrace");
  EXPECT_TRUE(CanTouch("ToShop"));
  Tap("SlidingDoors");
  WaitFrames(10);
  EXPECT_FALSE(CanTouch("SlidingDoors")) << "they slide";
  Wait(1);
  // The position is local to the doors: -0.15 is the shut left leaf and -1.25, checked further
  // down, the open one.
  EXPECT_NEAR(Leaf("LeftLeaf"), -0.15f, 0.001f);
  EXPECT_FALSE(CanTouch("ToShop"));
  Hold("CH_PartyMother", "ToShop", 3);
  EXPECT_EQ(Room(), "Terrace") << "nobody is carried through glass";
  Tap("SlidingDoors");
  WaitFrames(10);
  // Ten frames into the opening slide. The leaves must stand at their open ends 0.1 s later, so
  // the tap's result has to be kept and not the half-way position.
  Restart();
  Wait(0.1f);
  EXPECT_TRUE(isOpen());
  EXPECT_NEAR(Leaf("LeftLeaf"), -1.25f, 0.001f);
  EXPECT_NEAR(Leaf("RightLeaf"), 0.95f, 0.001f);
  Tap("ToShop");
  EXPECT_TRUE(WaitUntil([] { return Room() == "Shop"; }, 2));
}

TEST_F(BakeryProps, ThePaneCracksShattersAndIsWholeAgain) {
  Go("Terrace");
  auto shown = [](const char* picture) { return Get<SpriteRenderer>(std::string("Glass/") + picture).IsEnabled(); };
  Tap("Glass");
  EXPECT_TRUE(shown("Cracked"));
  EXPECT_FALSE(shown("Whole"));
  for (bool isRestarted : {false, true}) {
    SCOPED_TRACE(isRestarted);
    // The pane is already cracked when the first round begins, but whole again when the second
    // does, so the second needs one more tap to shatter it.
    if (isRestarted) Tap("Glass");
    Tap("Glass");
    EXPECT_FALSE(shown("Cracked") || CanTouch("Glass") || Thing("Glass/WindowArea").IsActive());
    if (isRestarted) Restart();
    Wait(1);
    EXPECT_FALSE(CanTouch("Glass"));
    Wait(8);
    EXPECT_TRUE(shown("Whole") && CanTouch("Glass") && Thing("Glass/WindowArea").IsActive());
  }
}

TEST_F(BakeryProps, TheTapFillsTheCupThatIsHeldUnderItOrStandsThere) {
  Go("Kitchen");
  Put("toys/duck", At(17, 0.7f), "Dry");
  Tap("WaterTap/Faucet");
  Wait(1);
  Carry("Dry", "WaterTap");
  EXPECT_FALSE(IsIn("Dry", "WaterTap"));
  // Held 0.3 beside and 0.5 above the basin, the cup must snap into it and fill while the finger
  // is still down.
  Keep("WaterCup", Position("WaterTap/Basin") + Vector2{0.3f, 0.5f});
  Wait(0.5f);
  EXPECT_NEAR(Distance(Position("WaterCup"), Position("WaterTap/Basin")), 0, 0.01f);
  float held = Level("WaterCup");
  EXPECT_GT(held, 0.1f);
  LetGo();
  Wait(0.5f);
  EXPECT_GT(Level("WaterCup"), held + 0.1f);
  Restart();
  Wait(3);
  // 1 is a full cup: the running tap has to go on filling after the restart and must stop there.
  EXPECT_EQ(Level("WaterCup"), 1);

  Carry("WaterCup", At(17, 0.7f));
  EXPECT_NEAR(Position("WaterCup").x, At(17, 0).x, 0.2f);
  Get<Extensions::TYECup>("WaterCup").Pour(1);
  // The tap has been running since the start of the test, so this touch shuts it.
  Tap("WaterTap/Faucet");
  Wait(1);
  Carry("WaterCup", "WaterTap/Basin");
  Wait(1);
  EXPECT_EQ(Level("WaterCup"), 0) << "the tap is shut";
}

TEST_F(BakeryProps, WaterThatRunsIsSeenWheneverTheGameIsLeft) {
  Go("Kitchen");
  for (float seconds : {0.3f, 0.75f, 1.5f}) {
    for (bool isRestarted : {false, true}) {
      SCOPED_TRACE(Text(seconds, " ", isRestarted));
      Tap("WaterTap/Faucet");
      Wait(seconds);
      isRestarted ? Restart() : Pause();
      Wait(5);
      bool isOn = Get<Custom::TYCBakeryFaucet>("WaterTap/Faucet").isOn;
      // Whether the tap is on is read and not assumed; what counts is that the picture agrees. On
      // means opaque water at 1.52 and the handle at 90 degrees, off means clear water at 1.3 and
      // the handle at 0.
      EXPECT_EQ(Water().color, (Color{1, 1, 1, isOn ? 1.f : 0.f}));
      EXPECT_NEAR(Water().transform.LocalPosition().y, isOn ? 1.52f : 1.3f, 0.01f);
      EXPECT_NEAR(Thing("WaterTap/Faucet/Handle").transform.LocalEulerAngles().z, isOn ? 90 : 0, 0.5f);
      if (!isOn) continue;
      // Shuts a tap that is still on, so that the next round begins with a shut one.
      Tap("WaterTap/Faucet");
      Wait(5);
    }
  }
}

}
