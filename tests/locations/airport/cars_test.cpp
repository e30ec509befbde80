/*
 * Drives two cars of the airport between their rooms and the runway by tapping gates, and checks
 * where they stand, who is still on them and which room is in view. A car needs a driver in its
 * seat before a gate moves it, so the tests carry one there first. Some then disturb the drive:
 * they leave the room, take a passenger off, pause or restart. Whatever happens, the car has to
 * end at one of its standing places, and the gate there has to work again.
 */
#include "locations/airport/cars.h"

#include "core/rooms/room.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Airport;

class AirportCars : public PlayedApp {
 protected:
  AirportCars() : PlayedApp("airport") {}

  // The room that it stands in, and where there.
  static std::string Place(const char* car) {
    // Measures from the room and not from the world, so a car at 115.8 in a room at 100 gives 16
    // behind the room's name. The car has to be inside a room, as the pointer is followed
    // unchecked.
    auto& room = *Thing(car).transform.GetComponentAbove<Core::TYRoom>();
    return Text(room.object.name, " ", std::round(Thing(car).transform.Position().x - room.transform.Position().x));
  }
};

TEST_F(AirportCars, TheSmallOneDrivesOutWithItsDriverAndBack) {
  Go("WaitingRoom");
  Tap("CarGate");
  Wait(5);
  EXPECT_EQ(Place("AirportCar"), "WaitingRoom 16");  // nobody drives it
  Carry("CH_Shopkeeper", "AirportCar/Seat");
  Carry("Pretzel", "AirportCar/Passenger");
  Tap("CarGate");
  Wait(5);
  EXPECT_EQ(Room(), "Runway");
  EXPECT_EQ(Place("AirportCar"), "Runway -16");
  for (auto& who : {"CH_Shopkeeper", "Pretzel"}) {
    EXPECT_TRUE(IsIn(who, "AirportCar")) << who;
    EXPECT_TRUE(CanTouch(who)) << who;
  }
  Restart();
  Go("Runway");
  Wait(1);
  Tap("Gatefindthisplease");
  Wait(5);
  EXPECT_EQ(Room(), "WaitingRoom");
  EXPECT_EQ(Place("AirportCar"), "WaitingRoom 16");
  EXPECT_TRUE(IsIn("CH_Shopkeeper", "AirportCar"));
}

TEST_F(AirportCars, TheLuggageCarTakesAllAlongThatLiesOnIt) {
  Go("Security");
  Carry("SuitcasePlum", "LuggageCar/Board");
  Carry("Frog", "LuggageCar/Board");
  Carry("CH_AirportWatch", "LuggageCar/Seat");
  for (auto [gate, place] : {std::pair{"LuggageGate", "Runway -12"}, {"Gatefindthisplease", "Security 16"}}) {
    Tap(gate);
    Wait(6);
    EXPECT_EQ(Place("LuggageCar"), place);
    // The place begins with the name of its room, so finding the room in view at index 0 means
    // that the view came along with the car.
    EXPECT_EQ(std::string(place).find(Room()), 0u);
    for (auto& thing : {"SuitcasePlum", "Frog", "CH_AirportWatch"}) {
      EXPECT_TRUE(IsIn(thing, "LuggageCar")) << thing << " " << place;
      EXPECT_TRUE(CanTouch(thing)) << thing << " " << place;
    }
  }
}

TEST_F(AirportCars, TheGateOnTheRunwayCallsACarWhoseDriverIsOutOfSight) {
  Go("WaitingRoom");
  Carry("CH_Shopkeeper", "AirportCar/Seat");
  Go("Runway");
  Wait(3);
  Tap("Gatefindthisplease");
  Wait(5);
  EXPECT_EQ(Room(), "Runway");
  EXPECT_EQ(Place("AirportCar"), "Runway -16");
  EXPECT_TRUE(CanTouch("CH_Shopkeeper"));
  EXPECT_TRUE(IsIn("CH_Shopkeeper", "AirportCar"));
}

TEST_F(AirportCars, BothLeaveTheRunwayTogether) {
  Go("Security");
  Carry("CH_AirportWatch", "LuggageCar/Seat");
  Tap("LuggageGate");
  Wait(5);
  Go("WaitingRoom");
  Carry("CH_Shopkeeper", "AirportCar/Seat");
  Tap("CarGate");
  Wait(5);
  // One tap sends both cars off, each to its own room. Afterwards the gate and both ways out have
  // to answer again.
  Tap("Gatefindthisplease");
  Wait(6);
  EXPECT_EQ(Place("LuggageCar"), "Security 16");
  EXPECT_EQ(Place("AirportCar"), "WaitingRoom 16");
  Go("Runway");
  for (auto& thing : {"Gatefindthisplease", "ToSecurity", "ToWaitingRoom"}) EXPECT_TRUE(CanTouch(thing)) << thing;
}

