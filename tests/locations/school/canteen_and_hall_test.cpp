/*
 * Tests the school's gift shop, canteen, hall and singing bird. The shop's fixture can win a
 * chosen sweet, and the tests then read which shelf and page are in front. The hall's fixture
 * compares angles over a short time to tell whether a part is moving. Many tests restart in the
 * middle of something and accept only a settled state afterwards, one that the next tap can
 * change.
 */
#include "core/interface/buttons.h"
#include "core/rewards/gift_screen.h"
#include "core/rewards/gifts.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "tests/fixtures/school.h"

namespace Tillory::Test {

// ---- The gift shop

class GiftShop : public School {
 protected:
  GiftShop() {
    Go("GiftShop");
    Wait(1.5f);
  }
  // The shelf in front, and the page of the stick ices.
  static std::string Shown() {
    std::string shown;
    for (auto part : {"StickShelf", "DoughnutShelf", "ConeShelf", "Page1", "Page2"}) {
      // What is in front lies at a height of exactly 0. Names are joined in the order of the list
      // with a space after each, so the cones in front give "ConeShelf Page1 ", where the page is
      // still that of the stick ices.
      if (Thing(part).transform.LocalPosition().y == 0) shown += Text(part, " ");
    }
    return shown;
  }
  // The other gifts are destroyed first, which leaves the draw nothing but the wanted sweet. Two
  // presses then lead through the gift screen, and seconds says how long to wait after the last: a
  // short time leaves the sweet in its flight.
  void Win(std::string_view sweet, float seconds = 2) {
    for (auto& gift : TYUtilities::FindAllComponentsOfType<TYGiftItem>()) {
      if (gift->object.name != sweet) DestroyNow(&gift->object);
    }
    ASSERT_TRUE(Get<TYGiftSystem>("GiftScreen").ShowGiftScreen(1));
    for (int presses = 0; presses < 2; ++presses) {
      Wait(1);
      Tap(Get<TYInterfaceButton>("GiftScreen"));
    }
    Wait(seconds);
  }
};

TEST_F(GiftShop, AKindIsClosedUntilHeartsHaveBoughtOneOfIt) {
  for (auto [button, shown, isClosed] : {std::tuple{"DoughnutButton", "DoughnutShelf Page1 ", false},
                                         {"ConeButton", "ConeShelf Page1 ", true},
                                         {"StickButton", "StickShelf Page1 ", false}}) {
    Tap(button);
    EXPECT_EQ(Shown(), shown);
    EXPECT_EQ(Thing("GiftShop/Closed").IsActive(), isClosed) << button;
  }
  Tap("ConeButton");
  // Turns the shop away from the cones, so that the win itself must bring their shelf to the
  // front.
  Tap("DoughnutButton");
  Win("RoseCones");
  EXPECT_EQ(Shown(), "ConeShelf Page1 ");
  EXPECT_FALSE(Thing("GiftShop/Closed").IsActive());
  for (bool isRestart : {false, true}) {
    if (isRestart) {
      Restart();
      Go("GiftShop");
      Wait(1.5f);
    }
    EXPECT_EQ(Shown(), "ConeShelf Page1 ");
    Vector2 first = Position("RoseCones/Place1"), last = Position("RoseCones/Place3");
    EXPECT_NEAR(last.x - first.x, 1.35f, 0.01f);
    // Measured from the shelf, and again after a restart, so the three cones must keep their
    // places on it.
    EXPECT_NEAR(first.y, Position("ConeShelf").y + 1.54f, 0.01f);
    for (auto cone : {"RoseCone1", "RoseCone2", "RoseCone3"}) EXPECT_TRUE(CanTouch(cone)) << cone;
  }
  Hold("RoseCone2", "CH_SchoolCook", 1);
  // A second at the cook's mouth has taken one bite, which the next picture shows.
  EXPECT_EQ(Picture("RoseCone2"), "rose-cone-2");
}

TEST_F(GiftShop, TheArrowsGoRoundAndAWonStickIceShowsItsPage) {
  // There are two pages, so two steps in either direction lead back to the first. Page 2 holds
  // nothing won yet and is closed; page 1 is open from the start.
  for (auto [arrow, shown] : {std::pair{"RightArrow", "StickShelf Page2 "},
                              {"RightArrow", "StickShelf Page1 "},
                              {"LeftArrow", "StickShelf Page2 "},
                              {"LeftArrow", "StickShelf Page1 "}}) {
    Tap(std::string("GiftShop/Shelves/StickShelf/") + arrow);
    EXPECT_EQ(Shown(), shown);
    EXPECT_EQ(Thing("GiftShop/Closed").IsActive(), Shown() == "StickShelf Page2 ") << "nothing is won yet";
  }
  Tap("DoughnutButton");
  Win("BearSticks");
  EXPECT_FALSE(Thing("GiftShop/Closed").IsActive());
  EXPECT_EQ(Shown(), "StickShelf Page2 ");
  EXPECT_TRUE(CanTouch("BearStick1"));
}

TEST_F(GiftShop, ASweetThatIsSavedInItsFlightLiesOnItsShelf) {
  Tap("DoughnutButton");
  Win("PlumCones", 0.1f);
  // Brings another shelf to the front while the cones are on their way. After the restart theirs
  // must be in front nevertheless.
  Tap("StickButton");  // a second finger
  Restart();
  Go("GiftShop");
  Wait(2);
  EXPECT_EQ(Shown(), "ConeShelf Page1 ");
  for (auto cone : {"PlumCone1", "PlumCone2", "PlumCone3"}) EXPECT_TRUE(CanTouch(cone)) << cone;
}

// ---- Lunch

TEST_F(School, ATrayIsEmptyWhenAllOfItIsOutAndTheBinSendsThatBack) {
  Go("Canteen");
  Carry("TacosTray", "LunchTable");
  // Each move from the tray takes one taco out. The lunch is still shown before each of the three,
  // and gone after the last.
  for (float x : {-7.5f, -8.5f, -9.5f}) {
    EXPECT_TRUE(Thing("TacosTray/Shown/Lunch").IsActive());
    Carry("TacosTray", At(x, 0.5f));
  }
  EXPECT_FALSE(Thing("TacosTray/Shown/Lunch").IsActive());
  auto tilt = [] { return Thing("CafeteriaBin/Lid").transform.LocalEulerAngles().x; };
  Carry("Taco1", "CafeteriaBin");
  Wait(0.3f);
  EXPECT_GT(tilt(), 30);
  Restart();
  Go("Canteen");
  Wait(3);
  EXPECT_NEAR(tilt(), 0, 0.1f);
  // One taco through the bin is enough to fill the tray again, although the other two are still
  // out.
  EXPECT_TRUE(Thing("TacosTray/Shown/Lunch").IsActive());
}

// ---- The hall

class SchoolHall : public School {
 protected:
  SchoolHall() { Go("Hall"); }
  // Counts angles from -180 to 180, so a wing at 359.99 passes as resting near 0.
  static float Turn(const char* part) { return std::remainder(Thing(part).transform.LocalAngle(), 360.f); }
  bool Moves(const char* part) {
    float before = Turn(part);
    // Compares just the two ends of this short time, so a part that swings back to the same angle
    // would seem to be still.
    Wait(0.17f);
    return Turn(part) != before;
  }
};

TEST_F(SchoolHall, TheClockFlapsUntilTheNextTapAlsoAfterARestart) {
  EXPECT_FALSE(Moves("Clock/Minute"));
  Tap("Clock");
  Wait(1);
  for (bool isRestart : {false, true}) {
    if (isRestart) Restart();
    for (auto part : {"Clock/Minute", "Clock/Hour", "Clock/LeftWing", "Clock/RightWing"}) EXPECT_TRUE(Moves(part));
  }
  Tap("Clock");
  Wait(0.4f);
  // The flapping has stopped within 0.4 seconds of the tap. Wings and eyes must be back in their
  // places, not halted wherever they were.
  EXPECT_FALSE(Moves("Clock/Minute") || Moves("Clock/LeftWing"));
  EXPECT_NEAR(Turn("Clock/LeftWing"), 0, 0.01f);
  EXPECT_NEAR(Thing("Clock/Eyes/Left").transform.LocalPosition().x, -0.141f, 0.001f);
  EXPECT_NEAR(Thing("Clock/Eyes/Right").transform.LocalPosition().x, 0.073f, 0.001f);
}

TEST_F(SchoolHall, EachOfThreeButtonsRingsTheBellAndSilencesIt) {
  // Looks twice, since the hammer could by chance stand at the same angle at both ends of one
  // look.
  auto rings = [this] { return Moves("Alarm/Hammer") || Moves("Alarm/Hammer"); };
  bool isOn = false;
  // The buttons share one bell: the first starts it, the third stops it and the second starts it
  // again. So it is ringing when the restart comes, and must be silent after it.
  for (auto button : {"FirstButton", "ThirdButton", "SecondButton"}) {
    Tap(button);
    isOn = !isOn;
    EXPECT_EQ(rings(), isOn) << button;
  }
  Restart();
  EXPECT_FALSE(rings());
  Tap("FirstButton");
  EXPECT_TRUE(rings()) << "the first press after a restart counts";
}

TEST_F(SchoolHall, WhatLiesInADrawerGoesInWithItAndTallThingsSink) {
  float shut = Position("TopDrawer").x;
  EXPECT_FALSE(CanTouch("RobotHead"));
  Tap("LowerDrawer");
  Tap("TopDrawer");
  Wait(0.5f);
  EXPECT_NEAR(Position("TopDrawer").x, shut + 1.95f, 0.01f);
  EXPECT_TRUE(CanTouch("RobotHead"));
  // Makes room in the drawer before the bell is put in.
  Carry("RobotHead", At(3.5f, 0.5f));
  Carry("BrassBell", "TopDrawer");
  Wait(0.5f);
  for (bool isRestart : {false, true}) {
    if (isRestart) Restart();
    EXPECT_TRUE(IsIn("BrassBell", "TopDrawer"));
    // The top of the bell's collider shows how deep it has sunk into the drawer, and the restart
    // must not change that.
    EXPECT_NEAR(Get<TYDraggableObject>("BrassBell").Physics()->DraggableCollider()->Bounds().Max().y, 5.05f, 0.01f);
  }
  Tap("TopDrawer");
  Wait(0.1f);
  Restart();  // on its way
  Wait(0.5f);
  // A drawer caught on its way may come back open or shut, but not in between. The bell can be
  // touched only if it is open, and the next tap must turn that round.
  bool isOpen = Position("TopDrawer").x > shut + 1;
  EXPECT_NEAR(Position("TopDrawer").x, isOpen ? shut + 1.95f : shut, 0.01f);
  EXPECT_EQ(CanTouch("BrassBell"), isOpen);
  Tap("TopDrawer");
  Wait(0.5f);
  EXPECT_EQ(CanTouch("BrassBell"), !isOpen);
}

TEST_F(SchoolHall, TheHeadmasterIsBehindHisWindow) {
  EXPECT_TRUE(CanTouch("CH_SchoolHeadmaster"));
  Tap("Sash");
  Wait(1);
  EXPECT_FALSE(CanTouch("CH_SchoolHeadmaster"));
  Restart();
  Wait(1);
  EXPECT_FALSE(CanTouch("CH_SchoolHeadmaster"));
  Tap("Sash");
  Wait(1);
  // With the window open once more he can be taken out, so the closed sash was all that kept him
  // in.
  Carry("CH_SchoolHeadmaster", At(5, 0.6f));
  EXPECT_FALSE(IsIn("CH_SchoolHeadmaster", "OfficeWindow"));
}

// ---- The bird

TEST_F(School, TheBirdSingsItsSongOnceAndIsReadyAfterARestartInTheMiddle) {
  Go("Songbird");
  Tap("Songbird");
  Wait(0.5f);
  EXPECT_FALSE(CanTouch("Songbird"));
  // 2.7 seconds after the tap the song is over and the bird can be tapped again. Below, a restart
  // half a second into the song has the same effect at once.
  Wait(2.2f);
  EXPECT_TRUE(CanTouch("Songbird"));
  EXPECT_EQ(Picture("Songbird"), "songbird-1");
  Tap("Songbird");
  Wait(0.5f);
  Restart();
  EXPECT_EQ(Picture("Songbird"), "songbird-1");
  EXPECT_TRUE(CanTouch("Songbird"));
}

}
