/*
 * Checks the ball games on the beach, table tennis and the rackets held by characters, by how far
 * the ball travels. The tests change who plays, by tapping table halves or carrying rackets and
 * characters, and then measure the ball's sideways range over the next two seconds. A wide range
 * means two players, a narrower one a game against a table half, about zero a ball hopping on the
 * spot, and a negative one no ball at all.
 */
#include "engine/objects/scene.h"
#include "locations/beach/ping_pong.h"
#include "locations/beach/rackets.h"
#include "tests/fixtures/beach.h"

namespace Tillory::Test {

class BallGames : public BeachApp {
 protected:
  static constexpr auto ball = "PINGPONGBALL";

  // How far to either side the ball of that name comes within two seconds; below 0 there is none.
  float Width(const char* name) {
    // Without a match these stay as they are and the result is minus infinity, which the tests
    // read as below 0. A ball that hops in place gives about 0.
    float least = INFINITY, most = -INFINITY;
    for (int i = 0; i < 60; ++i) {
      WaitFrames(1);
      // Searched anew in each frame, because a ball can appear or vanish during the measurement.
      // Several balls of the same name would be merged into one range.
      for (auto& each : Scene::Current().FindAll<Transform>()) {
        if (each->object.name != name) continue;
        least = std::min(least, each->Position().x);
        most = std::max(most, each->Position().x);
      }
    }
    return most - least;
  }
};

TEST_F(BallGames, TwoPlayAcrossTheTableOneAgainstItsHalfOrOnTheRacket) {
  Go("TennisTable");
  Wait(0.5f);
  EXPECT_GT(Width(ball), 2);
  Tap("TennisTable/LeftHalf/Board");
  Wait(0.5f);
  float againstTheHalf = Width(ball);
  EXPECT_GT(againstTheHalf, 0.5f);
  EXPECT_LT(againstTheHalf, 2);
  // With both halves tapped nobody is left to play, so there is no ball until both are tapped
  // again.
  Tap("TennisTable/RightHalf/Board");
  Wait(0.5f);
  EXPECT_LT(Width(ball), 0);
  Tap("TennisTable/LeftHalf/Board");
  Tap("TennisTable/RightHalf/Board");
  Wait(0.5f);
  EXPECT_GT(Width(ball), 2);
  Carry("PoppyRacket", At(6.5f, 0.6f));
  Wait(0.2f);
  EXPECT_NEAR(Width(ball), 0, 0.01f);
  Carry("CH_BeachStrongMan", At(11, 0.6f));
  Wait(0.2f);
  EXPECT_LT(Width(ball), 0);
}

TEST_F(BallGames, TheTableStaysTheSameHoweverOftenOneComesBack) {
  Go("TennisTable");
  Vector2 left = Position("TennisTable/LeftPoint"), wall = Position("TennisTable/LeftHalf/Wall");
  Tap("TennisTable/LeftHalf/Board");
  Wait(1);
  for (int i = 0; i < 4; ++i) {
    Wait(0.7f);
    // Even rounds pause and odd ones restart, while the game against the half goes on.
    i % 2 ? Restart() : Pause();
    Wait(1);
    EXPECT_GT(Width(ball), 0.5f);
    Pause();
    // Compared with the places taken before the first tap. A shift added at each return would pile
    // up over the four rounds and go past 0.01.
    EXPECT_LT(Distance(Position("TennisTable/LeftPoint"), left), 0.01f);
    EXPECT_LT(Distance(Position("TennisTable/LeftHalf/Wall"), wall), 0.01f);
    Wait(1);
  }
}

TEST_F(BallGames, ABallHopsOnOneRacketAndFliesBetweenTwo) {
  constexpr auto bouncing = "RACKET_BALL";
  Go("StarRacket");
  Carry("StarRacket", "CH_BeachSurfer");
  EXPECT_NEAR(Width(bouncing), 0, 0.05f);
  Carry("fishing_rod_lagoon", At(6, 0.6f));
  Carry("HeartRacket", "CH_BeachFisherman");
  EXPECT_GT(Width(bouncing), 1);
  LookAway();
  EXPECT_LT(Width(bouncing), 0);
  Go("StarRacket");
  // Nobody is touched after the return: the two players must take up the game by themselves.
  Wait(0.5f);
  EXPECT_GT(Width(bouncing), 1);
  Carry("StarRacket", At(9, 0.6f));
  EXPECT_NEAR(Width(bouncing), 0, 0.05f);
  Tap("CH_BeachFisherman");
  EXPECT_LT(Width(bouncing), 0);
}

TEST_F(BallGames, ARacketThatASleeperDropsIsInNoHand) {
  Go("StarRacket");
  Carry("StarRacket", "CH_BeachSurfer");
  Put("bed-left", At(4, 1.7f), "Bed");
  Wait(0.2f);
  Carry("CH_BeachSurfer", "Bed");
  ASSERT_TRUE(WaitUntil([] { return !IsIn("StarRacket", "CH_BeachSurfer"); }, 3));
  Carry("HeartRacket", At(8, 0.6f));
  // A dropped racket that still counted as held would keep a ball hopping, and the width would be
  // about 0.
  EXPECT_LT(Width("RACKET_BALL"), 0);
}

}
