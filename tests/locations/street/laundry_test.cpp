/*
 * Tests the washing machine and the laundry basket: what starts a wash, what it does to the things
 * in the drum, and what is let in at all. Shutting the door on a filled drum starts the machine,
 * and at the end the door opens by itself. A wash that a restart cuts short isn't taken up again.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/food/cup.h"
#include "extensions/stacking/stackable.h"
#include "locations/street/washing_machine.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using Custom::Street::TYCStreetWashingMachine;

class StreetLaundry : public PlayedApp {
 protected:
  StreetLaundry() : PlayedApp("street") {}
  static bool IsWashing() { return Get<TYCStreetWashingMachine>("LeftWasher").isOn; }
};

TEST_F(StreetLaundry, AWashEmptiesCupsAndOpensTheDoor) {
  Go("LeftWasher");
  Carry("WashJuiceCup", "LeftWasher/Drum");
  Carry("WashPlate", "LeftWasher/Drum");
  Tap("LeftWasher/Door");
  Wait(1);
  EXPECT_TRUE(IsWashing());
  // The cup is emptied during the wash, between 1 and 4 seconds after the door shuts, and not at
  // its start.
  EXPECT_FALSE(Get<Extensions::TYECup>("WashJuiceCup").IsEmpty());
  Wait(3);
  EXPECT_TRUE(Get<Extensions::TYECup>("WashJuiceCup").IsEmpty());
  Wait(3);
  EXPECT_FALSE(IsWashing());
  EXPECT_EQ(Picture("LeftWasher/Door"), "door-open");
  Carry("WashJuiceCup", "WashTable");
  EXPECT_FALSE(IsIn("WashJuiceCup", "LeftWasher"));
}

TEST_F(StreetLaundry, AnEmptyDrumOnlyShuts) {
  Go("LeftWasher");
  Tap("LeftWasher/Door");
  Wait(1);
  EXPECT_FALSE(IsWashing());
  EXPECT_EQ(Picture("LeftWasher/Door"), "door-shut");
}

TEST_F(StreetLaundry, WhatIsWashedDuringARestartLiesInAMachineThatRests) {
  Go("LeftWasher");
  Carry("WashPlate", "LeftWasher/Drum");
  Vector2 place = Position("WashPlate");
  Tap("LeftWasher/Door");
  Wait(2);
  // The second restart loads what the first one left, so the plate may not creep away from its
  // place bit by bit.
  for (int start = 0; start < 2; ++start) {
    SCOPED_TRACE(start);
    Restart();
    Go("LeftWasher");
    EXPECT_FALSE(IsWashing());
    EXPECT_LT(Distance(Position("WashPlate"), place), 0.01f);
  }
  // The door is still shut, so this tap opens it and starts no wash.
  Tap("LeftWasher/Door");
  Wait(0.5f);
  EXPECT_EQ(Picture("LeftWasher/Door"), "door-open");
  Carry("WashPlate", "WashTable");
  EXPECT_FALSE(IsIn("WashPlate", "LeftWasher"));
  // Being tumbled must leave no tilt once the plate is out.
  EXPECT_NEAR(Thing("WashPlate").transform.LocalAngle(), 0, 0.01f);
}

TEST_F(StreetLaundry, NobodyWashesAWig) {
  for (auto* place : {"LeftWasher/Drum", "Basket/Pile"}) {
    SCOPED_TRACE(place);
    Go("Basket");
    Carry("WashWig", place);
    Wait(1);
    EXPECT_FALSE(IsIn("WashWig", place));
  }
  // The pyjamas show that the basket does take clothes, so the wig was turned away for what it is.
  Carry("LinePyjamas", "Basket/Pile");
  EXPECT_TRUE(IsIn("LinePyjamas", "Basket/Pile"));
}

}
