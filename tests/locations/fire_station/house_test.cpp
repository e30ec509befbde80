#include "core/toys/draggable.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "locations/fire_station/bathroom.h"
#include "locations/fire_station/blind.h"
#include "locations/fire_station/panel_and_chair.h"
#include "locations/fire_station/socket_placing.h"
#include "locations/fire_station/trash_can.h"
#include "tests/fixtures/fire_station.h"

namespace Tillory::Test {

using namespace Custom;

// What lies in the station's house, from the crew's hats to the showers.
class StationHouse : public FireStation {};

TEST_F(StationHouse, AHelmetThatComesBackFromTheBinPushesNoOtherOneOffAHead) {
  constexpr auto who = "CH_StationParamedic";
  Go("Exterior");
  Tap("Ambulance/Doors/RearDoor");
  Wait(1);
  Carry("Ambulance/Ward/Boards/Upper/SpareHelmet", Text(who, "/Sprites/Hat"));
  Carry("blue-helmet", "Rest/Bin");
  LookAway();
  Wait(35);
  Go(who);
  EXPECT_TRUE(IsIn("SpareHelmet", who));
  EXPECT_TRUE(CanTouch("blue-helmet"));
}

TEST_F(StationHouse, HatsBeginOnTheStandAndStayOnHeadsAfterARestart) {
  Go("HatStand");
  auto hats = {"RackRed", "RackYellow", "RackWhite", "RackBlue"};
  std::vector<Vector2> places;
  for (auto hat : hats) {
    EXPECT_TRUE(IsIn(hat, "HatStand")) << hat;
    places.push_back(Position(hat));
  }
  PutPerson(CharacterBodyType::Adult, CharacterGender::Female, At(5, 0.8f), "CH_Visitor");
  WaitFrames(2);
  Carry("RackYellow", "CH_Visitor");
  Carry("RackBlue", At(12, 0.6f));
  for (int round = 0; round < 2; ++round) {
    Restart();
    Go("HatStand");
    Wait(0.5f);
    EXPECT_TRUE(IsIn("RackYellow", "CH_Visitor"));
    EXPECT_FALSE(IsIn("RackBlue", "HatStand"));
    EXPECT_NEAR(Position("RackWhite").y, places[2].y, 0.01f);  // it doesn't move up
  }
  Carry("RackBlue", "HatStand");  // to the first free place
  Wait(1);
  EXPECT_NEAR(Position("RackBlue").y, places[1].y, 0.01f);
  EXPECT_GT(Get<TYDraggableObject>("RackBlue").SortingOrder(), Get<TYDraggableObject>("RackWhite").SortingOrder());
}

TEST_F(StationHouse, AThingMovesWithTheFramesOfADrawer) {
  Go("Garage");
  auto& thing = SceneObject::Create("Contents");
  auto& mover = thing.AddComponent<Custom::FireStation::TYCAnimationMoveObj>();
  mover.obj = thing;
  mover.startPos = {1, 0};
  mover.endPos = {1, -2};
  mover.anim = Get<Extensions::TYEClickObjectAnimation>("DoorLever");
  WaitFrames(2);
  for (float y : {0.f, -2.f, 0.f}) {
    EXPECT_EQ(thing.transform.LocalPosition().y, y);
    Tap("DoorLever");
    Wait(1.5f);
  }
}

TEST_F(StationHouse, PanelAndChairAreWhereTheyWentHoweverOftenTheGameIsLeftMeanwhile) {
  Go("Chair");
  Carry("CH_StationChief", "Chair/Place");
  Wait(0.5f);
  const float panel = Position("Desk/Panel").y, chief = Position("CH_StationChief").y, lever = Position("Lever").y;
  for (bool isMoved : {true, false, true}) {
    Tap(isMoved ? "Desk/Panel/Down" : "Desk/Panel/Up");
    Tap("Chair/Lever");
    Wait(0.4f);
    Tap(isMoved ? "Desk/Panel/Up" : "Desk/Panel/Down");  // too early
    Pause();
    Restart();
    Go("Chair");
    Wait(1.2f);
    EXPECT_NEAR(Position("Desk/Panel").y, panel - (isMoved ? 1.5f : 0), 0.001f);
    EXPECT_NEAR(Position("CH_StationChief").y, chief + (isMoved ? 0.5f : 0), 0.001f);
    EXPECT_NEAR(Position("Chair/Lever").y, lever + (isMoved ? 0.5f : 0), 0.001f);
  }
}

TEST_F(StationHouse, ABlindIsAsItWasAndTheNextTapMovesIt) {
  Go("Dorm");
  auto height = [] { return Thing("BlindCorner/Window/Blind").transform.LocalScale().y; };
  for (float goal : {0.2f, 1.f}) {
    Tap("BlindCorner/Window/Blind");
    Wait(0.3f);
    Tap("BlindCorner/Window/Blind");  // on the way
    Wait(1);
    EXPECT_NEAR(height(), goal, 0.001f);
    Restart();
    Go("Dorm");
    EXPECT_NEAR(height(), goal, 0.001f);
  }
  Tap("BlindCorner/Window/Blind");
  Wait(0.9f);
  Restart();  // a moment before its end
  EXPECT_NEAR(height(), 0.2f, 0.001f);
}

TEST_F(StationHouse, TheTrashCanTakesThingsOnlyWhileItIsOpen) {
  auto expect = [&](bool isOpen) {
    Go("TrashCan");
    EXPECT_NEAR(std::remainder(Thing("TrashCan/Lid").transform.EulerAngles().z, 360), isOpen ? 11 : -40, 0.01f);
    Put("gear/yellow-helmet", At(19, 0.6f), "Rubbish");
    WaitFrames(2);
    Sounds();
    Carry("Rubbish", At(21.45f, 3));
    Wait(1);
    EXPECT_EQ(Heard("bin"), isOpen);
    Thing("Rubbish").SetActive(false);
  };
  expect(false);
  Tap("TrashCan");
  Wait(0.1f);
  Tap("TrashCan");  // its mouth still moves
  Restart();
  expect(true);
  Tap("TrashCan");
  Wait(0.6f);
  expect(false);
}

TEST_F(StationHouse, WhoeverShowersCanBeReachedWhileTheDoorIsOpen) {
  Go("Showers");
  EXPECT_FALSE(CanTouch("CH_StationBather"));
  for (bool isOpen : {true, false, true}) {
    Tap("Showers/Door");
    Wait(0.5f);
    if (isOpen) Restart();
    Wait(1.2f);
    Go("Showers");
    EXPECT_EQ(CanTouch("CH_StationBather"), isOpen);
    EXPECT_TRUE(CanTouch("Showers/Door"));
  }
}

TEST_F(StationHouse, WaterRunsOnAfterARestartAndTheNextTapStopsIt) {
  Go("Showers");
  auto runs = [](const char* effect) {
    return Get<Extensions::TYEInstantiateParticleSystem>(effect).ParticleSystem()->IsPlaying();
  };
  for (auto [tap, water] : {std::pair{"WarmTap", "LeftHead"}, {"Tub/Lever", "Tub/Jet2"}}) {
    SCOPED_TRACE(tap);
    EXPECT_FALSE(runs(water));
    Tap(tap);
    Wait(0.3f);
    EXPECT_TRUE(runs(water));
    Restart();
    Go(tap);
    WaitFrames(2);
    EXPECT_TRUE(runs(water));
    Wait(1.2f);
    Tap(tap);
    EXPECT_FALSE(runs(water));
  }
  Wait(1.2f);
  EXPECT_NEAR(std::remainder(Thing("WarmTap/Handle").transform.LocalEulerAngles().z, 360), 0, 0.01f);
}

}
