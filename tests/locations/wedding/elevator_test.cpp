#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class WeddingLift : public PlayedApp {
 protected:
  WeddingLift() : PlayedApp("wedding") {}

  static constexpr const char *guest = "CH_WeddingPastryCook", *doors = "Elevator/Doors",
                              *button = "Elevator/CallButton";

  void Board() {
    Go("Shop/Things/Lift");
    Tap(doors);
    Wait(1);
    Carry(guest, "Cabin");
    Wait(0.5f);
  }
  // It stands open in this room, and its guest can get off.
  void ExpectGuestIn(const std::string& room) {
    EXPECT_EQ(Room(), room);
    EXPECT_TRUE(IsIn(guest, room));
    EXPECT_TRUE(IsIn(guest, "Cabin"));
    EXPECT_TRUE(CanTouch(guest));
  }
};

TEST_F(WeddingLift, TakesItsGuestsAndTheChildToTheOtherEnd) {
  Board();
  for (auto* room : {"Party", "Shop"}) {
    Tap(button);
    Wait(3);
    ExpectGuestIn(room);
  }
  Carry(guest, At(9, 0.8f));
  EXPECT_FALSE(IsIn(guest, "Cabin"));
}

TEST_F(WeddingLift, ShutsByItselfAndComesToWhoeverOpensIt) {
  Board();
  Wait(7);
  EXPECT_FALSE(CanTouch(guest));
  Go("Party/Things/LiftEnd");
  Tap(button);  // only opens it
  Wait(2);
  ExpectGuestIn("Party");
}

TEST_F(WeddingLift, LeavesTheChildWhoHasGoneElsewhere) {
  Board();
  Tap(button);
  Go("Kitchen");
  Wait(4);
  EXPECT_EQ(Room(), "Kitchen");
  Go("Party/Things/LiftEnd");
  Wait(0.5f);
  ExpectGuestIn("Party");
}

TEST_F(WeddingLift, LosesNobodyWhenTheGameIsLeftDuringARide) {
  Board();
  for (float seconds : {0.3f, 1.f, 2.2f, 4.f}) {
    SCOPED_TRACE(seconds);
    Tap(button);
    Wait(seconds);
    Restart();
    Wait(1);
    EXPECT_TRUE(IsIn(guest, "Cabin"));
    if (!CanTouch(guest)) Tap(doors);
    Wait(1);
    ExpectGuestIn(Room());
  }
}

}
