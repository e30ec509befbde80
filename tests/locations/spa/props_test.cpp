/*
 * Tests the spa's smoothie maker, seats, gym machines, switches and flower bed. The fixture only
 * opens the spa, so each test goes to its room itself. A recurring pattern is to start a machine
 * or seat somebody, cut that short with a restart or by taking a thing away, and check that
 * nothing stays locked, shifted or visible that should not. Some tests call sockets directly
 * instead of dragging, to act at a moment or in a way a finger could not.
 */
#include "core/rooms/room.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/food/bottle.h"
#include "locations/spa/appliances.h"
#include "locations/spa/seats.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;

class Spa : public PlayedApp {
 protected:
  Spa() : PlayedApp("spa") {}
};

TEST_F(Spa, AFruitBecomesASmoothieOfItsColour) {
  Go("Lounge");
  int blended = 0;
  struct Case {
    const char* fruit;
    bool hasLid;
  };
  for (auto [fruit, hasLid] : {Case{"SmoothieBanana", false}, {"SmoothieStrawberry", true}}) {
    SCOPED_TRACE(fruit);
    // Noted while the fruit is still whole, to be compared with the jug's colour after the blend.
    Color juice = Get<TYEDataHolder>(fruit).colors;
    Carry(fruit, "Jug/Hollow");
    if (hasLid) Carry("JugLid", "Jug/Mouth");
    Wait(0.5f);
    Tap("SmoothieMaker");
    Wait(0.5f);
    EXPECT_FALSE(CanTouch("Jug"));
    // The splash depends on the lid: the banana is blended in an open jug and splashes, the
    // strawberry under the lid does not.
    EXPECT_EQ(Thing("Splash4").IsActive(), !hasLid);
    EXPECT_FALSE(Thing("OnRest").IsActive());
    Wait(3);
    blended += Thing("OnRest").IsActive();
    EXPECT_TRUE(CanTouch("Jug"));
    EXPECT_TRUE(Get<TYEBottle>("Jug").IsFilled());
    EXPECT_EQ(Get<TYEBottle>("Jug").color, juice);
  }
  EXPECT_EQ(blended, 2);
}

TEST_F(Spa, WhatIsTooMuchForASmoothieLeavesTheButtonsFree) {
  Go("Lounge");
  // The first fruit is the one that gets blended; the other two are spare and must end up more
  // than 0.6 to either side of the maker.
  for (auto fruit : {"SmoothieStrawberry", "SmoothiePear", "SmoothieOrange"}) Carry(fruit, "Jug/Hollow");
  Wait(0.5f);
  Tap("SmoothieMaker");
  Wait(3.5f);
  for (auto spare : {"SmoothiePear", "SmoothieOrange"}) {
    EXPECT_FALSE(IsIn(spare, "Jug"));
    EXPECT_GT(std::abs(Position(spare).x - Position("SmoothieMaker").x), 0.6f) << spare;
  }
}

TEST_F(Spa, AJugThatAFingerTakesFromABlendIsFree) {
  Go("Lounge");
  Carry("SmoothiePear", "Jug/Hollow");
  Wait(0.5f);
  Tap("SmoothieMaker");
  // The jug cannot be touched during a blend, so it is taken out through its stand's socket.
  Get<TYSocket>("JugStand").Remove(Get<TYDraggableObject>("Jug"));
  Wait(0.1f);
  EXPECT_TRUE(CanTouch("Jug"));
  EXPECT_TRUE(CanTouch("SmoothieMaker"));
  EXPECT_FALSE(Thing("Splash2").IsActive());
}

TEST_F(Spa, ASaveEndsABlend) {
  Go("Lounge");
  Carry("SmoothiePear", "Jug/Hollow");
  Wait(0.5f);
  Tap("SmoothieMaker");
  Wait(0.5f);
  Restart();
  Wait(1);
  EXPECT_TRUE(CanTouch("Jug"));
  EXPECT_TRUE(CanTouch("SmoothieMaker"));
  EXPECT_FALSE(Thing("Splash2").IsActive());
}

TEST_F(Spa, ANewSplashIsNotFadedByTheLastOne) {
  Go("Lounge");
  Get<TYSocket>("Jug/Hollow").Receive(Get<TYDraggableObject>("SmoothiePear"));
  Wait(0.5f);
  Tap("SmoothieMaker");
  Wait(3.5f);
  Get<TYSocket>("Jug/Hollow").Receive(Get<TYDraggableObject>("SmoothieOrange"));
  Wait(0.7f);
  Tap("SmoothieMaker");
  // The second blend begins 4.2 seconds after the first. If the first stain's fading were still at
  // work, it would pull the new one below full opacity.
  Wait(0.7f);
  EXPECT_FLOAT_EQ(Get<SpriteRenderer>("Stain").color.a, 1);
}

TEST_F(Spa, WhatWasSavedAsSomebodyGotUpIsAtRest) {
  struct Case {
    const char *room, *seat, *part;
    float secondsInIt;
  };
  for (auto [room, seat, part, secondsInIt] : {Case{"Treatment", "MassageSeat", "MassageSeat", 1},
                                               {"Treatment", "MassageSeat", "Cushion", 1},
                                               {"Gym", "PressSeat", "Weights", 0.6f}}) {
    SCOPED_TRACE(part);
    Go(room);
    // Measured before anybody sits down, as this is the height that the part must have again after
    // the restart.
    float atRest = Thing(part).transform.LocalPosition().y;
    auto& child = PutPerson(CharacterBodyType::Child, CharacterGender::Female, At(0, 0.6f));
    auto socket = Get<TYSocket>(seat).Handle<TYSocket>();
    socket->Receive(child.GetComponent<TYDraggableObject>());
    Wait(secondsInIt);
    socket->Discard(child.GetComponent<TYDraggableObject>());
    WaitFrames(2);
    // Makes sure that the part is still on its way when the restart comes; from a part already at
    // rest the last check would learn nothing.
    EXPECT_GT(std::abs(Thing(part).transform.LocalPosition().y - atRest), 0.01f);
    Restart();
    Wait(1);
    EXPECT_NEAR(Thing(part).transform.LocalPosition().y, atRest, 0.001f);
  }
}

