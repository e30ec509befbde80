/*
 * Tests the tower's control panel and the two vehicles that serve the plane on the runway. The
 * runway tests send a car from the console, wait for the drive and read the result as short
 * strings: who stands at the plane, whether the hold is open, and how full the truck is. Only one
 * car stands at the plane at a time, so sending one makes the other leave. Pauses and restarts in
 * the middle of a drive, of fueling or of loading must leave cars, hose and luggage in a finished
 * state.
 */
#include "core/sockets/socket.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "locations/airport/control_panel.h"
#include "locations/airport/runway_vehicles.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Airport;

class Panel : public PlayedApp {
 protected:
  Panel() : PlayedApp("airport") { Go("Tower"); }

  // The names of the screens in its three places.
  static std::string Shown() {
    auto& panel = Get<TYCAirportControlPanel>("Panel");
    // A screen counts as shown when it is within 0.01 of one of the three places. Each name is
    // followed by a space, so the expected strings end with one too.
    std::string names;
    for (int place = 0; place < 3; ++place) {
      for (auto& screen : panel.screens) {
        if (Distance(Position(*screen), Position(panel.screenPoss->transform.Child(place))) < 0.01f)
          names += screen->name + " ";
      }
    }
    return names;
  }
};

TEST_F(Panel, ArrowsShiftAllScreensAndAButtonBringsOneThatIsFree) {
  EXPECT_EQ(Shown(), "Radar Weather Lights ");
  // The results fit a ring of Radar, Weather, Lights, Bird, Wind. Left moves each place one back:
  // Radar becomes Wind, Weather becomes Radar, Lights becomes Weather. Right moves each one
  // forward. A button changes only its own place, to the next screen that is not shown: from Wind
  // it skips Radar and Weather and brings Lights.
  for (auto [button, shown] : {std::pair{"Left", "Wind Radar Weather "},
                               {"Button1", "Lights Radar Weather "},
                               {"Button1", "Bird Radar Weather "},
                               {"Button3", "Bird Radar Lights "},
                               {"Button2", "Bird Weather Lights "},
                               {"Right", "Wind Lights Bird "},
                               {"Right", "Radar Bird Wind "}}) {
    Tap(std::string("Panel/") + button);
    EXPECT_EQ(Shown(), shown) << button;
  }
  Restart();
  Go("Tower");
  EXPECT_EQ(Shown(), "Radar Weather Lights ");
}

TEST_F(Panel, TwoLampsOfARowAreLitAndTwoLightsNeverShareAHole) {
  auto& row = Get<TYCAirportControlPanelLights>("Panel/Row");
  auto& field = Get<TYCAirportControlPanelLights>("LampField");
  // Twenty looks over about 10, since one look could miss a moment with three lamps lit or both
  // lights in one hole.
  for (int step = 0; step < 20; ++step) {
    EXPECT_EQ(std::ranges::count_if(row.lightPoses, [](auto& lamp) { return lamp->IsActive(); }), 2);
    EXPECT_GT(Distance(Position(*field.light1), Position(*field.light2)), 0.3f);
    Wait(0.5f);
  }
}

TEST_F(Panel, TheMicrophoneCracklesWhenItIsLetGo) {
  Press("Microphone", 0.5f);
  EXPECT_TRUE(Heard("static"));
}

class RunwayVehicles : public PlayedApp {
 protected:
  RunwayVehicles() : PlayedApp("airport") { Go("Runway"); }

  // Who stands at the plane, and whether its hold is open.
  static std::string AtPlane() {
    std::string names;
    for (auto& car : {"ConveyorCar", "FuelTruck"}) {
      // A car counts as there once it is left of x 6. Both names would appear if both were there,
      // so a single name also says that the other has gone.
      if (Position(car).x < At(6, 0).x) names += car;
    }
    return names + (Thing("Hold").IsActive() ? " open" : "");
  }
  void Send(float seconds = 7.5f) {
    Tap("CarPanel/Go");
    Wait(seconds);
  }
  // How many lamps of the truck are lit, and what its gauge shows.
  static std::string Fuel() {
    // Joined in one string, so that the lamps and the gauge must agree: "5 gauge-1" is full and "0
    // gauge-3" empty.
    int lit = 0;
    for (auto& lamp : Get<TYCAirportFuelTruck>("FuelTruck").fuelGaugeSmall) lit += lamp->IsActiveSelf();
    return std::to_string(lit) + " " + Get<SpriteRenderer>("Turned/Gauge").sprite->name;
  }
};

TEST_F(RunwayVehicles, TheConsoleSendsTheCarThatItShowsAndMakesRoomForIt) {
  EXPECT_EQ(AtPlane(), "");
  Send(1);
  EXPECT_FALSE(CanTouch("CarPanel/Go"));
  // The panel already shows the truck while the conveyor car is still driving. The drive must not
  // follow the panel.
  Tap("CarPanel/Left");
  Wait(2.5f);
  EXPECT_EQ(AtPlane(), "ConveyorCar open");
  Send();
  EXPECT_EQ(AtPlane(), "FuelTruck");
  Tap("CarPanel/Right");
  Send();
  EXPECT_EQ(AtPlane(), "ConveyorCar open");
  // Sending the car that already stands at the plane takes it away, and the hold shuts.
  Send();
  EXPECT_EQ(AtPlane(), "");
}

