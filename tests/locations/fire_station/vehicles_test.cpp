/*
 * Opens, moves and lights what the fire truck and the ambulance carry, then checks reach, measured
 * positions and seated figures. Many cases restart the game in between: an open door stays open,
 * and a part caught on its way stands at one of its two ends and obeys the next tap. A drive puts
 * the vehicle in order by itself, shutting doors, lowering the ladder and taking the oxygen mask
 * out of a hand. OxygenInTheAmbulance adds a fixture that first brings the ambulance into the
 * garage and opens its door.
 */
#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "extensions/characters/character_controller.h"
#include "extensions/household/oxygen_mask.h"
#include "locations/fire_station/car_lights.h"
#include "locations/fire_station/truck.h"
#include "tests/fixtures/fire_station.h"

namespace Tillory::Test {

using namespace Custom;

class CrewVehicles : public FireStation {
 protected:
  // Judges a door by whether the place behind it can be reached, not by the door's own state.
  static bool IsOpen(const char* place) { return IsWithinReach(Thing(place)); }
  static bool IsShining(const char* lights) { return Get<SpriteRenderer>(lights).IsEnabled(); }
  static std::string MaskOf(const char* person) {
    auto mask = Person(person).socketData.mask->FirstToy();
    return mask ? mask->object.name : "";
  }
};

TEST_F(CrewVehicles, WhatLiesBehindADoorIsReachedWhileItIsOpenAlsoAfterARestart) {
  struct Case {
    const char *room, *door, *place, *toy;
  };
  for (auto [room, door, place, toy] : {
           Case{"Garage", "CabDoor", "DoorSeat", "CH_StationDriver"},
           {"Garage", "Doors/Leaf", "FireTruck/Doors/Locker", "WashBrush"},
           {"Garage", "LockerKnob", "Locker3", "LittleSiren"},
           {"Exterior", "SlideDoor", "Ward/Bed/Place", "CH_StationParamedic"},
           {"Exterior", "RearDoor", "Ward/Boards", "SpareHelmet"},
           {"Mision", "Hut/Door", "Hut/Seat", "CH_StationChild"},
       }) {
    SCOPED_TRACE(door);
    Go(room);
    // Every entry needs its door shut at the start, and the tap at the end of the loop shuts it
    // again.
    EXPECT_FALSE(IsOpen(place));
    Tap(door);
    Wait(1.5f);
    EXPECT_TRUE(IsOpen(place));
    // Some places are only spots without a socket; there the toy is not used and reach alone is
    // checked.
    if (Thing(place).GetComponent<TYSocket>()) {
      Carry(toy, place);
      Wait(1);
      EXPECT_TRUE(IsIn(toy, place));
    }
    Restart();
    Wait(1);
    EXPECT_TRUE(IsOpen(place));
    Tap(door);
    Wait(1.5f);
    EXPECT_FALSE(IsOpen(place));
  }
}

// Left at any frame of its way it has arrived, and the next tap moves it.
TEST_F(CrewVehicles, WhatMovesIsNeitherDeadNorDisplacedWhenTheGameWasLeft) {
  auto height = [](const char* thing) { return Thing(thing).transform.LocalPosition().y; };
  auto side = [](const char* thing) { return Thing(thing).transform.LocalPosition().x; };
  struct Case {
    const char *room, *button;
    // Reads the one value in which the part moves, such as an angle, a scale or an offset; rest
    // and moved are that value at the two ends.
    std::function<float()> measure;
    float rest, moved;
  };
  for (auto& [room, button, measure, rest, moved] : {
           Case{"Garage", "Ladder/Lever", [] { return Thing("Ladder/Sections").transform.Angle(); }, 0, 8},
           {"Garage", "Doors/Leaf", [] { return Thing("Doors/Leaf").transform.LocalScale().y; }, 1, 0.075f},
           {"Garage", "CabDoor/Window", [&] { return height("CabDoor/Window/Pane"); }, 0, -0.8f},
           {"Garage", "LockerKnob", [&] { return side("Locker2/Right"); }, 0, 0.9f},
           {"Exterior", "SlideDoor", [&] { return side("SlideDoor"); }, -2, -5.4f},
           {"Exterior", "Windows/Button1", [&] { return height("Windows/Window2/Pane"); }, 0, -1.5f},
           {"Mision", "Hut/Door/Window", [&] { return height("Hut/Door/Window/Pane"); }, 0.78f, 0},
       }) {
    Go(room);
    bool isMoved = false;
    for (float seconds : {0.1f, 0.35f, 0.6f}) {
      SCOPED_TRACE(Text(button, " ", seconds));
      Tap(button);
      Wait(seconds);
      Restart();
      Wait(1);
      // Either end is accepted after the restart, but nothing between them. For the cab window, 0
      // and -0.8, a pane stuck at -0.4 counts as not moved and then misses 0 by 0.4.
      isMoved = std::abs(measure() - moved) < 0.01f;
      EXPECT_NEAR(measure(), isMoved ? moved : rest, 0.01f);
      Tap(button);
      Wait(1.5f);
      // From whichever end it settled at, one tap must lead to the other.
      EXPECT_NEAR(measure(), isMoved ? rest : moved, 0.01f);
      isMoved = !isMoved;
    }
  }
}

TEST_F(CrewVehicles, TheTruckShutsItsDoorsAndLowersItsLadderBeforeItDrives) {
  Go("Garage");
  Carry("CH_StationDriver", "Rail/Bucket/Place");
  for (auto button : {"CabDoor", "Doors/Leaf", "Ladder/Lever"}) Tap(button);
  Wait(1.5f);
  Tap("StartButton");
  // Early enough that the truck is still in the garage: doors and ladder must be done before it
  // leaves.
  Wait(2.3f);
  EXPECT_FALSE(IsOpen("DoorSeat"));
  EXPECT_FALSE(IsOpen("FireTruck/Doors/Locker"));
  EXPECT_NEAR(Thing("Ladder/Sections").transform.Angle(), 0, 0.01f);
  Wait(5);
  ASSERT_EQ(Room(), "Mision");
  EXPECT_TRUE(IsIn("CH_StationDriver", "Rail/Bucket/Place"));
  EXPECT_NEAR(Position("CH_StationDriver").x, Position("Rail/Bucket").x, 0.1f);
  // Shut for the drive does not mean locked: at the fire the door opens as usual.
  Tap("CabDoor");
  Wait(1);
  EXPECT_TRUE(IsOpen("DoorSeat"));
}

TEST_F(CrewVehicles, TheBucketSlidesAlongTheLadderUnderAFingerAndStaysLevel) {
  Go("Garage");
  Tap("Ladder/Lever");
  Wait(1.2f);
  // The lever tilts the ladder by 8, and the bucket has to make up for it.
  EXPECT_NEAR(Thing("Rail/Bucket").transform.Angle(), 0, 0.01f);
  // Both drags go beyond the rail: 6 to the right ends at 2.85, 4 to the left at 0.
  for (auto [goal, place] : {std::pair{6.f, 2.85f}, {-4.f, 0.f}}) {
    Carry("Rail/Bucket/Front", Position("Rail/Bucket") + Vector2{goal, 0});
    EXPECT_NEAR(Thing("Rail/Bucket").transform.LocalPosition().x, place, 0.01f);
  }
}

TEST_F(CrewVehicles, LightsAndSirenGoOnWithATapAndOffWithTheNextAndTheMissionHasThemToItself) {
  Go("Garage");
  auto& lights = Get<TYCFireStationCarLights>("Lights/Flashing");
  Tap("Lights/Flashing");
  Wait(0.7f);
  EXPECT_TRUE(IsShining("Lights/Flashing"));
  // The lights blink, so lit after 0.7 seconds and dark after 1.2 is the same switched-on state.
  // After the second tap they are checked at 0.7 again, when they would shine if still on.
  Wait(0.5f);
  EXPECT_FALSE(IsShining("Lights/Flashing"));
  Tap("Lights/Flashing");
  Wait(0.7f);
  EXPECT_FALSE(IsShining("Lights/Flashing"));

  Tap("Lights/Flashing");
  Tap("StartButton");  // twice on
  Wait(7);
  Tap("Lights/Flashing");
  // The tap and the start have each counted once, and the tap at the fire adds nothing. Going home
  // sets the count to 0, which also ends what the tap had begun.
  EXPECT_EQ(lights.clickCount, 2);
  Tap("HomeSign");
  EXPECT_EQ(lights.clickCount, 0);
}

TEST_F(CrewVehicles, TheAmbulancesLightsShineInTurnAlsoAfterARestart) {
  Go("Exterior");
  auto shining = [] {
    return std::string(Thing("Lights/Left").IsActive() ? "left" : "") +
           (Thing("Lights/Right").IsActive() ? "right" : "");
  };
  EXPECT_EQ(shining(), "");
  Tap("Ambulance/Lights");
  for (bool restarts : {false, true}) {
    if (restarts) Restart();
    auto first = shining();
    EXPECT_FALSE(first.empty());
    EXPECT_TRUE(WaitUntil([&] { return shining() != first; }, 1));
    // "left" has 4 letters and "right" 5, so a sum of 9 means that over the two looks each side
    // shone exactly once.
    EXPECT_EQ(shining().size() + first.size(), 9u);
  }
  Tap("Ambulance/Lights");
  EXPECT_EQ(shining(), "");
}

TEST_F(CrewVehicles, WhoLiesInTheAmbulanceCanBeGivenAMaskAndNoPetLiesThere) {
  Go("Exterior");
  Tap("SlideDoor");
  Wait(1.2f);
  Put("clothes/gas-mask", At(-12, 0.6f), "GasMask");
  Carry("CH_StationParamedic", "Ward/Bed/Place");
  Wait(1);
  LookAway();
  Go("Ambulance");
  Wait(1);
  Carry("GasMask", *Person("CH_StationParamedic").socketData.mask);
  Wait(1);
  EXPECT_EQ(MaskOf("CH_StationParamedic"), "GasMask");
  // The bed must be empty before the pet is tried, or it would be refused merely because the place
  // is taken.
  Carry("CH_StationParamedic", At(-8, 0.6f));
  Wait(1);
  auto& bed = Get<TYSocket>("Ward/Bed/Place");
  Carry("Spot", Vector2(bed.transform.Position()));
  Wait(1);
  EXPECT_EQ(bed.Count(), 0);
}

TEST_F(CrewVehicles, ABrushTakesTheMudOffInThreeSeconds) {
  Go("Garage");
  auto& truck = Get<TYCFireStationFireAmbulanceTruck>("FireTruck");
  truck.ShowMud();
  Hold("WashBrush", "FireTruck/Washing/Brushing", 2);
  Wait(2);
  EXPECT_TRUE(truck.HasMud());
  // This hold is longer than three seconds by itself, so the result does not depend on whether the
  // earlier two seconds are kept.
  Hold("WashBrush", "FireTruck/Washing/Brushing", 3.5f);
  EXPECT_FALSE(truck.HasMud());
}

class OxygenInTheAmbulance : public CrewVehicles {
 protected:
  // It stands in the garage, and its door is open.
  OxygenInTheAmbulance() {
    Go("Selector");
    // One step left of the preset mission 1 is mission 0, which brings the ambulance into the
    // garage.
    Tap("Selector/Left");
    Wait(0.3f);
    Tap("MissionButton");
    Wait(0.5f);
    Tap("SlideDoor");
    Wait(1.2f);
  }
  void DriveOut() {
    Tap("StartButton");
    Wait(7);
    ASSERT_EQ(Room(), "Mision");
  }
  bool IsAt(const char* place) const { return Distance(Position(mask), Position(place)) < 0.5f; }

