/*
 * Runs water through tub, taps, ducks and hoses and checks levels, jets and where things end up,
 * also after a restart. The tub's level is read from the height scale of its water, 0 when empty
 * and 1 when full, and ducks stay in the pond just while there is water. Hoses are followed
 * through their points, whose last one must lie at the nozzle.
 */
#include "extensions/household/duck.h"
#include "extensions/household/hose.h"
#include "extensions/household/sink.h"
#include "tests/fixtures/bare_room.h"

namespace Tillory::Test {

// Looks at one particle system below the object, which must have one because the result is used
// unchecked.
static bool Sprays(const Which& thing) { return thing.Find().GetComponentBelow<ParticleSystem>()->IsEmitting(); }

TEST_F(Home, ATubRunsWhileEitherTapIsOpenAlsoAfterARestart) {
  auto level = [] { return Thing("Bath/Level").transform.LocalScale().y; };
  Go("Bath");
  Tap("Bath/Hot");
  Tap("Bath/Cold");
  // Hot is shut again while cold stays open, so the water that runs after the restart comes from
  // one tap alone.
  Tap("Bath/Hot");
  Restart();
  EXPECT_EQ(Picture("Bath/Cold"), "tap-on");
  EXPECT_TRUE(Sprays("Bath/Spout"));
  EXPECT_TRUE(WaitUntil([&] { return level() >= 1; }));
  Tap("Bath/Cold");
  EXPECT_EQ(Picture("Bath/Cold"), "tap-off");
  EXPECT_FALSE(Sprays("Bath/Spout"));
  // Draining is slow: the tub still counts as full 44 s after the tap is shut and is empty at 48
  // s.
  Wait(44);
  EXPECT_GE(level(), 1);
  Wait(4);
  EXPECT_LE(level(), 0);
}

TEST_F(Home, DucksSwimInAFullTubAfterAnyRestartAndFallOutWhenItDrains) {
  Go("Bath");
  Restart();
  Hold("BathDuck2", Position("Bath/Pond"), 0.1f);
  EXPECT_FALSE(IsIn("BathDuck2", "Bath/Pond"));
  Tap("Bath/Hot");
  Wait(5);
  Carry("BathDuck1", "Bath/Pond");
  Restart();
  ASSERT_TRUE(IsIn("BathDuck1", "Bath/Pond"));

  Tap("BathDuck1/Sprites/Switch");
  float least = 0, most = 0;
  for (int frame = 0; frame < 600; ++frame) {
    WaitFrames(1);
    float x = Position("BathDuck1").x - Position("Bath").x;
    least = std::min(least, x), most = std::max(most, x);
  }
  EXPECT_NEAR(least, -2.6f, 0.05f);
  EXPECT_NEAR(most, 2.6f, 0.05f);

  Tap("Bath/Hot");
  // Longer than those 48 s, so the tub is empty when the duck is switched off. It must then change
  // its parent without a jump.
  Wait(50);
  Vector2 place = Position("BathDuck1");
  Tap("BathDuck1/Sprites/Switch");
  Wait(1);
  EXPECT_TRUE(IsIn("BathDuck1", "Bath/Bottom"));
  EXPECT_NEAR(Distance(Position("BathDuck1"), place), 0, 0.01f);
}

TEST_F(Home, WhatIsLetGoOverADuckInAnEmptyTubStaysInIt) {
  Go("Bath");
  Carry("BathDuck1", "Bath"), Wait(0.5f);
  Carry("Sponge1", Position("BathDuck1") + Vector2{0, 0.4f}), Wait(0.5f);
  EXPECT_TRUE(IsIn("Sponge1", "Bath/Bottom"));
}

TEST_F(Home, DucksThatWereSavedInATubWithoutWaterFallOut) {
  Go("Bath");
  Tap("Bath/Hot");
  Wait(5);
  Tap("Bath/Hot");
  Carry("BathDuck1", "Bath/Pond");
  ASSERT_TRUE(IsIn("BathDuck1", "Bath/Pond"));
  // Makes a saved state that has a duck in the pond but no water.
  Get<TYEGrandparentsSinkController>("Bath").itsWater = false;
  Restart();
  Wait(2);
  EXPECT_FALSE(IsIn("BathDuck1", "Bath/Pond"));
  EXPECT_TRUE(CanTouch("BathDuck1"));
}

TEST_F(Home, AGardenHoseUnrollsAtItsTapFollowsItsEndAndStaysInTheGarden) {
  Go("StandPipe");
  Restart();
  Carry("HoseRoll", "Coupling");
  Wait(0.5f);
  EXPECT_FALSE(Thing("HoseRoll").IsActive());
  Tap("HoseTap");
  Restart();
  EXPECT_TRUE(Sprays("HoseNozzle"));
  Hold("HoseNozzle", "ToLivingRoom", 2);
  EXPECT_EQ(Room(), "Garden");
  Carry("HoseNozzle", At(-15, 4.5f));
  Wait(3);
  EXPECT_LT(Position("HoseNozzle").y, 2);
  EXPECT_NEAR(Distance(Vector2(Get<TYEHose>("GardenHose").Points().back()), Position("HoseNozzle")), 0, 0.01f);

  Keep("HoseNozzle", At(-15, 4));
  // The back button is pressed while the nozzle is in the hand, and the hose's end must still be
  // saved in the garden.
  PressBack();
  Wait(1);
  LetGo();
  Wait(3);
  Restart();
  EXPECT_TRUE(IsIn(Get<TYEHose>("GardenHose").end, "Garden"));
}

TEST_F(Home, AHoseSagsAndIsSplitWhereItLeavesItsRadius) {
  auto& hose = Get<TYEHose>("ShowerHose");
  hose.minPoint = -3;
  hose.MoveRope({0, 0});
  EXPECT_NEAR(hose.Points().at(4).y - hose.WorldPositionY(), -1.05f, 0.01f);
  EXPECT_FALSE(hose.frontLine->IsEnabled());
  hose.minPoint = 0;
  hose.MoveRope({6, 0});
  // In even steps of 0.75 a length of 6 has nine points. Two behind and eight in front make ten,
  // as the point where the hose is split belongs to both lines.
  EXPECT_EQ(hose.backLine->positions, (std::vector<Vector3>{{0, 0, 0}, {0.75f, 0, 0}}));
  EXPECT_EQ(hose.frontLine->positions.size(), 8u);
}

TEST_F(Home, AHosesJetRunsWhileItFlows) {
  auto& hose = Get<TYEHose>("ShowerHose");
  hose.particle = Get<ParticleSystem>("ShowerHead");
  for (bool flows : {true, false}) {
    hose.SetParticle(flows);
    hose.MoveRope({2, 0});
    EXPECT_EQ(hose.particle->IsEmitting(), flows);
  }
}

TEST_F(Showroom, ANozzleSpraysWithinItsBoxAndGoesBackDry) {
  Go("HoseCabinet");
  Restart();
  Keep("FireNozzle", At(-15, 8));
  EXPECT_TRUE(Sprays("FireNozzle"));
  // The finger is far outside the box, so the nozzle stops at its corner.
  EXPECT_NEAR(Distance(Position("FireNozzle"), Position("HoseCabinet/Most")), 0, 0.01f);
  LetGo();
  Wait(1);
  EXPECT_FALSE(Sprays("FireNozzle"));
  EXPECT_NEAR(Distance(Position("FireNozzle"), Position("NozzleHolder")), 0, 0.01f);
}

}
