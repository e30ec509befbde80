/*
 * Tests the promenade's recycler with its hearts, the can, the flags and the plane. The recycler
 * shows its count by a needle that starts at 120 degrees and falls by 60 for each piece of
 * garbage; the fourth piece brings it back and lets a heart rise, which a tap adds to the saved
 * hearts. The tests for can, flags and plane check timed movements and what a restart makes of
 * them.
 */
#include "core/toys/draggable.h"
#include "locations/beach/heart.h"
#include "locations/beach/in_the_wind.h"
#include "save/save_manager.h"
#include "tests/fixtures/beach.h"

namespace Tillory::Test {

class Promenade : public BeachApp {
 protected:
  Promenade() { Go("Recycler"); }

  // Brings the angle into the range from -180 to 180, so that a needle at 300 degrees reads as
  // -60.
  static float Needle() { return std::remainder(Thing("Needle").transform.LocalAngle(), 360.f); }
  static std::vector<Ref<Custom::TYCHeart>> Hearts() { return Scene::Current().FindAll<Custom::TYCHeart>(false); }
};

TEST_F(Promenade, FourPiecesOfGarbageAreWorthAHeart) {
  EXPECT_NEAR(Needle(), 120, 0.1f);
  Put("toys/ball", At(-16, 0.6f), "BeachBall");
  Wait(0.5f);
  Carry("BeachBall", "Recycler");
  // A ball is no garbage: the needle swings to 60 as if it counted, but must be back at 120
  // afterwards.
  ASSERT_TRUE(WaitUntil([] { return std::abs(Needle() - 60) < 1; }, 3));
  Wait(2);
  EXPECT_NEAR(Needle(), 120, 0.1f);
  float angle = 120;
  for (const char* piece : {"FishBone", "BananaPeel", "Carton"}) {
    Carry(piece, "Recycler");
    Wait(2);
    // The three pieces give 60, 0 and -60.
    EXPECT_NEAR(Needle(), angle -= 60, 0.1f);
  }
  EXPECT_TRUE(Hearts().empty());
  Carry("PaperBall", "Recycler");
  Wait(4);
  EXPECT_NEAR(Needle(), 120, 0.1f);
  ASSERT_EQ(Hearts().size(), 1);
  int hearts = Core::TYSaveManager::Instance()->commonData.Hearts();
  Tap(Hearts().front());
  Wait(4);
  EXPECT_EQ(Core::TYSaveManager::Instance()->commonData.Hearts(), hearts + 1);
  Carry("EmptyTin", "Recycler");
  Wait(2);
  Restart();
  // The tin had been counted, but a restart sets the count back to nothing.
  EXPECT_NEAR(Needle(), 120, 0.1f);
}

TEST_F(Promenade, AHeartThatRisesWhileTheGameIsLeftCanBeTaken) {
  for (const char* piece : {"FishBone", "BananaPeel", "Carton", "PaperBall"}) {
    Carry(piece, "Recycler");
    Wait(1.7f);
  }
  ASSERT_TRUE(WaitUntil([] { return !Hearts().empty(); }, 3));
  // Leaves the game while the heart is still rising; it must be within reach after the return.
  Wait(0.2f);
  Pause();
  Wait(2);
  EXPECT_TRUE(CanTouch(Hearts().front()));
  Restart();
  EXPECT_TRUE(Hearts().empty());
}

TEST_F(Promenade, APieceThatComesWithTheLastOneLeavesTheHeartAlone) {
  for (const char* piece : {"FishBone", "BananaPeel", "Carton"}) {
    Carry(piece, "Recycler");
    Wait(1.7f);
  }
  Keep("PaperBall", "Recycler");
  Keep("EmptyTin", "Recycler");
  // Lets go of both at the same moment, so that the fifth piece arrives together with the fourth.
  LetGo();
  Wait(5);
  EXPECT_EQ(Hearts().size(), 1);
  // 60 and not 120: the extra piece already counts towards the next heart.
  EXPECT_NEAR(Needle(), 60, 0.1f);
}

TEST_F(Promenade, TheCanOpensForWhatIsHeldOverItAndShutsByItself) {
  auto isOpen = [] { return Thing("Can/Open").IsActive() && !Thing("Can/Shut").IsActive(); };
  Keep("EmptyTin", "Can");
  Wait(3);
  // Still open after 3 s because the tin is held there; once something has been dropped in, the
  // can shuts in less than 2 s.
  EXPECT_TRUE(isOpen());
  Restart();
  EXPECT_FALSE(isOpen());
  Carry("EmptyBottle", "Can");
  Wait(0.2f);
  EXPECT_TRUE(isOpen());
  Wait(1.5f);
  EXPECT_FALSE(isOpen());
  Tap("Can");
  EXPECT_TRUE(isOpen());
  Wait(1.2f);
  EXPECT_FALSE(isOpen());
}

TEST_F(Promenade, EachTapHoistsTheNextFlagAndLeavesNoOther) {
  auto raised = [] {
    std::string names;
    for (Transform* flag : Thing("Flags/Fish").transform.Parent()->Children()) {
      bool isUp = std::abs(flag->LocalPosition().y - 1.7f) < 0.01f && flag->LocalScale().x > 0.99f;
      // The names are joined, so two raised flags would give something like "FishStar" and match
      // no expected name. The flags that are down must have shrunk to almost nothing.
      if (isUp)
        names += flag->object.name;
      else
        EXPECT_LT(flag->LocalScale().x, 0.01f);
    }
    return names;
  };
  Go("Flags");
  for (const char* next : {"Star", "Shell", "Fish", "Star"}) {
    Tap("Flags");
    Wait(2.2f);
    EXPECT_EQ(raised(), next);
  }
  // With the tap after the pause this makes three quick taps, one full turn from Star back to
  // Star. A tap lost during the movement would leave another flag up.
  Tap("Flags"), Tap("Flags");
  Wait(0.7f);
  Tap("Flags");
  Wait(2.2f);
  EXPECT_EQ(raised(), "Star");
  Tap("Flags");
  Wait(1);
  Restart();
  Wait(2.2f);
  // Shell was on its way up, but the restart goes back to Fish, the flag that comes before Star in
  // the order.
  EXPECT_EQ(raised(), "Fish");
}

TEST_F(Promenade, ThePlaneComesFromTheOtherSideEachTimeAlsoAfterARestart) {
  auto plane = [] { return Which("Sky/Plane"); };
  // A reference into the present scene, read just before the restart; afterwards the plane is
  // looked up anew.
  auto& left = Get<Custom::TYCBeachPlane>(plane()).left;
  Wait(10);
  EXPECT_FALSE(left);
  float x = Position(plane()).x;
  Wait(1);
  EXPECT_NEAR(Position(plane()).x, x + 2.5f, 0.1f);
  Restart();
  Wait(10);
  x = Position(plane()).x;
  Wait(1);
  // Flies 2.5 a second as before, but now to the left.
  EXPECT_NEAR(Position(plane()).x, x - 2.5f, 0.1f);
}

}
