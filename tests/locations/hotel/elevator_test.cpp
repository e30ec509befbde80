/*
 * Rides the lift between the lobby, the corridor and the pool with granny aboard. Board opens it
 * in the lobby and puts her in, a button inside takes her and the view to another room, and
 * ExpectAboard checks that she arrived behind open doors. Each room has a lift object of its own,
 * and the guests pass from one to the other.
 */
#include "locations/hotel/elevator.h"

#include "extensions/characters/character_controller.h"
#include "extensions/household/door.h"
#include "tests/fixtures/hotel.h"

namespace Tillory::Test {

class Elevator : public Hotel {
 protected:
  // It stands open in this room with granny in it, who can be taken out.
  void ExpectAboard(const std::string& room) {
    EXPECT_EQ(Room(), room);
    EXPECT_TRUE(IsIn("CH_HotelGranny", Here()));
    EXPECT_TRUE(CanTouch("CH_HotelGranny"));
    EXPECT_FALSE(CanTouch("Call"));
    EXPECT_NEAR(Position("CH_HotelGranny").y, 2.5f, 0.1f);
  }
  // Picks the lift whose room is the one on view. There must be one, since the result is used
  // without a check.
  static SceneObject& Here() {
    auto lifts = Scene::Current().FindAll<Custom::Hotel::TYCHotelElevator>(true);
    return (*std::ranges::find(lifts, Room(), [](auto& lift) { return lift->thisRoom.RoomName; }))->object;
  }
  void Call() {
    // The button is out of reach while the lift stands open, so this waits until the doors have
    // shut.
    ASSERT_TRUE(WaitUntil([] { return CanTouch("Call"); }));
    Tap("Call");
    Wait(1.2f);
  }
  void Board() {
    Go("Lobby");
    Call();
    Carry("CH_HotelGranny", "Cabin");
    Wait(0.5f);
  }
};

TEST_F(Elevator, TakesWhoeverStandsInItToTheFloorOnItsButton) {
  Board();
  for (std::string room : {"Corridor", "Pool", "Lobby"}) {
    Tap("To" + room);
    Wait(3.4f);
    ExpectAboard(room);
  }
}

TEST_F(Elevator, ItsButtonBouncesAtAKnockAndOpensAsBefore) {
  Go("Lobby");
  ASSERT_TRUE(WaitUntil([] { return CanTouch("Call"); }));
  auto size = [] { return Thing("Call").transform.LocalScale().x; };
  Tap("Elevator/Doors");
  EXPECT_TRUE(WaitUntil([&] { return size() > 1.2f; }, 0.3f));
  Wait(0.5f);
  EXPECT_NEAR(size(), 1, 0.001f);
  Tap("Elevator/Doors");
  // Calls during the bounce, which must not swallow the tap.
  Call();
  EXPECT_FALSE(CanTouch("Call"));
}

TEST_F(Elevator, KeepsItsGuestsBehindTheDoorsUntilItIsCalled) {
  Board();
  Wait(6);
  EXPECT_FALSE(CanTouch("CH_HotelGranny"));
  Call();
  ExpectAboard("Lobby");
  Wait(6);
  // Granny was shut in downstairs, yet the lift that opens at the pool has her in it.
  Go("Pool");
  Call();
  ExpectAboard("Pool");
}

TEST_F(Elevator, WhatFallsAsItsDoorsShutLandsBeforeThem) {
  Go("Lobby");
  Call();
  Keep("StarKey", At(2.9f, 5));
  Restart();
  Wait(2);
  EXPECT_FALSE(IsIn("StarKey", "Cabin"));
  EXPECT_TRUE(CanTouch("StarKey"));
}

TEST_F(Elevator, IsShutWithItsGuestsAfterARestartAtAnyMoment) {
  Board();
  // The other rides take 3.4 s, so these moments all fall within one. The restart may come before
  // or after the change of rooms, which is why the next tap and the last check go by Room().
  for (float seconds : {0.1f, 1.2f, 1.7f, 3.f}) {
    SCOPED_TRACE(seconds);
    Tap(Room() == "Lobby" ? "ToCorridor" : "ToLobby");
    Wait(seconds);
    Restart();
    Wait(1);
    for (auto& lift : Scene::Current().FindAll<Custom::Hotel::TYCHotelElevator>(true))
      EXPECT_FALSE(lift->ElevatorDoor->GetComponent<Extensions::TYEDoor>()->isOpen());
    Call();
    ExpectAboard(Room());
  }
}

}