TEST_F(AirportCars, WhoLeavesTheRoomMeanwhileIsNotFetched) {
  Go("Security");
  Carry("CH_AirportWatch", "LuggageCar/Seat");
  Carry("SuitcasePlum", "LuggageCar/Board");
  Tap("LuggageGate");
  Wait(0.8f);
  Go("Hall");
  Wait(6);
  // The end of the drive must not pull the view back to the car once the player has gone
  // elsewhere.
  EXPECT_EQ(Room(), "Hall");
  Go("LuggageCar");
  for (auto& thing : {"CH_AirportWatch", "SuitcasePlum"}) {
    EXPECT_TRUE(IsIn(thing, "LuggageCar")) << thing;
    EXPECT_TRUE(CanTouch(thing)) << thing;
  }
}

TEST_F(AirportCars, WhatASecondFingerTakesStaysInIt) {
  Go("Security");
  Carry("CH_AirportWatch", "LuggageCar/Seat");
  Carry("SuitcasePlum", "LuggageCar/Board");
  Tap("LuggageGate");
  Wait(0.7f);
  // Held by a finger from 0.7 seconds into the drive, the suitcase must not be put back on the car
  // at its end, while the driver stays on.
  Keep("SuitcasePlum", At(18, 5));
  Wait(4);
  EXPECT_FALSE(IsIn("SuitcasePlum", "LuggageCar"));
  LetGo();
  Wait(2);
  EXPECT_TRUE(CanTouch("SuitcasePlum"));
  EXPECT_TRUE(IsIn("CH_AirportWatch", "LuggageCar"));
}

TEST_F(AirportCars, WhatIsPressedForLongFallsOffTheCar) {
  Go("Security");
  Carry("SunHat", "LuggageCar/Board");
  Carry("CH_AirportWatch", "LuggageCar/Seat");
  Tap("LuggageGate");
  Wait(0.7f);
  Press("SunHat", 0.9f);
  Wait(6);
  EXPECT_FALSE(IsIn("SunHat", "LuggageCar"));
  EXPECT_LT(Position("SunHat").y, 2.4f);
}

TEST_F(AirportCars, ASaveEndsTheDriveAndWhereTheyStandCounts) {
  for (auto [room, car, driver, gate] : {std::tuple{"WaitingRoom", "AirportCar", "CH_Shopkeeper", "CarGate"},
                                         {"Security", "LuggageCar", "CH_AirportWatch", "LuggageGate"}}) {
    for (float seconds : {0.3f, 1.2f, 2.2f, 2.9f, 3.6f}) {
      for (bool byRestart : {false, true}) {
        SCOPED_TRACE(Text(car, " left after ", seconds, byRestart ? " for good" : " for a while"));
        // Each of the 20 runs, two cars with five moments and two ways to leave, begins from an
        // untouched airport.
        Reinstall();
        Go(room);
        Carry(driver, std::string(car) + "/Seat");
        Tap(gate);
        Wait(seconds);
        byRestart ? Restart() : Pause();
        Wait(6);
        std::string place = Place(car);
        EXPECT_TRUE(place == "WaitingRoom 16" || place == "Security 16" || place == "Runway -16" ||
                    place == "Runway -12")
            << place;
        EXPECT_TRUE(IsIn(driver, car));
        // Runway is the one place that begins with R; the others begin with W and S.
        bool isOutside = place[0] == 'R';
        Go(isOutside ? "Runway" : room);
        // The way to the waiting room is left out when the car stands in that room itself, as it
        // would lead to where one already is.
        for (auto& thing : {std::string(isOutside ? "Gatefindthisplease" : gate), std::string(car) + "/Door",
                            std::string("ToWaitingRoom"), std::string(driver)})
          if (thing != "ToWaitingRoom" || room != std::string("WaitingRoom") || isOutside)
            EXPECT_TRUE(CanTouch(thing)) << thing;
        // One more drive has to bring the car to the other side, from outside to inside or the
        // reverse. This shows that an interrupted drive leaves neither car nor gate stuck.
        Tap(isOutside ? "Gatefindthisplease" : gate);
        Wait(6);
        EXPECT_NE(Place(car)[0] == 'R', isOutside) << Place(car);
      }
    }
  }
}

}
