/*
 * Runs the farm's three machines, the mixer, the milk machine and the one that makes hats, by
 * putting something in place and tapping a switch. While a machine works, its button or what it
 * works on can't be touched; afterwards the tests check what it made and that things are free
 * again. Restarts in the middle of the work must either finish it or undo it cleanly, with nothing
 * lost or doubled.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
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
  // An angle of 0 is the arm lowered into the bowl and 90 is its place of rest, to which the
  // restart returns it.
  EXPECT_NEAR(Thing("Arm").transform.LocalAngle(), 0, 0.01f);
  Restart();
  EXPECT_TRUE(CanTouch("MixingBowl"));
  EXPECT_NEAR(Thing("Arm").transform.LocalAngle(), 90, 0.01f);
  EXPECT_TRUE(IsIn("Whisk", "MixingBowl"));

  Carry("MixingBowl", "Table");
  EXPECT_TRUE(IsIn("Whisk", "Arm"));
  Tap("Blender");
  // Without a bowl the mixer still runs: it is locked after one second and free again by 2.3.
  Wait(1);
  EXPECT_FALSE(CanTouch("Blender"));
  Wait(1.3f);
  EXPECT_TRUE(CanTouch("Blender"));
}

class MilkMachine : public Farm {
 protected:
  static float Tank() { return Get<TYCFarmHouseMilkMachine>("MilkMachine").milkQuantity->LocalScale().y; }
  // Found by its place, the third child of the first child, so a new order of the bucket's
  // children breaks these tests. Its height is the amount of milk, from 1 when full to 0.01 when
  // empty.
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
  // One bucket fills one bottle: the first took the tank from 1 to 0, so the second bottle stays
  // at 0.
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
  Wait(0.2f);  // it runs in
  // Both restarts here cut a flow short, first from bucket to tank and then from tank to bottle.
  // Each time the whole amount must have arrived, and the source must be empty.
  Restart();
  EXPECT_EQ(Tank(), 1);
  EXPECT_NEAR(InBucket().LocalScale().y, 0.01f, 0.001f);
  EXPECT_NEAR(Thing("Bucket").transform.Angle(), 0, 0.01f);
  Carry("Milk_01", "Spout");
  Tap("Start");
  Wait(0.3f);
  Restart();
  EXPECT_EQ(Bottle(), 4);
  EXPECT_EQ(Tank(), 0);
  EXPECT_TRUE(CanTouch("Milk_01"));
  // Six sips are more than the four a full bottle has, so the state must stop at 0, and the
  // restart must not fill it again.
  for (int sips = 0; sips < 6; ++sips) Get<Extensions::TYEFoodItem>("Milk_01").ConsumeFood(true);
  Restart();
  EXPECT_EQ(Bottle(), 0);
}

// ---- What is made of what grows

class MakingMachine : public Farm {
 protected:
  // What lies on its tongue then.
  std::string Make(const char* thing) {
    Carry(thing, "Hopper");
    Tap("Maker");
    EXPECT_FALSE(CanTouch(thing));
    // Long enough for the machine to finish. An empty name as the result means that the tongue is
    // bare, which is how the tests see a refusal.
    Wait(1.5f);
    auto made = Get<Core::TYSocket>("Tongue").FirstToy();
    return made ? made->object.name : "";
  }
};

TEST_F(MakingMachine, MakesHatsOfPailsAndRefusesWhatItDoesNotKnow) {
  Go("Barn");
  EXPECT_EQ(Make("Pail1"), "MadeHatPoppy1");
  Carry("Pail3", "Box_1");
  EXPECT_EQ(Make("Box_1"), "MadeHatHoney1");
  EXPECT_FALSE(IsIn("Pail3", "Box_1"));

  // Make names whatever lies on the tongue, so this hat has to go before a refusal can be seen.
  Carry("MadeHatHoney1", "PailRack");
  EXPECT_EQ(Make("Box_2"), "");
  EXPECT_EQ(Make("MadeHatPoppy1"), "");
  EXPECT_TRUE(IsIn("MadeHatPoppy1", "Hopper"));
  EXPECT_TRUE(CanTouch("MadeHatPoppy1"));
}

TEST_F(MakingMachine, NeverRunsOutAndGoesOnAfterARestart) {
  Go("Barn");
  for (int i = 0; i < 5; ++i) {
    EXPECT_NE(Make("Pail2"), "");
    Wait(33);  // until it is back
  }
  Carry("Pail4", "Hopper");
  Tap("Maker");
  Wait(0.4f);
  // The restart comes 0.4 seconds into the work, and the pail must still become a hat, just one.
  Restart();
  Wait(2);  // it goes on
  EXPECT_TRUE(IsIn("MadeHatLeaf1", "Tongue"));
  EXPECT_EQ(Make("Pail5"), "MadeHatSky1");
}

}
