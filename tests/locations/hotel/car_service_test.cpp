/*
 * Follows the limousine that a button calls and sends away, then the luggage cart in the lobby,
 * the lift and the entrance. The fixtures' constructors enter the right room, so tests begin with
 * a press or a drag. In the tests of the limousine one press brings it and the next sends it off,
 * so what a check means depends on how many presses came before.
 */
#include "locations/hotel/car_service.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "extensions/household/door.h"
#include "map/gps_map_car.h"
#include "tests/fixtures/hotel.h"

namespace Tillory::Test {

class CarService : public Hotel {
 protected:
  CarService() { Go("CallPost"); }

  static auto& Post() { return Get<Custom::Hotel::TYCCallCar>("CallPost"); }
  // Compares the sideways place alone, with what the post itself works out from its stopoffset, so
  // the test follows if the stop is moved.
  static bool IsAtStop() { return std::abs(Position("Car").x - Post().Calcoffset(Post().stopoffset).x) < 0.01f; }
  void Press() {
    Tap("CallButton");
    Wait(3.2f);
  }
};

TEST_F(CarService, TheLimousineBringsItsGuestsAndTakesThemAlong) {
  Press();
  ASSERT_TRUE(IsAtStop());
  EXPECT_TRUE(IsIn("CH_HotelBellboy", "Car/DriverSeat"));
  // He is put on the ground first and then seated by hand. While the car is away he is in the
  // menu, and the next press must bring him back to the same seat.
  Carry("CH_HotelGlobetrotter", At(8, 0.6f));
  Carry("CH_HotelGlobetrotter", "Car/LeftSeat");
  Press();
  EXPECT_FALSE(IsAtStop());
  EXPECT_TRUE(Person("CH_HotelGlobetrotter").IsInMenu());
  Press();
  EXPECT_TRUE(IsIn("CH_HotelGlobetrotter", "Car/LeftSeat"));
  EXPECT_TRUE(CanTouch("CH_HotelGlobetrotter"));
}

TEST_F(CarService, ACarOfTheMapStandsBesideItsButton) {
  Get<Custom::GPSMapCar>("Van").ShowCar();
  Wait(8);
  // Compares the edges of the whole pictures: the van's left one must lie beyond the button's
  // right one, so neither covers the other.
  EXPECT_GT(TYUtilities::CalculateBoundsFromRenderers(Thing("Van")).XMin(),
            TYUtilities::CalculateBoundsFromRenderers(Thing("CallButton")).XMax());
}

TEST_F(CarService, OneSitsDownInFrontOnlyWhileTheDoorIsOpen) {
  Press();
  // The driver has to leave first, so that the seat is free and its collider depends on the door.
  Carry("CH_HotelBellboy", At(9, 0.6f));
  for (bool isOpen : {false, true}) {
    if (isOpen) Tap("Car/Door");
    Wait(0.6f);
    EXPECT_EQ(Get<TYSocket>("Car/DriverSeat").Collider()->IsEnabled(), isOpen);
  }
  Carry("CH_HotelBellboy", "Car/DriverSeat");
  Press();
  // Nobody shut the door by hand. Sending the car off did.
  EXPECT_FALSE(Get<Extensions::TYEDoor>("Car/Door").isOpen());
}

TEST_F(CarService, TheBellboyIsFetchedFromWhereverHeIsButAHand) {
  Press();
  auto& bellboy = Person("CH_HotelBellboy");
  for (std::string_view where : {"hand", "drawer", "road"}) {
    SCOPED_TRACE(where);
    // The first press of each pass seats him from the drawer or the road but leaves him in a hand.
    // After LetGo the second press gets him in each case.
    if (where == "hand") Keep(bellboy, At(9, 5));
    if (where == "drawer") bellboy.ForceAddToMenu(false, true, false);
    if (where == "road") Carry(bellboy, At(13, 0.6f));
    Press();
    EXPECT_EQ(Get<TYSocket>("Car/DriverSeat").Count() == 1, where != "hand");
    LetGo();
    Press();
    EXPECT_TRUE(IsIn(bellboy, "Car/DriverSeat"));
    EXPECT_FALSE(bellboy.IsInMenu());
  }
}

TEST_F(CarService, TheLimousineThatWasLeftOnItsWayHasArrived) {
  for (bool comes : {true, false}) {
    Tap("CallButton");
    // One second is well within the 3.2 s that Press allows. The first pass breaks off the
    // arrival, which must end at the stop, and the second the departure, which must end away from
    // it.
    Wait(1);
    Restart();
    Wait(0.5f);
    EXPECT_EQ(IsAtStop(), comes);
    EXPECT_TRUE(CanTouch("CallButton"));
  }
}

class LuggageCart : public Hotel {
 protected:
  LuggageCart() { Go("Lobby"); }
  void Call() {
    ASSERT_TRUE(WaitUntil([] { return CanTouch("Call"); }));
    Tap("Call");
    Wait(1.2f);
  }
};

TEST_F(LuggageCart, RidesInTheLiftWithWhoSitsOnItAndLeavesItOnEachFloor) {
  // As far in as it goes, and only just.
  for (auto [room, lift, height] : {std::tuple{"Corridor", -17.8f, 4.f}, {"Pool", -22.9f, 3.7f}}) {
    SCOPED_TRACE(room);
    Carry("CH_HotelGranny", "Cart/Seat");
    Hold("Cart", At(2.9f, 1.2f), 1);
    Call();
    Hold("Cart", At(2.9f, height), 1);
    // Makes sure that the cart is really in the lift before the ride. Otherwise the checks
    // upstairs would say nothing about it.
    ASSERT_GT(Position("Cart").y, 1.9f);
    Tap(Text("To", room));
    Wait(3.4f);
    EXPECT_EQ(Room(), room);
    EXPECT_TRUE(IsIn("CH_HotelGranny", "Cart/Seat"));
    EXPECT_TRUE(IsIn("StarCase", "Cart"));
    Hold("Cart", At(lift, 0.8f), 1);
    EXPECT_FALSE(IsIn("Cart", "Cabin"));
    // Dragged 8 farther, the cart must follow to within 1, so nothing of the lift holds it back.
    Hold("Cart", At(lift + 8, 0.8f), 1);
    EXPECT_NEAR(Position("Cart").x, At(lift + 8, 0).x, 1);
    // Starts over, so that the second floor is also tried with a cart that begins in the lobby.
    Reinstall();
    Go("Lobby");
  }
}

TEST_F(LuggageCart, IsPushedOutOfTheDoorsWay) {
  Hold("Cart", At(2.9f, 1.2f), 1);
  Call();
  Hold("Cart", At(2.9f, 3), 1);
  ASSERT_GT(Position("Cart").y, 1.5f);
  // Nobody sends the lift anywhere. The cart began above 1.5 and must be below 1.48 by now, in
  // front of the doors and within reach.
  Wait(5);
  EXPECT_LT(Position("Cart").y, 1.48f);
  EXPECT_TRUE(CanTouch("Cart"));
}

TEST_F(LuggageCart, LeavesThroughTheEntrance) {
  Hold("Cart", At(-18, 1), 1);
  Hold("Cart", "ToForecourt", 2);
  EXPECT_EQ(Room(), "Forecourt");
  EXPECT_TRUE(IsIn("Cart", "Forecourt"));
}

}
