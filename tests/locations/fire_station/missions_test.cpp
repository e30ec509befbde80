/*
 * Plays the station's missions the way a child would: a test goes to a place, taps, waits out the
 * movement and then reads the room, the vehicles' parents and the buttons' colliders. Choose picks
 * a mission by its number, DriveOut makes the way to the fire, and DriveHome needs DriveOut before
 * it, since it starts from the fire. Several tests break a drive off by a restart, a pause or a
 * change of room, and expect vehicles, patients and pets in a settled state from which the next
 * drive works. The waits are fixed times, so slower animations would need longer ones.
 */
#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/characters/character_controller.h"
#include "extensions/pets/pet_controller.h"
#include "locations/fire_station/garage_doors.h"
#include "locations/fire_station/mission_button.h"
#include "locations/fire_station/mission_change.h"
#include "locations/fire_station/mission_fire.h"
#include "locations/fire_station/truck.h"
#include "tests/fixtures/fire_station.h"

namespace Tillory::Test {

using namespace Custom;
using namespace Custom::FireStation;

class Missions : public FireStation {
 protected:
  // Steps the selector on to it, and presses the mission button.
  void Choose(int mission) {
    Go("Selector");
    // The loop steps only to the right, so the selector must wrap round: from the preset 1 it
    // reaches 0 by way of the higher numbers. A number that the selector never shows would keep it
    // running forever.
    while (Get<TYCFireStationMissionChange>("Selector").numerator != mission) {
      Tap("Selector/Right");
      Wait(0.3f);
    }
    Tap("MissionButton");
    Wait(0.2f);
  }
  void DriveOut() {
    Tap("StartButton");
    // The room changes before the truck has come to a stop, so the wait must cover its arrival
    // too; until then HomeSign cannot be pressed.
    Wait(7);
    // A failed ASSERT returns from this helper only, and the calling test goes on in the wrong
    // room; look here first when several later checks fail together.
    ASSERT_EQ(Room(), "Mision");
  }
  void DriveHome() {
    Tap("HomeSign");
    Wait(4);
    ASSERT_EQ(Room(), "Garage");
  }

