/*
 * Tries out the things of the flat: rug and hidden door, oven, hob, taps, calendar, parcel, window
 * and lamp. Much here runs on time, so the tests wait to just before and well after a change is
 * due. Most of them also restart on the way and go back to the flat, as some states have to last
 * (a flame, running water, an open door) and a bake that was under way has to stop.
 */
#include "locations/street/flat.h"

#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/food/food_item.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class StreetFlat : public PlayedApp {
 protected:
  StreetFlat() : PlayedApp("street") {}
  void SetUp() override { Go("Flat"); }
  static bool IsCooked(const Which& food) { return Get<Extensions::TYEFoodItem>(food).isCooked; }
};

TEST_F(StreetFlat, TheRugHidesADoorAndWhatLiesOnThemFalls) {
  Put("toys/ball", At(0, 3), "Ball");
  EXPECT_FALSE(CanTouch("LostCrown"));
  // The ball lies on the rug, so it has to drop when the rug is rolled away and not hang in the
  // air or stay behind it.
  Carry("Ball", Position("Rug/Rug") + Vector2(0, 0.4f));
  Wait(1);
  Tap("Rug/Rug");
  Wait(1);
  EXPECT_TRUE(CanTouch("Ball")) << "the rug has gone from below it";
  Carry("Ball", At(3, 0.6f));
  Tap("HiddenDoor");
  Wait(0.5f);
  EXPECT_TRUE(CanTouch("LostCrown"));
  Restart();
  Go("Flat");
  EXPECT_TRUE(CanTouch("LostCrown"));
  // The rug can't be rolled back over an open door; the door has to be shut first, as is done
  // below.
  EXPECT_FALSE(Get<TYClickableObject>("Rug/Rug").IsEnabled()) << "the door is open";
  Tap("HiddenDoor");
  Wait(0.5f);
  EXPECT_FALSE(CanTouch("LostCrown"));
  Tap("Rug/Rug");
  Wait(1);
  EXPECT_TRUE(Shows("Rug/Rug/Flat"));
}

TEST_F(StreetFlat, TheOvenBakesBehindItsDoorAlone) {
  Carry("raw-peppers", "Oven/Shelf");
  Wait(6);
  EXPECT_FALSE(IsCooked("raw-peppers")) << "the door is open";
  Tap("Oven/Door");
  // Too short to bake anything; the restart then breaks it off.
  Wait(2);
  Restart();
  Go("Flat");
  EXPECT_FALSE(Shows("Oven/Glow"));
  // The door is still shut after the restart, so one tap opens it and the next shuts it and starts
  // the oven afresh.
  Tap("Oven/Door");
  Wait(0.5f);
  Tap("Oven/Door");
  Wait(7);
  EXPECT_TRUE(IsCooked("raw-peppers"));
  EXPECT_FALSE(Shows("Oven/Glow"));
}

TEST_F(StreetFlat, AHobCooksWhatLiesInItsPanUnlessItIsPutOut) {
  Carry("raw-prawns", "Pan");
  Tap("RightKnob");
  // One second on the flame is not enough, and the three seconds after it is put out must not
  // count.
  Wait(1);
  Tap("RightKnob");
  Wait(3);
  EXPECT_FALSE(IsCooked("raw-prawns"));
  Tap("RightKnob");
  Restart();
  Go("Flat");
  EXPECT_TRUE(Shows("RightKnob/Flame"));
  Wait(5);
  EXPECT_TRUE(IsCooked("raw-prawns"));
}

TEST_F(StreetFlat, PuddlesSpreadBelowRunningTapsAndDry) {
  for (auto* sink : {"LeftTap", "RightTap"}) {
    SCOPED_TRACE(sink);
    std::string tap = sink;
    auto height = [&] { return Thing(tap + "/Pool").transform.LocalScale().y; };
    Tap(tap + "/Knob");
    Wait(3);
    EXPECT_GT(height(), 0.4f);
    Tap(tap + "/Knob");
    Wait(4);
    EXPECT_NEAR(height(), 0, 0.01f);
    // Left running on purpose: after the restart the puddle has to be there again without a tap on
    // the knob.
    Tap(tap + "/Knob");
    Wait(3);
    Restart();
    Go("Flat");
    Wait(1);
    EXPECT_GT(height(), 0.4f) << "the water runs on";
    Tap(tap + "/Knob");
    Wait(4);
    EXPECT_NEAR(height(), 0, 0.01f);
  }
}

TEST_F(StreetFlat, APictureComesLongAfterItsThingAndGoesWithIt) {
  Put("toys/duck", At(3, 0.6f), "Duck");
  Carry("Duck", "Calendar/Birthday");
  // The picture is due somewhere between 30 and 36 seconds after the duck is put there.
  Wait(30);
  auto isShown = [] { return Get<SpriteRenderer>("Calendar/Birthday").IsEnabled(); };
  EXPECT_FALSE(isShown());
  Wait(6);
  EXPECT_TRUE(isShown());
  Restart();
  Go("Flat");
  EXPECT_TRUE(isShown());
  Carry("Duck", At(3, 0.6f));
  EXPECT_FALSE(isShown());
}

TEST_F(StreetFlat, TheParcelComesOnce) {
  EXPECT_TRUE(IsIn("Parcel", "ParcelPlace"));
  Carry("Parcel", At(4, 0.6f));
  Wait(1);
  Restart();
  Go("Flat");
  // Time enough for a second parcel to show up, if there were one.
  Wait(1);
  EXPECT_FALSE(IsIn("Parcel", "ParcelPlace"));
}

TEST_F(StreetFlat, TheWindowShowsRainOrOneTimeOfDay) {
  using Weather = Custom::Street::CTYStreetBedroomWeather;
  Restart();  // at any moment
  Go("Flat");
  // A chance of 1 or 0 takes the luck out of the weather, and the short waitTime keeps the test
  // from lasting long.
  auto change = [](float rainChance) {
    Get<Weather>("Weather").waitTime = 1;
    Get<Weather>("Weather").rainChance = rainChance;
  };
  // Each Shows counts as 0 or 1, so the sum is the number of pictures seen at once.
  auto times = [] { return Shows("Weather/Morning") + Shows("Weather/Noon") + Shows("Weather/Night"); };
  EXPECT_EQ(times(), 1);
  EXPECT_FALSE(Shows("Weather/Rain"));
  change(1);
  Wait(25);
  EXPECT_TRUE(Shows("Weather/Rain"));
  EXPECT_EQ(times(), 0);
  change(0);
  Wait(3.2f);
  EXPECT_FALSE(Shows("Weather/Rain"));
  EXPECT_NEAR(Get<SpriteRenderer>("Weather/RainSky").color.a, 0, 0.01f);
  // At least one and not exactly one, as the window may be passing from one time of day to the
  // next.
  EXPECT_GE(times(), 1);
}

TEST_F(StreetFlat, ALampLeftOnGoesOutWithOneTap) {
  auto isLit = [] { return Get<SpriteRenderer>("Lamp/Light").IsEnabled(); };
  Tap("Lamp");
  EXPECT_TRUE(isLit());
  Restart();
  Go("Flat");
  EXPECT_TRUE(isLit());
  Tap("Lamp");
  EXPECT_FALSE(isLit());
}

}
