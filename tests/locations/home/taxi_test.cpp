/*
 * Follows the taxi of the street from the call button to the map and back, and plays with the
 * letter box and the wheelie bin nearby. The same button both calls the cab and sends it off:
 * Call() brings it to the stop, and the next tap starts the ride, which passes through a scene of
 * its own before the room "GPS". Several tests break into this sequence, by leaving the room,
 * restarting, making the save fail or moving the driver, and then check that the taxi can still be
 * used.
 */
#include "locations/home/taxi.h"

#include <filesystem>
#include <fstream>

#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/start/game_manager.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/content/scenes.h"
#include "engine/drawing/camera.h"
#include "engine/services/device.h"
#include "extensions/characters/character_controller.h"
#include "map/gps_map_car.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class HomeStreet : public Home {
 protected:
  HomeStreet() { Go("Street"); }

  static auto& Taxi() { return Get<Custom::Home::TYCHomeTaxiCall>("CallPost"); }
  static float CameraX() { return Camera::Main()->transform.Position().x; }
  // True while the current scene holds a ride object, which is how the tests tell the scene
  // between street and map from the others.
  static bool IsRideShown() { return static_cast<bool>(Scene::Current().FindFirst<Custom::Home::TYCHomeTaxiRide>()); }
  static bool IsAtStop() { return std::abs(Position("Cab").x - Taxi().Calcoffset(Taxi().stopoffset).x) < 0.01f; }
  // The car has to stand to the right of both the cab and the call button, with its right edge
  // less than 9 units from the middle of the camera.
  static void ExpectCarBesideTaxi() {
    const Rectangle taxi = TYUtilities::CalculateBoundsFromRenderers(Thing("Cab"));
    const Rectangle car = TYUtilities::CalculateBoundsFromRenderers(Thing("FamilyCar"));
    const Rectangle button = TYUtilities::CalculateBoundsFromRenderers(Thing("CallButton"));
    EXPECT_GT(car.XMin(), std::max(taxi.XMax(), button.XMax()));
    EXPECT_LT(car.XMax(), CameraX() + 9) << "and in view";
  }
  // Expects the cab to be away: a tap while it stands at the stop would send it off. The ASSERT
  // ends this helper but not the test.
  void Call() {
    TYCameraManager::Instance()->SlideTo(At(-8, 0).x);
    Tap("CallButton");
    Wait(2.6f);
    ASSERT_TRUE(IsAtStop());
  }
};

TEST_F(HomeStreet, TheTaxiRidesToTheMapWhereItsPassengerChangesIntoACar) {
  TYCameraManager::Instance()->SlideTo(At(8, 0).x);
  Get<Custom::GPSMapCar>("FamilyCar").ShowCar();
  Wait(6);
  PutPerson(CharacterBodyType::Adult, CharacterGender::Female, At(-7, 0.6f), "CH_Fare");
  Call();
  EXPECT_TRUE(IsIn("CH_Driver", "Cab/DriverSeat"));
  Tap("Cab/Door");
  Carry("CH_Fare", "Cab/LeftSeat");
  Tap("CallButton");
  Wait(0.5f);
  // The door was tapped open and left so; the departing taxi has to shut it itself.
  EXPECT_EQ(Picture("Cab/Door"), "door-1");
  EXPECT_GT(Position("Cab").x, At(-10, 0).x);

  // The ride must be seen first. Without this line the next wait would succeed at once if no ride
  // ever came.
  ASSERT_TRUE(WaitUntil(IsRideShown, 0.7f));
  ASSERT_TRUE(WaitUntil([] { return !IsRideShown(); }, 3.5f));
  EXPECT_EQ(Room(), "GPS") << "no title between";
  for (bool byBackKey : {true, false}) {
    SCOPED_TRACE(byBackKey);
    Wait(0.3f);
    byBackKey ? PressBack() : Tap("LeftEdge/Exit");
    EXPECT_EQ(Room(), "Street");
    EXPECT_NEAR(CameraX(), Position("FamilyCar").x, 0.1f) << "it stands before the child";
    // Only the first pass returns to the map, so the loop ends in the street, where Call() needs
    // to be.
    if (byBackKey) TYCameraManager::Instance()->GoToRoom("GPS", 0.5f);
  }
  EXPECT_TRUE(IsIn("CH_Fare", "FamilyCar/DriverSeat"));
  Call();
  ExpectCarBesideTaxi();
  EXPECT_TRUE(IsIn("CH_Driver", "Cab/DriverSeat"));
  // The passenger has moved to the family car and must not also be left in the cab.
  EXPECT_EQ(Get<TYSocket>("Cab/LeftSeat").Count(), 0);

  // Loads the ride's scene directly, with no taxi sent off. It has to lead to the main menu of
  // scene 1 instead of the map.
  Scenes::Load(2);
  Wait(3.5f);
  EXPECT_EQ(Scenes::Index(), 1);
  EXPECT_EQ(Room(), "MainMenu") << "without a taxi";
  EXPECT_FALSE(IsRideShown());
}

