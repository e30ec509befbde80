/*
 * Plays the preschool dining room: the frog that serves dishes on a tray, the juice tap, the
 * cabinet, the fridge and smaller toys. The frog's lamps tell its state: red while it prepares,
 * green once a dish is served, blue when it is ready. Serve presses a window and waits 1.5
 * seconds, long enough for the dish to arrive; a test that breaks in on the frog taps the window
 * itself.
 */
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/food/cup.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class Canteen : public PlayedApp {
 protected:
  Canteen() : PlayedApp("preschool") {}
  void SetUp() override { Go("DiningRoom"); }
  static bool IsOn(const char* lamp) { return Thing(lamp).IsActive(); }  // it may blink
  static float Level(const Which& cup) { return Get<Extensions::TYECup>(cup).scale; }
  void Serve(const char* window) {
    Tap(window);
    Wait(1.5f);
  }
};

TEST_F(Canteen, TheFrogServesEachDishAndTakesTheOneBeforeBack) {
  // Fish comes twice, first and last, to show that a dish the frog has taken back can be served
  // again.
  for (std::string dish : {"Fish", "Meatballs", "Noodles", "Greens", "Pancakes", "Jelly", "Fish"}) {
    SCOPED_TRACE(dish);
    Serve((dish + "Window").c_str());
    EXPECT_TRUE(IsIn(dish, "dish_tray_1"));
    EXPECT_TRUE(Get<TYSprites>(dish).Active());
    EXPECT_TRUE(IsOn("FoodMachine/Green"));
  }
  for (auto* dish : {"Jelly", "Greens"}) EXPECT_TRUE(IsIn(dish, std::string(dish) + "Menu"));
  Tap("FoodMachine/Door");
  EXPECT_TRUE(CanTouch("Fish"));
  Carry("dish_tray_1", "LunchTable/Places");
  EXPECT_TRUE(IsIn("Fish", "dish_tray_1"));
  EXPECT_NEAR(Position("dish_tray_1").y, Position("LunchTable/Top").y, 0.01f);
  Wait(0.5f);
  EXPECT_TRUE(IsOn("FoodMachine/Blue"));
}

TEST_F(Canteen, WhatWasEatenIsServedAgainOnceItShows) {
  Serve("JellyWindow");
  Tap("FoodMachine/Door");
  Hold("Jelly", "CH_PreschoolCook", 4);
  Tap("FoodMachine/Door");
  Serve("FishWindow");
  // The jelly has just been eaten, so this press must leave the fish on the tray. After 35 seconds
  // the jelly is there again and whole.
  Serve("JellyWindow");
  EXPECT_TRUE(IsIn("Fish", "dish_tray_1"));
  Wait(35);
  Serve("JellyWindow");
  EXPECT_TRUE(IsIn("Jelly", "dish_tray_1"));
  EXPECT_EQ(Picture("Jelly"), "jelly-1");
}

TEST_F(Canteen, TheFrogWantsOneTrayAndAShutMouth) {
  Tap("FoodMachine/Door");
  Serve("FishWindow");
  EXPECT_TRUE(IsIn("Fish", "FishMenu")) << "its mouth is open";
  Carry("dish_tray_1", At(-12, 0.5f));
  Tap("FoodMachine/Door");
  Serve("FishWindow");
  EXPECT_TRUE(IsIn("Fish", "FishMenu")) << "there is no tray";
  Tap("FoodMachine/Door");
  Carry("dish_tray_2", "FoodMachine/Place");
  Wait(0.5f);
  EXPECT_TRUE(Shows("FoodMachine/Door/Shut")) << "it takes the tray";
  Serve("FishWindow");
  EXPECT_TRUE(IsIn("Fish", "dish_tray_2"));
  Tap("FoodMachine/Door");
  Tap("dish_tray_2");
  // Lying in the open mouth is not enough to make it shut: that takes a tray newly put there, so
  // neither a tap nor the restart below may do it.
  Wait(0.5f);
  EXPECT_FALSE(Shows("FoodMachine/Door/Shut")) << "it is only tapped";
  Restart();
  Wait(0.5f);
  EXPECT_FALSE(Shows("FoodMachine/Door/Shut")) << "it was there before";
}