  // Initialised before the constructor's body, so the mask is looked up before any room is
  // entered. The reference follows it wherever it is moved.
  SceneObject& mask = Thing("Oxygen/Hook/Mask");
};

TEST_F(OxygenInTheAmbulance, StaysOnWhoWearsItOnTheWay) {
  Carry("CH_StationDriver", "Ward/Bed/Place");
  Wait(1);
  Carry(mask, "Ward/Bed/Place/Mouth");
  Wait(1);
  DriveOut();
  EXPECT_TRUE(Get<TYCHospitalMask>("Oxygen/Valve").isEquiped);
  EXPECT_TRUE(IsAt("Ward/Bed/Place/Mouth"));
}

TEST_F(OxygenInTheAmbulance, IsTakenOutOfTheHandThatHoldsItWhenTheAmbulanceDrives) {
  // Keep does not let go, so the finger still holds the mask when the ambulance starts.
  Keep(mask, Position("Ward/Bed/Place"));
  DriveOut();
  EXPECT_TRUE(IsAt("Oxygen/Rest"));
  LetGo();
  Wait(1);
  // Letting go afterwards must not drop the mask where the finger was.
  EXPECT_TRUE(IsAt("Oxygen/Rest"));
  Tap("SlideDoor");
  Wait(1.2f);
  EXPECT_TRUE(CanTouch(mask));
}

}
