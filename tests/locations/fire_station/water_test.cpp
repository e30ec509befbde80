/*
 * Puts water on fires, dirt and mud, and follows the tank that feeds both hose and cannon.
 * Spraying lowers the level until the tank runs dry and both jets stop, and a refill makes them
 * usable again. The helpers read fire size, level and jets directly, and SetLevel saves the time
 * of draining the tank by play. Restarts check what is kept, such as fires, mud, a running refill
 * and open valves, and what is not: the cannon's jet and a nozzle in the hand.
 */
#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/household/fire.h"
#include "extensions/pets/pet_controller.h"
#include "locations/fire_station/hydrant.h"
#include "locations/fire_station/mission_fire.h"
#include "locations/fire_station/truck.h"
#include "locations/fire_station/water_cannon.h"
#include "locations/fire_station/water_tank.h"
#include "tests/fixtures/fire_station.h"

namespace Tillory::Test {

using namespace Custom;
using Extensions::TYEPetController;

class Water : public FireStation {
 protected:
  void DriveOut() {
    Go("Garage");
    Tap("StartButton");
    Wait(7);
    ASSERT_EQ(Room(), "Mision");
  }

  static float Size(const char* fire) { return Get<TYCMissionFire>(fire).FireSize(); }
  static float Level() { return Get<TYCFireStationTruckWaterLevel>("Tank").Level(); }
  // The level is the vertical scale of the water's own picture, so setting that is enough; 1 is
  // about a full tank.
  static void SetLevel(float level) { Thing("Tank/Water").transform.SetLocalScale({1, level, 1}); }
  static bool HasWater() { return Get<TYCFireStationTruckWaterLevel>("Tank").isThereWater; }
  static bool IsWheelOpen() { return Get<Extensions::TYEClickObjectAnimation>("FillWheel").IsOpen(); }
  static bool Sprays(const Which& effect) {
    return Get<Extensions::TYEInstantiateParticleSystem>(effect).ParticleSystem()->IsEmitting();
  }
};

TEST_F(Water, OneTankPutsOutAllFiresByHoseInEitherDirection) {
  DriveOut();
  bool fromTheLeft = true;
  for (auto fire : {"Fire1", "Fire2", "Fire3", "Fire4"}) {
    // Holds the nozzle by turns 1.6 to the left of the fire and straight above it, so that the jet
    // is tried both ways.
    Keep("Nozzle", Position(fire) + Vector2{fromTheLeft ? -1.6f : 0, 0.6f});
    EXPECT_TRUE(WaitUntil([&] { return Size(fire) == 0; }, 6)) << fire;
    LetGo();
    Wait(0.5f);
    EXPECT_TRUE(IsIn("Nozzle", "NozzleHolder"));
    EXPECT_FALSE(Sprays("Nozzle/Jet"));
    fromTheLeft = !fromTheLeft;
  }
  // One tank must do for all four fires with something to spare, although nothing refills it here.
  EXPECT_GT(Level(), 0.3f);
  Restart();
  Wait(1);
  for (auto fire : {"Fire1", "Fire2", "Fire3", "Fire4"}) EXPECT_EQ(Size(fire), 0) << fire;
}

TEST_F(Water, TheCannonReachesFartherWhenItAimsHigher) {
  DriveOut();
  Tap("CannonLever");
  Wait(6);
  // Sizes do not go below 0, so a sum of 0 means both are out; the sum of 2 for the other pair
  // means that both still burn in full.
  EXPECT_EQ(Size("Fire1") + Size("Fire3"), 0);
  EXPECT_EQ(Size("Fire2") + Size("Fire4"), 2);
  for (int drag = 0; drag < 2; ++drag) Carry("Cannon", Position("Cannon") + Vector2{0, 1.5f});
  EXPECT_NEAR(Thing("Cannon").transform.Angle(), 30, 0.01f);
  Wait(6);
  EXPECT_EQ(Size("Fire2") + Size("Fire4"), 0);
  EXPECT_GT(Level(), 0.4f);

  Restart();
  EXPECT_FALSE(Sprays("Cannon/Jet"));
  float level = Level();
  Wait(1);
  // Exactly the same level a second later shows that no water is drawn unseen.
  EXPECT_EQ(Level(), level);
  for (int drag = 0; drag < 2; ++drag) Carry("Cannon", Position("Cannon") - Vector2{0, 1.5f});
  EXPECT_NEAR(Thing("Cannon").transform.Angle(), 0, 0.01f);
  Tap("CannonLever");
  // The first tap after the restart must switch on: a lever that remembered being on would switch
  // off here.
  EXPECT_TRUE(Sprays("Cannon/Jet"));
  Tap("CannonLever");
  EXPECT_FALSE(Sprays("Cannon/Jet"));
}

TEST_F(Water, ADryTankStopsHoseAndCannonAndIsFilledByItsWheelAlsoAcrossARestart) {
  DriveOut();
  // Nearly empty, so that hose and cannon together drain it within the four seconds below.
  SetLevel(0.08f);
  Tap("CannonLever");
  Keep("Nozzle", Position("Fire1") + Vector2{-1.6f, 0.6f});
  ASSERT_TRUE(WaitUntil([] { return !HasWater(); }, 4));
  // The jets follow the tank's state in their own updates, so they get two frames to stop.
  WaitFrames(2);
  EXPECT_FALSE(Sprays("Nozzle/Jet"));
  EXPECT_FALSE(Sprays("Cannon/Jet"));
  float left = Size("Fire1");
  Wait(1);
  EXPECT_EQ(Size("Fire1"), left) << "dry";
  LetGo();
  Wait(0.5f);
  // Taking the nozzle afresh and moving the lever must not start a jet on a dry tank either.
  Hold("Nozzle", Position("Fire1"), 1);
  Tap("CannonLever");
  Wait(0.5f);
  EXPECT_EQ(Size("Fire1"), left) << "dry";

  Tap("FillWheel");
  Wait(3);
  EXPECT_GT(Level(), 0.2f);
  // Some water is back, but the tank is not released until the refill has ended, which a restart
  // must not prevent.
  EXPECT_FALSE(HasWater()) << "while it is filled";
  Restart();
  ASSERT_TRUE(WaitUntil(HasWater, 12));
  EXPECT_GT(Level(), 1);
  Wait(1);
  EXPECT_FALSE(IsWheelOpen());
  Keep("Nozzle", Position("Fire1") + Vector2{-1.6f, 0.6f});
  EXPECT_TRUE(Sprays("Nozzle/Jet"));
  Wait(1);
  EXPECT_LT(Size("Fire1"), left);
}

TEST_F(Water, EachControlFillsTheTankWhenItsTimeHasCome) {
  Go("Garage");
  struct Case {
    const char* tapped;
    float level;
    bool fills;
  };
  // Whether a control fills depends on the level: the pump refuses at 0.95 but works at 0.5, and a
  // tap on the tank itself does nothing at 0.5 but works at 0.019.
  for (auto [tapped, level, fills] : {Case{"FillPlate", 1.1f, false},
                                      {"Pump", 0.95f, false},
                                      {"Pump", 0.5f, true},
                                      {"Tank", 0.5f, false},
                                      {"Tank", 0.019f, true},
                                      {"FillWheel", 0.5f, true}}) {
    SCOPED_TRACE(Text(tapped, " ", level));
    SetLevel(level);
    Tap(tapped);
    Wait(1.5f);
    EXPECT_EQ(Level() > level, fills);
    if (!fills) continue;
    Tap("Nozzle");  // water that is drawn ends it
    // The wheel may have shut by itself once water was drawn; tapping it then would open it again.
    if (IsWheelOpen()) Tap("FillWheel");
    Wait(0.5f);
    level = Level();
    Wait(1);
    EXPECT_EQ(Level(), level);
    EXPECT_TRUE(HasWater());
  }
}

TEST_F(Water, TheNozzleStaysWithItsTruck) {
  Go("Garage");
  Keep("Nozzle", Position("FireTruck") + Vector2{-12, 3});
  // The finger goes 12 to the left, but the hose ends at 9.
  EXPECT_NEAR(Position("Nozzle").x, Position("FireTruck").x - 9, 0.01f);
  LetGo();
  Wait(0.5f);
  for (bool isRestart : {false, true}) {
    Keep("Nozzle", Position("FireTruck") + Vector2{-3, 6});
    // The nozzle is still held at this moment, so the game itself has to bring it back to its
    // holder.
    isRestart ? Restart() : Pause();
    Wait(1);
    EXPECT_TRUE(IsIn("Nozzle", "NozzleHolder"));
    EXPECT_NEAR(Position("Nozzle").x, Position("NozzleHolder").x, 0.01f);
  }
  Tap("StartButton");
  Wait(1);
  Keep("Nozzle", Position("FireTruck") + Vector2{-3, 6});  // while the door opens
  ASSERT_TRUE(WaitUntil([] { return Room() == "Mision"; }));
  Wait(3);
  EXPECT_TRUE(IsIn("Nozzle", "NozzleHolder"));
  EXPECT_NEAR(Position("Nozzle").x, Position("NozzleHolder").x, 0.01f);
  EXPECT_FALSE(Sprays("Nozzle/Jet"));
}

TEST_F(Water, TheHoseWashesADogsDirtAndSpotsOff) {
  Go("Garage");
  Put("pets/spotted-dog", Position("FireTruck") + Vector2{-7, -0.9f}, "Dalmatian");
  WaitFrames(2);
  auto& pet = Get<TYEPetController>("Dalmatian");
  pet.SetDirtPatterns();
  // Makes sure that the spots are there first, or the last check would pass without any washing.
  ASSERT_TRUE(pet.visualData.standSprites[1]);
  Hold("Nozzle", Position("Dalmatian") + Vector2{1.5f, 0.8f}, 0.5f);
  EXPECT_FALSE(pet._dirtPatterns);
  EXPECT_FALSE(pet.visualData.standSprites[1]);
}

TEST_F(Water, AFireIsAsLargeAfterARestartAsItWasAndItsFlamesFollowAnExtinguisher) {
  DriveOut();
  Get<TYCMissionFire>("Fire2").SetFireSize(0.5f);
  Restart();
  Wait(1);
  auto flames = [] { return Get<ParticleSystem>("Fire2").main.startSize.Constant(); };
  EXPECT_FLOAT_EQ(Size("Fire2"), 0.5f);
  // The flames' start size is 1.4 times the fire's, so 0.5 gives 0.7. After the extinguisher the
  // same factor is checked with the new size.
  EXPECT_NEAR(flames(), 0.7f, 0.031f);
  Get<Extensions::TYEFire>("Fire2").Extinguish();
  WaitFrames(1);
  EXPECT_LT(Size("Fire2"), 0.5f);
  EXPECT_NEAR(flames(), 1.4f * Size("Fire2"), 0.031f);
}

TEST_F(Water, AHydrantsOpenValvesGoOnAfterARestart) {
  Go("Hydrant");
  Tap("LeftValve");
  Tap("TopValve");
  Wait(2);
  // The second tap shuts this valve, so one open and one shut valve go through the restart
  // together.
  Tap("TopValve");
  Wait(2);
  for (bool isRestarted : {false, true}) {
    SCOPED_TRACE(isRestarted);
    EXPECT_TRUE(Sprays("LeftSpout"));
    EXPECT_FALSE(Sprays("TopSpout"));
    EXPECT_NEAR(Get<SpriteRenderer>("LeftPuddle").color.a, 1, 0.01f);
    EXPECT_NEAR(Get<SpriteRenderer>("MiddlePuddle").color.a, 0, 0.01f);
    if (!isRestarted) Restart();
    // Far shorter than the two seconds given to the puddle at first: after the restart it must be
    // there in full, not spread again.
    Wait(0.1f);
  }
  Tap("LeftValve");
  Wait(2);
  EXPECT_FALSE(Sprays("LeftSpout"));
  EXPECT_NEAR(Thing("LeftValve").transform.Angle(), 0, 0.01f);
}

TEST_F(Water, ASpongeWashesTheMudOffAfterTwoSecondsOfRubbing) {
  Go("Garage");
  // Fetches the truck at each use, because the restart lies between the uses.
  auto truck = []() -> TYCFireStationFireAmbulanceTruck& { return Get<TYCFireStationFireAmbulanceTruck>("FireTruck"); };
  truck().ShowMud();
  Restart();
  EXPECT_TRUE(truck().HasMud());
  Vector2 side = Position("FireTruck") + Vector2{-1, 2};
  Keep("TruckSponge1", side);
  auto rub = [&](Vector2 place, int moves) {
    for (; moves > 0; --moves) {
      Get<TYDraggableObject>("TruckSponge1").PointerDrag(place, {0.1f, 0});
      WaitFrames(1);
    }
  };
  // Rubbing counts only on the truck: these 70 moves would be more than enough there, yet the mud
  // stays.
  rub(side + Vector2{0, 4}, 70);  // the finger is above the truck
  EXPECT_TRUE(truck().HasMud());
  rub(side, 50);
  EXPECT_TRUE(truck().HasMud());
  // The moves add up over both calls: 50 are too few, 65 are enough.
  rub(side, 15);
  EXPECT_FALSE(truck().HasMud());
  EXPECT_TRUE(Get<Extensions::TYEInstantiateParticleSystem>("FireTruck/Washing/Clean").ParticleSystem()->IsPlaying());
}

}
