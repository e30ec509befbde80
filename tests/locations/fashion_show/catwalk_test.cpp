/*
 * Works the lever, disc player, light ring and panels of the catwalk and the rows of lamps at the
 * door. What is on is read from the pictures: which objects show, which renderers are enabled,
 * what colours they have. Movement is found by taking a position or angle, waiting, and comparing.
 * The fixture opens the Catwalk before each test, and the test of the door goes on to Arrival from
 * there.
 */
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class FashionCatwalk : public PlayedApp {
 protected:
  FashionCatwalk() : PlayedApp("fashion-show") { Go("Catwalk"); }

  static int LampsInRing() {
    int lit = 0;
    for (int lamp = 1; lamp <= 8; ++lamp) lit += Shows(Text("LightRing/Lamp", lamp));
    return lit;
  }
  // One letter for each lamp in the order of the children, x for lit and - for dark. Children
  // without a renderer are left out, so a place in the text counts lamps and not children.
  static std::string LitLamps(const std::string& row) {
    std::string lit;
    for (Transform* child : Thing(row).transform.Children()) {
      if (auto lamp = child->GetComponent<SpriteRenderer>()) lit += lamp->IsEnabled() ? 'x' : '-';
    }
    return lit;
  }
  static float DiskAngle() { return Thing("TurningDisk").transform.LocalAngle(); }
};

TEST_F(FashionCatwalk, TheLeverGoesThroughThreePositionsAndARestartLeavesItWhereItIs) {
  // Red belongs to the middle position alone, together with the turning disk; green belongs to the
  // lowest, together with the television and the three screens. At the top all of it is off.
  auto expect = [this](const char* position, bool isRed, bool isGreen) {
    SCOPED_TRACE(position);
    for (auto each : {"Up", "Middle", "Down"}) EXPECT_EQ(Shows(Text("States/", each)), each == std::string(position));
    EXPECT_EQ(Shows("ShowLever/Red"), isRed);
    EXPECT_EQ(Shows("ShowLever/Green"), isGreen);
    EXPECT_EQ(Shows("Television/Picture"), isGreen);
    for (int screen = 1; screen <= 3; ++screen) EXPECT_EQ(Shows(Text("Screen", screen, "/Dark")), !isGreen);
    float angle = DiskAngle();
    Wait(0.2f);
    EXPECT_EQ(DiskAngle() != angle, isRed) << "it turns";
  };
  expect("Up", false, false);
  // Three pulls lead back to the top, so the second round starts where the first one did, now with
  // a restart after each pull.
  for (bool isRestarted : {false, true}) {
    auto pull = [&] {
      Tap("ShowLever");
      if (isRestarted) Restart();
    };
    pull();
    expect("Middle", true, false);
    pull();
    expect("Down", false, true);
    pull();
    expect("Up", false, false);
  }
}

TEST_F(FashionCatwalk, ADiscPressesTheButtonOfItsColourAndMovesTheSliders) {
  // A pressed button is one whose cap is hidden.
  auto isPressed = [](const char* button) { return !Get<SpriteRenderer>(Text(button, "Button/Cap")).IsEnabled(); };
  Carry("green", "DiscPlayer");
  Wait(0.5f);
  EXPECT_TRUE(isPressed("Green"));
  EXPECT_FALSE(isPressed("Red"));
  EXPECT_EQ(Get<SpriteRenderer>("ShowBeams/Beam0").color, Get<SpriteRenderer>("ShowBeams/Beam3").color);
  float slider = Position("Slider1").x;
  Wait(0.5f);
  EXPECT_NE(Position("Slider1").x, slider);
  Tap("BlueButton");
  EXPECT_TRUE(isPressed("Blue"));
  EXPECT_FALSE(isPressed("Green"));
  Restart();
  EXPECT_TRUE(isPressed("Blue")) << "the green disc doesn't press its button again";
  Carry("red", "DiscPlayer");
  Wait(0.5f);
  EXPECT_TRUE(isPressed("Red"));
  // Without a disc the sliders have to stand still, so their place is compared exactly.
  Carry("red", At(-15, 0.5f));
  Wait(0.5f);
  slider = Position("Slider1").x;
  Wait(0.5f);
  EXPECT_EQ(Position("Slider1").x, slider);
  EXPECT_TRUE(Shows("LeftBox/Quiet"));
}

TEST_F(FashionCatwalk, TheRingShinesForAModelAndATapEndsThat) {
  EXPECT_EQ(LampsInRing(), 1);
  Tap("LightRing");
  EXPECT_EQ(LampsInRing(), 0);
  Tap("LightRing");
  EXPECT_EQ(LampsInRing(), 1);
  Carry("CH_FashionZebraModel", "ModelStar");
  // The moment of a blink isn't fixed, so the test waits for all eight lamps and then for none
  // instead of looking at set times.
  EXPECT_TRUE(WaitUntil([] { return LampsInRing() == 8; }, 1));
  EXPECT_TRUE(WaitUntil([] { return LampsInRing() == 0; }, 3)) << "it blinks";
  Tap("LightRing");
  Wait(1);
  EXPECT_EQ(LampsInRing(), 0);
  // The model still stands on the star, yet the ring goes back to its single lamp and not to the
  // eight.
  Tap("LightRing");
  EXPECT_EQ(LampsInRing(), 1) << "the next one lights it again";
}

TEST_F(FashionCatwalk, EveryPanelHasAnotherColour) {
  for (int tap = 0; tap < 3; ++tap) {
    std::set<std::string> colours;
    for (int panel = 1; panel <= 5; ++panel) {
      Color colour = Get<SpriteRenderer>(Text("Panels/Panel", panel)).color;
      // The set drops duplicates, so five entries mean that no two panels share a colour. The
      // check comes before the tap: it sees the colours at the start and after one and two taps.
      colours.insert(Text(colour.r, " ", colour.g, " ", colour.b));
    }
    EXPECT_EQ(colours.size(), 5u);
    Tap("Panels");
  }
}

TEST_F(FashionCatwalk, LampsAtTheDoorPlayAnotherPatternAfterEachTap) {
  Go("Arrival");
  std::string dark(15, '-');
  EXPECT_EQ(LitLamps("LogoLights"), dark);
  // The taps go through four steps: filling up, one running lamp, every second lamp, and dark
  // again.
  Tap("LogoLights");
  Wait(0.55f);
  EXPECT_EQ(LitLamps("LogoLights").substr(0, 3), "xxx") << "they fill up";
  Tap("LogoLights");
  for (int frame = 0; frame < 60; ++frame) {
    // Looking at each single frame also catches a moment with two lamps or none while the light
    // moves on.
    WaitFrames(1);
    ASSERT_EQ(std::ranges::count(LitLamps("LogoLights"), 'x'), 1) << "one runs, round and round";
  }
  Tap("LogoLights");
  EXPECT_EQ(LitLamps("LogoLights"), "x-x-x-x-x-x-x-x");
  Tap("LogoLights");
  Wait(0.5f);
  EXPECT_EQ(LitLamps("LogoLights"), dark);
  Tap("EntranceLights");
  Wait(1.2f);
  EXPECT_EQ(LitLamps("EntranceLights").substr(0, 4), "xxx-");
  // Unlike the lever, a running pattern is not kept: the row is dark after a restart.
  Restart();
  EXPECT_EQ(LitLamps("EntranceLights"), dark);
}

}
