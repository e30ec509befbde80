/*
 * Plays the airport's washroom and checks how its fittings act on what is put into them: toys go
 * home, shampoo is rinsed off, clothes are refused or taken off. The fixture enters the room
 * before each test, and a helper supplies a person who is already covered in foam. Most checks
 * come in pairs, first with a lid, tap or shower in the state that must do nothing, then in the
 * one that must work. Where a test restarts, it enters the room again before it looks at anything.
 */
#include "locations/airport/washroom.h"

#include "core/sockets/socket.h"
#include "engine/content/resources.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/characters/character_controller.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Airport;
using Extensions::TYECharacterController;

class Washroom : public PlayedApp {
 protected:
  Washroom() : PlayedApp("airport") { Go("Washroom"); }

  // The check at the end makes sure the foam is really there; without it, a later "no shampoo"
  // could pass although nothing had been rinsed. The fixed name lets the tests carry this person
  // as "Foamy".
  TYECharacterController& Foamy(Vector2 place) {
    auto& person = PutPerson(CharacterBodyType::Child, CharacterGender::Female, place, "Foamy");
    Wait(0.5f);
    person.addShampoo(Resources::Load<SceneObject>("washing/foam"), nullptr, 60);
    EXPECT_TRUE(person.hasShampooPS());
    return person;
  }
};

TEST_F(Washroom, ABowlIsScrubbedWhileItsLidIsUpAndTheBrushComesHome) {
  constexpr auto brush = "BrushPot1/Inside/toiletbrush";
  for (bool isRestarted : {false, true}) {
    SCOPED_TRACE(isRestarted);
    if (isRestarted) Restart();
    Go("Washroom");
    // The lid is up in the first round and tapped shut in the second. The tap after this loop
    // lifts it again, so the pass after the restart begins with an open bowl too.
    for (bool isShut : {false, true}) {
      SCOPED_TRACE(isShut);
      if (isShut) Tap("Toilet1/Lid");
      Vector2 drain = Position("Toilet1/Drain");
      // The brush is kept by reference because its path runs through the pot, which it leaves
      // while it scrubs.
      Ref<SceneObject> held = Thing(brush);
      // Held 0.3 to the side of the drain and 0.3 above it: with the lid up the brush must be
      // drawn in to the drain's own x, with the lid shut it must not enter at all.
      Keep(held, drain + Vector2{0.3f, 0.3f});
      Wait(0.5f);
      EXPECT_EQ(IsIn(held, "Toilet1"), !isShut);
      if (!isShut) EXPECT_NEAR(Position(held).x, drain.x, 0.01f);
      LetGo();
      Wait(1);
      EXPECT_TRUE(IsIn(held, "BrushPot1/Inside"));
    }
    Tap("Toilet1/Lid");
  }
}

TEST_F(Washroom, ALeverFlushesThingsHomeAndSoDoesTheToiletItself) {
  // The sponge is flushed by the lever. The shampoo is left alone, and the toilet has to send it
  // home by itself within the next six seconds.
  for (auto [toy, isPulled] : {std::pair{"WashSponge", true}, {"WashShampoo1", false}}) {
    SCOPED_TRACE(toy);
    Vector2 home = Position(toy);
    Carry(toy, "Toilet1/Water");
    Wait(2);
    EXPECT_TRUE(IsIn(toy, "Toilet1/Water"));
    if (isPulled) {
      Tap("Toilet1/Lever");
      Wait(0.6f);
      // The lever must still be tilted at this moment, although the sponge is checked to be home
      // already.
      EXPECT_GT(Thing("Toilet1/Lever").transform.Angle(), 20);
    } else {
      Wait(6);
    }
    EXPECT_NEAR(Distance(Position(toy), home), 0, 0.1f);
  }
}

TEST_F(Washroom, TheBinTakesThingsOnlyWhileItsLidIsOpenAndShutsIt) {
  auto isOpen = [] { return Get<TYCAirportTrashLid>("LidBin/Lid").open; };
  // The drop point lies 0.6 above the inside of the bin, where the sponge meets a lid that is
  // still shut and must not be sent home.
  Vector2 home = Position("WashSponge"), bin = Position("LidBin/Inside") + Vector2{0, 0.6f};
  Carry("WashSponge", bin);
  Wait(2);
  EXPECT_GT(Distance(Position("WashSponge"), home), 1);

  Tap("LidBin/Lid");
  Tap("LidBin/Lid");  // it moves: this one doesn't count
  Wait(1);
  EXPECT_TRUE(isOpen());
  Carry("WashSponge", "LidBin/Inside");
  Wait(3);
  EXPECT_NEAR(Distance(Position("WashSponge"), home), 0, 0.1f);

  Restart();
  Go("Washroom");
  EXPECT_TRUE(isOpen());
  // Nobody touches the lid after the restart, so it has to fall shut by itself within these 21
  // seconds.
  Wait(21);
  EXPECT_FALSE(isOpen());
}

