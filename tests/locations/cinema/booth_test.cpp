#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/stacking/stackable.h"
#include "locations/cinema/projector.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class CinemaBooth : public PlayedApp {
 protected:
  CinemaBooth() : PlayedApp("cinema") {}
  void SetUp() override { Go("Booth"); }
  static constexpr const char *projector = "Projector/Projector", *reel = "HoneyReel", *lever = "Projector/Speed",
                              *topReel = "PoppyReel/Sprites/Stack";  // the leaf-green one
  static bool Runs() { return Picture(projector) == "on" && Shows("Projector/Beam"); }
  static bool Shows(const Which& picture) { return Get<SpriteRenderer>(picture).IsEnabled(); }
  static float Angle(const Which& part) { return Thing(part).transform.LocalAngle(); }
  static bool Burns() { return Get<Custom::Cinema::TYCCinemaSetSpeed>(lever).fireIsOn; }
  bool Turns(const Which& wheel) {
    float before = Angle(wheel);
    Wait(0.2f);
    return Angle(wheel) != before;
  }
};

TEST_F(CinemaBooth, TheProjectorRunsOnlyWithAReelInItsShutCaseAndGoesOnAfterARestart) {
  Tap(projector);
  for (bool restarts : {false, true}) {
    EXPECT_TRUE(Runs());
    EXPECT_TRUE(Turns("LeftReel/Wheel"));
    EXPECT_TRUE(Turns("Case/Wheel"));
    restarts ? Restart() : Pause();
    Wait(0.2f);
  }
  Tap("Projector/Case");
  EXPECT_FALSE(Runs()) << "opened";
  EXPECT_FALSE(Turns("LeftReel/Wheel"));
  Tap(projector);
  Wait(0.1f);
  EXPECT_EQ(Picture(projector), "on") << "it tries";
  Wait(1);
  EXPECT_FALSE(Runs());
  EXPECT_EQ(Picture(projector), "off");

  Carry(reel, At(-13, 0.6f));
  Wait(0.5f);
  Tap("Projector/Case");
  EXPECT_TRUE(Shows("EmptyLid") && Shows("LeftReel/Axle"));
  EXPECT_FALSE(Shows("Case/Wheel") || Shows("LeftReel/Wheel"));
  Tap(projector);
  Wait(1);
  EXPECT_FALSE(Runs()) << "empty";
  Restart();
  Wait(1);
  EXPECT_FALSE(Runs());
}

TEST_F(CinemaBooth, AShutCaseKeepsItsReelAlsoAfterARestart) {
  EXPECT_FALSE(CanTouch(reel));
  Restart();
  EXPECT_FALSE(CanTouch(reel));
  EXPECT_TRUE(Shows("FullLid"));
  Tap("Projector/Case");
  Carry(reel, At(-13, 0.6f));
  Wait(0.5f);
  EXPECT_FALSE(IsIn(reel, "Case/Hollow"));
  Carry(reel, "Case/Hollow");
  EXPECT_TRUE(IsIn(reel, "Case/Hollow"));
}

TEST_F(CinemaBooth, AtItsThirdStepItCatchesFireAndRefusesToRunUntilThatIsOut) {
  Tap(projector);
  Tap(lever);
  Wait(4);
  EXPECT_TRUE(Runs()) << "the second step is safe";
  Tap(lever);
  Wait(1);
  Tap(lever);
  Wait(4);
  EXPECT_TRUE(Runs()) << "called off by the first step";
  Tap(lever);
  Tap(lever);
  Wait(4);
  EXPECT_FALSE(Runs());
  EXPECT_TRUE(Burns());
  Tap(projector);
  Wait(1);
  EXPECT_FALSE(Runs());
  Vector2 fire = Position("Projector/Fire");
  for (int i = 0; i < 8 && Burns(); ++i) Hold("Extinguisher", fire + Vector2(1.4f, -0.2f), 4);
  EXPECT_FALSE(Burns());
  Tap(projector);
  EXPECT_TRUE(Runs());
}

