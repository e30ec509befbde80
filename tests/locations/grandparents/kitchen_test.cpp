/*
 * Plays the grandparents' kitchen and boiler room and checks that food cooks only under the right
 * conditions and that devices recover when they are interrupted. Two fixtures open the two rooms
 * and offer helpers that reduce a thing to one value, such as a lever's height or the boiler's
 * level as a share. The tests act, wait for a stretch shorter or longer than a device needs, and
 * compare. Devices keep their state within a test, so later steps build on the taps before them.
 */
#include "locations/grandparents/kitchen.h"

#include "core/toys/draggable.h"
#include "engine/effects/particle_system.h"
#include "extensions/food/food_item.h"
#include "extensions/food/mixer_cup.h"
#include "locations/grandparents/boiler.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace std::literals;
using namespace Custom::Grandparents;

class GrandparentsKitchen : public PlayedApp {
 protected:
  GrandparentsKitchen() : PlayedApp("grandparents") { Go("Kitchen"); }

  static bool IsCooked(const char* food) { return Get<Extensions::TYEFoodItem>(food).isCooked; }
  // Measured within the lever's parent, so only its own movement counts.
  static float LeverHeight() { return Thing("Toaster/Holder/Lever").transform.LocalPosition().y; }
  static bool Steams(const char* thing) { return Get<ParticleSystem>(thing).IsPlaying(); }
};

TEST_F(GrandparentsKitchen, TheMilkPoursAlsoFromHighAboveTheMixingBowl) {
  Hold("BakingMilk", Position("MixerCup") + Vector2{0.3f, 1.5f}, 1);
  EXPECT_TRUE(Get<Extensions::TYEMixerCup>("MixerCup").isMilked);
  Carry("MixerCup", At(13.6f, 3.6f));
  // The cup's position is read after it was moved, so the egg is dropped 2.2 above its new place.
  Carry("BakingEgg", Position("MixerCup") + Vector2{0, 2.2f}), Wait(1);
  EXPECT_FALSE(Get<Extensions::TYEMixerCup>("MixerCup").isEgged) << "it lies on the plank above";
}

// ---- The toaster

TEST_F(GrandparentsKitchen, ASliceComesUpAsToastAndGoesDownAgainAsItIs) {
  float up = LeverHeight();
  // The second round puts in a slice that is toast already. It goes down and comes up as before,
  // and its picture must still be toast-1.
  for (int time = 0; time < 2; ++time) {
    SCOPED_TRACE(time);
    Carry("Slice1", "Slot");
    Wait(1);
    EXPECT_LT(LeverHeight(), up - 0.05f);
    // Nobody can pull the slice out while the lever is down.
    EXPECT_FALSE(CanTouch("Slice1"));
    Wait(2);
    EXPECT_NEAR(LeverHeight(), up, 0.001f);
    EXPECT_EQ(Picture("Slice1"), "toast-1");
    Carry("Slice1", At(-3, 0.5f));
    EXPECT_FALSE(IsIn("Slice1", "Toaster"));
  }
}

TEST_F(GrandparentsKitchen, AToastThatIsInterruptedLeavesTheToasterReady) {
  float up = LeverHeight();
  // The sv suffix makes the comparisons with way below compare text; with plain literals they
  // would compare pointers.
  for (auto [way, seconds] : {std::pair{"pause"sv, 0.2f}, {"restart"sv, 0.2f}, {"restart"sv, 1.f}, {"taken"sv, 1.f}}) {
    SCOPED_TRACE(Text(way, " after ", seconds));
    Carry("Slice2", "Slot");
    // Noted while the slice is in the slot, as the height at which it has to be found after the
    // interruption.
    float height = Position("Slot").y;
    Wait(seconds);
    if (way == "pause") Pause();
    if (way == "restart") Restart();
    // Removes the slice in the middle of toasting. It is expected to be touchable again later, and
    // the wait of 35 seconds leaves time for its return.
    if (way == "taken") Get<TYDraggableObject>("Slice2").DestroyMe();
    Wait(way == "taken" ? 35 : 3.5f);
    EXPECT_NEAR(LeverHeight(), up, 0.001f);
    EXPECT_TRUE(CanTouch("Slice2"));
    // A slice that was taken away need not come back into the slot, so its height is left out.
    if (way != "taken") EXPECT_NEAR(Position("Slice2").y, height, 0.05f);
    Carry("Slice2", At(-3, 0.5f));
    // A fresh slice proves that the toaster does not still wait for the former one.
    Carry("Slice3", "Slot");
    Wait(3);
    EXPECT_TRUE(IsCooked("Slice3"));
    Carry("Slice3", At(-2, 0.5f));
  }
}

