/*
 * Measures the line that is drawn from the trunk's fixed start to its movable end, in world space.
 * The cases move, pause, restart or destroy the end, wait until the links are switched off, which
 * counts as rest, and then compare ends, length and lowest point.
 */
#include "engine/effects/line_renderer.h"
#include "engine/physics/body.h"
#include "extensions/household/hose.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

// The elephant's trunk in the showroom.
class Tube : public Showroom {
 protected:
  Tube() { Go("Elephant"); }

  static bool IsAtRest() { return !Thing("Elephant/Trunk/Links").IsActive(); }
  static std::vector<Vector2> Way() {
    std::vector<Vector2> way;
    auto& line = Get<LineRenderer>("Elephant/Trunk");
    for (auto& point : line.positions) way.push_back(line.transform.ToWorld(point));
    return way;
  }
  // Adds up the pieces between neighbouring points: (0, 0), (3, 0), (3, 4) give 3 + 4 = 7. Fewer
  // than two points give 0.
  static float Length() {
    float length = 0;
    for (size_t i = 1; i < Way().size(); ++i) length += Distance(Way()[i - 1], Way()[i]);
    return length;
  }
  // The line must have at least one point, since the minimum of an empty range is undefined.
  static float Lowest() { return std::ranges::min(Way(), {}, &Vector2::y).y; }
  static void ExpectItHangsFromEndToEnd() {
    EXPECT_LT(Distance(Way().front(), Position("Elephant/Trunk")), 0.01f);
    EXPECT_LT(Distance(Way().back(), Position("TrunkEnd/Top")), 0.01f);
    EXPECT_NEAR(Length(), 4.6f, 0.5f);
  }
};

TEST_F(Tube, HangsAtRestFromTheStartOnFollowsItsEndAndComesToRestAgain) {
  EXPECT_TRUE(WaitUntil(IsAtRest, 2));
  ExpectItHangsFromEndToEnd();
  float lowest = Lowest();

  Keep("TrunkEnd", At(6, 7));
  Wait(0.5f);
  EXPECT_FALSE(IsAtRest());
  ExpectItHangsFromEndToEnd();
  LetGo();
  EXPECT_TRUE(WaitUntil(IsAtRest, 8));
  ExpectItHangsFromEndToEnd();
  EXPECT_NEAR(Lowest(), lowest, 0.1f);
}

TEST_F(Tube, SavedStretchedItIsAsLongAsBeforeAfterIt) {
  Get<Extensions::TYEFullHose>("TrunkEnd").SetEnabled(false);  // it stays where it is let go
  Carry("TrunkEnd", At(2, 0.6f));
  Wait(1);
  // Well beyond the 5.1 that the check for a hanging trunk allows, so the return to that length
  // below means something.
  EXPECT_GT(Length(), 6);
  for (bool isRestart : {false, true}) {
    isRestart ? Restart() : Pause();
    Wait(0.5f);
    EXPECT_LT(Distance(Way().back(), Position("TrunkEnd/Top")), 0.01f);
  }
  Carry("TrunkEnd", "TrunkPeg");
  EXPECT_TRUE(WaitUntil(IsAtRest, 8));
  ExpectItHangsFromEndToEnd();
}

TEST_F(Tube, InTheHandItOutlastsAPauseAndARestartAndStaysInTheRoom) {
  for (bool isRestart : {false, true}) {
    Keep("TrunkEnd", At(6, 7));
    isRestart ? Restart() : Pause();
    EXPECT_TRUE(WaitUntil(IsAtRest, 8));
    // A pause or restart takes the end out of the hand and back to its peg.
    EXPECT_TRUE(IsIn("TrunkEnd", "TrunkPeg"));
    ExpectItHangsFromEndToEnd();
  }
  Keep("TrunkEnd", At(6, 7));
  PressBack();  // a second finger
  Wait(1);
  LetGo();
  Wait(3);
  Restart();
  EXPECT_TRUE(IsIn("TrunkEnd", "Fittings"));
}

TEST_F(Tube, WithoutItsEndItHangsDown) {
  Destroy(&Thing("TrunkEnd"));
  WaitFrames(2);
  EXPECT_TRUE(WaitUntil(IsAtRest, 20));
  // The whole length of 4.6 hangs straight below the start.
  EXPECT_NEAR(Lowest(), Position("Elephant/Trunk").y - 4.6f, 0.1f);
  EXPECT_NEAR(Way().back().x, Position("Elephant/Trunk").x, 0.1f);
}

}
