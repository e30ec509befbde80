/*
 * Tests the noodle bar and the things around it: the cooking machine, the counter, the hatch, the
 * gong, the showcase, the fish tank, the sign, the coffee machine and, with a class of its own,
 * the fridge. Much of it runs on timers, so the tests wait for a stage to be reached and then
 * check who holds a thing or whether it can be touched. Restarts are often put into the middle of
 * something, which must come out finished or back at rest.
 */
#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/input/touches.h"
#include "locations/street/fish_tank.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class NoodleBar : public PlayedApp {
 protected:
  NoodleBar() : PlayedApp("street") {}
  void SetUp() override { Go("Restaurant"); }
  // Compares x at the start and at the end, so a fish that turns round in between shows less than
  // it swam.
  float SwumIn(int frames) {
    float start = Position("Fish1").x;
    WaitFrames(frames);
    return std::abs(Position("Fish1").x - start);
  }
};

TEST_F(NoodleBar, EachPlateGetsTheChosenDishOfItsKind) {
  struct Case {
    const char *plate, *arrow;
    int taps;
    const char* dish;
  };
  // The machine comes with this bowl in place, so it has to make room for the others.
  Carry("ramen_bowl_1", "PlateShelf/Top");
  for (auto [plate, arrow, taps, dish] : {Case{"ramen_bowl_2", "Right", 0, "RamenEgg1"},
                                          {"dimsum_plate_1", "Right", 2, "Shumai1"},
                                          {"dish_15_plate_1", "Left", 1, "Skewers1"},
                                          {"dish_15_plate_2", "Right", 3, "Rolls1"}}) {
    SCOPED_TRACE(plate);
    Carry(plate, "NoodleMachine/Place");
    // The arrows leaf through the dishes that suit the plate, so the same arrow leads to Shumai1
    // for one plate and to Rolls1 for another.
    for (int i = 0; i < taps; ++i) Tap(std::string("NoodleMachine/") + arrow);
    Tap("NoodleMachine/Cook");
    Wait(0.6f);
    EXPECT_FALSE(Shows("NoodleMachine/Door/Open"));
    // About 3.8 seconds after the start the dish is on its plate, still behind the shut door.
    Wait(3.2f);
    EXPECT_TRUE(IsIn(dish, plate));
    Tap("NoodleMachine/Door");
    EXPECT_TRUE(CanTouch(dish));
    Carry(plate, At(-6.4f, 0.5f));
    EXPECT_TRUE(IsIn(dish, plate));
  }
}

TEST_F(NoodleBar, AFullPlateIsNotFilledAgainAndTheMenuNeverRunsOut) {
  for (int meal = 0; meal < 5; ++meal) {
    SCOPED_TRACE(meal);
    Tap("NoodleMachine/Cook");
    Wait(4);
    // The name is read from whatever lies in the bowl, so the test needs no list of the menu.
    auto dish = Get<TYDraggableObject>("ramen_bowl_1/Sprites/Hollow").object.name;
    Tap("NoodleMachine/Cook");
    Wait(4);
    EXPECT_EQ(Get<TYDraggableObject>("ramen_bowl_1/Sprites/Hollow").object.name, dish);
    Tap("NoodleMachine/Door");
    // Each meal gets a place of its own, 1.4 apart: -14, -12.6 and so on to -8.4.
    Carry(dish, At(-14 + 1.4f * static_cast<float>(meal), 0.5f));
    EXPECT_FALSE(IsIn(dish, "ramen_bowl_1"));
  }
}

TEST_F(NoodleBar, TheDishAndTheDoorStayAsTheyAreOnceItCooks) {
  Tap("NoodleMachine/Cook");
  for (auto* control : {"Left", "Right", "Door"})
    EXPECT_FALSE(CanTouch(std::string("NoodleMachine/") + control)) << control;
  Wait(4);
  for (auto* control : {"Left", "Right", "Door"})
    EXPECT_TRUE(CanTouch(std::string("NoodleMachine/") + control)) << control;
}

TEST_F(NoodleBar, WhoLeavesTheMachineWhileItCooksFindsItReady) {
  for (bool restarts : {false, true}) {
    SCOPED_TRACE(restarts);
    Tap("NoodleMachine/Cook");
    Wait(2);
    EXPECT_FALSE(Shows("Lamps/Lamp1"));
    restarts ? Restart() : Pause();
    if (restarts) {
      // A restart doesn't wait for the rest of the cooking: the lamps are lit at once. The tap on
      // Cook after it must not change the finished dish.
      for (auto* lamp : {"Lamps/Lamp1", "Lamps/Lamp2", "Lamps/Lamp3"}) EXPECT_TRUE(Shows(lamp));
      Tap("NoodleMachine/Cook");
    }
    Wait(4);
    EXPECT_TRUE(Shows("Lamps/Lamp1"));
    EXPECT_TRUE(IsIn("RamenEgg1", "ramen_bowl_1"));
    Tap("NoodleMachine/Door");
    Carry("RamenEgg1", At(-6, 0.5f));
    EXPECT_TRUE(CanTouch("ramen_bowl_1"));
    // The second round expects RamenEgg1 again, so the one from this round has to go.
    if (!restarts) Get<TYDraggableObject>("RamenEgg1").DestroyMe();
  }
}