// ---- The stove

TEST_F(GrandparentsKitchen, ALitBurnerCooksWhatLiesInThePan) {
  Carry("Sausage", "Pan");
  Tap("LeftSwitch");
  // The burner is lit for 0.7 seconds only, and the 2 seconds that follow without fire must not
  // finish the sausage.
  Wait(0.7f);
  Tap("LeftSwitch");
  Wait(2);
  EXPECT_FALSE(IsCooked("Sausage")) << "it was off before";

  Tap("LeftSwitch");
  Wait(2);
  EXPECT_TRUE(IsCooked("Sausage"));
  Carry("Sausage", At(-10, 0.5f));
  // The burner is still lit from the tap before, so the egg starts to cook without another one.
  Carry("Egg", "Pan");
  Wait(0.5f);
  Restart();
  Wait(2);
  EXPECT_TRUE(IsCooked("Egg")) << "it goes on after a restart";
}

TEST_F(GrandparentsKitchen, TheTeapotSteamsWhileItStandsOnALitBurner) {
  // The teapot is not moved first: it stands on this burner from the start.
  Tap("RightSwitch");
  Wait(0.2f);
  EXPECT_TRUE(Steams("Teapot"));
  Restart();
  Wait(0.5f);
  EXPECT_TRUE(Steams("Teapot"));
  Carry("Teapot", At(-10, 0.5f));
  Wait(0.2f);
  EXPECT_FALSE(Steams("Teapot"));
  Carry("Teapot", "RightRing");
  Wait(0.5f);
  EXPECT_TRUE(Steams("Teapot"));
  Tap("RightSwitch");
  Wait(0.2f);
  EXPECT_FALSE(Steams("Teapot"));
}

// ---- The oven

TEST_F(GrandparentsKitchen, TheOvenBakesBehindItsShutDoorUnlessThatIsOpenedTooEarly) {
  Carry("Pie", Position("OvenShelf"));
  Wait(1);
  EXPECT_FALSE(IsIn("Pie", "OvenShelf")) << "it is shut";
  Tap("OvenDoor");
  Carry("Pie", "OvenShelf");
  Wait(1);
  ASSERT_TRUE(IsIn("Pie", "OvenShelf"));
  Tap("OvenDoor");
  Wait(4);
  // Pipes is active while the oven bakes, so it shows below whether baking goes on or was broken
  // off.
  EXPECT_TRUE(Thing("Pipes").IsActive());
  Tap("OvenDoor");
  EXPECT_FALSE(Thing("Pipes").IsActive());
  // With the 4 seconds before, 8 have passed since the door was shut, more than the 7 that suffice
  // further down. The pie stays raw because the door was opened, not for want of time.
  Wait(4);
  EXPECT_FALSE(IsCooked("Pie"));

  Tap("OvenDoor");
  Wait(2);
  Restart();  // it begins anew with the next tap on the door
  Wait(1);
  EXPECT_FALSE(Thing("Pipes").IsActive());
  Tap("OvenDoor");
  // The first tap opens the door and this one shuts it, which starts a whole new bake.
  Tap("OvenDoor");
  Wait(7);
  EXPECT_TRUE(Heard("ready"));
  EXPECT_TRUE(IsCooked("Pie"));
  EXPECT_FALSE(Thing("Pipes").IsActive());
  Tap("OvenDoor");
  Carry("Pie", At(-8, 0.5f));
  EXPECT_FALSE(IsIn("Pie", "Oven"));
}

