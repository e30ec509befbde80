#include "engine/physics/collider.h"
#include "extensions/food/coffee.h"
#include "extensions/food/food_item.h"
#include "extensions/food/glass.h"
#include "extensions/food/popcorn_box.h"
#include "extensions/food/spray.h"
#include "tests/fixtures/meal.h"

namespace Tillory::Test {
using namespace Extensions;

class Treats : public Meal {
 protected:
  static bool Squirts(const Which& bottle) { return Get<ParticleSystem>(bottle).IsEmitting(); }
};

TEST_F(Treats, TheSprayRunsOnlyAtAMouthAndUntilItIsLetGo) {
  Add("treats/spray", 14, "Mist");
  Keep("Mist", At(12, 3));
  EXPECT_FALSE(Squirts("Mist"));
  LetGo();
  Wait(1);
  Keep("Mist", "Ann/Sprites/Mouth");
  Wait(0.2f);
  EXPECT_TRUE(Squirts("Mist"));
  LetGo();
  EXPECT_FALSE(Squirts("Mist"));
}

TEST_F(Treats, SauceTipsTowardsFoodButNotOverADrink) {
  Add("food/pizza", 12, "Meal");
  Add("treats/ketchup", 14, "Sauce");
  for (auto [x, kind, angle] : {std::tuple{11.85f, GeneralConsumingSound::Bite, 225.f},
                                {12.15f, GeneralConsumingSound::Bite, 135.f},
                                {12.15f, GeneralConsumingSound::Drink, 0.f}}) {
    SCOPED_TRACE(angle);
    Get<TYEFoodItem>("Meal").generalConsumeSound = kind;
    Keep("Sauce", At(x, 1.6f));
    Wait(0.5f);
    EXPECT_NEAR(Toy("Sauce").Sprites()->WorldRotation(), angle, 0.1f);
    EXPECT_EQ(Squirts("Sauce"), angle != 0);
    LetGo();
    Wait(1);
    EXPECT_FALSE(Squirts("Sauce"));
    EXPECT_EQ(Toy("Sauce").Sprites()->LocalPosition(), Vector2());
    Carry("Sauce", At(14, 1));
    Wait(0.5f);
  }
}

TEST_F(Treats, LemonadeTipsAgainstTheMovementAndIsLevelAfterARestart) {
  Add("treats/glass", 12, "Drink1");
  auto slope = [] {
    auto& corners = Get<MeshFilter>("Drink1").mesh->vertices;
    return corners[3].y - corners[2].y;
  };
  for (int frame = 0; frame < 12; ++frame) {
    Toy("Drink1").SetWorldPositionX(Position("Drink1").x + 0.05f);
    TYDraggableObject::SimulateOnPointerHold(Toy("Drink1"), Toy("Drink1"), {});
    WaitFrames(1);
  }
  EXPECT_LT(slope(), -0.05f);
  Restart();
  Wait(0.5f);
  EXPECT_EQ(slope(), 0);
}

TEST_F(Treats, LemonadeIsDrunkAtOneGo) {
  Add("treats/glass", 12, "Drink1");
  EXPECT_TRUE(Shows("Drink1/Sprites/Drink"));
  Hold("Drink1", "Ann/Sprites/Mouth", 1);
  EXPECT_FALSE(Shows("Drink1/Sprites/Drink"));
  EXPECT_TRUE(Shows("Drink1/Sprites/Rim"));
}

TEST_F(Treats, ThePotFillsOnlyTheCupUnderItsSpoutAndStandsUpOverAFullOne) {
  Add("cooking/coffee-cup", 10, "First");
  Add("cooking/coffee-cup", 12, "Second");
  Add("treats/coffee-pot", 14, "Coffeepot");
  auto level = [](const char* cup) { return Get<TYECoffeeCup>(cup).growThis->LocalScale().x; };
  auto tilt = [] { return Toy("Coffeepot").Sprites()->LocalRotation(); };

  Keep("Coffeepot", At(12.55f, 1.6f));
  Wait(0.2f);
  EXPECT_NEAR(tilt(), 50, 0.1f);
  // The spout is over the other cup from one frame to the next.
  Toy("First").SetWorldPosition(Position("Second"));
  Toy("Second").SetWorldPosition(At(10, 1.3f));
  WaitFrames(2);
  float left = level("Second");
  EXPECT_TRUE(WaitUntil([&] { return level("First") >= 1; }, 2));
  WaitFrames(2);
  EXPECT_EQ(tilt(), 0);
  EXPECT_TRUE(left > 0 && left < 1);
  LetGo();
  Wait(1);
  EXPECT_EQ(level("Second"), left);

  Hold("Coffeepot", At(10.55f, 1.6f), 0.1f);
  left = level("Second");
  Wait(1);
  EXPECT_EQ(level("Second"), left);
  EXPECT_EQ(tilt(), 0);
  EXPECT_EQ(Toy("Coffeepot").Sprites()->LocalPosition(), Vector2());
}

TEST_F(Showroom, PopcornIsFilledToFivePiecesAndTakenOutOneByOne) {
  auto box = []() -> TYEPopcornBox& { return Get<TYEPopcornBox>("PopcornBox"); };
  auto open = [&]() -> Ref<TYClickSpawner> {
    for (auto& each : Thing("PopcornBox").GetComponentsBelow<TYClickSpawner>()) {
      if (each->GetComponent<Collider>()->IsEnabled()) return each;
    }
    return nullptr;
  };
  auto fill = [&] {
    Carry("PopcornBox", "PopcornMachine");
    Wait(0.5f);
    Tap("PopcornMachine");
    Wait(7);
  };
  Go("PopcornTable");
  EXPECT_FALSE(open());
  fill();
  Restart();
  EXPECT_NEAR(box().popcorn->transform.LocalPosition().y, 0.383f, 0.001f);
  for (int left = 5; left > 0; --left) {
    ASSERT_EQ(box().currLevel, left);
    ASSERT_TRUE(open());
    Carry(open(), At(-12 + static_cast<float>(left), 0.6f));
    Wait(0.3f);
  }
  EXPECT_FALSE(open());
  box().popcornState(-1);
  EXPECT_EQ(box().popcornSpawnerBlue->itemsLeft, 0);

  Tap("PopcornMachine");
  Wait(7);
  Carry("PopcornBox", "ParlourBin");
  Wait(2);
  EXPECT_EQ(box().currLevel, 0);
  EXPECT_FALSE(open());
}

}
