/*
 * Follows a cup through the restaurant by its currentState: 0 is empty, and the machine fills it
 * up to 4. Filling takes time, so the tests break it off by a restart or by taking the cup away,
 * and see which state is left.
 */
#include <algorithm>

#include "core/toys/draggable.h"
#include "engine/effects/particle_system.h"
#include "engine/objects/scene.h"
#include "extensions/food/food_item.h"
#include "tests/fixtures/hotel.h"

namespace Tillory::Test {

TEST_F(Hotel, TheCoffeeMachineFillsACupThatStandsBelowIt) {
  auto coffee = [] { return Get<Extensions::TYEFoodItem>("CoffeeCup1").currentState; };
  Go("Restaurant");
  Carry("CoffeeCup4", "Table");
  Tap("CoffeeMaker");
  // CoffeeCup4 has gone to the table and no other cup has been brought to the spout yet, so
  // nothing may pour.
  EXPECT_FALSE(Heard("pour"));
  Carry("CoffeeCup1", "Spout");
  EXPECT_EQ(coffee(), 0);
  Tap("CoffeeMaker");
  EXPECT_TRUE(Heard("pour"));
  Wait(1.3f);
  EXPECT_FALSE(CanTouch("CoffeeCup1"));
  EXPECT_FALSE(CanTouch("CoffeeMaker"));
  EXPECT_GT(coffee(), 0);
  // The cup is partly filled and locked at this point. The restart must finish the filling at once
  // and free the machine.
  Restart();
  EXPECT_EQ(coffee(), 4);
  EXPECT_TRUE(CanTouch("CoffeeMaker"));
  Carry("CoffeeCup1", "Table");
  EXPECT_FALSE(IsIn("CoffeeCup1", "Spout"));
  EXPECT_TRUE(CanTouch("CoffeeCup2"));  // the next one
}

TEST_F(Hotel, ACupThatThePoolTakesFromTheSpoutStaysEmpty) {
  Go("Restaurant");
  Carry("CoffeeCup4", "Table");
  Carry("CoffeeCup1", "Spout");
  Tap("CoffeeMaker");
  Wait(0.2f);
  Get<Core::TYDraggableObject>("CoffeeCup1").DestroyMe();
  // Long enough for the filling to have ended, so a late step of it would show in the cup.
  Wait(3);
  EXPECT_EQ(Get<Extensions::TYEFoodItem>("CoffeeCup1").currentState, 0);
  EXPECT_TRUE(CanTouch("CoffeeMaker"));
}

TEST_F(Hotel, OnlyAFullCupDripsAtAMouth) {
  Go("Restaurant");
  auto& coffee = Get<Extensions::TYEFoodItem>("CoffeeCup1");
  for (int state : {0, 2}) {
    SCOPED_TRACE(state);
    coffee.currentState = state;
    Keep("CoffeeCup1", "CH_HotelCook/Sprites/Mouth");
    auto drips = [] {
      auto effects = Scene::Current().FindAll<ParticleSystem>();
      return std::ranges::any_of(effects, [](auto& effect) { return effect->object.name == "bite(Clone)"; });
    };
    // An empty cup uses up the whole 2 s, as its answer must be that no drip came.
    EXPECT_EQ(WaitUntil(drips, 2), state > 0);
    LetGo();
    Wait(1);
  }
}

}