TEST_F(CinemaBooth, ARestartPutsTheFireOutAndKeepsTheLever) {
  Tap(lever);
  Tap(lever);
  Wait(0.5f);
  float angle = Angle("Speed/Lever");
  Tap(projector);
  Wait(3.5f);
  EXPECT_TRUE(Burns());
  Restart();
  EXPECT_FALSE(Burns());
  EXPECT_NEAR(Angle("Speed/Lever"), angle, 1);
  Tap(projector);
  Restart();
  Wait(3.5f);
  EXPECT_TRUE(Burns()) << "it ran on at the third step";
}

TEST_F(CinemaBooth, ReelsPileUpFlatAndStandAloneWhereTheyAreMounted) {
  auto piles = [](const char* which) { return Get<Extensions::TYEStackable>(which).canStack; };
  EXPECT_EQ(Picture("LeafReel"), "reel");
  Carry(topReel, "MoonCan/Film");
  EXPECT_TRUE(IsIn("LeafReel", "MoonCan"));
  EXPECT_EQ(Picture("LeafReel"), "reel-face");
  EXPECT_FALSE(piles("LeafReel"));
  Carry("LeafReel", Position("PoppyReel") + Vector2(0, 0.8f));
  Wait(1);
  EXPECT_EQ(Picture("LeafReel"), "reel");
  EXPECT_TRUE(IsIn("LeafReel", "PoppyReel"));
  Carry("PoppyReel", "MoonCan/Film");
  Wait(1);
  EXPECT_FALSE(IsIn("PoppyReel", "MoonCan")) << "it carries another one";
}

TEST_F(CinemaBooth, ACanHidesItsReelWhileItsLidIsOnAndOnlyThen) {
  auto isHidden = [](const char* which) { return Picture(which).empty() && !CanTouch(which); };
  EXPECT_TRUE(isHidden("PlumReel"));
  Carry("StarLid", "MoonCan/Cap");
  EXPECT_TRUE(IsIn("StarLid", "MoonCan"));
  for (int i = 0; i < 2; ++i) {
    EXPECT_FALSE(isHidden("PlumReel"));
    Carry(i == 0 ? topReel : "LeafReel", "MoonCan");
    Wait(1);
    EXPECT_FALSE(IsIn("LeafReel", "MoonCan"));
    Restart();
    Wait(0.5f);
  }
  Carry("MoonLid", "StarCan/Cap");
  EXPECT_TRUE(isHidden("PlumReel"));
}

TEST_F(CinemaBooth, TheComputerShowsItsNextPictureAtEachThirdTapAndGoesDark) {
  constexpr const char* computer = "Top/Computer";
  auto seen = [] { return Shows("Top/Computer/Screen") ? Picture("Top/Computer/Screen") : ""; };
  EXPECT_EQ(seen(), "");
  for (int tap = 0; tap < 19; ++tap) {
    Tap(computer);
    EXPECT_EQ(seen(), "screen-" + Text(tap / 3 % 6 + 1)) << tap;
  }
  Wait(9);
  Tap(computer);
  Wait(9);
  EXPECT_NE(seen(), "");
  Restart();
  EXPECT_NE(seen(), "");
  Wait(10.5f);
  EXPECT_EQ(seen(), "") << "also after a restart";
}

TEST_F(CinemaBooth, CurtainsTakeNoTapOnTheirWayAndStayAsTheyAre) {
  auto width = [] { return Thing("WindowCurtains/Left").transform.LocalScale().x; };
  float open = width();
  Tap("WindowCurtains");
  Tap("WindowCurtains");
  Wait(1.1f);
  EXPECT_NEAR(width(), 1, 0.01f);
  Tap("WindowCurtains");
  Wait(1.1f);
  EXPECT_NEAR(width(), open, 0.01f);
  Tap("WindowCurtains");
  Wait(0.3f);
  Restart();
  EXPECT_NEAR(width(), 1, 0.01f) << "left on the way";
  Tap("WindowCurtains");
  Wait(1.1f);
  EXPECT_NEAR(width(), open, 0.01f);
}

}
