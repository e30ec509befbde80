/*
 * Plays with the things in and around the farmhouse: windmill, chopping block, hearth, lamps,
 * oven, toilet, drawer, fridge and snow globe. A test opens a room, taps or carries, lets time
 * pass and then looks at pictures, sockets, colliders, particle effects or sounds. Many of them
 * restart the game halfway, because some states must survive that, like the lamps, while others
 * must fall back, like the oven's knob. The chopping tests share a fixture that sets up the block
 * and counts the split pieces.
 */
#include "core/sockets/socket.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_controller.h"
#include "locations/farm/kitchen.h"
#include "locations/farm/switches.h"
#include "locations/farm/toilet.h"
#include "locations/farm/wood.h"
#include "tests/fixtures/farm.h"

namespace Tillory::Test {

using namespace Custom::FarmHouse;

class Farmhouse : public Farm {
 protected:
  static bool Plays(const Which& effect) {
    return Get<Extensions::TYEInstantiateParticleSystem>(effect).ParticleSystem()->IsPlaying();
  }
};

TEST_F(Farmhouse, TheWindmillTurnsFromOneTapToTheNextAlsoAfterARestart) {
  Go("Windmill");
  // The first tap sets the sails going and the second stops them. Each state is checked twice,
  // before and after a restart, so a mill that forgets or flips its state fails in the second
  // round.
  for (bool turns : {true, false}) {
    Tap("Sails");
    for (bool isRestarted : {false, true}) {
      SCOPED_TRACE(isRestarted);
      if (isRestarted) Restart();
      float angle = Thing("Sails").transform.LocalEulerAngles().z;
      Wait(0.3f);
      EXPECT_EQ(Thing("Sails").transform.LocalEulerAngles().z != angle, turns);
      EXPECT_EQ(Plays("Breeze"), turns);
    }
  }
}

class ChoppingBlock : public Farmhouse {
 protected:
  // The axe comes last, because once it is in the Cleft the block works by itself and the tests
  // need only wait.
  void PutLogAndAxe() {
    Go("Block");
    Carry("Log_big1", At(6.8f, 0.8f));
    Carry("Log_big2", "Stump");
    EXPECT_TRUE(IsIn("Log_big2", "Stump"));
    Carry("Axe_0", "Cleft");
  }
  // Counts what is missing from the pools, each of which holds three pieces at rest. With two left
  // in each heap that makes 1 + 1 + 1 = 3, the result of one split log.
  static int LogsOutside() {
    int count = 0;
    for (auto* heap : {"Left", "Middle", "Right"})
      count += 3 - Thing(std::string(heap) + "/Pool").transform.ChildCount();
    return count;
  }
  static void ExpectSplit() {
    EXPECT_EQ(LogsOutside(), 3);
    EXPECT_FALSE(IsIn("Log_big2", "Stump"));
    EXPECT_FALSE(IsIn("Axe_0", "Cleft"));
    EXPECT_TRUE(CanTouch("Axe_0"));
    EXPECT_FALSE(Get<Collider>("Cleft").IsEnabled());
  }
};

TEST_F(ChoppingBlock, SplitsALogIntoThree) {
  PutLogAndAxe();
  // The blow takes time: after one second nothing may have come out, after four the log must be
  // split. The two tests below use that first second to restart or to pull out the axe.
  Wait(1);
  EXPECT_EQ(LogsOutside(), 0);
  Wait(3);
  ExpectSplit();
  Carry("Axe_0", "Stump");
  EXPECT_EQ(Picture("Axe_0"), "axe-stuck");
  Carry("Axe_0", At(8.8f, 0.8f));
  EXPECT_EQ(Picture("Axe_0"), "axe");
}

TEST_F(ChoppingBlock, GoesOnAfterARestart) {
  PutLogAndAxe();
  Wait(1);
  Restart();
  Wait(4);
  ExpectSplit();
}

TEST_F(ChoppingBlock, SplitsNothingWhenTheAxeIsPulledOut) {
  PutLogAndAxe();
  Wait(1);
  Carry("Axe_0", At(8.8f, 0.8f));
  Wait(3);
  EXPECT_EQ(LogsOutside(), 0);
  // The axe was already moving when it was taken, so it has to be upright again and not keep the
  // tilt of a half-done blow.
  EXPECT_NEAR(Thing("Axe_0").transform.LocalEulerAngles().z, 0, 0.01f);
  Carry("Log_big2", At(7.2f, 1));
  EXPECT_FALSE(IsIn("Log_big2", "Stump"));
}

TEST_F(Farmhouse, LogsFromTheBucketLightTheFireAndMakeItBlaze) {
  Go("Kitchen");
  // Here the index tells how many logs the bucket holds: 2 at first, 1 after Log2 has been taken.
  auto logs = [] { return Get<TYCLogBucket>("LogBucket").index; };
  EXPECT_EQ(logs(), 2);
  Carry("Log2", "Embers");
  EXPECT_TRUE(Plays("Fire/Small"));
  EXPECT_FALSE(Plays("Fire/Left"));
  Wait(0.1f);
  EXPECT_EQ(logs(), 1);
  Carry("Log1", "Embers");
  EXPECT_TRUE(Plays("Fire/Left"));
  Restart();
  for (auto* flame : {"Small", "Left", "Right"}) EXPECT_TRUE(Plays(std::string("Fire/") + flame));
  EXPECT_EQ(logs(), 2);  // burnt ones come back, at the latest now
  // Two minutes and a second are enough for both logs to burn down, also when the game was
  // restarted in between.
  Wait(121);
  for (auto* flame : {"Small", "Left", "Right"}) EXPECT_FALSE(Plays(std::string("Fire/") + flame));
}

TEST_F(Farmhouse, TheBucketTakesOtherLogsWhileItsOwnAreBurnt) {
  Go("Kitchen");
  for (auto* log : {"Log2", "Log1"}) Carry(log, "Embers");
  // With both of its own logs in the fire the bucket starts from nothing, so after round i it
  // holds i logs, named Log3 to Log5. The count is right only while the burnt ones have not come
  // back.
  for (int i = 1; i <= 3; ++i) {
    SceneObject& log = Put("hearth/log", At(5, 0.5f), "Log" + std::to_string(2 + i));
    Wait(0.5f);
    Carry(log, "LogBucket/Inside");
    Wait(0.5f);
    EXPECT_EQ(Get<TYCLogBucket>("LogBucket").index, i);
  }
}

TEST_F(Farmhouse, LampsAndCandlesAreAfterARestartAsTheyWereLeft) {
  Go("Kitchen");
  auto expectLight = [](bool isOn) {
    EXPECT_EQ(Thing("Lamp1/On").IsActive(), isOn);
    EXPECT_EQ(Thing("Lamp2/On").IsActive(), isOn);
    EXPECT_EQ(Plays("Flame5"), isOn);
  };
  expectLight(false);
  Tap("LightSwitch");
  Tap("Candles");
  expectLight(true);
  Restart();
  expectLight(true);
  Tap("Lamp2");  // its cord does the same
  Tap("Candles");
  expectLight(false);
}

TEST_F(Farmhouse, TheOvenShutsItsDoorAndBakes) {
  Go("Kitchen");
  Tap("OvenDoor");
  Carry("cookie_mold_0", "OvenShelf");
  // The door is still open here; it is the knob that has to shut it.
  Tap("Knob");
  EXPECT_EQ(Picture("OvenDoor"), "door");
  Wait(1);
  // Knob and door are locked while it bakes, so nobody can take the mold out half done. Leaving
  // the game for a moment must not unlock them.
  EXPECT_FALSE(CanTouch("Knob"));
  EXPECT_FALSE(CanTouch("OvenDoor"));
  Pause();
  EXPECT_FALSE(CanTouch("Knob"));
  Wait(5);
  EXPECT_EQ(Picture("cookie_mold_0"), "cookies");
  EXPECT_FALSE(Plays("Heat"));
  Tap("OvenDoor");
  EXPECT_TRUE(Plays("Heat"));
  Carry("cookie_mold_0", "Oven/Top");

  Tap("Knob");  // empty, it stays on
  Wait(10);
  EXPECT_TRUE(Get<Custom::TYCFarmHouseOvenButton>("Knob").isOn);
  // An oven left on with nothing in it is off after a restart, and its door opens again.
  Restart();
  EXPECT_FALSE(Get<Custom::TYCFarmHouseOvenButton>("Knob").isOn);
  Tap("OvenDoor");
  EXPECT_EQ(Picture("OvenDoor"), "door-open");
}

TEST_F(Farmhouse, WhoSitsOnTheToiletHasEmptyHandsAndIsHeard) {
  Go("Washroom");
  Tap("ToiletDoor");
  Wait(0.5f);
  auto& person = PutPerson(Core::CharacterBodyType::Child, Core::CharacterGender::Female, At(3, 0.5f), "Girl");
  Put("food/apple", At(1.6f, 2), "Apple");
  Wait(0.5f);
  Carry("Apple", person.socketData.leftHand);
  ASSERT_TRUE(IsIn("Apple", "Girl"));
  Carry("Girl", "Toilet/Seat");
  EXPECT_FALSE(IsIn("Apple", "Girl"));
  // A hand without its collider can't be given anything while she sits; it gets it back when she
  // leaves the seat.
  EXPECT_FALSE(person.socketData.leftHand->Collider()->IsEnabled());
  Sounds();
  Wait(7);
  EXPECT_TRUE(Heard("toot"));
  Carry("Girl", At(3, 0.5f));
  EXPECT_TRUE(Heard("flush"));
  EXPECT_TRUE(person.socketData.leftHand->Collider()->IsEnabled());
  Sounds();
  // She was heard within seven seconds of sitting down, so silence for thirteen shows that getting
  // up has ended it.
  Wait(13);
  EXPECT_FALSE(Heard("toot"));
}

TEST_F(Farmhouse, TheBrushScrubsOnlyBehindAnOpenDoor) {
  Go("Washroom");
  // The first round meets a shut door and the second an open one. The brush is held over the drain
  // without being dropped, so it has to be let go before the next round can pick it up.
  for (bool scrubs : {false, true}) {
    if (scrubs) Tap("ToiletDoor");
    Wait(0.5f);
    Keep("toiletbrush", "Drain");
    WaitFrames(5);
    EXPECT_EQ(IsIn("toiletbrush", "Toilet"), scrubs);
    LetGo();
    Wait(1);
  }
}

TEST_F(Farmhouse, TheDrawerGivesItsThingsOnlyWhileItIsOpen) {
  Go("Kitchen");
  EXPECT_FALSE(CanTouch("Jam"));
  Tap("LongTable/Drawer");
  Wait(2.5f);
  EXPECT_TRUE(CanTouch("Jam"));
  Tap("LongTable/Drawer");
  Wait(0.5f);
  // The drawer is still sliding shut at this moment. After the restart it must be fully closed,
  // with the jam out of reach, and not stuck halfway.
  Restart();
  EXPECT_FALSE(CanTouch("Jam"));
  EXPECT_NEAR(Thing("LongTable/Drawer").transform.LocalPosition().x, 1.1f, 0.01f);
}

TEST_F(Farmhouse, MagnetsStayOnTheirBoard) {
  Go("Fridge");
  Vector2 corner = Position("UpperRight");
  // The target lies beyond the corner in both directions, so both coordinates must be cut back to
  // it exactly.
  Carry("Carrot", corner + Vector2{1.5f, 0.4f});
  EXPECT_EQ(Position("Carrot"), corner);
  Restart();
  EXPECT_EQ(Position("Carrot"), corner);
}

TEST_F(Farmhouse, ItSnowsInTheGlobeWhileItIsHeld) {
  Go("Kitchen");
  Keep("SnowGlobe", At(2, 5));
  EXPECT_TRUE(Plays("Snow"));
  LetGo();
  EXPECT_FALSE(Plays("Snow"));
}

}
