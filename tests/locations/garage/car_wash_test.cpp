#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_system.h"
#include "locations/garage/car_washer.h"
#include "locations/garage/hand_washing.h"
#include "locations/garage/hazards.h"
#include "locations/garage/wash_stations.h"
#include "tests/fixtures/garage.h"

namespace Tillory::Test {

// A muddy car stands in the wash.
class CarWashing : public Garage {
 protected:
  CarWashing() {
    Go("CarWash");
    PutCar("Camper", "CarWash", spot);
    Press("Camper", 0.3f);
    Wait(0.5f);
    auto& mud = Get<Custom::TYCGarageCarMud>("Camper");
    mud.mudy = 1;
    mud.UpdateMud();
    home = Stations();
  }

  static constexpr Vector2 spot{455.7f, 1.2f};

  static float Mud() { return Get<Custom::TYCGarageCarMud>("Camper").mudSprites[0]->color.a; }
  static std::vector<Vector2> Stations() {
    std::vector<Vector2> places;
    for (auto station : {"WaterStation", "ScrubStation", "SoapStation", "DryerStation", "CeilingDoor"})
      places.push_back(Position(station));
    return places;
  }
  bool AreStationsHome() const {
    return std::ranges::equal(home, Stations(), [](Vector2 a, Vector2 b) { return Distance(a, b) < 0.001f; });
  }
  void DragToAndFro(const char* toy, Vector2 finger, int frames) {
    for (int frame = 0; frame < frames; ++frame) {
      Get<TYDraggableObject>(toy).PointerDrag(finger, {0.1f, 0});
      WaitFrames(1);
    }
  }

