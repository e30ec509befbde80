#include "tests/fixtures/garage.h"

namespace Tillory::Test {

class Driving : public Garage {};

TEST_F(Driving, ACarDrivesFromRoomToRoomAndAllowsNoSecondOneInside) {
  PutCar("Camper", "Road", {92, 0.8f});
  for (std::string gate : {"ToGarage", "ToCarWash", "ToPaintShop"}) {
    SCOPED_TRACE(gate);
    std::string inside = gate.substr(2);
    ASSERT_TRUE(DriveThrough("Camper", gate));
    EXPECT_EQ(Room(), inside);
    EXPECT_TRUE(IsIn("Camper", inside));
    EXPECT_EQ(Thing(gate).IsActiveSelf(), inside == "PaintShop");
    Restart();
    EXPECT_TRUE(IsIn("Camper", inside));
    Go(inside);
    ASSERT_TRUE(DriveThrough("Camper", "ToRoad"));
    EXPECT_EQ(Room(), "Road");
    DriveTo("Camper", {100, 0.8f});
    EXPECT_TRUE(Thing(gate).IsActiveSelf());
  }
}

}
