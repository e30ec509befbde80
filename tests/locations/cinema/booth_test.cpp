#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_system.h"
#include "extensions/stacking/stackable.h"
#include "locations/cinema/curtains.h"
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
  Wait(0.5f);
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

  Keep(reel, "Case/Hollow");
  Tap("Projector/Case");  // with a second finger
  LetGo();
  Wait(1);
  EXPECT_FALSE(IsIn(reel, "Case/Hollow"));
  EXPECT_TRUE(CanTouch(reel));
  EXPECT_TRUE(Shows("EmptyLid"));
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
  // As a finger does that lay on the reel before the lid came.
  Get<TYSocket>("StarCan/Film").Remove(Get<TYDraggableObject>("PlumReel"));
  EXPECT_EQ(Picture("PlumReel"), "reel");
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

TEST_F(CinemaBooth, CurtainsThatAreToDrawAsideDoSoAtEachStart) {
  auto width = [] { return Thing("WindowCurtains/Left").transform.LocalScale().x; };
  Thing("WindowCurtains").AddComponent<Extensions::TYCCinemaCurtainFixer>();
  Wait(1.1f);
  float open = width();
  Tap("WindowCurtains");
  Wait(1.1f);
  Restart();
  EXPECT_GT(width(), open + 0.3f) << "on the way";
  Wait(1.1f);
  EXPECT_NEAR(width(), open, 0.01f);
  Tap("WindowCurtains");
  Wait(1.1f);
  EXPECT_NEAR(width(), 1, 0.01f) << "the first tap shuts them";
}

TEST_F(CinemaBooth, TheSafeOpensAtTheThirdTapAndItsTeddyCanBeReachedOnlyThen) {
  constexpr const char* safe = "Safe/Safe";
  auto tapThrough = [&](const std::string& expected) {
    for (char isOpen : expected) {
      Tap(safe);
      Wait(0.5f);
      EXPECT_EQ(Thing("Works/OpenLeaf").IsActive(), isOpen == 'o');
      EXPECT_EQ(CanTouch("SafeTeddy"), isOpen == 'o');
    }
  };
  tapThrough("--o---o");
  Restart();
  EXPECT_TRUE(CanTouch("SafeTeddy"));
  tapThrough("-");
  Restart();
  tapThrough("--o");
}

TEST_F(CinemaBooth, AShutChestTakesNothingAndStaysShut) {
  constexpr const char* chest = "Chest/Chest";
  auto takesToy = [&] {
    Carry("Torch", At(0, 2.9f));
    Wait(1.5f);
    bool isIn = IsIn("Torch", chest);
    if (isIn) Carry("Torch", At(2.4f, 0.6f)), Wait(1);
    return isIn;
  };
  EXPECT_TRUE(takesToy());
  Tap(chest);
  Tap(chest);
  Wait(1.1f);
  EXPECT_FALSE(CanTouch("Microphone"));
  EXPECT_FALSE(takesToy());
  Restart();
  EXPECT_FALSE(CanTouch("Microphone"));
  Tap(chest);
  Wait(1.1f);
  EXPECT_TRUE(CanTouch("Microphone"));
  EXPECT_TRUE(takesToy());
}

TEST_F(CinemaBooth, AFireBowlBurnsAtFirstAndIsThenAsItWasLeft) {
  auto burns = [] { return Get<ParticleSystem>("LeftBowl").IsPlaying(); };
  Go("LeftBowl");
  EXPECT_TRUE(burns());
  Tap("LeftBowl");
  EXPECT_FALSE(burns());
  Restart();
  EXPECT_FALSE(burns());
  Tap("LeftBowl");
  Restart();
  EXPECT_TRUE(burns());
}

}
