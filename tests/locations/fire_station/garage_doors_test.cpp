#include "locations/fire_station/garage_doors.h"

#include "core/rooms/camera_manager.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "tests/fixtures/fire_station.h"

namespace Tillory::Test {

using namespace Custom;

class GarageDoors : public FireStation {
 protected:
  // Both doors, the lever and both ways through agree.
  static void ExpectUp(bool isUp) {
    EXPECT_EQ(Get<TYCFireStationInteriorDoor>("DoorLever").isUp, isUp);
    EXPECT_EQ(Get<TYCFireStationGarageDoorExterior>("GarageButton").isUp, isUp);
    EXPECT_EQ(Get<Extensions::TYEClickObjectAnimation>("DoorLever").IsOpen(), isUp);
    EXPECT_EQ(Thing("IntoGarage").IsActive(), isUp);
    EXPECT_EQ(Thing("IntoStreet").IsActive(), isUp);
    EXPECT_NEAR(Thing("Doorway/Opening/Leaf").transform.LocalPosition().y, isUp ? 5.5f : 0, 0.01f);
    EXPECT_NEAR(Thing("GarageDoorCorner/Opening/Rail/Leaf").transform.LocalPosition().y, isUp ? 7.72f : 3.62f, 0.01f);
    for (auto button : {"DoorLever", "GarageButton"}) EXPECT_TRUE(Get<Collider>(button).IsEnabled()) << button;
  }
};

TEST_F(GarageDoors, TheStreetsButtonOpensTheWayToTheVehicleAndTheLeverShutsIt) {
  Go("Exterior");
  Tap("GarageButton");
  Wait(1.2f);
  ExpectUp(true);
  Tap("IntoGarage");
  Wait(1);
  EXPECT_EQ(Room(), "Garage");
  EXPECT_TRUE(CanTouch("StartButton"));
  EXPECT_LT(std::abs(Position("FireTruck").x - TYCameraManager::Instance()->CameraTransform().Position().x), 5);
  Tap("IntoStreet");
  Wait(1);
  EXPECT_EQ(Room(), "Exterior");
  Go("Garage");
  Tap("DoorLever");
  Wait(1.2f);
  ExpectUp(false);
}

TEST_F(GarageDoors, LeftOnTheWayTheyHaveArrived) {
  bool isUp = false;
  for (auto [room, button] : {std::pair{"Exterior", "GarageButton"}, {"Garage", "DoorLever"}}) {
    for (float seconds : {0.1f, 0.6f}) {
      SCOPED_TRACE(Text(button, " ", seconds));
      Go(room);
      Tap(button);
      Wait(seconds);
      Restart();
      Wait(2);
      ExpectUp(isUp = !isUp);
    }
  }
}

}
