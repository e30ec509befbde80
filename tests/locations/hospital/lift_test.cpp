/*
 * Rides the hospital lift between its three floors with a person and a ball aboard. Each floor has
 * a lift object of its own, so a ride has to move the passengers from one to another. The
 * constructor loads the lift in the lobby, and ExpectAboard() is the check that follows each ride,
 * call or restart.
 */
#include "locations/hospital/lift.h"

#include "core/rooms/camera_manager.h"
#include "core/rooms/room.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "tests/fixtures/hospital.h"

namespace Tillory::Test {

class Lift : public Hospital {
 protected:
  Lift() {
    Go("Lobby");
    Carry("CH_HospitalGranny", Position("Lift") + Vector2{-0.5f, 0.4f});
    Put("toys/ball", At(8.4f, 0.5f), "Luggage");
    Wait(0.5f);
    Carry("Luggage", Position("Lift") + Vector2{0.8f, 0.5f});
    Wait(1);
    ExpectAboard("Lobby");
  }

  // Its gate is open in this room alone, and all that stands there can be taken out.
  void ExpectAboard(const std::string& here) {
    Wait(2);
    EXPECT_EQ(Room(), here);
    auto lifts = Scene::Current().FindAll<Custom::TYCHospitalLift>(true);
    EXPECT_EQ(lifts.size(), 3u);
    for (auto& lift : lifts) {
      auto& room = lift->GetComponentAbove<TYRoom>()->RoomTag.RoomName;
      SCOPED_TRACE(room);
      // A gate leaf narrower than half its width counts as open. In the other two rooms it must be
      // wider.
      EXPECT_EQ(lift->leaves[0]->LocalScale().x < 0.5f, room == here);
      for (auto who : {"CH_HospitalGranny", "Luggage"}) EXPECT_EQ(IsIn(who, lift), room == here) << who;
    }
    EXPECT_TRUE(Get<Collider>("Cabin/Floor").IsEnabled());
    EXPECT_FALSE(Person("CH_HospitalGranny").IsInMenu());
  }
};

TEST_F(Lift, TakesAllThatStandsInItToEachFloor) {
  for (auto [button, room] : {std::pair{"ToWard", "Ward"}, {"ToMaternity", "Maternity"}, {"ToLobby", "Lobby"}}) {
    Tap(button);
    ExpectAboard(room);
  }
  Carry("Luggage", At(7, 0.6f));
  EXPECT_FALSE(IsIn("Luggage", "Lift"));
}

TEST_F(Lift, ComesToWhoeverWaits) {
  // Nobody taps a button here: the lift has to bring its passengers to the ward because the child
  // goes there.
  Go("MainMenu");
  Wait(5);  // whoever is in it is parked now
  Go("Therapy");
  Go("Ward");
  Go("Lift");
  ExpectAboard("Ward");
}

TEST_F(Lift, OpensAgainWhenTheChildStays) {
  Tap("ToWard");
  Wait(0.2f);
  // Turns the view back 0.2 seconds into the ride.
  TYCameraManager::Instance()->GoToRoom("Lobby", 0.8f);
  ExpectAboard("Lobby");
}

TEST_F(Lift, IsInOneOfItsRoomsAfterARestartOnTheWay) {
  for (float seconds : {0.3f, 0.7f, 0.9f}) {
    SCOPED_TRACE(seconds);
    // The pass before may have ended in the ward.
    Go("Lobby");
    Wait(2);
    Tap("ToWard");
    Wait(seconds);
    Restart();
    // Either floor will do, so the check takes the room in which the app came up.
    ExpectAboard(Room());
  }
}

}
