/*
 * Plays the waiting room through simulated taps, carries and waits, then reads back what the props
 * show, where they stand and what was heard. The fixture loads the airport and enters the room, so
 * a test starts with its own first action. Several tests restart, leave or tap again in the middle
 * of a motion, because that is where a prop could be left in a half-way state.
 */
#include "engine/drawing/sprite_renderer.h"
#include "locations/airport/gate_scanner.h"
#include "locations/airport/tapped_props.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Airport;

class WaitingRoom : public PlayedApp {
 protected:
  WaitingRoom() : PlayedApp("airport") { Go("WaitingRoom"); }

  // A screen that is switched off gives an empty string, so "nothing is shown" and "some place is
  // shown" can both be checked by comparing with "".
  static std::string Place(const char* screen) { return Thing(screen).IsActive() ? Picture(screen) : ""; }
};

TEST_F(WaitingRoom, TheReaderTellsWhereATicketLeads) {
  auto& ticket = Put("ticket", At(18, 1), "GateTicket");
  Wait(0.5f);
  Carry(ticket, "Reader");
  Wait(1);
  // One second into the scan the monitor must still be dark; the place may appear only later.
  EXPECT_EQ(Place("GateMonitor/Places"), "");
  Wait(4.5f);
  std::string place = Place("GateMonitor/Places");
  EXPECT_NE(place, "");
  EXPECT_GT(Thing("Reader/Result").transform.LocalScale().y, 0.9f);

  // The ticket is still in the reader when the game restarts, so the place has to come back
  // without a new carry.
  Restart();
  Wait(1);
  Go("WaitingRoom");
  Wait(1);
  EXPECT_NE(Place("GateMonitor/Places"), "");
  EXPECT_TRUE(IsIn("GateTicket", "Reader"));
  Carry("GateTicket", At(17, 1));
  Wait(1);
  EXPECT_EQ(Place("GateMonitor/Places"), "");
  EXPECT_TRUE(CanTouch("GateTicket"));

  // The height at rest is noted before the scan, so that a scan cut short can be shown to bring
  // the reader back to it.
  float height = Position("Reader").y;
  Carry("GateTicket", "Reader");
  Wait(1.5f);
  Carry("GateTicket", At(17, 1));  // in the middle of a scan
  Wait(5);
  EXPECT_EQ(Place("GateMonitor/Places"), "");
  EXPECT_NEAR(Position("Reader").y, height, 0.01f);
}

TEST_F(WaitingRoom, TheGoldenTicketShinesAtEachVisit) {
  auto shines = [] { return Get<SpriteRenderer>("GoldenTicket").color.a > 0.9f; };
  for (int visit = 0; visit < 3; ++visit) {
    Wait(0.8f);  // it is left while it is pale
    Go("Hall");
    Wait(0.5f);
    Go("WaitingRoom");
  }
  Wait(1);
  EXPECT_TRUE(WaitUntil(shines, 2));
}

TEST_F(WaitingRoom, WhatIsTappedMoves) {
  auto angle = [](const char* part) { return Thing(part).transform.LocalAngle(); };
  float before = angle("Bear/Arm");
  Tap("Bear");
  Wait(0.5f);
  EXPECT_GT(std::abs(angle("Bear/Arm") - before), 10);
  Tap("Globe");
  // Read right after the tap, so the half second that follows must carry the world at least 0.2 to
  // the left.
  float from = Position("Globe/Ball/World").x;
  Wait(0.5f);
  EXPECT_LT(Position("Globe/Ball/World").x, from - 0.2f);
  Tap("Globe");
  // The second tap stops the globe at once: the position read now must be exactly the same a
  // second later.
  from = Position("Globe/Ball/World").x;
  Wait(1);
  EXPECT_EQ(Position("Globe/Ball/World").x, from);
  Vector2 bag = Position("ShopSign/Bag");
  Tap("ShopSign");
  Wait(0.2f);
  EXPECT_LT(Position("ShopSign/Bag").x, bag.x - 0.1f);
  Restart();  // in the middle of a sway
  Go("WaitingRoom");
  EXPECT_NEAR(Position("ShopSign/Bag").x, bag.x, 0.01f);
}

TEST_F(WaitingRoom, TheCamerasLensShinesWithTheLampsOfItsSign) {
  for (bool shines : {true, false, true}) {
    Tap("PhotoSign");
    int flashes = 0;
    // Steps through about thirty frames and counts only changes from dark to lit, so a lens that
    // stays lit adds nothing.
    for (float end = 0; end < 1; end += 1 / 30.f) {
      bool before = Shows("PhotoSign/Lens");
      WaitFrames(1);
      flashes += !before && Shows("PhotoSign/Lens");
    }
    EXPECT_LE(flashes, 3);
    EXPECT_EQ(Shows("PhotoSign/Lens"), shines);
  }
}

TEST_F(WaitingRoom, TheBillboardAlwaysShowsAnotherPicture) {
  Go("Entrance");
  auto& board = Get<TYCAirportBillboardImageChange>("Billboard");
  for (int taps = 0; taps < 8; ++taps) {
    int before = board.index;
    Tap("Billboard");
    Wait(0.5f);
    // The picture is compared only after both taps, so two taps in quick succession must not lead
    // back to the one shown before.
    Tap("Billboard");
    Wait(1.5f);
    EXPECT_NE(board.index, before);
    // Of the four pictures just the one at the board's index may rest at height 0.
    for (int i = 0; i < 4; ++i)
      EXPECT_EQ(std::abs(board.ads[static_cast<size_t>(i)]->transform.LocalPosition().y) < 0.01f, i == board.index);
  }
}

TEST_F(WaitingRoom, ATuneIsHeardNowAndThenInThisRoomAlone) {
  auto hasSpoken = [&] {
    std::string sounds = Sounds();
    return sounds.find("call-") != std::string::npos || sounds.find("chime") != std::string::npos;
  };
  // Reading the sounds also empties their record, so this bare call throws away what was heard
  // before the 40 seconds begin.
  hasSpoken();
  Wait(40);
  EXPECT_TRUE(hasSpoken());
  Go("Hall");
  Wait(4);
  hasSpoken();
  Wait(60);
  EXPECT_FALSE(hasSpoken());
}

TEST_F(WaitingRoom, TheMicrowaveSpringsOpenWhenTheFoodIsHot) {
  Tap("Microwave/Door");
  Carry("Sausage", "Microwave/Shelf");
  Tap("Microwave/Door");
  Tap("Microwave/Start");
  Wait(0.5f);
  EXPECT_FALSE(CanTouch("Microwave/Door"));
  // A second press while it heats must not stop it: the door still springs open within the 3.5
  // seconds below.
  Tap("Microwave/Start");
  Wait(3.5f);
  EXPECT_TRUE(Thing("Microwave/Door/Open").IsActive());
  EXPECT_EQ(Picture("Sausage"), "sausage-1");
  Carry("Sausage", At(-6, 1));
  EXPECT_TRUE(CanTouch("Microwave/Door"));
}

TEST_F(WaitingRoom, WhatIsPostedIsBackWhereItBegan) {
  Vector2 began = Position("Shell");
  Thing("Shell").SetActive(true);
  Carry("Shell", "Postbox");
  Wait(2);
  EXPECT_FALSE(IsIn("Shell", "Postbox"));
  EXPECT_NEAR(Position("Shell").x, began.x, 0.1f);
}

}
