/*
 * Tests the pet store's playroom, where a running hamster pulls two baskets up and down on ropes
 * and another rope follows a flying bird. Positions are read frame by frame or after waits chosen
 * to fall inside a movement, so that interrupted and restarted movements are covered too. The last
 * two tests cover saved visibility and the reports of touched pets.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "locations/pet_store/save_handler.h"
#include "locations/pet_store/swings.h"
#include "tests/fixtures/played_app.h"
#include "tests/fixtures/reports.h"

namespace Tillory::Test {

class PetStorePlayroom : public PlayedApp {
 protected:
  PetStorePlayroom() : PlayedApp("pet-store") { Go("Playroom"); }

  // The height of the rope's lower end, from its stretch. At rest the left basket hangs at 3, a
  // scale of about 0.31, and the right one at 2.3, a scale of about 0.80.
  static float Hangs(const char* rope) { return 3.44f - 1.43f * Thing(rope).transform.LocalScale().y; }
  static void ExpectRopesToReachTheirBaskets() {
    EXPECT_NEAR(Position("LeftBasket").y, Hangs("LeftRope"), 0.03f);
    EXPECT_NEAR(Position("RightBasket").y, Hangs("RightRope"), 0.03f);
  }
  // Steps through 60 frames and checks the ropes in each, so a rope that lags for a single frame
  // fails. The game is passed in because a static method has no fixture to wait with.
  static float Highest(const char* basket, PetStorePlayroom& game) {
    float highest = 0;
    for (int frame = 0; frame < 60; ++frame) {
      game.WaitFrames(1);
      highest = std::max(highest, Position(basket).y);
      ExpectRopesToReachTheirBaskets();
    }
    return highest;
  }
};

TEST_F(PetStorePlayroom, AHamsterMovesTheBasketsAlsoAfterARestartInTheMiddleOfIt) {
  Carry("Nibbles", "HamsterWheel/Track");
  for (bool isRestarted : {false, true}) {
    SCOPED_TRACE(isRestarted);
    if (isRestarted) Restart();
    Wait(1.2f);
    EXPECT_NEAR(Highest("RightBasket", *this), 3, 0.05f);
  }
  Wait(0.3f);
  Carry("Nibbles", At(-9, 0.6f));
  Wait(0.1f);
  // Put back 0.1 seconds after it was taken out, before the baskets are at rest. The swing must
  // still reach its full height of 3 and not start from the wrong place.
  Carry("Nibbles", "HamsterWheel/Track");  // while it settles
  Wait(1.2f);
  EXPECT_NEAR(Highest("RightBasket", *this), 3, 0.05f);
  Carry("Nibbles", At(-9, 0.6f));
  Wait(1);
  EXPECT_NEAR(Position("LeftBasket").y, 3, 0.01f);
  EXPECT_NEAR(Position("RightBasket").y, 2.3f, 0.01f);
  ExpectRopesToReachTheirBaskets();
}

TEST_F(PetStorePlayroom, TheWheelThrowsOutEverybodyElse) {
  Carry("Marble", "HamsterWheel/Track");
  // Read with the marble already in the wheel, so the difference shows the turn made before it is
  // thrown out.
  float before = Thing("HamsterWheel/Wheel").transform.LocalEulerAngles().z;
  Wait(0.2f);
  EXPECT_NE(Thing("HamsterWheel/Wheel").transform.LocalEulerAngles().z, before) << "it turns once more";
  Wait(1.5f);
  EXPECT_FALSE(IsIn("Marble", "HamsterWheel"));
  EXPECT_LT(Position("Marble").y, 1.2f);
  Carry("Skipper", "LeftBasket/Seat");
  EXPECT_TRUE(IsIn("Skipper", "LeftBasket")) << "a bird may ride";
}

TEST_F(PetStorePlayroom, TheRopeReachesTheBirdWhereverItFlies) {
  struct Case {
    Vector2 place;  // of the bird, in lengths of the rope
    float length, mirrored;
  };
  // The length is the distance to the bird, rounded to a tenth: for (-0.85, -1.36) that is about
  // 1.604, so 1.6. A mirrored rope has its own expected length, which is not that distance.
  for (Case test : {Case{{-0.85f, -1.36f}, 1.6f, 0.4f},
                    {{-0.3f, -1.15f}, 1.2f, 1},
                    {{0.2f, -0.55f}, 0.6f, 1.6f},
                    {{0, -1}, 1, 1},
                    {{0.3f, -0.3f}, 0.4f, 0.4f}}) {
    SCOPED_TRACE(test.length);
    for (float side : {1.f, -1.f}) {
      Transform& rope = Thing("Playroom/Things/RopeBirdCorner/Rope").transform;
      // Only the sign of x changes here. The length stays from the step before, so the rope has to
      // correct it by itself.
      rope.SetLocalScale({side, rope.LocalScale().y, 1});
      Thing("RopeBird").transform.SetLocalPosition({test.place.x * 2, test.place.y * 2, 0});
      WaitFrames(2);
      EXPECT_FLOAT_EQ(rope.LocalScale().y, side > 0 ? test.length : test.mirrored);
      Vector2 down = Vector2(rope.ToWorld({0, -1, 0})) - Vector2(rope.Position());
      // The products are equal when both directions lie on one line. This needs no division, so it
      // also works for the bird straight below, where x is 0.
      EXPECT_NEAR(down.x * test.place.y, down.y * test.place.x, 0.01f) << "it hangs towards the bird";
    }
  }
}

TEST_F(PetStorePlayroom, WhatIsHiddenStaysHiddenAndWhatIsShownAgainStaysInView) {
  auto& basket = Put("pets/basket", At(7, 0.6f), "HiddenBasket");
  Put("furniture/plank", At(7, 4), "Keeper").AddComponent<Custom::Petstore::TYCPetstoreSaveHandler>().sceneObjects = {
      {.go = basket}};
  WaitFrames(2);
  // Hidden, shown and hidden again, so each state also has to replace the opposite one in an
  // earlier save. Pausing must not change what is seen.
  for (bool isShown : {false, true, false}) {
    SCOPED_TRACE(isShown);
    Thing("HiddenBasket").SetActive(isShown);
    Pause();
    EXPECT_EQ(Thing("HiddenBasket").IsActiveSelf(), isShown);
    Restart();
    EXPECT_EQ(Thing("HiddenBasket").IsActiveSelf(), isShown);
  }
}

TEST_F(PetStorePlayroom, OneTouchedPetASecondIsReported) {
  Reports reports;
  Wait(1);
  Tap("Pebble");
  Tap("Marble");
  EXPECT_EQ(reports.Of("PET_Pebble"), " ; ");
  // The second pet is touched within the same second and is left out for good: only its next tap,
  // a second later, is reported.
  EXPECT_EQ(reports.Of("PET_Marble"), "");
  Wait(1);
  Tap("Marble");
  EXPECT_EQ(reports.Of("PET_Marble"), " ; ");
}

}