TEST_F(NoodleBar, TheCounterFillsDishesAndTheRackDoesNot) {
  EXPECT_TRUE(IsIn("BowlRice1", "ramen_rice_bowl_1"));
  EXPECT_TRUE(IsIn("PlateRolls1", "dish_15_snack_plate"));
  Carry("BowlRice1", "ramen_rice_bowl_2");
  EXPECT_FALSE(IsIn("BowlRice1", "ramen_rice_bowl_2")) << "it stands in the rack";
  // The counter puts out new rice within 31 seconds after the first portion was taken.
  Wait(31);
  EXPECT_TRUE(IsIn("BowlRice2", "ramen_rice_bowl_1"));
  Restart();
  // The same bowl takes the rice as soon as it is out of the rack.
  Carry("ramen_rice_bowl_2", At(2, 0.5f));
  Carry("BowlRice1", "ramen_rice_bowl_2");
  EXPECT_TRUE(IsIn("BowlRice1", "ramen_rice_bowl_2"));
}

TEST_F(NoodleBar, PackagesComeUntilAllAreOutAndAgainWhenOneIsBack) {
  for (int i = 1; i <= 6; ++i) {
    std::string box = "Noodles" + std::to_string(i);
    SCOPED_TRACE(box);
    EXPECT_TRUE(WaitUntil([&] { return IsIn(box, "Hatch/Place"); }, 6));
    // The hatch has to be cleared, or the next box wouldn't come.
    Carry(box, At(4.5f + static_cast<float>(i), 0.5f));
  }
  Wait(6);
  // With all six out, a box can come again only after one is gone, and it is that very one.
  Get<TYDraggableObject>("Noodles3").DestroyMe();
  Wait(6);
  EXPECT_TRUE(IsIn("Noodles3", "Hatch/Place"));
}

TEST_F(NoodleBar, ACookieInTheJarIsBackInItsPlace) {
  Carry("CookieJar", At(3, 0.5f));
  EXPECT_TRUE(Shows("Cookie1"));
  Carry("Cookie1", "CookieJar/Opening");
  EXPECT_TRUE(IsIn("Cookie1", "CookieJar/Pool"));
}

TEST_F(NoodleBar, TheGongBorrowsTheMalletAndGivesItBack) {
  float angle = Thing("Mallet").transform.LocalAngle();
  auto height = [] { return Thing("Mallet").transform.LocalScale().y; };
  Keep("Mallet", "Gong");
  // The mallet is squashed during the stroke; below 0.85 means that the restart comes in the
  // middle of it.
  EXPECT_TRUE(WaitUntil([&] { return height() < 0.85f; }, 3));
  Wait(0.1f);
  EXPECT_TRUE(Heard("gong"));
  Restart();
  EXPECT_NEAR(height(), 1, 0.01f);
  EXPECT_NEAR(Thing("Mallet").transform.LocalAngle(), angle, 0.1f);
  Carry("Mallet", At(-2, 0.5f));
  // It has to lie where it was let go and not be drawn back to the gong.
  EXPECT_NEAR(Position("Mallet").y, 0.5f, 0.3f);
}

TEST_F(NoodleBar, TheGongLetsTheMalletGoWithAFingerThatLeavesSlowly) {
  Keep("Mallet", "Gong");
  auto& mallet = Get<TYDraggableObject>("Mallet");
  // While lockPosition is set the gong moves the mallet, and not the finger.
  ASSERT_TRUE(WaitUntil([&] { return mallet.lockPosition; }, 1));
  Wait(0.7f);
  Vector2 gong = Position("Gong");
  // Steps of 0.2 a frame up to about 3 units, so there is no single big jump that would give the
  // finger away.
  for (float way = 0; way < 3; way += 0.2f) {
    Touches::Move(Touches::All().front().deviceFinger, Camera::Main()->WorldToScreen(gong + Vector2(way, 0)));
    WaitFrames(1);
  }
  EXPECT_FALSE(mallet.lockPosition);
  EXPECT_GT(Position("Mallet").x, gong.x + 2);
  LetGo();
}