TEST_F(HomeStreet, ACarOfTheMapStandsBesideTheTaxi) {
  // The other order from the test above: here the cab is at the stop before the car arrives.
  Call();
  Get<Custom::GPSMapCar>("FamilyCar").ShowCar();
  Wait(5);
  ExpectCarBesideTaxi();
}

TEST_F(HomeStreet, TheTaxiLeavesWithoutAChildWhoHasGoneElsewhere) {
  Call();
  Tap("CallButton");
  Wait(0.5f);
  PressBack();
  ASSERT_EQ(Room(), "MainMenu");
  // Looks ten times within 4 seconds, since a ride that appeared briefly would escape a single
  // check at the end.
  for (int i = 0; i < 10; ++i) {
    Wait(0.4f);
    EXPECT_EQ(Room(), "MainMenu");
    EXPECT_FALSE(IsRideShown());
  }
  Go("Street");
  Call();
}

TEST_F(HomeStreet, TheTaxiLoadsNoSceneWhenNothingWasSaved) {
  // Loading another scene would destroy the cab, so a reference that still holds at the end shows
  // that none was loaded.
  Ref<SceneObject> cab = Thing("Cab");
  Call();
  std::filesystem::rename(TYGameManager::SharedFolder(), TYGameManager::SharedFolder() + ".away");
  // A plain file under the folder's name keeps the folder from being made again, so saving fails.
  std::ofstream(TYGameManager::SharedFolder()) << "in the way";
  Tap("CallButton");
  Wait(3);
  EXPECT_NE(Errors(), "");
  ASSERT_TRUE(cab);
  EXPECT_EQ(Room(), "GPS");
  // The file has to go before the folder can take its name back.
  std::filesystem::remove(TYGameManager::SharedFolder());
  std::filesystem::rename(TYGameManager::SharedFolder() + ".away", TYGameManager::SharedFolder());
}

TEST_F(HomeStreet, ADeviceWithLittleMemoryStartsThroughTheRideAndItsTaxiGoesStraightToTheMap) {
  // Written before the app is opened, so that it starts with this amount of memory.
  std::ofstream(Device::Storage() + "/device") << "memory 1000\n";
  Open("home");
  ASSERT_EQ(Scenes::Index(), 1);
  EXPECT_EQ(Room(), "MainMenu");
  Go("Street");
  Ref<SceneObject> cab = Thing("Cab");
  Call();
  Tap("CallButton");
  Wait(3);
  ASSERT_TRUE(cab);
  EXPECT_EQ(Room(), "GPS");
  Tap("LeftEdge/Exit");
  Call();
}

TEST_F(HomeStreet, TheTaxiThatWasLeftOnItsWayStandsAtTheStop) {
  Tap("CallButton");
  Wait(0.5f);
  EXPECT_FALSE(CanTouch("CallButton"));
  Restart();
  // The cab should already be at the stop after the restart. A further call must neither send it
  // away nor put out the light, now or a second later.
  Taxi().CallTaxi(true);
  for (int i = 0; i < 2; ++i) {
    Wait(1);
    EXPECT_EQ(Picture("CallPost/Light"), "light-on");
  }
  EXPECT_TRUE(IsAtStop());
  EXPECT_TRUE(IsIn("CH_Driver", "Cab/DriverSeat"));
  Tap("CallButton");
  EXPECT_FALSE(Taxi().carcalled);
  EXPECT_EQ(Picture("CallButton"), "button-off");
}

