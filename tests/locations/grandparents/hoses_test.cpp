/*
 * Plays the grandparents' garden and garage with simulated fingers and checks how nozzles, hoses
 * and taps behave. The fixture opens the garden; a test then moves things by name, lets game time
 * pass with Wait, and reads positions, pictures, particle emission or component fields. What one
 * round of a loop leaves behind is there in the next, so the order of rounds matters, above all
 * dry before wet. Several tests break an action off with Restart or a second finger to see that
 * the hose still settles.
 */
#include "locations/grandparents/hoses.h"

#include "core/toys/draggable.h"
#include "engine/effects/line_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/pets/garden/seed_hole.h"
#include "extensions/pets/pet_controller.h"
#include "locations/grandparents/chain_hose.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {
namespace {

using namespace Custom::Grandparents;
using Extensions::TYEPetController;
using Extensions::TYESeedHole;

class GrandparentsGarden : public PlayedApp {
 protected:
  GrandparentsGarden() : PlayedApp("grandparents") { Go("Garden"); }

  static bool Sprays(const Which& nozzle) { return Get<ParticleSystem>(nozzle).IsEmitting(); }
  void Sow(const std::string& hole, const std::string& bag) {
    Tap(hole + "/Spot");
    Carry(bag, hole);
    Wait(3);
  }
  // From the nozzle to the ground.
  static std::vector<Vector3> Chain() {
    // Takes the last point of each line below Chain, so the result has as many places as there are
    // lines.
    std::vector<Vector3> way;
    for (auto& line : Thing("ChainHose/Chain").GetComponentsBelow<LineRenderer>())
      way.push_back(line->positions.back());
    return way;
  }
};

// ---- The hose on its chain

TEST_F(GrandparentsGarden, AChainHoseGrowsPlantsAndRinsesTheDogOnlyWhileItsTapIsOpen) {
  Sow("Hole2", "DaisyBag");
  // The finger moves ShowerHead, but it is Wet that has to reach the target, so the offset between
  // them is taken off. If Wet lay at (1, -2) from the head, a hole at (5, 1) would need the head
  // at (4, 3).
  Vector2 toPlant = Position("Hole2") - (Position("ShowerHead/Wet") - Position("ShowerHead"));
  Vector2 toDog = Position("Mud") + Vector2{0, 1} - (Position("ShowerHead/Wet") - Position("ShowerHead"));
  // The dry round has to come first: nothing is sown or dirtied again in between, so a wet round
  // would leave a grown plant and a rinsed dog behind.
  for (bool isOpen : {false, true}) {
    SCOPED_TRACE(isOpen);
    if (isOpen) Tap("BarrelTap");
    EXPECT_EQ(Sprays("ShowerHead/Rose"), isOpen);
    Hold("ShowerHead", toDog, 3);
    EXPECT_EQ(!Get<TYEPetController>("Mud")._dirtPatterns, isOpen);
    Hold("ShowerHead", toPlant, 12);
    EXPECT_EQ(Get<TYESeedHole>("Hole2").isGrown, isOpen);
  }
}

TEST_F(GrandparentsGarden, ANozzleStaysInItsBoxGoesBackAndTheChainComesToRest) {
  Vector2 home = Position("ShowerHead");
  Keep("ShowerHead", At(0, 8));
  // The finger asks for a place further off, yet the nozzle stops at Most while it is still held.
  EXPECT_NEAR(Distance(Position("ShowerHead"), Position("Barrel/Most")), 0, 0.01f);
  Wait(6);
  LetGo();
  // There is no Wait after LetGo, so the nozzle must be home by the time that returns.
  EXPECT_NEAR(Distance(Position("ShowerHead"), home), 0, 0.01f);
  Wait(5);
  auto chain = Chain();
  // Ends the test if the count is wrong, since an empty chain would pass the loop below without
  // one check.
  ASSERT_EQ(chain.size(), 16u);
  for (auto& place : chain) {
    EXPECT_GE(place.x, Position("BarrelTap").x - 0.01f);
    EXPECT_LE(place.x, home.x + 0.01f);
    EXPECT_GE(place.y, 1.39f);
  }
  Wait(1);
  // Compares the floats exactly: a chain that only slows down would still fail.
  EXPECT_EQ(Chain(), chain);
}

TEST_F(GrandparentsGarden, AHeldNozzleComesHomeAfterASecondFingerAPauseOrARestart) {
  Vector2 home = Position("ShowerHead");
  for (std::string interruption : {"a finger", "a pause", "a restart"}) {
    SCOPED_TRACE(interruption);
    Keep("ShowerHead", At(-16, 4));
    Wait(1);
    if (interruption == "a finger") Tap("ShowerHead");
    if (interruption == "a pause") Pause();
    if (interruption == "a restart") Restart();
    Wait(5);
    LetGo();
    Wait(6);
    EXPECT_NEAR(Distance(Position("ShowerHead"), home), 0, 0.01f);
    auto chain = Chain();
    Wait(1);
    EXPECT_EQ(Chain(), chain);
    // The next round has to take hold of the nozzle again.
    EXPECT_TRUE(CanTouch("ShowerHead"));
  }
}

TEST_F(GrandparentsGarden, WaterRunsOnAfterARestartAndTheNextTapShutsIt) {
  // Only the first element spells out std::pair, and the list takes its type from that one.
  for (auto [tap, nozzle] : {std::pair{"BarrelTap", "ShowerHead/Rose"}, {"ReelTap", "SprayGun/Jet"}}) {
    SCOPED_TRACE(tap);
    Tap(tap);
    Restart();
    Wait(0.5f);
    EXPECT_TRUE(Sprays(nozzle));
    EXPECT_EQ(Picture(tap), "tap-on");
    // A single tap must shut it. If the water came back after the restart but the tap had
    // forgotten that it was open, this tap would open it once more.
    Tap(tap);
    EXPECT_FALSE(Sprays(nozzle));
    EXPECT_EQ(Picture(tap), "tap-off");
  }
}

// ---- The spray gun and its reel

TEST_F(GrandparentsGarden, ASprayGunTurnsToBothSidesWatersThereAndGoesBack) {
  Vector2 holder = Position("SprayGun");
  for (std::string side : {"Left", "Right"}) {
    Tap(side + "Plot/Hole/Spot");
    Tap(side + "Seedling");
  }
  for (bool isOpen : {false, true}) {
    if (isOpen) Tap("ReelTap");
    // The number is the expected x scale: 1 leaves the gun as it is for the left plot, -1 mirrors
    // it for the right one.
    for (auto [hole, side] : {std::pair{"LeftPlot/Hole", 1.f}, {"RightPlot/Hole", -1.f}}) {
      SCOPED_TRACE(hole);
      Keep("SprayGun", Position(hole) + Vector2{0, 1.2f});
      EXPECT_EQ(Thing("SprayGun").transform.LocalScale().x, side);
      Wait(3.5f);
      LetGo();
      Wait(0.5f);
      EXPECT_EQ(Get<TYESeedHole>(hole).isGrown, isOpen);
      EXPECT_NEAR(Distance(Position("SprayGun"), holder), 0, 0.01f);
      EXPECT_TRUE(IsIn("SprayGun", "Holder"));
    }
  }
}

TEST_F(GrandparentsGarden, AHoseIsTakenOffRolledUpAndLaidOutAgainAtItsHook) {
  // Besides its answer, each call checks that the parts agree: Coil, ReelHose and SprayGun are
  // there together, and HoseRoll just when they are not.
  auto isLaidOut = [] {
    bool is = Thing("Coil").IsActive();
    EXPECT_EQ(Thing("ReelHose").IsActive(), is);
    EXPECT_EQ(Thing("SprayGun").IsActive(), is);
    EXPECT_NE(Thing("HoseRoll").IsActive(), is);
    return is;
  };
  EXPECT_TRUE(isLaidOut());
  Tap("ReelTap");
  Tap("Coil");
  Wait(0.5f);
  EXPECT_TRUE(isLaidOut()) << "a tap lays it out again at once";
  Carry("Coil", At(-8, 0.8f));
  Wait(1);
  EXPECT_FALSE(isLaidOut());
  Restart();
  EXPECT_FALSE(isLaidOut());
  Carry("HoseRoll", "Hook");
  Wait(0.5f);
  EXPECT_TRUE(isLaidOut());
  // The tap was opened before the hose was rolled up and has not been touched since, so the water
  // has to return with the hose.
  EXPECT_TRUE(Sprays("SprayGun/Jet"));
  Restart();
  EXPECT_TRUE(isLaidOut());
}

TEST_F(GrandparentsGarden, AGunInAnotherHandGoesAlongWhenItsHoseIsRolledUp) {
  // The second place is about 0.14 from the Holder, so the gun is also let go right beside it.
  for (Vector2 place : {At(-10, 4), Position("Holder") + Vector2{0.1f, 0.1f}}) {
    Keep("SprayGun", place);
    Carry("Coil", At(-8, 0.8f));
    EXPECT_FALSE(Thing("SprayGun").IsActive());
    // This finger lets go of a gun that is already inactive. If its grip outlived that, the gun
    // could not be touched below.
    LetGo();
    Wait(1);
    Carry("HoseRoll", "Hook");
    Wait(0.5f);
    EXPECT_TRUE(IsIn("SprayGun", "Holder") && CanTouch("SprayGun"));
  }
}

TEST_F(GrandparentsGarden, AFuelGunKeepsItsSideAndItsPumpComesToTheFrontMeanwhile) {
  Go("Garage");
  auto layer = [] { return Get<SpriteRenderer>("PumpPost/Cover").SortingLayerName(); };
  Tap("Lever");
  EXPECT_TRUE(Sprays("FuelGun/Jet"));
  Keep("FuelGun", At(9, 3));
  // The cover changes its layer only for as long as the gun is held; it is back in S_INTERACTIVE
  // half a second after LetGo.
  EXPECT_EQ(layer(), "S_DRAGGABLE");
  EXPECT_EQ(Thing("FuelGun").transform.LocalScale().x, 1);
  LetGo();
  Wait(0.5f);
  EXPECT_EQ(layer(), "S_INTERACTIVE");
  EXPECT_TRUE(IsIn("FuelGun", "PumpPost/Holder"));
}

}
}