  static TYCFireStationMissionButton& Controller() { return Get<TYCFireStationMissionButton>("MissionButton"); }
  // Reads the place from the vehicle's parent and its local x: within 0.01 of 0 it is the parent's
  // name alone, within 0.01 of 28 " and on" is added, and at any other x " on the way". A truck at
  // 28 under MissionStartPos gives "MissionStartPos and on", at 12 under GarageParking
  // "GarageParking on the way".
  static std::string PlaceOf(const char* vehicle) {
    auto place = Thing(vehicle).transform.Parent();
    float beside = Thing(vehicle).transform.LocalPosition().x;
    return place->object.name + (std::abs(beside) < 0.01f        ? ""
                                 : std::abs(beside - 28) < 0.01f ? " and on"
                                                                 : " on the way");
  }
  static bool CanBePressed(const char* button) { return Get<Collider>(button).IsEnabled(); }
  // An empty stretcher gives an empty string, so one comparison covers both who lies there and
  // that nobody does.
  static std::string Lying() {
    auto toy = Get<TYSocket>("Stretcher").FirstChild();
    return toy ? toy->object.name : "";
  }
  // Searches anew at each call, so it can be asked again after a restart without a pointer kept
  // from before.
  static Ref<Extensions::TYEPetController> PetInTree() {
    return Thing("TreeCorner/Branches").GetComponentBelow<Extensions::TYEPetController>();
  }
};

TEST_F(Missions, TheFirstPressLeadsToAFireAndBack) {
  Go("Garage");
  DriveOut();
  EXPECT_EQ(PlaceOf("FireTruck"), "MissionStartPos and on");
  EXPECT_EQ(PlaceOf("Ambulance"), "OutsideParking");
  // Size 1 is a fire that burns in full, and 0 is one that is out.
  for (auto fire : {"Fire1", "Fire2", "Fire3", "Fire4"}) EXPECT_EQ(Get<TYCMissionFire>(fire).FireSize(), 1) << fire;
  DriveHome();
  EXPECT_EQ(PlaceOf("FireTruck"), "GarageParking");
  EXPECT_TRUE(Get<TYCFireStationInteriorDoor>("DoorLever").isUp);
}

TEST_F(Missions, LeftAtAnyMomentTheVehicleHasArrivedAndDrivesAgain) {
  struct Case {
    const char* pressed;  // and so many seconds later the game is left
    float seconds;
    const char *room, *place;
  };
  // The outcome depends on how far the drive had come: up to 3 seconds after the start the truck
  // is put back in the garage, at 4.8 it is placed at the fire. On the way home 0.5 seconds still
  // count as at the fire, 1.5 as at home. Only the first entry names Case, and the type of the
  // whole list is deduced from it.
  for (auto [pressed, seconds, room, place] : {
           Case{"StartButton", 0.3f, "Garage", "GarageParking"},
           {"StartButton", 1.5f, "Garage", "GarageParking"},
           {"StartButton", 3, "Garage", "GarageParking"},
           {"StartButton", 4.8f, "Mision", "MissionStartPos and on"},
           {"HomeSign", 0.5f, "Mision", "MissionStartPos and on"},
           {"HomeSign", 1.5f, "Garage", "GarageParking"},
       }) {
    for (bool restarts : {true, false}) {
      SCOPED_TRACE(Text(pressed, " ", seconds, restarts ? " restart" : " pause"));
      Go("Garage");
      // The string_view makes this a comparison of the text; two plain char pointers would be
      // compared by address.
      if (pressed == std::string_view("HomeSign")) DriveOut();
      Tap(pressed);
      Wait(seconds);
      restarts ? Restart() : Pause();
      Wait(2);
      EXPECT_EQ(Room(), room);
      EXPECT_EQ(PlaceOf("FireTruck"), place);
      EXPECT_EQ(PlaceOf("Ambulance"), "OutsideParking");
      // A drive locks its buttons, so one that is broken off must release them, or the game could
      // not go on.
      for (auto button : {"MissionButton", "StartButton", "HomeSign", "DoorLever"})
        EXPECT_TRUE(CanBePressed(button)) << button;
      // Where the truck was put back it first drives out again, so each case proves a whole drive
      // and leaves the truck at home for the next.
      if (Room() == "Garage") DriveOut();
      DriveHome();
    }
  }
}

TEST_F(Missions, ThePatientIsAwakeAlsoAfterARestart) {
  Choose(0);
  DriveOut();
  // The first pass looks at the patient as the drive left them, the second after the restart; the
  // patient is fetched again in each.
  for (int start = 0; start < 2; ++start) {
    auto patient = Get<TYSocket>("Stretcher").FirstChild();
    ASSERT_TRUE(patient);
    EXPECT_TRUE(Person(patient).visualData.AreEyesOpen());
    Restart();
    Wait(1);
  }
}

TEST_F(Missions, TheLaddersBucketTakesThePetFromTheTree) {
  Choose(2);
  DriveOut();
  auto pet = PetInTree();
  ASSERT_TRUE(pet);
  // The name is copied because it must outlast the restarts, while the pointer is not used after
  // them.
  const std::string name = pet->object.name;
  Carry(name, "Bucket/PetPlace");
  for (int start = 0; start < 2; ++start) {
    EXPECT_TRUE(IsIn(name, "Bucket/PetPlace"));
    EXPECT_TRUE(CanTouch(name));
    Restart();
  }
  DriveHome();
  EXPECT_TRUE(IsIn(name, "Bucket/PetPlace")) << "it rides along";
}

TEST_F(Missions, TheStartButtonSqueaksWhileTheHelicopterIsOnItsPanel) {
  Choose(3);
  Wait(2);
  Go("Garage");
  Sounds();
  Tap("StartPlate");
  Wait(0.5f);
  EXPECT_TRUE(Heard("squeak"));
  EXPECT_EQ(PlaceOf("FireTruck"), "GarageParking");
  // Another mission must make the start work again, so the refusal above does not stick.
  Choose(1);
  Go("Garage");
  DriveOut();
}

TEST_F(Missions, WhoSitsInAVehicleRidesAlong) {
  Go("Exterior");
  Carry("CH_StationParamedic", "Ambulance/FrontSeat");
  Go("Garage");
  Carry("CH_StationDriver", "FireTruck/FrontSeat");
  auto expectSeated = [&](const char* where) {
    SCOPED_TRACE(where);
    Wait(1);
    EXPECT_TRUE(IsIn("CH_StationDriver", "FireTruck/FrontSeat"));
    EXPECT_EQ(Person("CH_StationDriver").charState(), CharState::Sitting);
    // Being in the seat's hierarchy does not prove that the driver is shown there, so the position
    // is compared as well.
    EXPECT_NEAR(Position("CH_StationDriver").x, Position("FireTruck/FrontSeat").x, 0.1f);
  };
  DriveOut();
  expectSeated("at the fire");
  Restart();
  expectSeated("after a restart");
  DriveHome();
  expectSeated("at home");
  // The Ambulance was not the one to drive, yet its passenger must still be seated after the
  // truck's journey and the restart.
  Go("Ambulance");
  Wait(1);
  EXPECT_TRUE(IsIn("CH_StationParamedic", "Ambulance/FrontSeat"));
}

TEST_F(Missions, ImpatientTapsStartNothingASecondTime) {
  Go("Garage");
  Tap("StartButton");
  Wait(1);
  for (auto button : {"StartButton", "MissionButton", "HomeSign"}) EXPECT_FALSE(CanBePressed(button)) << button;
  ASSERT_TRUE(WaitUntil([] { return Room() == "Mision"; }));
  // The mission's room is already shown, but the drive goes on until isanim is false, and HomeSign
  // stays locked that long.
  Wait(0.6f);
  EXPECT_FALSE(CanBePressed("HomeSign")) << "the truck still comes";
  ASSERT_TRUE(WaitUntil([] { return !Controller().isanim; }));
  EXPECT_TRUE(CanBePressed("HomeSign"));
}

TEST_F(Missions, TheSelectorChangesNothingBeforeTheMissionButtonIsPressed) {
  Go("Selector");
  Tap("Selector/Left");
  Wait(0.5f);
  // The selector's screen shows the choice, the garage panel the mission in force. One step left
  // makes them 0 and 1, and the drive below still takes the truck of mission 1.
  EXPECT_EQ(Picture("Selector/Screen"), "0");
  Go("Garage");
  EXPECT_EQ(Picture("Panel/Picture"), "1");
  DriveOut();
  EXPECT_EQ(PlaceOf("FireTruck"), "MissionStartPos and on");
  DriveHome();
  Choose(0);
  EXPECT_EQ(Room(), "Garage");
  EXPECT_EQ(Picture("Panel/Picture"), "0");
  // Mission 0 belongs to the Ambulance, so the two vehicles have changed places.
  EXPECT_EQ(PlaceOf("Ambulance"), "GarageParking");
  EXPECT_EQ(PlaceOf("FireTruck"), "OutsideParking");
}

TEST_F(Missions, APatientLiesOnTheStretcherAndIsLetDownBeforeTheNextMission) {
  Choose(0);
  DriveOut();
  // Comparing names after the restart shows that the same person lies there, not merely somebody.
  std::string patient = Lying();
  ASSERT_FALSE(patient.empty());
  EXPECT_TRUE(IsIn(patient, "Stretcher"));
  EXPECT_TRUE(Thing("RescueCorner/Blanket").IsActive());
  Restart();
  Wait(2);
  EXPECT_EQ(Lying(), patient);
  EXPECT_TRUE(Person(patient).visualData.AreEyesOpen());
  EXPECT_TRUE(Thing("RescueCorner/Blanket").IsActive());

  DriveHome();
  Wait(2);
  Choose(1);
  DriveOut();
  Wait(1);
  EXPECT_EQ(Lying(), "");
  EXPECT_FALSE(Thing("RescueCorner/Blanket").IsActive());
  EXPECT_TRUE(IsIn(patient, "Mision"));
  EXPECT_LT(Position(patient).y, 2) << "on the ground";
  EXPECT_EQ(Person(patient).charState(), CharState::Standing);
  EXPECT_TRUE(CanTouch(patient));
}

TEST_F(Missions, APetSitsInTheTreeAndIsLetDownBeforeTheNextMission) {
  Choose(2);
  DriveOut();
  // The view begins 8.9 left of the camera and its buttons take the next 2. With the camera at x 0
  // each branch must lie to the right of -6.9, or a pet on it could be hidden by them.
  const float left = TYCameraManager::Instance()->CameraTransform().Position().x - 8.9f, buttons = 2;
  for (auto branch : {"Branch1", "Branch2", "Branch3"}) EXPECT_GT(Position(branch).x, left + buttons) << branch;
  auto pet = PetInTree();
  ASSERT_TRUE(pet);
  std::string name = pet->object.name;
  EXPECT_GT(Position(name).y, 5);
  EXPECT_TRUE(CanTouch(name));
  Restart();
  Wait(2);
  ASSERT_TRUE(PetInTree());
  EXPECT_EQ(PetInTree()->object.name, name);

  DriveHome();
  Choose(1);
  DriveOut();
  Wait(1);
  EXPECT_FALSE(PetInTree());
  EXPECT_LT(Position(name).y, 2);
  EXPECT_TRUE(CanTouch(name));
}

TEST_F(Showroom, ATrialLeadsToItsMissionOnce) {
  // The same steps run twice with different results, Workshop first and then Pets, so both passes
  // must share one running game.
  for (auto room : {"Workshop", "Pets"}) {
    Go("Fittings");
    Tap("TrialPush");
    Wait(2.5f);
    EXPECT_EQ(Room(), room);
  }
}

TEST_F(Missions, WhoeverLeavesTheFireFindsTheTruckAtHome) {
  Go("Garage");
  DriveOut();
  Go("MainMenu");
  Wait(1);
  EXPECT_EQ(PlaceOf("FireTruck"), "MissionStartPos and on") << "the title leads back";
  Go("Exterior");
  // There is no wait after the change of room: the truck must be at home at once, not drive there.
  EXPECT_EQ(PlaceOf("FireTruck"), "GarageParking");
  EXPECT_TRUE(Thing("FireTruckInside").IsActive());

  Go("Garage");
  Tap("StartButton");
  Wait(1);
  Go("MainMenu");
  // Longer than the garage part of a drive, so a start that was not called off would have changed
  // the room by now.
  Wait(6);
  EXPECT_EQ(Room(), "MainMenu");
  EXPECT_EQ(PlaceOf("FireTruck"), "GarageParking") << "called off";
  EXPECT_TRUE(CanBePressed("StartButton"));

  Go("Garage");
  Tap("StartButton");
  ASSERT_TRUE(WaitUntil([] { return Room() == "Mision"; }));
  Go("Exterior");
  Wait(4);
  EXPECT_EQ(PlaceOf("FireTruck"), "GarageParking") << "left while it arrived";
}

TEST_F(Missions, TheGarageDoorIsOpenWhenTheTruckDrivesAndItsLeverShowsIt) {
  Go("Garage");
  // The lever keeps its own open state apart from the door's isUp, and the two must agree however
  // the taps and the drive overlap.
  auto lever = [] { return Get<Extensions::TYEClickObjectAnimation>("DoorLever").IsOpen(); };
  for (float seconds : {0.1f, 0.5f, 1.5f}) {
    for (bool wasOpen : {false, true}) {
      SCOPED_TRACE(Text(seconds, wasOpen));
      if (Get<TYCFireStationInteriorDoor>("DoorLever").isUp != wasOpen) {
        Tap("DoorLever");
        Wait(1.5f);
      }
      // With wasOpen true this tap begins to shut the door, so the start has to open it again;
      // with false the door is opening already.
      Tap("DoorLever");  // it moves, or has just moved
      Wait(seconds);
      Tap("StartButton");
      ASSERT_TRUE(WaitUntil([] { return PlaceOf("FireTruck") == "GarageParking on the way"; }));
      EXPECT_TRUE(Get<TYCFireStationInteriorDoor>("DoorLever").isUp);
      EXPECT_TRUE(lever());
      Wait(4);
      DriveHome();
      // The drive left the door up, so a single tap must shut it. A lever out of step would need
      // two.
      Tap("DoorLever");
      Wait(1.5f);
      EXPECT_FALSE(Get<TYCFireStationInteriorDoor>("DoorLever").isUp);
      EXPECT_FALSE(lever());
    }
  }
}

}
