/*
 * These tests look after the lights and ghosts of the old house. A wire in the fuse box breaks
 * after a while and keeps the rooms dark until it is tapped; mending it lets a ghost out. Another
 * ghost lives in the trunk, and a pair of eyes looks out from below the wardrobe. Lit() gives the
 * light of four rooms as one string, which the tests compare, and long waits let the wire break by
 * itself.
 */
#include "engine/drawing/sprite_renderer.h"
#include "locations/grandparents/power.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Grandparents;

class OldHouse : public PlayedApp {
 protected:
  OldHouse() : PlayedApp("grandparents") {}

  // Which rooms are lit, such as "Parlour Kitchen BedRoom Bathroom ".
  static std::string Lit() {
    std::string lit;
    // The order is fixed and every name is followed by a space, so the result can be compared with
    // a whole string such as all.
    for (std::string room : {"Parlour", "Kitchen", "BedRoom", "Bathroom"}) {
      auto& light = Get<TYCGrandparentsLightSwitch>(room + "Switch");
      EXPECT_EQ(light.lightObject->IsActive(), light.isOn) << room;
      // Without this a room with no walls would pass, since the loop below would have nothing to
      // check.
      EXPECT_GE(light.walls.size(), 3) << room;
      for (auto& wall : light.walls)
        EXPECT_EQ(wall->GetComponent<SpriteRenderer>()->color, light.isOn ? Color() : light.dusk) << room;
      if (light.isOn) lit += room + " ";
    }
    return lit;
  }
  static bool IsBroken() { return Get<TYCGrandparentsBreakingWire>("FuseBox").isBroken; }
  void BreakTheWire() {
    Go("FuseBox");
    // The wire breaks by itself within about a minute; the second after it lets the lights go out.
    ASSERT_TRUE(WaitUntil(IsBroken, 61));
    Wait(1);
  }
};

static constexpr auto all = "Parlour Kitchen BedRoom Bathroom ";

TEST_F(OldHouse, TheMainSwitchPutsOutAllLightsAndThenLightsAll) {
  Go("MainSwitch");
  EXPECT_EQ(Lit(), all);
  // The main switch puts everything out as soon as one room is lit, and lights all only when none
  // is. So with three rooms lit it gives "", and from "" it gives all. A room's own switch also
  // works while the others are dark.
  for (auto [tapped, lit] : {std::pair{"MainSwitch", ""},
                             {"MainSwitch", all},
                             {"ParlourSwitch", "Kitchen BedRoom Bathroom "},
                             {"MainSwitch", ""},
                             {"ParlourSwitch", "Parlour "},
                             {"MainSwitch", ""},
                             {"MainSwitch", all}}) {
    Tap(tapped);
    Wait(1);
    EXPECT_EQ(Lit(), lit) << "after a tap on " << tapped;
  }
}

TEST_F(OldHouse, ABrokenWireKeepsTheHouseDarkUntilItIsMended) {
  Go("FuseBox");
  Wait(50);
  Tap("FuseBox");
  EXPECT_FALSE(Shows("Ghost")) << "the wire was whole";
  Sounds();
  BreakTheWire();
  EXPECT_TRUE(Heard("zap"));
  for (bool isRestarted : {false, true}) {
    SCOPED_TRACE(isRestarted);
    if (isRestarted) Restart();
    EXPECT_TRUE(Shows("FuseBox/Broken"));
    // The main switch is tapped once in each pass, so its lever must end on the other side though
    // no light comes on.
    bool wasUp = Shows("MainSwitch/On");
    for (auto tapped : {"ParlourSwitch", "MainSwitch"}) {
      Tap(tapped);
      Wait(1);
      EXPECT_EQ(Lit(), "") << tapped;
    }
    EXPECT_NE(Shows("MainSwitch/On"), wasUp) << "it moves all the same";
  }
  Tap("FuseBox");
  Wait(1);
  EXPECT_TRUE(Shows("FuseBox/Whole"));
  // Mending brings back no light by itself; somebody has to use a switch again.
  EXPECT_EQ(Lit(), "");
  Tap("ParlourSwitch");
  Wait(1);
  EXPECT_EQ(Lit(), "Parlour ");
}