TEST_F(Canteen, APressWhileItPreparesOnlyEmptiesTheTray) {
  Serve("JellyWindow");
  Tap("FishWindow");
  Wait(0.3f);
  // This press comes 0.3 seconds into the making of the fish. It neither stops the fish nor waits
  // its turn, so the greens stay at home.
  Tap("GreensWindow");
  Wait(1.5f);
  EXPECT_TRUE(IsIn("Fish", "dish_tray_1"));
  EXPECT_TRUE(IsIn("Greens", "GreensMenu"));
}

TEST_F(Canteen, WhatIsTakenOutOfTheFrogMeanwhileStaysEmpty) {
  Tap("FishWindow");
  Tap("FoodMachine/Door");
  Carry("dish_tray_1", At(-12, 0.5f));
  Wait(2);
  EXPECT_TRUE(IsIn("Fish", "FishMenu"));
  EXPECT_TRUE(IsOn("FoodMachine/Blue"));
}

TEST_F(Canteen, TheFrogIsReadyAfterARestartInTheMiddle) {
  Tap("FishWindow");
  Wait(0.5f);
  EXPECT_TRUE(IsOn("FoodMachine/Red"));
  EXPECT_EQ(Picture("FishWindow"), "window-on");
  Restart();
  EXPECT_TRUE(IsOn("FoodMachine/Blue"));
  EXPECT_FALSE(IsOn("FoodMachine/Red"));
  EXPECT_EQ(Picture("FishWindow"), "window");
  Serve("FishWindow");
  EXPECT_TRUE(IsIn("Fish", "dish_tray_1"));
  Restart();
  // The fish was served before the restart, and the frog must still know to take it back when the
  // jelly comes.
  Serve("JellyWindow");
  EXPECT_TRUE(IsIn("Jelly", "dish_tray_1"));
  EXPECT_TRUE(IsIn("Fish", "FishMenu"));
}

TEST_F(Canteen, JuiceRunsIntoACupAndStopsWithoutIt) {
  Tap("JuiceTap");
  Wait(1);
  float half = Level("JuiceCup1");
  EXPECT_GT(half, 0.2f);
  Carry("JuiceCup1", At(-6, 0.5f));
  Wait(2);
  // The margin of 0.2 covers what runs in while the cup is lifted; a cup that went on filling for
  // 2 seconds would exceed it.
  EXPECT_LT(Level("JuiceCup1"), half + 0.2f);
  Carry("JuiceCup2", "JuiceCounter/Hollow");
  Wait(1);
  EXPECT_EQ(Level("JuiceCup2"), 0);
  Restart();
  Tap("JuiceTap");
  Wait(3);
  EXPECT_GT(Level("JuiceCup2"), 0.9f);
}

TEST_F(Canteen, TheBowlLooksEmptyWithoutSweetsAlsoAfterARestart) {
  for (int i = 0; i < 8; ++i) {
    EXPECT_TRUE(Shows("CandyBowl/Heap"));
    // Each carry takes one sweet out, so the eighth empties the bowl. The sweets land 0.9 apart,
    // from -4 to 2.3.
    Carry("CandyBowl", At(-4 + 0.9f * static_cast<float>(i), 0.5f));
  }
  EXPECT_FALSE(Shows("CandyBowl/Heap"));
  Restart();
  Wait(0.5f);
  EXPECT_FALSE(Shows("CandyBowl/Heap"));
  EXPECT_TRUE(Shows("CandyBowl/Papers"));
  Get<TYDraggableObject>("Sweet3").DestroyMe();
  Wait(0.5f);
  EXPECT_TRUE(Shows("CandyBowl/Heap"));
}

