/*
 * Exercises the therapy room by carrying, tapping and holding toys and people, letting time pass
 * and then checking positions, sockets and active objects. The fixture goes to the room before the
 * body of a test runs, and later steps build on what earlier ones left there. A restart in the
 * middle of a test checks that the state comes back from what was saved. Asserts guard the setup,
 * and expectations check the outcome.
 */
#include "core/toys/draggable.h"
#include "engine/effects/line_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "extensions/pets/pet_controller.h"
#include "locations/hospital/bathing.h"
#include "locations/hospital/treadmill.h"
#include "tests/fixtures/hospital.h"

namespace Tillory::Test {

using namespace Custom::Hospital;

class Therapy : public Hospital {
 protected:
  Therapy() { Go("Therapy"); }

  // False as soon as one of the two hand colliders is off, so it doesn't tell which hand is
  // blocked.
  static bool CanHold(const char* who) {
    auto& hands = Person(who).socketData;
    return hands.leftHand->Collider()->IsEnabled() && hands.rightHand->Collider()->IsEnabled();
  }
};

// ---- The treadmill

TEST_F(Therapy, WhoIsPutOnTheTreadmillRunsWithEmptyHands) {
  Carry("TherapyShampoo", "CH_HospitalKim");
  // Without this the later check for empty hands would also pass if she had never held the bottle.
  ASSERT_TRUE(IsIn("TherapyShampoo", "CH_HospitalKim"));
  EXPECT_FALSE(Thing("Treadmill/Screen/Film").IsActive());
  Carry("CH_HospitalKim", "Runner/Place");
  // She is carried to the place only once, so in the second round the saved state alone has to
  // start the treadmill again.
  for (bool isRestarted : {false, true}) {
    SCOPED_TRACE(isRestarted ? "after a restart" : "at once");
    if (isRestarted) Restart();
    Go("Treadmill");
    Wait(2);
    EXPECT_TRUE(Get<TYCHospitalThreadmill>("Treadmill").isOn);
    EXPECT_TRUE(Thing("Treadmill/Screen/Film").IsActive());
    EXPECT_FALSE(IsIn("TherapyShampoo", "CH_HospitalKim"));
    // Both start outside the expected range of 0 to 0.05, on the far side, so that the first frame
    // replaces them.
    float least = 1, most = -1;
    for (int frame = 0; frame < 20; ++frame) {
      WaitFrames(1);
      float height = Get<TYSocket>("Runner/Place").LocalPosition().y;
      least = std::min(least, height), most = std::max(most, height);
      Vector2 mouth = Person("CH_HospitalKim").socketData.mouth->WorldPosition();
      EXPECT_LT(Distance(Position("Treadmill/Screen/Mask"), mouth), 0.06f);
    }
    EXPECT_NEAR(least, 0, 0.02f);
    EXPECT_NEAR(most, 0.05f, 0.02f) << "counted from the belt";
  }
  Carry("CH_HospitalKim", At(-2, 1.2f));
  Wait(0.5f);
  EXPECT_FALSE(Thing("Treadmill/Screen/Film").IsActive());
  EXPECT_LT(Thing("Treadmill/Screen/Mask").transform.Position().y, -5) << "out of sight";
  EXPECT_EQ(Get<TYSocket>("Runner/Place").LocalPosition().y, 0);
}

TEST_F(Therapy, NoTubeCrossesTheOtherRoomsWhileARunnerIsOutOfSight) {
  Carry("CH_HospitalKim", "Runner/Place");
  // The third round shows that the tube comes back with a runner who was put on only once, before
  // the loop.
  for (bool isAway : {false, true, false}) {
    Go(isAway ? "Maternity" : "Treadmill");
    Wait(2);
    ASSERT_EQ(Person("CH_HospitalKim").IsInMenu(), isAway);
    EXPECT_EQ(Thing("Treadmill/Tube").IsActive(), !isAway);
  }
}

TEST_F(Therapy, TheFirstRunnersTubeHangsAtOnceAlsoAfterARestart) {
  for (bool isRestarted : {false, true}) {
    SCOPED_TRACE(isRestarted);
    if (isRestarted) Restart();
    Go("Treadmill");
    Carry("CH_HospitalKim", "Runner/Place");
    // The wait is in the loop's step, so the points are also checked before its first frame
    // passes.
    for (int frame = 0; frame < 40; ++frame, WaitFrames(1)) {
      for (auto& point : Get<LineRenderer>("Treadmill/Tube").positions) ASSERT_LT(Vector2(point).Length(), 3) << frame;
    }
    Carry("CH_HospitalKim", At(-2, 1.2f));
  }
}

TEST_F(Therapy, NobodyIsGivenAnythingWhileTheyRun) {
  Carry("CH_HospitalKim", "Runner/Place");
  // The sponge is aimed at a hand and refused; the same sponge is accepted below once she is off
  // the treadmill.
  Go("TherapySponge");
  Carry("TherapySponge", Person("CH_HospitalKim").socketData.leftHand->WorldPosition());
  Wait(1);
  EXPECT_FALSE(IsIn("TherapySponge", "CH_HospitalKim"));
  Carry("CH_HospitalKim", At(9, 1.2f));
  Carry("TherapySponge", "CH_HospitalKim");
  EXPECT_TRUE(IsIn("TherapySponge", "CH_HospitalKim"));
}

// ---- The tub

TEST_F(Therapy, ABathersDuckSwimsAndTheRestFalls) {
  Carry("HoneyDuck", Person("CH_HospitalFelix").socketData.leftHand->WorldPosition());
  Carry("TherapySponge", Person("CH_HospitalFelix").socketData.rightHand->WorldPosition());
  ASSERT_TRUE(IsIn("HoneyDuck", "CH_HospitalFelix") && IsIn("TherapySponge", "CH_HospitalFelix"));
  Carry("CH_HospitalFelix", "Seats/Place");
  Wait(1);
  EXPECT_TRUE(IsIn("HoneyDuck", "Pond"));
  EXPECT_NEAR(Position("Whale/Spray/Splash").x, Position("CH_HospitalFelix").x, 0.01f);
  EXPECT_FALSE(IsIn("TherapySponge", "Whale"));
  EXPECT_FALSE(CanHold("CH_HospitalFelix"));
  Restart();
  Go("Whale");
  Wait(1);
  EXPECT_FALSE(CanHold("CH_HospitalFelix"));
  Carry("CH_HospitalFelix", At(9, 1.2f));
  EXPECT_TRUE(CanHold("CH_HospitalFelix"));
}

TEST_F(Therapy, TheWaterOfATapFlowsWhileItIsOpen) {
  // One tap opens and the next closes, and each state is checked again after a restart.
  for (bool flows : {true, false}) {
    Tap("Basin/Faucet");
    Wait(1);
    EXPECT_EQ(Get<SpriteRenderer>("Basin/Faucet/Flow").IsEnabled(), flows);
    Restart();
    Wait(1);
    EXPECT_EQ(Get<SpriteRenderer>("Basin/Faucet/Flow").IsEnabled(), flows);
  }
}

// ---- The shower

TEST_F(Therapy, TheShowerRinsesPeopleAndPets) {
  auto& pet = Get<Extensions::TYEPetController>(Put("pets/brown-dog", At(8.8f, 0.6f), "Rex"));
  Wait(0.5f);
  Carry("CH_HospitalFelix", "Shower/Place");
  Carry("Rex", "Shower/PetPlace");
  Hold("TherapyShampoo", Position("CH_HospitalFelix") + Vector2{0, 3}, 2);
  ASSERT_TRUE(Person("CH_HospitalFelix").hasShampooPS());
  // As long as the wait with water below, so time alone can't be what rinses him.
  Wait(4);
  EXPECT_TRUE(Person("CH_HospitalFelix").hasShampooPS()) << "no water runs";
  Tap("Shower/Wheel");
  Wait(4);
  EXPECT_FALSE(Person("CH_HospitalFelix").hasShampooPS());
  EXPECT_FALSE(pet.hasShampooPS());
}

TEST_F(Therapy, TheShowerHeadComesBackToItsHook) {
  Vector2 rest = Position("Shower/Hook");
  Tap("Hook/Head");
  WaitFrames(2);
  EXPECT_EQ(Position("Hook/Head"), rest) << "only tapped";
  // Far out of reach: of the 5 units asked for, the head follows 1.9 to the left and 2.2 down.
  Keep("Hook/Head", rest + Vector2{-5, -5});
  Vector2 held = Position("Hook/Head") - rest;
  EXPECT_NEAR(held.x, -1.9f, 0.01f);
  EXPECT_NEAR(held.y, -2.2f, 0.01f);
  // Restarts while the head is still held, without LetGo.
  Restart();
  EXPECT_LT(Distance(Position("Hook/Head"), rest), 0.01f) << "saved in the hand";
  Keep("Hook/Head", rest + Vector2{-1, -1});
  LetGo();
  Wait(1);
  EXPECT_EQ(Position("Hook/Head"), rest);
}

}