TEST_F(OldHouse, AGhostComesOutOfAMendedWire) {
  BreakTheWire();
  Vector2 home = Position("Ghost");
  // The last field says whether the ghost is seen flying off. After a restart it is simply gone,
  // even if it was already on its way.
  struct {
    const char* what;
    std::function<void()> happens;
    bool leaves;
  } ends[] = {{"it has had enough", [&] { Wait(9); }, true},
              {"it is touched", [&] { Tap("Ghost"); }, true},
              {"the game is left", [&] { Restart(); }, false},
              {"the game is left as it flies away", [&] { Tap("Ghost"), Wait(1), Restart(); }, false}};
  for (auto& end : ends) {
    SCOPED_TRACE(end.what);
    Tap("FuseBox");
    Wait(1.5f);
    ASSERT_TRUE(Shows("Ghost"));
    EXPECT_TRUE(Get<SpriteRenderer>("Ghost").sharedMaterial) << "she isn't quite there";
    EXPECT_LT(Position("Ghost").y, home.y - 0.5f);
    end.happens();
    EXPECT_FALSE(Shows("Ghost"));
    EXPECT_EQ(Shows("GhostLeaving"), end.leaves);
    // The hidden ghost must be back at its starting height, or the next one would come out lower.
    EXPECT_NEAR(Position("Ghost").y, home.y, 0.001f);
    Wait(4);
    EXPECT_FALSE(Shows("GhostLeaving"));
    Go("FuseBox");
    // Each pass needs a broken wire to mend. A later break may take up to three minutes, much
    // longer than the first.
    ASSERT_TRUE(WaitUntil(IsBroken, 181));
  }
}

TEST_F(OldHouse, TheGhostInTheTrunkNeedsARestAfterItsFlight) {
  Go("Trunk");
  Sounds();
  Tap("Trunk");
  Wait(2);
  EXPECT_TRUE(Shows("TrunkGhost"));
  // Brings the angle into -180 to 180, so that 350 becomes -10 and can be compared with the
  // bounds.
  float tilt = std::remainder(Thing("TrunkGhost/Body").transform.Angle(), 360.f);
  EXPECT_LT(tilt, -1) << "its tail is lower than its head";
  EXPECT_GT(tilt, -90);
  Wait(3);
  EXPECT_FALSE(Shows("TrunkGhost"));
  // Five seconds after the first tap the flight is over but the rest isn't, so this tap does
  // nothing. One second later the trunk answers again.
  Tap("Trunk");
  EXPECT_FALSE(Shows("TrunkGhost"));
  Wait(1);
  Tap("Trunk");
  EXPECT_TRUE(Shows("TrunkGhost"));
  Restart();
  EXPECT_FALSE(Shows("TrunkGhost"));
}

TEST_F(OldHouse, TheEyesBelowTheWardrobeLookAsFarAtEachVisit) {
  auto look = [] { return Thing("Pupils").transform.LocalPosition().x; };
  for (int visit = 0; visit < 4; visit++) {
    Go("Wardrobe");
    Wait(3);
    Go("Garage");
    float left = look();
    Wait(1);
    // The pupils stop where they are as long as the player is elsewhere.
    EXPECT_EQ(look(), left) << "nobody is there to see them";
  }
  Go("Wardrobe");
  // After four broken-off visits the eyes must still reach both ends, near 0 and near 0.04. If a
  // visit began from the point where the last one stopped, the range would shift or shrink.
  EXPECT_TRUE(WaitUntil([&] { return look() < 0.001f; }));
  EXPECT_TRUE(WaitUntil([&] { return look() > 0.039f; }));
  Restart();
  EXPECT_TRUE(WaitUntil([&] { return look() < 0.001f; }));
  EXPECT_TRUE(WaitUntil([&] { return look() > 0.039f; }));
}

}
