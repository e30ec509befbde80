/*
 * Plays the dance school's dressing room by tapping its two turning lockers and reading the result
 * back from the scene. Each test begins in that room, taps a button, a wheel or a door leaf, lets
 * time pass and then compares the pieces in view, the disc's angle and the state of the doors.
 * Some tests break off a turn by a restart or a pause, after which it must count as finished.
 */
#include "locations/dance_school/turning_lockers.h"

#include "extensions/behaviours/taps/click_object_animation.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class DanceLockers : public PlayedApp {
 protected:
  DanceLockers() : PlayedApp("dance-school") {}
  void SetUp() override { Go("Dressing"); }
  static bool IsOpen(const Which& leaf) { return Get<Extensions::TYEClickObjectAnimation>(leaf).IsOpen(); }
  static float Angle(const Which& wheel) { return Thing(wheel).transform.LocalEulerAngles().z; }
  static constexpr const char *closetWheel = "Closet/Wheel/Disc", *figuresWheel = "FiguresWheel/Disc";

  // The only one of them that is in view.
  static std::string InView(std::vector<std::string> sides) {
    // The names are joined, so comparing with a single name also fails when two sides are in view
    // at once or none is.
    std::string seen;
    for (auto& side : sides) {
      if (Thing(side).transform.LocalPosition().y < 50) seen += side;
    }
    return seen;
  }
  static std::string Cabinet() { return InView({"Cabinet1", "Cabinet2", "Cabinet3"}); }
  static std::string Clothes() { return InView({"Clothes1", "Clothes2", "Clothes3"}); }
  static std::string Figures() { return InView({"Lions", "Flowers", "Pirates"}); }
};

TEST_F(DanceLockers, EachThirdOfATurnBringsTheNextCabinetWithItsClothes) {
  struct Turn {
    const char* button;
    int cabinet;
    float angle;
  };
  // A step forward takes 120 degrees off and a step back adds them: 0, 240, 120, 0, then back to
  // 120 and 240. Cabinet 2 belongs to 240, cabinet 3 to 120 and cabinet 1 to 0.
  for (auto [button, cabinet, angle] : {Turn{"Closet/Next", 2, 240},
                                        {"Closet/Wheel", 3, 120},
                                        {"Closet/Next", 1, 0},
                                        {"Closet/Back", 3, 120},
                                        {"Closet/Back", 2, 240}}) {
    SCOPED_TRACE(button);
    Tap(button);
    Wait(0.05f);
    EXPECT_FALSE(IsOpen("Closet/LeftLeaf"));
    Wait(0.9f);
    EXPECT_TRUE(IsOpen("Closet/LeftLeaf") && IsOpen("Closet/RightLeaf"));
    EXPECT_EQ(Cabinet(), "Cabinet" + std::to_string(cabinet));
    EXPECT_EQ(Clothes(), "Clothes" + std::to_string(cabinet));
    EXPECT_NEAR(Angle(closetWheel), angle, 0.1f);
  }
  Carry("ClosetFolkDress", "CH_DanceSwanGirl");
  EXPECT_TRUE(IsIn("ClosetFolkDress", "CH_DanceSwanGirl"));
}

TEST_F(DanceLockers, ARestartWhileItTurnsFindsTheTurnDoneAndTheDoorsAsTheyWere) {
  Tap("Closet/Next");
  Restart();
  Wait(1);
  EXPECT_EQ(Cabinet() + Clothes(), "Cabinet2Clothes2");
  EXPECT_NEAR(Angle(closetWheel), 240, 0.1f);
  EXPECT_TRUE(IsOpen("Closet/LeftLeaf") && IsOpen("Closet/RightLeaf"));
  EXPECT_TRUE(CanTouch("ClosetFolkDress"));
  Tap("Closet/Wheel");
  Wait(0.45f);
  // At 0.45 s the turn is still under way, so the pause has to complete it.
  Pause();
  Wait(1);
  EXPECT_EQ(Cabinet(), "Cabinet3");
  EXPECT_NEAR(Angle(closetWheel), 120, 0.1f);
  EXPECT_TRUE(IsOpen("Closet/LeftLeaf"));
  Tap("Closet/Back");  // it can be touched again
  Wait(1);
  EXPECT_EQ(Cabinet(), "Cabinet2");
}

TEST_F(DanceLockers, FiguresTurnBehindTheirDoorsAlsoWhenThoseAreJustOpening) {
  Tap("Figures/LeftLeaf");
  Wait(0.5f);
  Tap("FiguresWheel");
  Wait(0.6f);
  EXPECT_EQ(Figures(), "Flowers");
  EXPECT_FALSE(IsOpen("Figures/LeftLeaf"));
  EXPECT_NEAR(Angle(figuresWheel), 240, 0.1f);
  Tap("Figures/LeftLeaf");
  // This turn starts while the leaves are still moving, and they must end up open.
  Tap("FiguresWheel");
  Wait(1.2f);
  EXPECT_EQ(Figures(), "Pirates");
  EXPECT_TRUE(IsOpen("Figures/LeftLeaf") && IsOpen("Figures/RightLeaf"));
  Tap("FiguresWheel");
  Restart();
  Wait(1);
  EXPECT_EQ(Figures(), "Lions");
  EXPECT_NEAR(Angle(figuresWheel), 0, 0.1f);
}

}