  std::vector<Vector2> home;
};

TEST_F(CarWashing, EachStepWaitsForTheStartButtonAndTheLastOneIsTheDryer) {
  Tap("StartKnob");
  EXPECT_TRUE(AreStationsHome());
  Tap("ScrubKnob");
  for (auto step : {"ScrubKnob", "RinseKnob", "DryerKnob"}) {
    SCOPED_TRACE(step);
    Tap("SoapKnob");  // too late
    EXPECT_TRUE(Shows("StartKnob/Ball/Lid"));
    Wait(2.8f);
    EXPECT_TRUE(Thing(std::string(step) + "/Lit").IsActive());
    EXPECT_FALSE(Shows("StartKnob/Ball/Lid"));
    EXPECT_FALSE(AreStationsHome());
    Tap("StartKnob");
    EXPECT_TRUE(Shows("Cog"));
    Wait(5);
    PutCar("Camper", "CarWash", spot + Vector2{2, 0});  // below the station when that has come back
    Wait(5.7f);
    EXPECT_LT(Position("ScrubStation/Brushes/Arm").y, -1);
  }
  EXPECT_TRUE(AreStationsHome());
  EXPECT_FALSE(Shows("DryerKnob/Lit"));
  EXPECT_TRUE(Shows("FloorDoor/Shut"));
  EXPECT_EQ(Mud(), 0);
  Tap("WashKnob");
  EXPECT_TRUE(Shows("WashKnob/Lit"));
}

TEST_F(CarWashing, WithoutWaterTheLidBlinksAndOnlyATapOnTheTankHelps) {
  auto& tank = Get<Custom::TYCGarageWaterTankCtrl>("WaterTank");
  tank.LowerWaterLvl();
  tank.LowerWaterLvl();
  Tap("RinseKnob");
  Wait(2.5f);
  Vector2 place = Position("WaterStation");
  auto& lid = Get<SpriteRenderer>("StartKnob/Ball/Lid");
  for (bool isShown : {true, false}) EXPECT_TRUE(WaitUntil([&] { return lid.IsEnabled() == isShown; }, 0.6f));
  Tap("StartKnob");
  Wait(1);
  EXPECT_EQ(Position("WaterStation"), place);
  Tap("WaterTank");
  EXPECT_FALSE(Shows("StartKnob/Ball/Lid"));
  Tap("StartKnob");
  EXPECT_TRUE(Shows("WaterTank/Half"));
  Wait(3);
  Tap("WaterTank");  // opens no second start
  Tap("StartKnob");
  Wait(7.8f);
  EXPECT_TRUE(Shows("WaterTank/Full"));
  EXPECT_TRUE(Shows("DryerKnob/Lit"));
  EXPECT_EQ(Position("WaterStation"), home[0]);
}

TEST_F(CarWashing, LeftAtAnyMomentItIsIdleAfterwardsAndAPauseChangesNothing) {
  for (float seconds : {0.3f, 1.5f, 4.f, 9.f, 12.6f}) {
    for (auto knob : {"SoapKnob", "ScrubKnob"}) {
      SCOPED_TRACE(Text(knob, " ", seconds));
      Tap(knob);
      if (seconds > 3) {
        Wait(2.8f);
        Tap("StartKnob");
        Wait(seconds - 2.8f);
      } else {
        Wait(seconds);
      }
      auto before = Stations();
      Pause();
      EXPECT_LT(Distance(Stations()[1], before[1]), 0.5f);
      Restart();
      Go("CarWash");
      EXPECT_TRUE(AreStationsHome());
      EXPECT_TRUE(Shows("FloorDoor/Shut"));
      EXPECT_TRUE(Shows("StartKnob/Ball/Lid"));
    }
  }
}

TEST_F(CarWashing, WithoutACarItsKnobsShowWhereOneGoes) {
  DriveTo("Camper", {450, 1.2f});
  Tap("WashKnob");
  EXPECT_FALSE(Shows("WashKnob/Lit"));
  auto missingCar = [] { return Get<SpriteRenderer>("MissingCar/Body").color.a; };
  EXPECT_TRUE(WaitUntil([&] { return missingCar() > 0.5f; }, 1));
  Wait(2);
  EXPECT_EQ(missingCar(), 0);
  DriveTo("Camper", spot + Vector2{0.5f, 0});  // rolls onto its spot
  Wait(0.5f);
  Tap("WashKnob");
  EXPECT_TRUE(Shows("WashKnob/Lit"));
}

TEST_F(CarWashing, TheBottleInTheDockColoursPipeAndBubbles) {
  EXPECT_TRUE(Shows("RosePipe"));
  Carry("HoneySoap", "SoapDock/Place");
  Wait(1);
  EXPECT_FALSE(IsIn("RoseSoap", "SoapDock"));
  for (bool isRestarted : {false, true}) {
    SCOPED_TRACE(isRestarted);
    if (isRestarted) Restart();
    EXPECT_TRUE(Shows("HoneyPipe"));
    EXPECT_FALSE(Shows("RosePipe"));
    Tap("SoapKnob");
    Wait(2.8f);
    Tap("StartKnob");
    Wait(3);
    auto& bubbles = Get<ParticleSystem>("Camper/Bubbles");
    ASSERT_GT(bubbles.ParticleCount(), 0);
    Color honey = Get<Custom::TYCGarageSoapColor>("HoneySoap").color;
    EXPECT_EQ(bubbles.Particles()[0].color, honey);
    EXPECT_FLOAT_EQ(honey.a, 0.6f);
  }
}

// ---- By hand

TEST_F(CarWashing, SpongeAndFishTakeTheMudOff) {
  Keep("CarSponge", spot + Vector2{1, 1});
  DragToAndFro("CarSponge", spot + Vector2{1, 1}, 35);
  EXPECT_EQ(Mud(), 1);
  DragToAndFro("CarSponge", spot + Vector2{1, 1}, 15);
  LetGo();
  Wait(2.5f);
  EXPECT_EQ(Mud(), 0);
  Keep("CarSponge", Position("Porthole"));
  DragToAndFro("CarSponge", Position("Porthole"), 2);
  EXPECT_GT(Get<ParticleSystem>("Porthole").ParticleCount(), 0);
  LetGo();

  auto& mud = Get<Custom::TYCGarageCarMud>("Camper");
  mud.mudy = 1;
  mud.UpdateMud();
  Hold("WaterFish", spot + Vector2{4.5f, 1.2f}, 0.6f);  // beside the car
  EXPECT_EQ(Mud(), 1);
  Hold("WaterFish", spot + Vector2{2.4f, 1.2f}, 0.6f);
  EXPECT_EQ(Mud(), 0);
  EXPECT_FALSE(Get<ParticleSystem>("WaterFish").IsEmitting());
}

TEST_F(CarWashing, WaxTakesTheScratchesOffForGood) {
  Vector2 scratches = Position("Camper/Outside/ScrechPolygon");
  Keep("Wax", scratches);
  DragToAndFro("Wax", scratches, 20);
  EXPECT_EQ(Get<SpriteRenderer>("Camper/Outside/ScrechPolygon/Scratch1").color.a, 0);
  DragToAndFro("Wax", scratches, 1);
  LetGo();
  Tap("WaxTin");  // it is empty
  Carry("Wax", "WaxTin/Place");
  Restart();
  EXPECT_FALSE(Get<Custom::TYCGarageScrech>("Camper").scrached);
  EXPECT_EQ(Get<SpriteRenderer>("Camper/Outside/ScrechPolygon/Scratch2").color.a, 0);
  EXPECT_TRUE(CanTouch("Wax"));
}

TEST_F(CarWashing, TheBufferTurnsOnlyOverACarAndRestsWhereverItIsLeft) {
  Keep("Buffer", spot + Vector2{1, 1});
  for (auto pad : {"Pad2", "Pad3", "Pad1"}) EXPECT_TRUE(WaitUntil([&] { return Shows(pad); }, 0.5f)) << pad;
  EXPECT_TRUE(Get<ParticleSystem>("Buffer").IsEmitting());
  WaitUntil([] { return Shows("Pad3"); }, 0.5f);
  Restart();
  EXPECT_TRUE(Shows("Pad1"));
  EXPECT_FALSE(Shows("Pad3"));
  EXPECT_FALSE(Get<ParticleSystem>("Buffer").IsEmitting());
}

}