TEST_F(HomeStreet, TheTaxiFetchesItsDriverFromWhereverHeIs) {
  // Keeps the change to the map out of the test, which stays in the street after the cab has left.
  Taxi().mapDelay = 1000;
  auto& bench = Get<TYSocket>(Put("seat", At(-6, 1.5f), "Stool"));
  auto& driver = Person("CH_Driver");
  for (std::string_view where : {"seat", "parked", "finger", "drawer"}) {
    SCOPED_TRACE(where);
    Call();
    if (where == "finger") {
      Keep(driver, At(-4, 3));
    } else if (where == "drawer") {
      driver.ForceAddToMenu(false, true, false);
    } else {
      Carry(driver, bench);
      ASSERT_EQ(bench.Count(), 1);
      if (where == "parked") LookAway();
    }
    // Sends the cab off while the driver is still elsewhere. In the "finger" case he is even held,
    // and LetGo() comes a few frames later, so the release must not pull him out of his seat.
    Taxi().CallTaxi(false);
    if (where == "parked") Go("Street");
    WaitFrames(3);
    LetGo();
    Wait(0.3f);
    EXPECT_TRUE(IsIn(driver, "Cab/DriverSeat"));
    EXPECT_EQ(driver.charState(), CharState::Sitting);
    EXPECT_FALSE(driver.IsInMenu());
    // He must not be counted in two sockets at once.
    EXPECT_EQ(bench.Count(), 0);
    // Lets the cab drive away, because the next pass begins with Call().
    Wait(2.5f);
  }
}

TEST_F(HomeStreet, PostRaisesTheFlagAndTheWheelieBinSendsItBack) {
  Go("LetterBox");
  auto& hollow = Get<TYSocket>("LetterBox/Hollow");
  ASSERT_TRUE(WaitUntil([&] { return hollow.Count() == 1; }));
  Wait(1);
  // Brings the angle into the range from -180 to 180, so a flag at 270 degrees reads as -90.
  auto flag = [] { return std::remainder(Thing("LetterBox/Flag").transform.LocalAngle(), 360.f); };
  EXPECT_NEAR(flag(), 0, 0.1f);
  auto mail = hollow.FirstToy();
  Carry(mail, "WheelieBin");
  EXPECT_NEAR(flag(), -90, 0.1f);
  Wait(1.5f);
  EXPECT_EQ(Get<TYSocket>("WheelieBin").Count(), 0);
  EXPECT_TRUE(IsIn(mail, "LetterBox"));
  Tap("DoorBell");
  EXPECT_TRUE(Heard("ding-dong"));
}

TEST_F(HomeStreet, TheTaxiShutsADoorThatIsStillOpening) {
  Taxi().mapDelay = 1000;
  Call();
  Tap("Cab/Door");
  // Makes sure the door is still moving when the taxi is sent off; otherwise this would test
  // nothing new.
  ASSERT_TRUE(Get<Custom::Home::TYCHomeTaxiCar>("Cab").door->isPlaying);
  Taxi().CallTaxi(false);
  Wait(1);
  EXPECT_EQ(Picture("Cab/Door"), "door-1");
}

TEST_F(HomeStreet, APlateComesBackFromTheWheelieBinWithItsFood) {
  Go("WheelieBin");
  Put("plate", At(12, 0.6f), "Dish"), Put("food/apple", At(14, 0.6f), "Snack");
  Carry("Snack", "Dish");
  Wait(1);
  Carry("Dish", "WheelieBin");
  Wait(34);
  // Back at the place where it was put down at first, with the apple still in it.
  EXPECT_NEAR(Position("Dish").x, At(12, 0).x, 0.1f);
  EXPECT_TRUE(IsIn("Snack", "Dish"));
  EXPECT_TRUE(CanTouch("Snack"));
}

}
