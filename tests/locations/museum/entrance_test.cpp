/*
 * Checks the museum's entrance, its square and the rooms nearby by tapping things and reading
 * their pictures, positions and texts. Many cases restart in the middle of a movement or right
 * after a tap, and expect the state that was being headed for. Since a restart loses the view,
 * they go back to the thing before they tap or look again.
 */
#include "locations/museum/entrance.h"

#include "engine/effects/particle_system.h"
#include "tests/fixtures/museum.h"

namespace Tillory::Test {
using namespace Custom;

TEST_F(Museum, EveryThirdPressHandsSomethingOut) {
  Go("Foyer");
  for (auto [machine, first, slot] : {std::tuple{"TicketMachine", "Ticket1", "TicketMachine/Printer/Slot"},
                                      {"Till", "Receipt1", "Till/Printer/Slot"}}) {
    SCOPED_TRACE(machine);
    Tap(machine), Tap(machine);
    EXPECT_FALSE(IsIn(first, slot));
    Tap(machine), Wait(1);
    EXPECT_TRUE(IsIn(first, slot) && CanTouch(first));
  }
  // The drawer slides to the right, so being more than 1 beyond the till's own position counts as
  // open.
  auto isOpen = [] { return Position("Till/Drawer").x > Position("Till").x + 1; };
  EXPECT_TRUE(isOpen());
  Restart(), Go("Till"), Wait(0.2f);
  EXPECT_TRUE(isOpen());
  Tap("Till"), Wait(1);
  EXPECT_FALSE(isOpen());
}

TEST_F(Museum, TheSaleGoesUpTo90PerCentAndBeginsAnew) {
  Go("Foyer");
  auto shown = [] { return Get<WorldText>("SaleStand/Sign").text; };
  // The sign starts at 10%, so the first tap gives 20%. After 90% it wraps to 10%, never reaching
  // 100%, and the tenth tap is back at 20%.
  for (auto percentage : {"20%", "30%", "40%", "50%", "60%", "70%", "80%", "90%", "10%", "20%"}) {
    Tap("SaleStand/Sign");
    EXPECT_EQ(shown(), percentage);
  }
  Restart(), Go("SaleStand");
  EXPECT_EQ(shown(), "20%");
  Tap("SaleStand/Sign");
  EXPECT_EQ(shown(), "30%");
}

TEST_F(Museum, NoTwoBannersAreAlike) {
  Go("Square");
  for (int i = 0; i < 12; ++i) {
    auto left = Picture("Banners/Left"), right = Picture("Banners/Right");
    Tap("Banners");
    EXPECT_NE(Picture("Banners/Left"), left);
    EXPECT_NE(Picture("Banners/Right"), right);
    EXPECT_NE(Picture("Banners/Left"), Picture("Banners/Right"));
  }
}

TEST_F(Museum, TheChandelierBurnsAsItWasLeft) {
  Go("Foyer");
  for (bool isLit : {true, false}) {
    Tap("Chandelier");
    // The first pass looks right after the tap, the second after a restart. The restart at the end
    // of the second pass leaves the state for the next tap to reverse.
    for (int start = 0; start < 2; ++start) {
      for (auto& flame : Thing("Chandelier/Chandelier").GetComponentsBelow<ParticleSystem>(true))
        EXPECT_EQ(flame->IsEmitting(), isLit);
      Restart(), Go("Chandelier"), Wait(0.2f);
    }
  }
}

TEST_F(Museum, TheTaxiTakesPassengersWhileItsDoorIsOpen) {
  // Tries the seat and then takes the guide away again, whatever the outcome, so that each attempt
  // starts from the same situation.
  auto letsIn = [&] {
    Carry("CH_MuseumGuide", Position("Taxi/Seat") + Vector2{0, 0.3f});
    Wait(0.5f);
    bool isIn = IsIn("CH_MuseumGuide", "Taxi/Seat");
    Carry("CH_MuseumGuide", At(-10.5f, 0.6f));
    return isIn;
  };
  Go("Taxi");
  EXPECT_FALSE(letsIn());
  // The second tap is ignored. If it counted, the door would be shut again when it is checked.
  Tap("Taxi/Door"), Tap("Taxi/Door");  // the second one comes while it swings
  Wait(0.5f);
  EXPECT_EQ(Picture("Taxi/Door"), "door-3");
  EXPECT_TRUE(letsIn());
  Tap("Taxi/Door");
  Restart(), Wait(0.5f), Go("Taxi");
  EXPECT_EQ(Picture("Taxi/Door"), "door-1");
  EXPECT_FALSE(letsIn());
}

TEST_F(Museum, TheTaxisSignAnswersEachTapAlsoAfterARestart) {
  Go("Square");
  Tap("Taxi/Sign");
  EXPECT_EQ(Picture("Taxi/Sign"), "sign-on");
  Restart();
  EXPECT_EQ(Picture("Taxi/Sign"), "sign-on");
  Tap("Taxi/Sign");
  EXPECT_EQ(Picture("Taxi/Sign"), "sign-off");
}

TEST_F(Museum, TheBlindIsUpWhileAllThreeSwitchesAreOn) {
  Go("Skylight");
  auto height = [] { return Position("Blind").y - Position("Skylight/Down").y; };
  float up = Position("Skylight/Up").y - Position("Skylight/Down").y;
  Tap("Switch1"), Tap("Switch2"), Wait(2.5f);
  EXPECT_EQ(height(), 0);
  Tap("Switch3"), Wait(1);
  // One second brings the blind about half-way, so the full way takes some two seconds, and the
  // waits of 2.5 seconds cover it.
  EXPECT_NEAR(height(), up / 2, 0.3f);
  Restart(), Go("Skylight"), Wait(0.2f);
  EXPECT_NEAR(height(), up, 0.001f);
  // The switch goes back on while the blind is coming down, and the blind must return to the very
  // top from there.
  Tap("Switch2"), Wait(1), Tap("Switch2"), Wait(2.5f);  // half-way it turns round
  EXPECT_NEAR(height(), up, 0.001f);
  Tap("Switch1"), Wait(2.5f);
  EXPECT_NEAR(height(), 0, 0.001f);
}

TEST_F(Museum, WhatLiesBehindALeafIsReachedWhileThatIsOpen) {
  Go("Cabinet");
  auto expect = [&](bool isLeftOpen, bool isRightOpen) {
    EXPECT_EQ(CanTouch("Amphora"), isLeftOpen);
    EXPECT_EQ(CanTouch("WoodenMask"), isLeftOpen);
    EXPECT_EQ(CanTouch("DinoEgg"), isRightOpen);
    EXPECT_EQ(CanTouch("Lyre"), isRightOpen);
    EXPECT_EQ(Picture("LeftLeaf"), isLeftOpen ? "leaf-5" : "leaf-1");
    EXPECT_EQ(Picture("RightLeaf"), isRightOpen ? "leaf-5" : "leaf-1");
  };
  expect(false, false);
  Tap("RightDoor"), Wait(1);
  expect(false, true);
  Tap("LeftDoor"), Wait(0.2f);
  // The leaf has moved for 0.2 seconds when the restart comes, and must be fully open afterwards
  // with its exhibits in reach.
  Restart(), Go("Cabinet"), Wait(0.2f);
  expect(true, true);
  Tap("RightDoor"), Wait(0.2f), Tap("RightDoor"), Wait(1);  // half-way it turns round
  expect(true, true);
  Tap("RightDoor"), Wait(1);
  expect(true, false);
}

}