// ---- The pots

TEST_F(GrandparentsKitchen, PotsSwingAwayFromTheFingerAndComeToRest) {
  for (const char* pot : {"Pot1", "Pot2", "Pot3"}) {
    SCOPED_TRACE(pot);
    Vector2 rest = Position(pot);
    // Holds the greatest distance to either side over all 100 frames. It is looked at frame by
    // frame because a single look could meet the pot just as it passes its middle.
    float widest = 0;
    for (int tap = 0; tap < 10; ++tap) {
      Tap(pot);
      for (int frame = 0; frame < 10; ++frame) {
        WaitFrames(1);
        widest = std::max(widest, std::abs(Position(pot).x - rest.x));
      }
      // One restart in the midst of the swinging must not shift the place where the pot comes to
      // rest.
      if (tap == 4) Restart();
    }
    EXPECT_GT(widest, 0.1f);
    EXPECT_TRUE(WaitUntil([&] { return Distance(Position(pot), rest) < 0.02f; }, 40));
  }
}

// ---- The boiler

class GrandparentsBoiler : public PlayedApp {
 protected:
  GrandparentsBoiler() : PlayedApp("grandparents") { Go("Boiler"); }
  // The arrow's place between Min and Max, as 0 to 1: with Min at 2, Max at 8 and the arrow at 5
  // it is (5 - 2) / (8 - 2) = 0.5.
  static float Share() {
    auto height = [](const char* thing) { return Position(thing).y; };
    return (height("Boiler/Arrow") - height("Boiler/Min")) / (height("Boiler/Max") - height("Boiler/Min"));
  }
  static Color Light() { return Get<SpriteRenderer>("Boiler/Light").color; }
  static bool IsSteaming() {
    return Thing("Boiler/TooHot").IsActive() && Get<ParticleSystem>("Boiler/Steam").IsPlaying();
  }
};

TEST_F(GrandparentsBoiler, ItFreezesBelowItsMiddleAndSteamsAboveAlsoAfterARestart) {
  auto& boiler = Get<TYCGrandparentsBoiler>("Boiler");
  Color blue = boiler.blue, green = boiler.green, red = boiler.red;
  int step = 0;
  // Keeps its own count next to the boiler's. Clamping once after the sum equals clamping at each
  // tap, because one call presses in one direction only: from step 4, four more taps give 8 and so
  // 6.
  auto press = [&](std::string_view lever, int times) {
    for (int i = 0; i < times; ++i) Tap(lever);
    step = std::clamp(step + (lever == "RedLever" ? times : -times), 0, 6);
  };
  // The steps reached are 2, 3, 4, 6, 3, 2, 0 and 3. So the middle is met from below and from
  // above, and both ends are pressed beyond their limit.
  for (auto [lever, times] : {std::pair{"RedLever", 2},
                              {"RedLever", 1},
                              {"RedLever", 1},
                              {"RedLever", 4},
                              {"BlueLever", 3},
                              {"BlueLever", 1},
                              {"BlueLever", 4},
                              {"RedLever", 3}}) {
    press(lever, times);
    // The same checks run before and after a restart, without a press in between.
    for (bool isRestarted : {false, true}) {
      if (isRestarted) Restart();
      Wait(0.5f);
      SCOPED_TRACE(Text("step ", step, isRestarted ? " after a restart" : ""));
      EXPECT_NEAR(Share(), static_cast<float>(step) / 6, 0.001f);
      EXPECT_EQ(Light(), step < 3 ? blue : step > 3 ? red : green);
      EXPECT_EQ(IsSteaming(), step > 3);
      // The ice may still be fading, so it only has to be on the right side of one half.
      EXPECT_EQ(Get<SpriteRenderer>("Boiler/Frost/Ice").color.a > 0.5f, step < 3);
    }
  }
}

}