TEST_F(Washroom, TheCloudRinsesShampooOffWhileItRains) {
  Ref<TYECharacterController> person = Foamy(At(-9, 1));
  Carry("Foamy", "Shower/BehindDoor/RightPlace");
  Wait(2);
  // Standing in the shower isn't enough: the foam must outlast two seconds there until the mixer
  // is tapped.
  EXPECT_TRUE(person->hasShampooPS());
  Tap("Mixer");
  Wait(2);
  EXPECT_FALSE(person->hasShampooPS());

  Restart();  // it rains on
  Go("Washroom");
  Wait(1);
  EXPECT_TRUE(Get<Extensions::TYEInstantiateParticleSystem>("Cloud").ParticleSystem()->IsPlaying());
  // A single tap must end the rain, which shows that the mixer came back from the restart knowing
  // that it was on.
  Tap("Mixer");
  Wait(2);
  EXPECT_FALSE(Get<Extensions::TYEInstantiateParticleSystem>("Cloud").ParticleSystem()->IsPlaying());
}

TEST_F(Washroom, WhoShowersHasABareHead) {
  Ref<SceneObject> hat = Thing("sun-hat");
  Carry("CH_AirportFather", "Shower/BehindDoor/RightPlace");
  Wait(2);
  EXPECT_FALSE(IsIn(hat, "CH_AirportFather"));
  Carry(hat, Position("CH_AirportFather") + Vector2{0, 1});
  Wait(1);
  EXPECT_FALSE(IsIn(hat, "CH_AirportFather"));
  Restart();
  Go("Washroom");
  // The hat is looked up afresh, since the earlier reference was taken before the restart.
  hat = Thing("sun-hat");
  Carry(hat, Position("CH_AirportFather") + Vector2{0, 1});
  Wait(1);
  EXPECT_FALSE(IsIn(hat, "CH_AirportFather"));
  Carry("CH_AirportFather", At(1.5f, 0.6f));
  Wait(1);
  // Outside the shower the same hat is accepted, so the refusals above were due to the shower and
  // not to the hat or the head.
  Carry(hat, Person("CH_AirportFather").socketData.hat);
  Wait(1);
  EXPECT_TRUE(IsIn(hat, "CH_AirportFather"));
}

TEST_F(Washroom, TheDoorSlidesBetweenItsEnds) {
  auto place = [] { return Thing("Shower/Door").transform.LocalPosition().x; };
  // The ends are read from the door itself, so the test still holds when its range is changed.
  auto& door = Get<TYCApartmentHomelessDoor>("Shower/Door");
  Tap("Shower/Door");
  Wait(1);
  EXPECT_NEAR(place(), door.maxX, 0.01f);
  Tap("Shower/Door");
  Wait(1);
  EXPECT_NEAR(place(), door.minX, 0.01f);
}

TEST_F(Washroom, WhoLiesUnderOpenTapsGetsClean) {
  Ref<TYECharacterController> person = Foamy(At(3, 0.8f));
  Carry("Foamy", "Tub/Seats");
  // The same 13 seconds are spent twice, first with the taps shut and then with the hot one open,
  // so only the water can explain the rinsing.
  Wait(13);
  EXPECT_TRUE(person->hasShampooPS());
  EXPECT_TRUE(Thing("Tub/Foam").IsActiveSelf());
  Tap("Tub/Hot");
  Wait(13);
  EXPECT_FALSE(person->hasShampooPS());
  Carry("CH_AirportFather", "Tub/Seats");
  Wait(1);
  // If he weren't in the tub, the foam check after Foamy leaves would say nothing about a second
  // bather, so the test stops here.
  ASSERT_TRUE(IsIn("CH_AirportFather", "Tub/Seats"));
  Carry("Foamy", At(3, 0.8f));
  Wait(1);
  EXPECT_TRUE(Thing("Tub/Foam").IsActiveSelf());
  Carry("CH_AirportFather", At(3, 0.8f));
  Wait(1);
  // The foam goes with the last bather, not with the first one who gets out.
  EXPECT_FALSE(Thing("Tub/Foam").IsActiveSelf());
}

TEST_F(Washroom, TheMatTakesOffFlippersAndNoOtherShoes) {
  Ref<SceneObject> flippers = Thing("ScubaFlippers");
  EXPECT_TRUE(IsIn(flippers, "CH_AirportFather"));
  Carry("CH_AirportFather", "FlipperMat/Place");
  Wait(2);
  EXPECT_FALSE(IsIn(flippers, "CH_AirportFather"));
  EXPECT_TRUE(CanTouch(flippers));

  auto& slot = *Person("CH_AirportFather").socketData.shoes;
  auto& sandals = Put("clothes/sandals", At(-9, 1), "Sandals");
  Wait(0.5f);
  Carry(sandals, slot);
  // He is carried off the mat and back again, so that he arrives on it anew, this time in sandals.
  Carry("CH_AirportFather", At(-9, 0.6f));
  Carry("CH_AirportFather", "FlipperMat/Place");
  Wait(2);
  EXPECT_TRUE(IsIn(sandals, "CH_AirportFather"));
}

TEST_F(Washroom, ANewTowelPushesOutTheLastOne) {
  // Each towel has 1.2 seconds to settle. The slot must then hold exactly one, whether it was
  // empty before, as for the first, or taken.
  for (int towel = 1; towel <= 6; ++towel) {
    Tap("Towels");
    Wait(1.2f);
    EXPECT_EQ(Get<Core::TYSocket>("Towels/Slot").Toys().size(), 1u) << towel;
  }
}

}