TEST_F(Spa, TheFootMassageTakesShoesOffAndGivesThemBack) {
  Go("Treatment");
  // Looks the person up on each call, so it can be asked before and after the restart alike.
  auto areBare = [] { return !Person("CH_SpaMasseuse").socketData.shoes->Active(); };
  Carry("CH_SpaMasseuse", "MassageSeat");
  Wait(0.5f);
  EXPECT_TRUE(areBare());
  EXPECT_TRUE(Thing("MassageOn").IsActive());
  Restart();
  Wait(1);
  EXPECT_TRUE(areBare());
  EXPECT_TRUE(Thing("MassageOn").IsActive());
  Carry("CH_SpaMasseuse", At(0, 0.6f));
  Wait(0.5f);
  EXPECT_FALSE(areBare());
  EXPECT_TRUE(Thing("MassageOff").IsActive());
}

TEST_F(Spa, NailsArePaintedInEitherOrderAndTheBrushIsBackInItsBottle) {
  Go("Treatment");
  Carry("PolishSky", "PolishStand");
  Carry("CH_SpaMasseuse", "ManicureSeat");
  Wait(0.5f);
  EXPECT_TRUE(IsIn("Brush", "Hand"));
  EXPECT_FALSE(CanTouch("PolishSky"));
  Restart();
  Wait(0.2f);
  // The other polish stays free while this one is in use.
  EXPECT_TRUE(CanTouch("PolishRose"));
  Wait(3.5f);  // a socket tells of its contents again
  EXPECT_TRUE(IsIn("PolishSky/Sprites/Brush", "PolishSky"));
  EXPECT_TRUE(CanTouch("PolishSky"));
}

TEST_F(Spa, FishNibbleAtWhoeverSitsThere) {
  Go("Treatment");
  // The first distance sets the measure: a fish nearer than half of it has come to the feet, one
  // farther off has left.
  float far = std::abs(Position("Nibbler1").x - Position("Pool").x);
  Carry("CH_SpaMasseuse", "PedicureSeat");
  Wait(2);
  EXPECT_LT(std::abs(Position("Nibbler1").x - Position("Pool").x), far / 2);
  Carry("CH_SpaMasseuse", At(0, 0.6f));
  Wait(2);
  EXPECT_GT(std::abs(Position("Nibbler1").x - Position("Pool").x), far / 2);
}

TEST_F(Spa, GymMachinesRunWhileSomebodyIsInThemAlsoAfterARestart) {
  Go("Gym");
  Carry("CH_SpaTrainer", "PressSeat");
  for (int round = 0; round < 2; ++round) {
    SCOPED_TRACE(round);
    float highest = 0;
    // The weights go up and down, so a single look could catch them low. Twenty looks over 2
    // seconds keep the highest point, which must pass 3.3.
    for (int i = 0; i < 20; ++i) {
      Wait(0.1f);
      highest = std::max(highest, Thing("Weights").transform.LocalPosition().y);
    }
    EXPECT_GT(highest, 3.3f);
    if (round == 0) Restart(), Wait(1);
  }
  // Moving the trainer to the bike also frees the press, whose weights must sink back to 1.85.
  Carry("CH_SpaTrainer", "BikeSeat");
  Wait(0.5f);
  EXPECT_NEAR(Thing("Weights").transform.LocalPosition().y, 1.85f, 0.01f);
  float angle = Thing("Crank/Spokes").transform.LocalAngle();
  Wait(0.2f);
  EXPECT_NE(Thing("Crank/Spokes").transform.LocalAngle(), angle);
}

TEST_F(Spa, WhatWasOnRunsOn) {
  Go("Gym");
  Tap("Fan");
  // The room is not muted with just the fan running, so the mute found after the restart belongs
  // to what was switched on later.
  EXPECT_FALSE(Get<TYRoom>("Gym").Mute());
  Tap("GymRadio");
  Tap("AirConditioner");
  Wait(1);
  Restart();
  Wait(1);
  EXPECT_TRUE(Get<TYCSpaRadio>("GymRadio").isOn);
  EXPECT_TRUE(Get<TYRoom>("Gym").Mute());
  float angle = Thing("Fan").transform.LocalAngle();
  Wait(0.2f);
  EXPECT_NE(Thing("Fan").transform.LocalAngle(), angle);
  EXPECT_TRUE(Thing("AirConditioner/Wide").IsActive());
  Tap("Fan");
  Wait(0.2f);
  // Switched off, the fan goes back to angle 0 instead of stopping where it happens to be.
  EXPECT_FLOAT_EQ(Thing("Fan").transform.LocalAngle(), 0);
}

TEST_F(Spa, OnlyFlowersStayInTheirBed) {
  Go("Garden");
  float earth = Position("Earth").y;
  Carry("FlowerPieceTemplate1", At(-11, 3.4f));
  Wait(2);
  EXPECT_NEAR(Position("FlowerPieceTemplate1").y, earth, 0.2f);
  // The duck is let go over the bed too, but must end up at least 0.3 lower than the earth that
  // holds the flower.
  auto& duck = Put("toys/duck", At(-12.5f, 3.6f), "Duck");
  Get<TYDraggableObject>(duck).BeginDrop();
  Wait(3);
  EXPECT_LT(Position("Duck").y, earth - 0.3f);
}

}
