/*
 * Cooks, serves, eats and breaks things in the kitchen and checks their pictures and flags at set
 * times. The waits are the heart of it: they are chosen to fall just before or after a change, so
 * altering a cooking or refill time in the app means revisiting them. Things that are eaten, burnt
 * or destroyed come back later, and most tests wait 33 s for that before they look for the fresh
 * state. Restarts are put in the middle of a process to show that it resumes or ends cleanly. The
 * last two tests use the Showroom fixture directly, so they have no plate and go to their own
 * scene.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/food/bowls.h"
#include "extensions/food/coffee.h"
#include "extensions/food/crafting.h"
#include "extensions/food/egg.h"
#include "extensions/food/food_item.h"
#include "extensions/food/mixer_cup.h"
#include "extensions/food/shaker.h"
#include "extensions/household/fire.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Extensions;

class Cooking : public Home {
 protected:
  // The plate is named "Dish", the name under which the tests serve on it. Going to the cooker
  // last leaves the hob in view when a test starts.
  Cooking() {
    Go("Kitchen");
    Put("plate", At(-12, 0.8f), "Dish");
    Go("Cooker");
  }
  // Leaves the knob alone, so the egg fries or stays raw depending on whether the test has lit the
  // hob before or does so after.
  void Fry(const char* egg) {
    Carry("Pan", "Hob");
    Carry(egg, "Pan");
  }
  static bool Burns(const char* egg) { return Get<ParticleSystem>(egg).IsEmitting(); }
  // The whole starting state of an egg, including full opacity and its place on the plank. Call it
  // after the wait for the return, not right after the egg is gone.
  static void ExpectFreshEgg(const char* egg) {
    EXPECT_EQ(Picture(egg), "egg");
    EXPECT_EQ(Get<SpriteRenderer>(egg).color.a, 1);
    EXPECT_FALSE(Get<TYEEgg>(egg).isCooked);
    EXPECT_FALSE(Burns(egg));
    EXPECT_TRUE(IsIn(egg, "Plank1"));
    EXPECT_TRUE(CanTouch(egg));
  }
};

TEST_F(Cooking, AnEggIsFriedServedAndEatenAndThePanTakesTheNext) {
  Restart();
  Fry("Egg1");
  Wait(4);
  EXPECT_FALSE(Get<TYEEgg>("Egg1").isCooked) << "on a cold hob";
  Tap("HobKnob"), Wait(3.6f);
  EXPECT_TRUE(Burns("Egg1"));
  Hold("Pan", "Dish", 1.3f);
  ASSERT_TRUE(IsIn("Egg1", "Dish"));
  EXPECT_FALSE(Burns("Egg1"));
  Fry("Egg2");
  EXPECT_TRUE(IsIn("Egg2", "Pan"));

  Hold("EggFork", "Dish", 1.3f);
  EXPECT_EQ(Picture("Egg1"), "egg-fried-2");
  EXPECT_TRUE(Thing("EggFork/Sprites/Bite").IsActive());
  Put("people/woman", At(-7, 0.8f), "Ann");
  Hold("EggFork", "Ann", 0.3f);
  EXPECT_FALSE(Thing("EggFork/Sprites/Bite").IsActive());
  // With the bite taken above, these two finish the egg, and the wait then covers its return to
  // the plank.
  for (int bite = 0; bite < 2; ++bite) Hold("EggFork", "Dish", 1.3f);
  Wait(33);
  ExpectFreshEgg("Egg1");
}

TEST_F(Cooking, ThePanKeepsItsEggOverAFullPlateAndHangsOnlyWhenItIsEmpty) {
  // With room for one item, the slice alone fills the plate, so the tilted pan finds no place for
  // its egg.
  Get<TYSocket>("Dish").maxAcceptedItems = 1;
  Carry("Slice4", "Dish");
  Tap("HobKnob"), Fry("Egg1"), Wait(3.2f);
  Hold("Pan", "Dish", 1.3f);
  EXPECT_TRUE(IsIn("Egg1", "Pan"));
  Carry("Pan", Position("PanHook") - Vector2{0, 0.5f}), Wait(1);
  EXPECT_FALSE(IsIn("Pan", "PanHook"));
  // The egg is still in the pan when the pan is destroyed, so both have to come back, apart and in
  // their own places.
  Get<TYDraggableObject>("Pan").DestroyMe(), Wait(33);
  EXPECT_EQ(Picture("Pan"), "pan-hanging");
  ExpectFreshEgg("Egg1");
}

TEST_F(Cooking, ABurntEggComesBackFreshAndFreesThePanHoweverItEnds) {
  Tap("HobKnob");
  // The burnt egg is left to itself, has the hob switched off and on under it, or is caught by a
  // restart. The double tap leaves the hob lit, which the next round and the last check rely on.
  const std::function<void()> endings[] = {[&] { Wait(3); }, [&] { Tap("HobKnob"), Tap("HobKnob"); },
                                           [&] { Restart(); }};
  for (auto& end : endings) {
    Fry("Egg1"), Wait(7.5f);
    EXPECT_FALSE(Get<SpriteRenderer>("Egg1").IsEnabled());
    end();
    // Asked before the 33 s pass: the pan has to be free as soon as the burning ends, not when the
    // egg is back.
    EXPECT_TRUE(CanTouch("Pan"));
    Wait(33);
    ExpectFreshEgg("Egg1");
  }
  EXPECT_TRUE(Get<SpriteRenderer>("Flames/Picture").IsEnabled()) << "the hob is still on";
}

TEST_F(Cooking, EggsAndCupsBreakOnlyFromHighUpAndComeBackWhole) {
  for (auto [toy, whole, pieces] :
       {std::tuple{"Egg1", "egg", "egg-broken"}, {"CoffeeCup1", "coffee-cup", "coffee-cup-broken"}}) {
    for (bool restarts : {false, true}) {
      Carry(toy, At(-7.8f, 3)), Wait(1.5f);
      EXPECT_EQ(Picture(toy), whole);
      // The same spot as before, but let go at 8.5 instead of 3, so height alone makes the
      // difference.
      Hold(toy, At(-7.8f, 8.5f), 0.2f), Wait(1.6f);
      EXPECT_EQ(Picture(toy), pieces);
      restarts ? Restart() : Wait(40);
      EXPECT_EQ(Picture(toy), whole);
      EXPECT_TRUE(CanTouch(toy));
    }
  }
}

TEST_F(Cooking, ASausageCooksOnlyOverTheFlameAndComesBackRaw) {
  Tap("Counter1"), Tap("HobKnob");
  Carry("Pan", "Hob");
  Carry("Sausage", "Pan"), Wait(0.3f);
  // After 0.3 s over the flame it lies on the plate for 4 s, longer than cooking takes. It must
  // still be just warm, even after the restart.
  Carry("Sausage", "Dish"), Wait(4);
  Restart();
  EXPECT_EQ(Picture("Sausage"), "sausage-warm");
  Carry("Sausage", "Pan"), Wait(2.3f);
  EXPECT_EQ(Picture("Sausage"), "sausage-1");
  EXPECT_TRUE(Get<TYEFoodItem>("Sausage").isCooked);
  for (int bite = 0; bite < 3; ++bite) Get<TYEFoodItem>("Sausage").ConsumeFood(true);
  Wait(33);
  EXPECT_EQ(Picture("Sausage"), "sausage-raw");
  Carry("Sausage", "Pan");
  EXPECT_EQ(Picture("Sausage"), "sausage-warm");
}

TEST_F(Cooking, TheOvenBakesWhileItsDoorIsShut) {
  Restart();
  Tap("Counter1");
  Carry("Pie", "Cooker/Oven"), Wait(2);
  EXPECT_EQ(Picture("Pie"), "pie-raw");
  Tap("OvenDoor"), Wait(1.2f);
  EXPECT_FALSE(CanTouch("Pie"));
  Tap("OvenDoor"), Wait(4);
  EXPECT_EQ(Picture("Pie"), "pie-hot");
  // The first tap shut the door for 1.2 s and the second opened it, so the pie stayed merely hot
  // for 4 s. Now it is shut for 3 s more and opened again, as the pie can't be touched behind a
  // shut door.
  Tap("OvenDoor"), Wait(3), Tap("OvenDoor"), Wait(1);
  EXPECT_TRUE(Get<TYEFoodItem>("Pie").isCooked);
  EXPECT_TRUE(CanTouch("Pie"));
}

TEST_F(Cooking, ToastPopsFiveSecondsAfterTheLastSliceAndComesBackAsBread) {
  Carry("Slice4", "Toaster"), Wait(2);
  Restart(), Wait(2);
  Carry("Slice3", "Toaster"), Wait(4);
  // The first slice has been in for 8 s by now, yet it is still bread, because the second one
  // started the time again. 2 s later, 6 s after the second, both are due.
  EXPECT_EQ(Picture("Slice4"), "slice-1");
  Wait(2);
  EXPECT_EQ(Picture("Slice3"), "toast-1");
  Restart();
  Carry("Slice3", At(-10, 0.8f));
  Get<TYEFoodItem>("Slice3").ConsumeFood(true);
  EXPECT_EQ(Picture("Slice3"), "toast-2");
  Carry("Slice3", "Dish");
  // A bitten slice is refused by the plate, while one bitten on the plate may stay there, as a
  // later test shows.
  EXPECT_FALSE(IsIn("Slice3", "Dish"));
  Get<TYDraggableObject>("Slice3").DestroyMe(), Wait(33);
  EXPECT_EQ(Picture("Slice3"), "slice-1");
}

TEST_F(Cooking, ShakersAndCerealStopWhenTheyAreLetGoAndWorkAgain) {
  Put("cooking/salt", At(-10, 0.8f), "Shaker");
  Put("cooking/rings", At(-9, 0.8f), "Cereal");
  Put("food/bowl", At(-14, 0.8f), "First");
  Put("food/bowl", At(-7, 0.8f), "Second");
  auto sprinkles = [] { return Get<TYESaltAndPepper>("Shaker").saltPepperPs->IsEmitting(); };
  Keep("Shaker", "Dish"), Wait(0.2f);
  EXPECT_FALSE(sprinkles()) << "over a bare plate";
  LetGo(), Carry("Shaker", At(-10, 0.8f)), Carry("Slice4", "Dish");
  // The second visit shows that letting go has stopped the shaker without using it up.
  for (int visit = 0; visit < 2; ++visit) {
    Keep("Shaker", "Dish"), Wait(0.2f);
    EXPECT_TRUE(sprinkles());
    LetGo(), Wait(1);
    EXPECT_FALSE(sprinkles());
    Get<TYDraggableObject>("Shaker").ResetToInitialPosition(false), Wait(0.5f);
  }

  Hold("Cereal", "First", 1), Wait(1);
  int some = Get<TYEBowl>("First").Count();
  EXPECT_GT(some, 0);
  Hold("Cereal", "Second", 5);
  // Pouring into the second bowl must not add to the first, so the cereal has to forget the bowl
  // it served before.
  EXPECT_EQ(Get<TYEBowl>("First").Count(), some);
  EXPECT_EQ(Get<TYEBowl>("Second").FoodLevel(), 1);
}

TEST_F(Cooking, OnlyEmptyCupsHangAndCocoaFillsUpAgain) {
  Carry("CoffeeCup1", At(-8, 0.8f));
  // Filled directly, without the pot, since all that matters here is that the cup is no longer
  // empty.
  Get<TYECoffeeCup>("CoffeeCup1").StartGrowingCoffee(), Wait(1);
  Get<TYECoffeeCup>("CoffeeCup1").StopGrowingCoffee();
  Carry("CoffeeCup1", "LeftHook");
  EXPECT_FALSE(IsIn("CoffeeCup1", "CupRail"));
  Carry("CoffeeCup2", "LeftHook");
  EXPECT_TRUE(IsIn("CoffeeCup2", "LeftHook"));

  for (int sip = 0; sip < 3; ++sip) Get<TYEFoodItem>("Cocoa").ConsumeFood(true);
  // Three sips empty the cocoa, and it refills about 90 s later: at 89 s it is still empty, at 91
  // s full.
  Wait(89);
  EXPECT_EQ(Picture("Cocoa"), "cocoa-4");
  Wait(2);
  EXPECT_EQ(Picture("Cocoa"), "cocoa-1");
}

TEST_F(Cooking, ThePotFillsACupOnceItIsOffItsHookAndGrandpaDrinksIt) {
  auto level = [] { return Get<TYECoffeeCup>("CoffeeCup1").growThis->LocalScale().x; };
  // Holds the spout side beside the opening and doesn't let go, so the caller can read the tilt
  // while the pot pours and has to call LetGo itself.
  auto pour = [&] { Keep("CoffeePot", Position("CoffeeCup1/Sprites/Opening") + Vector2{0.55f, -0.25f}), Wait(0.5f); };
  auto tilt = [] { return Thing("CoffeePot/Sprites").transform.Angle(); };
  pour();
  EXPECT_EQ(tilt(), 0) << "over a hanging cup";
  LetGo(), Wait(1.5f);
  Carry("CoffeeCup1", At(-8, 0.8f)), Wait(0.5f);
  pour();
  EXPECT_NEAR(tilt(), 50, 0.1f);
  Restart();
  EXPECT_EQ(tilt(), 0);
  // The restart comes while the pot is pouring: it has to stand upright again, but the cup keeps
  // what it got and can be filled up from there.
  EXPECT_TRUE(level() > 0 && level() < 1);
  Wait(1.5f), pour(), Wait(2);
  EXPECT_GE(level(), 1);
  LetGo(), Carry("CoffeePot", At(-10, 0.8f));
  Hold("CoffeeCup1", "CH_Grandpa/Sprites/Mouth", 2.5f);
  EXPECT_EQ(level(), 0);
}

TEST_F(Cooking, ThePotPoursFromHighAboveTheCupToo) {
  Carry("CoffeeCup1", At(-8, 0.8f)), Wait(0.5f);
  Keep("CoffeePot", Position("CoffeeCup1") + Vector2{0, 1.8f}), Wait(1);
  EXPECT_GT(Get<TYECoffeeCup>("CoffeeCup1").growThis->LocalScale().x, 0);
}

TEST_F(Cooking, WhatIsHalfDoneCanBeFinishedAfterARestart) {
  Carry("Slice4", "Dish");
  Get<TYEFoodItem>("Slice4").ConsumeFood(true);
  Tap("Counter1"), Carry("Pie", "Cooker/Oven"), Wait(0.5f);
  Fry("Egg1"), Tap("HobKnob"), Tap("OvenDoor"), Wait(1.2f);
  // Adds up to 4.7 s on the flame, short of the 7.5 s after which an egg is burnt in the test
  // above, so it must be cooked and still there.
  Restart(), Wait(3.5f);
  EXPECT_TRUE(IsIn("Slice4", "Dish")) << "though it is bitten";
  EXPECT_TRUE(Get<TYEEgg>("Egg1").isCooked);
  Tap("HobKnob");
  Restart(), Wait(1);
  EXPECT_FALSE(Burns("Egg1"));
  EXPECT_EQ(Picture("Egg1"), "egg-fried-1");
  Tap("OvenDoor"), Wait(1), Tap("OvenDoor"), Wait(4), Tap("OvenDoor"), Wait(1);
  EXPECT_TRUE(Get<TYEFoodItem>("Pie").isCooked);
  EXPECT_TRUE(CanTouch("Pie"));
}

TEST_F(Cooking, CocoaFromTheBinCountsItsSipsAnew) {
  auto sip = [] { Get<TYEFoodItem>("Cocoa").ConsumeFood(true); };
  sip(), sip();
  Get<TYDraggableObject>("Cocoa").DestroyMe(), Wait(33);
  // If the two sips from before the bin still counted, this would be the third and start the
  // refill, and after 91 s the picture would be "cocoa-1".
  sip(), Wait(91);
  EXPECT_EQ(Picture("Cocoa"), "cocoa-2");
}

TEST_F(Showroom, ARecipeIsFinishedAlsoInARestartAndIsKnownUntilTheBowlIsRinsed) {
  Go("Food"), Go("RecipeBowl");
  // Held for 0.1 s the milk has no time to tilt, so nothing may reach the bowl; 1.3 s are enough.
  Hold("Milk1", "RecipeBowl", 0.1f), Wait(1);
  EXPECT_TRUE(Get<TYECrafting>("RecipeBowl").IsEmptyInventory()) << "before it has tilted";
  Hold("Milk1", "RecipeBowl", 1.3f), Wait(1);
  Carry("Egg1", "RecipeBowl"), Wait(1);
  EXPECT_EQ(Get<SpriteRenderer>("RecipeBowl/Sprites/Batter").color, Get<TYEFoodItem>("Egg1").eatParticleColor);
  Carry("Chocolate", "RecipeBowl");
  // Follows the last ingredient without a wait, so the recipe has to be completed by the restart
  // itself.
  Restart();
  auto& bowl = Get<TYECrafting>("RecipeBowl");
  // Has to stop the test here, because the next line reads the name through this result.
  ASSERT_TRUE(bowl.GetLastRecipe());
  EXPECT_EQ(bowl.GetLastRecipe()->name, "Chocolate");
  EXPECT_TRUE(bowl.fillObject->IsActive());
  EXPECT_TRUE(CanTouch("Chocolate"));
  Carry("Strawberry", "RecipeBowl"), Wait(1);
  // The strawberry was not taken in: a finished recipe blocks new ingredients until the bowl is
  // rinsed.
  EXPECT_TRUE(bowl.IsEmptyInventory());
  Tap("Rinse"), Wait(0.2f);
  EXPECT_FALSE(Thing("RecipeBowl/Sprites/Star").IsActive());
  Carry("Egg1", "RecipeBowl"), Wait(1);
  EXPECT_FALSE(bowl.IsEmptyInventory());
}

TEST_F(Showroom, MilkEggAndOneFlourMakeAMuffinOfThatFlour) {
  Go("Food"), Go("MixerCup");
  Carry("Flour_Orange", "MixerCup");
  // A second flour dropped over a cup that already has one. The orange muffin at the end shows
  // that the first flour decides.
  Carry("Flour_Brown", Position("MixerCup") + Vector2{-0.3f, 1});
  Carry("Egg2", "MixerCup");
  Hold("MixerCup", "MuffinMachine", 1);
  EXPECT_FALSE(Get<TYSocket>("MuffinMachine/Tray").FirstToy()) << "without milk";
  Carry("MixerCup", At(-18, 0.8f));
  Hold("Milk2", "MixerCup", 1);
  Carry("Milk2", At(-20, 0.8f));
  // The full mixture has to survive the restart, as the muffin is made from it afterwards.
  Restart();
  Hold("MixerCup", "MuffinMachine", 1), Wait(1);
  auto muffin = Get<TYSocket>("MuffinMachine/Tray").FirstToy();
  ASSERT_TRUE(muffin);
  EXPECT_EQ(Picture(muffin), "muffin-orange-1");
  EXPECT_FALSE(Get<TYEMixerCup>("MixerCup").CheckIfFloured());
}

}
