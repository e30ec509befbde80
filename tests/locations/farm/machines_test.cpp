#include "extensions/food/food_item.h"
#include "locations/farm/milk_machine.h"
#include "tests/fixtures/farm.h"

namespace Tillory::Test {

using namespace Custom::FarmHouse;

TEST_F(Farm, TheMixerStirsWhatStandsBelowItAndIsFreeAgainAfterARestart) {
  Go("Kitchen");
  EXPECT_TRUE(IsIn("Whisk", "MixingBowl"));
  Tap("Blender");
  Wait(1.5f);
  EXPECT_FALSE(CanTouch("MixingBowl"));
  EXPECT_NEAR(Thing("Arm").transform.LocalAngle(), 0, 0.01f);
  Restart();
  EXPECT_TRUE(CanTouch("MixingBowl"));
  EXPECT_NEAR(Thing("Arm").transform.LocalAngle(), 90, 0.01f);
  EXPECT_TRUE(IsIn("Whisk", "MixingBowl"));

  Carry("MixingBowl", "Table");
  EXPECT_TRUE(IsIn("Whisk", "Arm"));
  Tap("Blender");
  Wait(1);
  EXPECT_FALSE(CanTouch("Blender"));
  Wait(1.3f);
  EXPECT_TRUE(CanTouch("Blender"));
}

class MilkMachine : public Farm {
 protected:
  static float Tank() { return Get<TYCFarmHouseMilkMachine>("MilkMachine").milkQuantity->LocalScale().y; }
  static Transform& InBucket() { return Thing("Bucket").transform.Child(0).Child(2); }
  static int Bottle() { return Get<Extensions::TYEFoodItem>("Milk_01").currentState; }
  void PourABucket() {
    InBucket().SetLocalScale({1, 1, 1});
    Hold("Bucket", "Funnel", 2);
  }
};

TEST_F(MilkMachine, TakesABucketOfMilkAndFillsOneBottle) {
  Go("Yard");
  PourABucket();
  EXPECT_EQ(Tank(), 1);
  EXPECT_NEAR(InBucket().LocalScale().y, 0.01f, 0.001f);
  EXPECT_NEAR(Thing("Bucket").transform.Angle(), 0, 0.01f);

  Carry("Milk_01", "Spout");
  Tap("Start");
  EXPECT_FALSE(CanTouch("Milk_01"));
  Wait(1);
  EXPECT_EQ(Bottle(), 4);
  EXPECT_EQ(Tank(), 0);
  Carry("Milk_01", "Crate");
  Carry("Milk_02", "Spout");
  Tap("Start");
  Wait(1);
  EXPECT_EQ(Get<Extensions::TYEFoodItem>("Milk_02").currentState, 0);

  Carry("Wool", "Spout");
  EXPECT_FALSE(IsIn("Wool", "Spout"));
}

TEST_F(MilkMachine, NeitherLosesNorDoublesMilkWhenTheGameIsLeft) {
  Go("Yard");
  InBucket().SetLocalScale({1, 1, 1});
  Keep("Bucket", "Funnel");
  Wait(0.7f);  // it runs in
  Restart();
  EXPECT_EQ(Tank(), 1);
  EXPECT_NEAR(Thing("Bucket").transform.Angle(), 0, 0.01f);
  Carry("Milk_01", "Spout");
  Tap("Start");
  Wait(0.3f);
  Restart();
  EXPECT_EQ(Bottle(), 4);
  EXPECT_EQ(Tank(), 0);
  EXPECT_TRUE(CanTouch("Milk_01"));
  for (int sips = 0; sips < 6; ++sips) Get<Extensions::TYEFoodItem>("Milk_01").ConsumeFood(true);
  Restart();
  EXPECT_EQ(Bottle(), 0);
}

}