TEST_F(Canteen, EachThingHasItsPlaceInTheCabinet) {
  Vector2 plate = Position("dish_1"), cup = Position("CabinetCup1"), spoon = Position("CabinetSpoon");
  for (auto* thing : {"dish_1", "CabinetCup1", "CabinetSpoon"}) Carry(thing, At(2, 0.5f));
  // Each thing is dropped on the place of another and must still land at its own.
  Carry("CabinetCup1", plate);
  Carry("CabinetSpoon", cup);
  Carry("dish_1", spoon);
  EXPECT_LT(Distance(Position("dish_1"), plate), 0.05f);
  EXPECT_LT(Distance(Position("CabinetCup1"), cup), 0.05f);
  EXPECT_LT(Distance(Position("CabinetSpoon"), spoon), 0.05f);
  Carry("JuiceCup2", cup);
  EXPECT_FALSE(IsIn("JuiceCup2", "Cabinet/Upper")) << "that place is taken";
}

TEST_F(Canteen, TheFridgeFillsUpOnlyBehindItsDoor) {
  auto filled = [] {
    int places = 0;
    for (auto* place : {"Fruit/Place1", "Fruit/Place2", "Fruit/Place3"}) places += Thing(place).transform.ChildCount();
    return places;
  };
  EXPECT_EQ(filled(), 3);
  Tap("Fridge");
  Wait(1);
  Carry("Apple1", At(2, 0.5f));
  Wait(3);
  EXPECT_EQ(filled(), 2);
  Restart();
  Wait(3);
  EXPECT_EQ(filled(), 2) << "its door is still open";
  Tap("Fridge");
  Wait(3);
  EXPECT_EQ(filled(), 3);
}

TEST_F(Canteen, FruitLiesAslantInTheFridgeAndStraightElsewhere) {
  // Folds the angle into -180 to 180 before the sign is dropped, so 342 and 18 both count as 18.
  auto angle = [](const Which& toy) { return std::abs(std::remainder(Get<TYSprites>(toy).WorldRotation(), 360.f)); };
  Tap("Fridge");
  for (bool restarts : {false, true}) {
    SCOPED_TRACE(restarts);
    Wait(1);
    EXPECT_NEAR(angle("Pear1"), 18, 1);
    // The check at the top of the next pass judges the pause, and the one after the loop judges
    // the restart.
    restarts ? Restart() : Pause();
  }
  Wait(1);
  EXPECT_NEAR(angle("Pear1"), 18, 1);
  Carry("Pear1", At(2, 0.5f));
  Wait(1);
  EXPECT_NEAR(angle("Pear1"), 0, 1);
}

TEST_F(Canteen, KidsChairsTakeDollsAndNobodyWhoIsLarger) {
  Carry("doll_lotte", "KidsChair2/Seat");
  EXPECT_TRUE(IsIn("doll_lotte", "KidsChair2"));
  Carry("doll_piet", At(15, 0.5f));
  Carry("CH_PreschoolCook", Position("KidsChair1/Seat"));
  EXPECT_FALSE(IsIn("CH_PreschoolCook", "KidsChair1"));
}

TEST_F(Canteen, SomebodyTalksWhileTheReceiverIsLifted) {
  Vector2 rest = Position("Phone/Cradle/Banana");
  Sounds();
  Carry("Phone/Cradle/Banana", At(15, 0.5f));
  EXPECT_TRUE(Heard("chatter"));
  // Once lifted it is no longer below the cradle, so from here on it goes by its short name.
  Carry("Banana", "Phone/Cradle");
  EXPECT_LT(Distance(Position("Banana"), rest), 0.01f);
}

TEST_F(Canteen, TheSoupSteamsFromOneTapToTheNext) {
  auto steam = [] { return Thing("SoupPot/Steam").transform.ChildCount(); };
  Tap("SoupPot");
  Wait(6);
  EXPECT_EQ(steam(), 1);
  Tap("SoupPot");
  Wait(0.5f);
  Tap("SoupPot");
  EXPECT_EQ(steam(), 2) << "the last puffs are still there";
  Restart();
  Wait(0.5f);
  // The steam was on when the app restarted, and it does not come back.
  EXPECT_EQ(steam(), 0);
}

TEST_F(Canteen, EachRingOfTheBellHasItsOwnStars) {
  auto stars = [] { return Thing("LunchBell/Bell").transform.ChildCount(); };
  Tap("LunchBell");
  Tap("LunchBell");
  // Two quick rings must give two star objects, not one that is started anew.
  EXPECT_EQ(stars(), 2);
  Wait(2);
  EXPECT_EQ(stars(), 0);
}

}
