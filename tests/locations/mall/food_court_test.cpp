/*
 * Works the food court's stalls: ice cream, popcorn, cotton candy, juice, berries, the food truck,
 * candies and samples. A visit puts a holder such as a cone, box, stick or cup into a machine,
 * starts it, waits and then reads how full the holder is. Restarts and pauses fall into the middle
 * of the work, to show that a stall finishes or can be used again. The last tests have the food
 * eaten, so that supplies have to come back.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sockets/spawner_add_ons.h"
#include "locations/mall/stores/blender.h"
#include "locations/mall/stores/icecream_machine.h"
#include "locations/mall/stores/popcorn_machine.h"
#include "tests/fixtures/mall.h"

namespace Tillory::Test {

class FoodCourt : public Mall {
 protected:
  using Food = Extensions::TYEFoodItem;
  FoodCourt() { Go("FoodCourt"); }

  // The name of what lies in a socket, or nothing.
  static std::string Inside(const Which& socket) {
    auto toy = Get<TYSocket>(socket).FirstToy();
    return toy ? toy->object.name : "";
  }
  static int BitesLeft(const Which& food) { return Get<Food>(food).currentState; }
  static int Popcorn(const Which& box) { return Get<Extensions::TYEPopcornBox>(box).currLevel; }
  static int Juice() { return Get<Custom::TYCStoresBlender>("Blender").CurrentLevel(); }

  // The carry names the stack, but what arrives is a single cone with a name of its own, so that
  // name is read from the hollow and returned.
  std::string PutConeIn() {
    Carry("Cones", "IceCreamMachine/Hollow");
    Wait(0.5f);
    return Inside("IceCreamMachine/Hollow");
  }
  void PutCupIn(const Which& cup) {
    // The stand has to be free for the next cup, so the one left there goes to the ground first.
    if (auto last = Inside("Blender/Stand"); !last.empty()) Carry(last, At(0, 0.8f));
    Carry(cup, "Blender/Stand");
    Wait(0.5f);
  }
};

TEST_F(FoodCourt, TheButtonsMixSevenKindsOfIceCreamAndNoneWhenAllAreOff) {
  // Static, because the handler is a plain function pointer without captures. It is set to zero
  // separately, since the initial value would count just once if the test is repeated.
  static int made;
  made = 0;
  Get<Custom::TYCStoresIcecreamMachine>("IceCreamMachine").OnIceCreamMade.Add(+[] { ++made; });
  // The buttons are switches and keep their state from row to row. Blue is on at first, so the
  // first tap leaves none. Then red is on, red and yellow give orange, all three rainbow, red and
  // blue purple, blue alone, yellow and blue green, and at last yellow alone.
  for (auto [button, kind] : {std::pair{"Blue", ""},
                              {"Red", "red"},
                              {"Yellow", "orange"},
                              {"Blue", "rainbow"},
                              {"Yellow", "purple"},
                              {"Red", "blue"},
                              {"Yellow", "green"},
                              {"Blue", "yellow"}}) {
    SCOPED_TRACE(kind);
    std::string cone = Inside("IceCreamMachine/Hollow");
    if (cone.empty()) cone = PutConeIn();
    Tap(Text("IceCreamMachine/", button));
    Tap("IceCreamMachine");
    // Were this tap heeded, red would be switched and the kinds in the rows below would no longer
    // be right.
    if (*kind) Tap("IceCreamMachine/Red");  // not heeded while it runs
    EXPECT_EQ(CanTouch(cone), !*kind);
    Wait(3);
    ASSERT_EQ(BitesLeft(cone), *kind ? 5 : 2);
    // Nothing was made, so the empty cone stays in the hollow and serves for the next row.
    if (!*kind) continue;
    EXPECT_EQ(Picture(cone + "/Sprites/Third"), Text("scoop-", kind, "-3"));
    Tap("IceCreamMachine");  // it is full
    EXPECT_TRUE(CanTouch(cone));
    Thing(cone).GetComponent<Food>()->DestroyMe();
  }
  // Taps with all buttons off or with a full cone must not be counted, which leaves the seven real
  // ones.
  EXPECT_EQ(made, 7);
}

TEST_F(FoodCourt, ASaveFinishesTheConeAndItCanBeEaten) {
  auto cone = PutConeIn();
  Tap("IceCreamMachine");
  Wait(1);
  // Comes after 1 s, well before the cone is done, yet the cone has to be full right afterwards.
  Restart();
  EXPECT_EQ(BitesLeft(cone), 5);
  EXPECT_TRUE(Thing("IceCreamMachine/LeverUp").IsActive());
  Hold(cone, "CH_MallCook", 1.2f);
  EXPECT_LT(BitesLeft(cone), 5);
}

TEST_F(FoodCourt, EachPopperFillsAnEmptyBoxWithItsOwnColour) {
  for (auto [colour, box] : {std::pair{"Blue", "PopcornBox1"}, {"Yellow", "PopcornBox3"}, {"Red", "PopcornBox6"}}) {
    SCOPED_TRACE(colour);
    Carry(box, Text(colour, "Popper/Hollow"));
    Wait(0.5f);
    Tap(Text(colour, "Popper/Button"));
    // Partway through, the level is 3 and the box is held fast. After 3 s more it can be taken,
    // and one piece less makes 4, so it was filled up to 5.
    Wait(2.3f);
    EXPECT_EQ(Popcorn(box), 3);
    EXPECT_FALSE(CanTouch(box));
    Wait(3);
    Carry(box, At(-9, 0.8f));
    for (std::string_view each : {"Blue", "Yellow", "Red"}) {
      // The box has a collider for each colour, and just the one that matches its popcorn may be
      // touched.
      EXPECT_EQ(Get<Collider>(Text(box, "/", each)).IsEnabled(), each == colour);
    }
    Carry(Text(box, "/", colour), At(-7, 0.8f));
    EXPECT_EQ(Popcorn(box), 4);
    Carry(box, "Boxes");
  }
}

TEST_F(FoodCourt, PopcornThatASaveCutShortCanBeTakenAndTheBoxFilledAgain) {
  Carry("PopcornBox2", "RedPopper/Hollow");
  Wait(0.5f);
  Tap("RedPopper/Button");
  Wait(1.2f);
  Restart();
  // Must do nothing: the level has to stay at the 2 that the restart left. Once both pieces are
  // out, the same button fills the box to 5.
  Tap("RedPopper/Button");  // it isn't empty
  ASSERT_EQ(Popcorn("PopcornBox2"), 2);
  for (float x : {-9.f, -8.f}) Carry("PopcornBox2/Red", At(x, 0.8f));
  EXPECT_EQ(Popcorn("PopcornBox2"), 0);
  Tap("RedPopper/Button");
  Wait(5);
  EXPECT_EQ(Popcorn("PopcornBox2"), 5);
}

TEST_F(FoodCourt, AStickNeedsASecondInTheSpinningBowlWhichSpinsOnAfterARestart) {
  // The bowl isn't spinning yet, so even 1.5 s in it leaves the stick bare.
  Hold("88_food_cotton1", Position("CottonCandyMachine/Bowl"), 1.5f);
  EXPECT_EQ(BitesLeft("88_food_cotton1"), 0);
  Carry("88_food_cotton1", "Hole1");
  Tap("CottonCandyMachine");
  Restart();
  Wait(1.1f);
  EXPECT_TRUE(Thing("CottonCandyMachine/Floss").IsActive());
  // One stick is held for 0.1 s, which is too short, and the other for 1.2 s, which gives a full
  // 3.
  for (auto [stick, seconds, bites] : {std::tuple{"88_food_cotton2", 0.1f, 0}, {"88_food_cotton3", 1.2f, 3}}) {
    Hold(stick, "CottonCandyMachine/Bowl", seconds);
    Wait(1.5f);
    EXPECT_EQ(BitesLeft(stick), bites);
  }
}

TEST_F(FoodCourt, AFruitMakesFiveCupsOfItsColourAlsoAcrossARestart) {
  Carry("orange", "Blender/Jug");
  Wait(0.5f);
  Tap("Blender");
  EXPECT_FALSE(CanTouch("Blender"));
  Wait(2);
  EXPECT_TRUE(IsIn("orange", "FruitRack"));
  for (int cups = 1; cups <= 5; ++cups) {
    auto cup = Text("JuiceCup", cups);
    // No second fruit may go in while there is juice. The collider comes back when the fifth cup
    // has emptied the jug.
    EXPECT_FALSE(Get<Collider>("Blender/Jug").IsEnabled());
    PutCupIn(cup);
    Tap("Blender");
    // The second cup is cut short by the restart instead of being waited for, and has to be as
    // full as the others.
    cups == 2 ? Restart() : Wait(3);
    Tap("Blender");  // the cup is full
    // The jug starts with 10 and a cup takes 2, so 8 are left after the first and 0 after the
    // fifth. The extra tap before this must not take more.
    EXPECT_EQ(Juice(), 10 - 2 * cups);
    EXPECT_TRUE(Get<Extensions::TYECup>(cup).IsFilled());
    EXPECT_EQ(Get<Extensions::TYECup>(cup).color, Get<SpriteRenderer>("Blender/Juice").color);
  }
  EXPECT_TRUE(Get<Collider>("Blender/Jug").IsEnabled());
}

TEST_F(FoodCourt, AnAppleHasTheColourOfItsPictureAndACupTakenAwayEndsThePour) {
  // Without the list of fruits, the colour has to come from the picture of the apple: about 0.47
  // red and 0.70 green.
  Get<Custom::TYCStoresBlender>("Blender").fruits.clear();
  Carry("green-apple", "Blender/Jug");
  Tap("Blender");
  Wait(2);
  PutCupIn("JuiceCup1");
  Tap("Blender");
  Carry("JuiceCup1", At(0, 0.8f));
  EXPECT_TRUE(CanTouch("Blender"));
  Wait(3);
  auto& cup = Get<Extensions::TYECup>("JuiceCup1");
  EXPECT_FALSE(cup.IsFilled());
  EXPECT_NEAR(cup.color.r, 0x78 / 255.f, 0.02f);
  EXPECT_NEAR(cup.color.g, 0xB2 / 255.f, 0.02f);
}

TEST_F(FoodCourt, TheForkSpearsOneBerryWhosePlaceIsFilledAgainAndTheFountainCoatsIt) {
  Wait(1);
  // The hold aims beside the berry, as it is the prongs and not the middle of the fork that have
  // to meet it.
  Hold("DippingFork1", Position("Berries/Place2") + Vector2{0.6f, 0.2f}, 0.3f);
  auto berry = Inside("DippingFork1/Prongs");
  ASSERT_NE(berry, "");
  Wait(5);
  for (auto place : {"Berries/Place1", "Berries/Place2", "Berries/Place3"}) {
    EXPECT_NE(Inside(place), "");
    EXPECT_EQ(Get<TYSocket>(place).Count(), 1);
  }
  EXPECT_EQ(Picture(berry), "strawberry-1");
  Hold("DippingFork1", "ChocolateFountain/Chocolate", 1.2f);
  Restart();
  EXPECT_EQ(Picture(berry), "coated-1");

  Get<Food>(berry).DestroyMe();
  // The berry that was destroyed turns up again at some point in the supply, so up to three others
  // are taken from the first place until it is active. It has to come without its chocolate.
  for (int taken = 0; taken < 3 && !Thing(berry).IsActive(); ++taken) {
    Carry(Inside("Berries/Place1"), At(5.f + static_cast<float>(taken), 0.8f));
    Wait(5);
  }
  EXPECT_EQ(Picture(berry), "strawberry-1");
}

TEST_F(FoodCourt, TheTruckServesFromItsPagesUntilItsLedgeIsFull) {
  Tap("BurgerCard");
  Tap("PageBack");
  EXPECT_FALSE(CanTouch("BurgerCard"));
  for (auto card : {"CookieCard", "CookieCard", "CupcakeCard"}) Tap(card);
  Restart();
  // The three names joined give order and content in one comparison. The ledge was full after two
  // cookies, so the cupcake must not have been served.
  EXPECT_EQ(Inside("Serving1") + Inside("Serving2") + Inside("Serving3"), "Burger1Cookie1Cookie2");
  EXPECT_FALSE(Thing("Cupcake1").IsActive());
  // Frees the middle place, which the next order has to fill while the other two stay as they are.
  Carry("Cookie1", "CafeTable3");
  Tap("CookieCard");
  EXPECT_EQ(Inside("Serving2"), "Cookie3");
  Wait(1);
  Carry("Cookie3", "CafeTable3");
  Tap("PageOn");
  Tap("FriesCard");
  EXPECT_EQ(Inside("Serving2"), "Fries1");
}

TEST_F(FoodCourt, TheHatchHidesTheMenuWheneverTheGameIsLeft) {
  // The first tap shuts the hatch and the second opens it. The card can't be touched right after
  // either, so the opening shows only after the restart and 1.5 s.
  for (bool opens : {false, true}) {
    Tap("FoodTruck/Hatch");
    EXPECT_FALSE(CanTouch("BurgerCard"));
    Restart();
    Wait(1.5f);
    EXPECT_EQ(CanTouch("BurgerCard"), opens);
    EXPECT_EQ(CanTouch("PageOn"), opens);
  }
}

TEST_F(FoodCourt, ADispenserGivesOneCandyAtATime) {
  for (auto candy : {"StarCandy1", "StarCandy2"}) {
    // Two taps more than needed: the chute may still hold no more than one candy.
    for (int taps = 0; taps < 3; ++taps) Tap("StarDispenser");
    Wait(0.6f);
    EXPECT_EQ(Thing("StarDispenser/Chute").GetComponentsBelow<TYDraggableObject>().size(), 1u);
    EXPECT_NEAR(Position(candy).y, Position("StarDispenser/Chute").y - 0.35f, 0.01f);
    Carry(candy, At(18, 0.8f));
  }
}

TEST_F(FoodCourt, ACandyThatWasSavedOnItsWayLiesAtTheBottom) {
  Tap("StarDispenser");
  Restart();
  // Read without a wait, so the restart itself has to bring the candy to its end, 0.35 below the
  // chute.
  EXPECT_NEAR(Position("StarCandy1").y, Position("StarDispenser/Chute").y - 0.35f, 0.01f);
}

TEST_F(FoodCourt, AStickThatAPauseTakesOutOfTheBowlStaysUpright) {
  Tap("CottonCandyMachine");
  Keep("88_food_cotton1", "CottonCandyMachine/Bowl");
  // The stick is still held in the spinning bowl here, so it may be turned when the pause takes it
  // away.
  Pause();
  Wait(3);
  EXPECT_NEAR(Thing("88_food_cotton1/Sprites").transform.LocalEulerAngles().z, 0, 0.01);
}

TEST_F(FoodCourt, WhatTheStallsMakeIsEatenAndTheyDoNotRunOut) {
  auto eat = [&](const std::string& food) {
    Hold(food, "CH_MallWaiter", 6);
    Wait(1);
  };
  Carry(Inside("Berries/Place1"), "Blender/Jug");
  Wait(0.5f);
  Tap("Blender");
  Wait(2);
  PutCupIn("JuiceCup1");
  Tap("Blender");
  Wait(3);
  auto& cup = Get<Extensions::TYECup>("JuiceCup1");
  ASSERT_TRUE(cup.IsFilled());
  // Juice from a berry has to be red, which means little green.
  EXPECT_LT(cup.color.g, 0.4f);
  eat("JuiceCup1");
  EXPECT_FALSE(cup.IsFilled());

  Tap("CottonCandyMachine");
  Carry("PopcornBox1", "BluePopper/Hollow");
  Wait(0.5f);
  // Four rounds with the same stick and box, so that anything not put back after a meal shows in
  // the next round.
  for (int round = 0; round < 4; ++round) {
    SCOPED_TRACE(round);
    Hold("88_food_cotton1", "CottonCandyMachine/Bowl", 1.2f);
    Wait(1);
    EXPECT_EQ(BitesLeft("88_food_cotton1"), 3);
    eat("88_food_cotton1");
    ASSERT_TRUE(WaitUntil([] { return CanTouch("88_food_cotton1"); }, 40));
    EXPECT_EQ(BitesLeft("88_food_cotton1"), 0);
    // Compared with a stick that was never used, in case the collider kept the width of the candy.
    EXPECT_NEAR(Get<Collider>("88_food_cotton1").Bounds().size.x, Get<Collider>("88_food_cotton2").Bounds().size.x,
                0.2);

    Tap("BluePopper/Button");
    Wait(5.5f);
    ASSERT_EQ(Popcorn("PopcornBox1"), 5);
    // One piece goes per meal, so five meals empty the box for the next round.
    for (int piece = 0; piece < 5; ++piece) eat("PopcornBox1/Blue");
    EXPECT_EQ(Popcorn("PopcornBox1"), 0);

    Tap("StarDispenser");
    Tap("HotDogCard");
    Wait(1);
    for (auto place : {"StarDispenser/Chute/Outlet", "Serving1"}) {
      auto food = Inside(place);
      ASSERT_NE(food, "") << place;
      eat(food);
      EXPECT_FALSE(Thing(food).IsActive()) << food;
    }
  }
}

TEST_F(FoodCourt, TheNextSampleComesWhenTheLastOneIsEaten) {
  auto sample = Inside("Samples/Dish");
  Carry(sample, At(-11, 0.8f));
  Restart();
  Wait(3);
  // The sample was only moved and still exists, so neither the restart nor 3 s may bring another.
  EXPECT_EQ(Inside("Samples/Dish"), "");
  Hold(sample, "CH_MallCook", 3);
  EXPECT_TRUE(WaitUntil([&] { return Inside("Samples/Dish") != ""; }, 3));
}

TEST_F(FoodCourt, ASpawnerOnATimerPushesOutItsLastThingUntilItHasNoMore) {
  auto& plate = Get<Custom::TYCMallSpawnAfterDestroy>("Samples");
  plate.spawnAfterOldDestroyed = false;
  plate.object.AddComponent<Custom::TYCMallSpawnerDiscardLast>();
  // The dish has to take a new thing while the last still lies in it, so its limit is changed
  // along with the timer.
  Get<TYSocket>("Samples/Dish").maxAcceptedItems = -1;
  Restart();
  Wait(5);
  // After 5 s the pool is used up, and the dish holds the last thing alone, as the earlier ones
  // were pushed out.
  EXPECT_EQ(Thing("Samples/Pool").transform.ChildCount(), 0);
  EXPECT_EQ(Get<TYSocket>("Samples/Dish").Count(), 1);
}

}