TEST_F(RunwayVehicles, ACarGoesOnWhileThePanelIsHiddenAndTakesNothingAway) {
  Send(4);
  // The car is on its way out when the other panel opens, so it must finish the drive unseen, and
  // luggage put on its belt must not go along.
  Tap("CarPanel/Go");
  Tap("PaintButton");
  Carry("SuitcaseDenim", At(3, 0.5f));  // still in the hold, which shuts
  Carry("SuitcaseDenim", "ConveyorCar/Belt");
  Wait(4);
  Tap("CarButton");
  EXPECT_TRUE(CanTouch("CarPanel/Go"));
  EXPECT_EQ(AtPlane(), "");
  EXPECT_FALSE(IsIn("SuitcaseDenim", "ConveyorCar"));
}

TEST_F(RunwayVehicles, ASaveEndsTheDriveAndWhereTheyStandCounts) {
  Send(1);
  // Only 1 of the drive has passed, and the pause puts the car at its goal at once. The restart
  // below does the same for the truck.
  Pause();
  EXPECT_EQ(AtPlane(), "ConveyorCar open");
  Tap("CarPanel/Right");
  Send(1);
  Restart();
  Go("Runway");
  EXPECT_EQ(AtPlane(), "FuelTruck");
  Send();  // shows the conveyor car again
  EXPECT_EQ(AtPlane(), "ConveyorCar open");
  EXPECT_NEAR(Position("ConveyorDriver").x, Position("ConveyorCar").x, 0.01f);
}

TEST_F(RunwayVehicles, TheTruckComesWithItsHoseInWhateverWasDoneAsItLeft) {
  Tap("CarPanel/Right");
  Send(4);
  // Sends the truck off again, so the lever is pulled while it is leaving. The pause ends that
  // departure, and when it returns the hose must be in and the tank full.
  Send(1.75f);
  Tap("Turned/Lever");
  Wait(0.5f);
  EXPECT_TRUE(Get<Animator>("FuelTruck").IsIn("Out"));
  Pause();
  Send(4);
  EXPECT_EQ(AtPlane(), "FuelTruck");
  EXPECT_TRUE(Get<Animator>("FuelTruck").IsIn("Back"));
  EXPECT_EQ(Fuel(), "5 gauge-1");
}

TEST_F(RunwayVehicles, TheBeltBringsLuggageDownAndTakesItIn) {
  Send(4);
  Tap("ConveyorCar/Right");
  EXPECT_TRUE(WaitUntil([] { return !Get<Core::TYSocket>("Luggage").FirstToy(); }, 5));
  Wait(6);
  Tap("ConveyorCar/Right");
  for (auto& suitcase : {"SuitcaseHoney", "SuitcaseDenim"}) {
    EXPECT_FALSE(IsIn(suitcase, "ConveyorCar"));
    EXPECT_TRUE(CanTouch(suitcase));
    EXPECT_NEAR(Thing(suitcase).transform.Angle(), 0, 0.1f);
  }
  Carry("SuitcaseDenim", "ConveyorCar/Belt");
  Tap("ConveyorCar/Left");
  EXPECT_TRUE(WaitUntil([] { return IsIn("SuitcaseDenim", "Hold"); }, 6));
  Carry("SuitcaseHoney", "ConveyorCar/Belt");
  EXPECT_TRUE(WaitUntil([] { return IsIn("SuitcaseHoney", "Hold"); }, 6));
  for (auto& suitcase : {"SuitcaseHoney", "SuitcaseDenim"}) EXPECT_TRUE(CanTouch(suitcase));  // side by side

  Carry("SuitcaseHoney", "ConveyorCar/Belt");
  // The suitcase is still on the belt at this point; the restart has to bring it into the hold.
  Wait(0.5f);
  Restart();  // what lay on the belt is in the plane, and the belt rests
  Go("Runway");
  EXPECT_TRUE(IsIn("SuitcaseHoney", "Hold"));
  Tap("ConveyorCar/Right");
  EXPECT_TRUE(WaitUntil([] { return IsIn("SuitcaseHoney", "Belt") || IsIn("SuitcaseDenim", "Belt"); }, 2));
  Tap("CarPanel/Go");  // it takes nothing along
  Wait(1);
  EXPECT_FALSE(Get<Core::TYSocket>("ConveyorCar/Belt").FirstToy());
}

TEST_F(RunwayVehicles, ThePlaneDrinksOnceAndTheLeverWorksWheneverTheGameWasLeft) {
  Tap("CarPanel/Right");
  Send(4);
  EXPECT_EQ(Fuel(), "5 gauge-1");
  Tap("Turned/Lever");
  Wait(1);
  EXPECT_FALSE(CanTouch("Turned/Lever"));
  Wait(2.7f);
  EXPECT_EQ(Fuel(), "3 gauge-2");
  Wait(3.5f);
  EXPECT_EQ(Fuel(), "0 gauge-3");
  Tap("Turned/Lever");
  Wait(2);
  Tap("Turned/Lever");
  Wait(0.5f);
  Restart();
  Go("Runway");
  EXPECT_EQ(Fuel(), "5 gauge-1");
  Tap("Turned/Lever");
  // The same 3.7 as the 1 and 2.7 above, so the same two lamps must have gone out, although the
  // game was left with the hose on its way.
  Wait(3.7f);
  EXPECT_EQ(Fuel(), "3 gauge-2");
  Tap("CarPanel/Right");
  Send(1.5f);  // the hose goes in first
  EXPECT_TRUE(Get<Animator>("FuelTruck").IsIn("Back"));
  Wait(6);
  EXPECT_EQ(AtPlane(), "");
  // Sending the truck off stops the fueling: the gauge stays where it was when the hose went in.
  EXPECT_EQ(Fuel(), "3 gauge-2");
}

}
