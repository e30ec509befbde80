#include "extensions/food/bottle.h"
#include "extensions/food/bowls.h"
#include "extensions/food/cup.h"
#include "extensions/food/water_filler.h"
#include "tests/fixtures/meal.h"

namespace Tillory::Test {

using Extensions::TYEBottle, Extensions::TYEBowl, Extensions::TYECup, Extensions::TYEWaterFiller;

class Drinks : public Meal {
 protected:
  Drinks() { Add("cup", 14.5f, "Cup"); }

  static TYECup& Cup() { return Get<TYECup>("Cup"); }
  static float ShownLevel(const Which& thing) {
    return Get<SpriteRenderer>(Get<Extensions::TYEWaterSpriteController>(thing)).Values().Number("_Cutoff");
  }
  static bool IsUpright(const Which& bottle) {
    auto sprites = Toy(bottle).Sprites();
    return std::abs(std::remainder(sprites->LocalRotation(), 360.f)) < 0.1f &&
           sprites->LocalPosition().Length() < 0.01f;
  }
};

TEST_F(Drinks, AColourIsMixedInOnce) {
  constexpr Color red{1, 0, 0, 1}, blue{0, 0, 1, 1};
  Color plum = Lerp(red, blue, 0.5f);  // an empty cup takes what comes as it is
  for (auto [incoming, mixed] : {std::pair{red, red}, {red, red}, {TYECup::noColor, red}, {red, red}, {blue, plum}}) {
    EXPECT_TRUE(Cup().Fill(0.125f, incoming));
    EXPECT_EQ(Cup().color, mixed);
  }
  Cup().Pour(0.625f);
  Cup().Fill(0.1f, blue);
  EXPECT_EQ(Cup().Controller()->GetColor(), blue);
}

TEST_F(Drinks, AFullCupSaysSoUntilItIsStoppedAndTakesMoreAfterTwoSips) {
  static int calls;
  Cup().OnIsFull.Add([](Sender) { ++calls; });
  Cup().FillAll();
  ASSERT_TRUE(WaitUntil([] { return Cup().IsFilled(); }, 3));
  calls = 0;
  Wait(1);
  EXPECT_NEAR(calls, 10, 2);
  EXPECT_FALSE(Cup().waterSocket->Collider()->IsEnabled());
  Keep("Cup", "Ann/Sprites/Mouth");
  ASSERT_TRUE(WaitUntil([] { return !Cup().IsFilled(); }, 1));
  Wait(0.7f);
  LetGo();
  EXPECT_NEAR(ShownLevel("Cup"), 0.6f, 0.01f);
  EXPECT_TRUE(Heard("drink"));
  EXPECT_TRUE(Cup().waterSocket->Collider()->IsEnabled());
  Restart();
  Wait(0.1f);
  EXPECT_NEAR(ShownLevel("Cup"), 0.6f, 0.01f);
}

TEST_F(Drinks, WhatRefillsDoesSoOnlyOutOfView) {
  // The bottle's last sip takes exactly what is left.
  for (auto prefab : {"food/star-cup", "food/milk"}) {
    SCOPED_TRACE(prefab);
    auto& vessel = Get<Extensions::TYEVessel>(Add(prefab, 12, prefab + 5));
    while (!vessel.IsEmpty()) vessel.Drink();
    Wait(4);
    EXPECT_TRUE(vessel.IsEmpty());
    Go("Food");
    Wait(2);
    EXPECT_TRUE(vessel.IsFilled());
    Go(vessel);
  }
}

TEST_F(Drinks, ABottlePoursUntilItsTargetIsFullWhichGainsTwiceAsMuch) {
  Add("food/bowl", 20, "Bowl");
  auto& milk = Get<TYEBottle>(Add("food/milk", 12, "Milk"));
  for (auto target : {"Cup", "Bowl"}) {
    SCOPED_TRACE(target);
    milk.scale = 1;
    Keep("Milk", target);
    Wait(1.2f);
    EXPECT_FALSE(IsUpright("Milk"));
    EXPECT_GT(milk.waterParticle->ParticleCount(), 0);
    Wait(3);
    EXPECT_EQ(ShownLevel(target), 1);
    EXPECT_NEAR(milk.scale, 0.47f, 0.04f);
    EXPECT_TRUE(IsUpright("Milk"));
    EXPECT_EQ(milk.waterParticle->ParticleCount(), 0);
    LetGo();
    Carry("Milk", At(12, 1));
  }
}

TEST_F(Drinks, ABottleThatIsDisturbedStandsUprightAndPoursNoMore) {
  Add("food/milk", 12, "Milk");
  std::pair<const char*, std::function<void()>> cases[] = {
      {"let go", [&] { LetGo(), Wait(0.3f); }},
      {"saved while it turns back", [&] { LetGo(), Restart(); }},
      {"saved while it pours", [&] { Restart(); }},
      {"taken by the pool", [&] { Toy("Milk").DestroyMe(), LetGo(), Wait(0.5f); }}};
  for (auto& [name, disturb] : cases) {
    SCOPED_TRACE(name);
    Cup().scale = 0;
    Carry("Milk", At(12, 1));
    Keep("Milk", "Cup");
    ASSERT_TRUE(WaitUntil([] { return Cup().scale > 0; }, 2));
    disturb();
    EXPECT_TRUE(IsUpright("Milk"));
    float level = Cup().scale;
    Wait(1);
    EXPECT_EQ(Cup().scale, level);
  }
}

TEST_F(Drinks, ABottleCanLookForItsTargetAtOnePoint) {
  auto& milk = Get<TYEBottle>(Add("food/milk", 12, "Milk"));
  milk.useRaycast = true;
  milk.wateringPoint = {-2, 0};
  milk.containersSocket.socketTag = milk.glassSocket;
  Cup().waterSocket->object.SetLayer(PhysicsLayer::L_SOCKET());
  Vector2 opening = Cup().waterSocket->WorldPosition();
  Hold("Milk", opening + Vector2{2, 2}, 1);
  EXPECT_TRUE(Cup().IsEmpty());
  Wait(1);
  Hold("Milk", opening + Vector2{2, 0}, 1);
  EXPECT_FALSE(Cup().IsEmpty());
}

TEST_F(Drinks, TheSinkFillsACupAndStopsByItself) {
  auto& sink = Get<TYEWaterFiller>(Add("kitchen/sink", 11, "Sink", 1.95f));
  Carry("Cup", "Sink");
  Wait(0.5f);
  Tap("Sink/Knob");
  Wait(0.5f);
  Tap("Sink/Knob");
  float level = Cup().scale;
  Wait(1);
  EXPECT_GT(level, 0);
  EXPECT_EQ(Cup().scale, level);
  Tap("Sink/Knob");
  Wait(3);
  EXPECT_TRUE(Cup().IsFilled());
  EXPECT_FALSE(sink.isPlaying);
  EXPECT_FALSE(sink.particle->IsPlaying());
  EXPECT_EQ(Thing("Sink/Puddle").transform.LocalScale().x, 0);
}

TEST_F(Drinks, ARunningTapMakesAPuddleUntilACupIsPutUnderIt) {
  auto& sink = Get<TYEWaterFiller>(Add("kitchen/sink", 11, "Sink", 1.95f));
  Tap("Sink/Knob");
  Wait(4);
  EXPECT_NEAR(Thing("Sink/Puddle").transform.LocalScale().x, 1, 0.02f);
  Carry("Cup", "Sink");
  Wait(1);
  EXPECT_FALSE(sink.particle->IsPlaying());
  EXPECT_LE(Cup().scale, 0.05f);
  Restart();
  Wait(10);
  EXPECT_EQ(Thing("Sink/Puddle").transform.LocalScale().x, 0);
  Tap("Sink/Knob");
  Restart();
  EXPECT_FALSE(Get<TYEWaterFiller>("Sink").particle->IsPlaying());
  Tap("Sink/Knob");
  EXPECT_TRUE(Get<TYEWaterFiller>("Sink").particle->IsPlaying()) << "into the cup";
}

TEST_F(Drinks, TheJuiceMachineMixesAndLeavesACupAloneThatIsTaken) {
  auto& machine = Get<TYEWaterFiller>(Add("kitchen/juice-machine", 11, "Machine", 1.95f));
  Color red = machine.buttons[0].color, yellow = machine.buttons[1].color;
  Carry("Cup", "Machine");
  Wait(0.5f);
  Tap("Machine/Red");
  Tap("Machine/Yellow");
  EXPECT_EQ(Cup().color, Lerp(red, yellow, 0.5f));
  EXPECT_EQ(machine.particle->main.startColor.colorMax, yellow);
  Carry("Cup", At(14, 1));
  Wait(2);
  EXPECT_LT(Cup().scale, 0.5f);
  EXPECT_FALSE(machine.particle->IsPlaying());
}

TEST_F(Drinks, ABowlKeepsItsPiecesOverARestartAndLosesThemInTheBin) {
  auto ring = Get<TYEBowl>(Add("food/cereal-bowl", 12, "Bowl")).sprites.at(0)->sprite;
  for (int piece = 0; piece < 30; ++piece) Get<TYEBowl>("Bowl").AddItemAndMat(ring);
  EXPECT_TRUE(Get<TYEBowl>("Bowl").sprites.back()->sharedMaterial);
  Get<TYEBowl>("Bowl").Fill(0.5f);
  Get<TYEBowl>("Bowl").GetItem(0.08f);
  Restart();
  auto& bowl = Get<TYEBowl>("Bowl");
  EXPECT_EQ(bowl.Count(), bowl.capacity - 2);
  Feed("Bowl", 0.6f);
  EXPECT_NEAR(bowl.scale, 0.5f - 0.08f - bowl.pourSpeed, 0.001f);
  Toy("Bowl").DestroyMe();
  WaitFrames(1);
  EXPECT_TRUE(bowl.IsEmpty());
  EXPECT_EQ(bowl.spriteContainer->transform.ChildCount(), 0);
}

TEST_F(Drinks, TheCaveBowlIsDrunkOnlyWhileItIsAtTheMouth) {
  Add("food/cave-bowl", 12, "Bowl");
  Transform& water = Thing("Bowl/Sprites/Water").transform;
  Feed("Bowl", 0.5f);
  float left = water.LocalScale().x;
  Wait(1);
  EXPECT_NEAR(left, 0.55f, 0.2f);
  EXPECT_EQ(water.LocalScale().x, left);
  Feed("Bowl", 2);
  EXPECT_EQ(water.LocalScale().x, 0);
}

}