TEST_F(NoodleBar, SixQuickTapsBreakThePane) {
  Wait(1);
  auto tap = [&](int times) {
    for (int i = 0; i < times; ++i) Tap("Showcase/Pane");
  };
  tap(5);
  // The pause makes the first five taps void, so the next five aren't enough either; the one after
  // them is the sixth in a row.
  Wait(0.7f);
  tap(5);
  EXPECT_FALSE(CanTouch("LuckyCat"));
  tap(1);
  EXPECT_TRUE(CanTouch("LuckyCat"));
  Carry("LuckyCat", At(14, 0.5f));
  Restart();
  Wait(1.5f);
  // The restart has mended the pane, and with the cat gone a dragon stands behind it.
  EXPECT_TRUE(CanTouch("Showcase/Pane"));
  EXPECT_FALSE(CanTouch("Dragon"));
  tap(6);
  EXPECT_TRUE(CanTouch("Dragon"));
  // Left alone, a broken pane is whole again within 61 seconds.
  Wait(61);
  EXPECT_FALSE(CanTouch("Dragon"));
}

TEST_F(NoodleBar, FishFleeFromAKnockAndRestElsewhere) {
  Restart();
  auto& tank = Get<Custom::Street::TYCStreetFishManager>("FishTank/Water");
  auto isCalm = [&] {
    float way = SwumIn(1);
    return way > 0.001f && way < 0.03f;
  };
  // So a third of the 60 frames is enough to call it calm; a knock has to bring more than 0.04 in
  // one frame, above the calm limit of 0.03.
  int calm = 0;  // now and then it darts by itself, or stands still for a frame
  for (int i = 0; i < 60; ++i) calm += isCalm();
  EXPECT_GT(calm, 20);
  Vector2 fish = Position("Fish1");
  tank.GetComponent<TYClickableObject>()->SimulatePointerDown(fish + Vector2(0.1f, 0));
  WaitFrames(3);
  EXPECT_GT(SwumIn(1), 0.04f);
  EXPECT_TRUE(Heard("flee") || Heard("plop"));
  Go("Street");
  // Nobody looks at the tank from the street, so the fish has to stand quite still.
  EXPECT_EQ(SwumIn(60), 0);
}

TEST_F(NoodleBar, TheSignsSticksComeToRestWhereTheyWere) {
  Wait(1);
  Vector2 rest = Position("Hand/Sticks");
  for (bool restarts : {false, true}) {
    SCOPED_TRACE(restarts);
    Tap("NoodleSign");
    Wait(0.5f);
    EXPECT_GT(Position("Hand/Sticks").y, rest.y + 0.2f);
    if (restarts)
      Restart();
    else
      Tap("NoodleSign");
    Wait(1);
    EXPECT_NEAR(Position("Hand/Sticks").y, rest.y, 0.01f);
  }
}

TEST_F(NoodleBar, TheCoffeeLampIsLitWhileItPours) {
  // Each call waits 0.4 seconds first, which gives the machine time to react but also counts
  // towards the pouring.
  auto isLit = [&] {
    Wait(0.4f);
    return Shows("CoffeeMachine/On");
  };
  Tap("CoffeeMachine");
  EXPECT_TRUE(isLit());
  Restart();
  EXPECT_FALSE(isLit());
  Tap("CoffeeMachine");
  EXPECT_TRUE(isLit());
  Carry("Cup1", At(5, 0.5f));
  EXPECT_FALSE(isLit()) << "its cup is gone";
  Carry("Cup2", "CoffeeMachine/Hollow");
  // A fresh cup doesn't take the pouring up again; that needs another tap.
  EXPECT_FALSE(isLit());
  Tap("CoffeeMachine");
  EXPECT_TRUE(isLit());
  Wait(5);
  EXPECT_FALSE(isLit());
  Tap("CoffeeMachine");
  EXPECT_FALSE(isLit()) << "the cup is full";
}

class StreetFridge : public PlayedApp {
 protected:
  StreetFridge() : PlayedApp("street") {}
};

TEST_F(StreetFridge, ItsShelvesAndMagnetsFollowTheDoorAlsoAfterARestart) {
  Go("Fridge");
  for (bool isOpen : {false, true, false, true}) {
    SCOPED_TRACE(isOpen);
    // The first look sees what the door's tap has brought, the second what the restart has kept.
    for (int start = 0; start < 2; ++start) {
      SCOPED_TRACE(start);
      EXPECT_EQ(CanTouch("Upper/Milk"), isOpen);
      EXPECT_EQ(CanTouch("Board/MagnetStar"), !isOpen);
      // The board gets narrower as the door swings open, which shows in its x scale.
      EXPECT_EQ(Thing("Fridge/Board").transform.LocalScale().x < 0.9f, isOpen);
      Restart();
    }
    Tap("Fridge");
    // The restart comes while the door is closing; the next round still expects it shut.
    if (isOpen) Restart();  // in the middle of it
    Wait(0.6f);
  }
}

}
