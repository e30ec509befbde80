/*
 * Plays the haunted house's bathroom, attic and kitchen. The angling tests share a fixture that
 * seats Felix with the rod at the tub; they follow a cast from the tap on the rod to the catch on
 * the hook and check when it is refused or broken off. The other tests cover curtains, the sewing
 * of dolls, the magic lantern, the stove and a cauldron that sends food back. Several of them use
 * things up and wait until these return, so they rely on the order of their steps.
 */
#include "core/pool/click_spawner.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/sound/audio_source.h"
#include "extensions/characters/character_controller.h"
#include "extensions/toys/sewing_machine.h"
#include "locations/haunted_house/dolls_respawn.h"
#include "save/travel/share_item.h"
#include "tests/fixtures/haunted_house.h"

// The haunted house's kitchen, bathroom and attic.
namespace Tillory::Test {

class BathAngler : public HauntedHouse {
 protected:
  static constexpr const char* rod = "fishing_rod_0";

  // Felix has to sit before he gets the rod, which then counts as in the seat through him. If the
  // last check fails, GoogleTest does not run the test's body.
  void SetUp() override {
    Go("Bathroom");
    Carry("CH_Felix", "AnglersSeat");
    Wait(0.5f);
    Carry(rod, "CH_Felix");
    Wait(0.5f);
    ASSERT_TRUE(IsIn(rod, "AnglersSeat"));
  }
  void TurnTap() {
    Tap("BathTap");
    Wait(1.5f);
  }
  // The line is stretched by its scale: 0 is rolled in and 1 is fully cast.
  static float LineLength() { return Thing("fishing_rod_0/Sprites/Line").transform.LocalScale().y; }
  // A try at casting as well as a question: it taps the rod and spends 0.7 seconds even when the
  // answer is false.
  bool Casts() {
    Tap(rod);
    Wait(0.7f);
    return LineLength() == 1;
  }
  static size_t Hooked() { return Get<TYSocket>("fishing_rod_0/Sprites/Hook").Toys().size(); }
  static void ExpectRest() {
    EXPECT_EQ(LineLength(), 0);
    EXPECT_TRUE(CanTouch(rod));
    EXPECT_TRUE(CanTouch("CH_Felix"));
  }
};

TEST_F(BathAngler, CatchesOneThingAtATimeUntilTheTubIsEmpty) {
  EXPECT_FALSE(Casts()) << "dry";
  TurnTap();
  float x = 0;
  for (auto* caught : {"Fish", "Starfish", "Crab", "Octopus", "Bottle", "Boot"}) {
    SCOPED_TRACE(caught);
    ASSERT_TRUE(Casts());
    EXPECT_FALSE(CanTouch(rod));
    EXPECT_FALSE(CanTouch("CH_Felix"));
    // Together with the 0.7 seconds in Casts the catch takes up to 1.9 seconds from the tap.
    Wait(1.2f);
    ASSERT_TRUE(IsIn(caught, rod));
    ExpectRest();
    EXPECT_FALSE(Casts()) << "the hook is taken";
    // Clears the hook for the next cast and lays the things out side by side, at 1.3, 2.6 and so
    // on up to 7.8.
    Carry(caught, At(x += 1.3f, 0.5f));
  }
  EXPECT_FALSE(Casts());
  // The tub is empty now. What is thrown away returns to it, so there is something to catch again.
  Carry("Boot", "BathroomBin");
  Wait(2);
  Go("Bath");
  EXPECT_TRUE(Casts());
}

TEST_F(BathAngler, OnlyThisHousesRodFishesAndOnlyInTheTub) {
  TurnTap();
  for (auto [origin, casts] : {std::pair{"home", false}, {"haunted-house", true}}) {
    SCOPED_TRACE(origin);
    Carry("CH_Felix", At(2, 0.5f));
    Wait(0.5f);
    // Changed while Felix is away from the tub, so that he sits down with a rod of this origin.
    Get<TYShareItem>(rod).shareInformations.originGame = origin;
    Carry("CH_Felix", "AnglersSeat");
    Wait(0.5f);
    EXPECT_EQ(Casts(), casts);
    Wait(1.5f);
  }
  // The cast from this house's rod has caught the fish. It must come off, or the last cast could
  // be refused because the hook is taken and not because Felix is elsewhere.
  Carry("Fish", At(9, 0.5f));
  Carry("CH_Felix", At(2, 0.5f));
  Wait(0.5f);
  EXPECT_FALSE(Casts());
}

TEST_F(BathAngler, FishesFromEitherSeat) {
  TurnTap();
  Carry("CH_Felix", "BathSeat");
  Wait(0.5f);
  ASSERT_TRUE(IsIn(rod, "BathSeat"));
  ASSERT_TRUE(Casts());
  Wait(1.2f);
  EXPECT_EQ(Hooked(), 1u);
  ExpectRest();
}

TEST_F(BathAngler, IsFreeAgainWhenTheCatchIsBrokenOff) {
  TurnTap();
  ASSERT_TRUE(Casts());
  // Leaves the tub nothing to give after the line is out, so the cast ends without a catch and
  // still has to free Felix and the rod.
  Get<TYClickSpawner>("Depths").itemsLeft = 0;
  Wait(1.2f);
  ExpectRest();
  Get<TYClickSpawner>("Depths").itemsLeft = -1;

  // The restart comes 0.7 seconds after the tap, before anything bites, or 1.2 seconds after it,
  // when the fish is on the hook and has to stay there.
  for (auto [seconds, hooked] : {std::pair{0.f, 0u}, {0.5f, 1u}}) {
    SCOPED_TRACE(seconds);
    ASSERT_TRUE(Casts());
    Wait(seconds);
    Restart();
    Go("Bath");
    Wait(0.5f);
    ExpectRest();
    EXPECT_EQ(Hooked(), hooked);
  }
  EXPECT_NEAR(Position("Fish").y, Position("fishing_rod_0/Sprites/Hook").y - 0.8f, 0.05f);
}

TEST_F(HauntedHouse, TheFirstPullOrTapOfACurtainLiftsTheGloomForGood) {
  auto gloom = [] { return Get<TYSprites>("Gloom").MainSprite()->color.a; };
  Go("Attic");
  EXPECT_GT(gloom(), 0.3f);
  // A finger on it that moves to the left.
  Carry("LeftCurtain", At(-6, 5));
  EXPECT_LT(Thing("LeftCurtain").transform.LocalScale().x, 1);
  EXPECT_EQ(gloom(), 0);
  Restart();
  EXPECT_EQ(gloom(), 0);

  // Brings the gloom back by hand, since the first curtain has lifted it for good and the second
  // could not show its effect.
  Get<TYSprites>("Gloom").TintColors({1, 1, 1, 0.4f});
  Tap("RightCurtain");
  Wait(1);
  EXPECT_FLOAT_EQ(Thing("RightCurtain").transform.LocalScale().x, 0.35f) << "drawn whole";
  EXPECT_EQ(gloom(), 0);
}

TEST_F(HauntedHouse, ADollThatIsThrownAwayComesBackWhereItsFabricLay) {
  Go("Attic");
  // Noted before the fabric is used, as the place to which the doll has to return.
  Vector2 shelf = Position("BatFabric");
  Thing("GhostFabric").SetActive(false);
  Wait(3);
  // After three seconds the component has to be gone from Fabrics, and the inactive fabric must
  // not have been switched on again.
  EXPECT_FALSE(Thing("Fabrics").GetComponent<Custom::TYCHaunteHouseDollsCorrectRespawnPos>());
  EXPECT_FALSE(Thing("GhostFabric").IsActive());
  Restart();
  Ref<TYDraggableObject> doll = Get<Extensions::TYESewingDoll>("BatFabric").doll;
  EXPECT_FALSE(doll->object.IsActive());
  for (auto* part : {"BatFabric", "Thread", "Stuffing"}) Carry(part, "SewingMachine");
  Wait(1.5f);
  ASSERT_TRUE(IsIn(doll, "SewingMachine"));
  Carry(doll, "AtticBin");
  Wait(3);
  EXPECT_NEAR(Position(doll).x, shelf.x, 0.1f);
  EXPECT_NEAR(Position(doll).y, shelf.y, 0.1f);
}

TEST_F(HauntedHouse, AllFourFabricsBecomeDollsSinceThreadAndStuffingComeBack) {
  Go("Attic");
  using Parts = std::array<const char*, 3>;
  // Thread and stuffing alternate with the spare ones, so a used pair has a round's time to come
  // back.
  for (auto parts : {Parts{"GhostFabric", "Thread", "Stuffing"},
                     {"BatFabric", "SpareThread", "SpareStuffing"},
                     {"PumpkinFabric", "Thread", "Stuffing"},
                     {"MonsterFabric", "SpareThread", "SpareStuffing"}}) {
    SCOPED_TRACE(parts[0]);
    Ref<TYDraggableObject> doll = Get<Extensions::TYESewingDoll>(parts[0]).doll;
    ASSERT_TRUE(WaitUntil([&] { return CanTouch(parts[1]) && CanTouch(parts[2]); }, 35));
    for (auto* part : parts) Carry(part, "SewingMachine");
    Wait(1.5f);
    ASSERT_TRUE(IsIn(doll, "SewingMachine"));
    // Empties the machine for the next fabric.
    Carry(doll, At(-12, 0.6f));
  }
}

TEST_F(HauntedHouse, TheLanternShowsEachDiscAndTheCuckooWakesTheSleeper) {
  Go("Attic");
  for (auto [disc, film] : {std::pair{"BatDisc", "film-bat"}, {"PumpkinDisc", "film-pumpkin"}}) {
    // The second disc is put in while the first is still there, and the film has to change to it.
    Carry(disc, "MagicLantern");
    Wait(0.5f);
    EXPECT_EQ(Picture("Screen/Film"), film);
  }
  auto& tune = Get<AudioSource>("MagicLantern");
  EXPECT_TRUE(tune.IsPlaying());
  EXPECT_EQ(tune.spatialBlend, 1) << "or all rooms hear it";
  // The tune's reach must end before the bathroom, measured to the bin there.
  EXPECT_LT(tune.maxDistance, Position("MagicLantern").x - Position("BathroomBin").x);
  Tap("Screen");
  EXPECT_FALSE(tune.IsPlaying());
  EXPECT_EQ(Picture("Screen/Film"), "");

  Carry("CH_Luna", "StarBed");
  // She has to be asleep first, or open eyes would not show that the clock woke her.
  ASSERT_TRUE(WaitUntil([] { return !Person("CH_Luna").visualData.AreEyesOpen(); }));
  Tap("CuckooClock");
  Wait(1);
  EXPECT_TRUE(Person("CH_Luna").visualData.AreEyesOpen());
}

TEST_F(HauntedHouse, TheStoveLooksAsideWhileItFries) {
  Go("Kitchen");
  Carry("Sausage", "FryingPan");
  Tap("StoveKnob");
  // Comes right after the tap, so nearly all of the frying happens after the restart.
  Restart();
  Wait(4);
  EXPECT_TRUE(Get<SpriteRenderer>("StoveKnob").flipX);
  EXPECT_EQ(Picture("Sausage"), "sausage-1");
  Tap("StoveKnob");
  EXPECT_FALSE(Get<SpriteRenderer>("StoveKnob").flipX);
}

TEST_F(HauntedHouse, TheTrickShelfDropsItsFoodAndTheCauldronSendsItBack) {
  Go("Kitchen");
  float high = Position("BatBiscuit").y;
  for (bool isLeftMidway : {true, false}) {
    SCOPED_TRACE(isLeftMidway);
    Tap("ShelfCord");
    Wait(0.5f);
    if (isLeftMidway) Restart();
    Wait(2);
    EXPECT_LT(Position("BatBiscuit").y, high - 2);
    Carry("BatBiscuit", "Brew");
    Wait(1);
    ASSERT_TRUE(WaitUntil([] { return CanTouch("BatBiscuit"); }, 30));
    // The biscuit is back on its shelf, which also sets the scene for the second round.
    EXPECT_NEAR(Position("BatBiscuit").y, high, 0.1f);
  }
}

TEST_F(HauntedHouse, WhatLiesOnAPlateComesBackFromTheCauldronToo) {
  Go("Kitchen");
  // Taken before the cheese lies on the plate: it has to return to its own place, not to where the
  // plate took it.
  Vector2 home = Position("MoonCheese");
  Carry("MoonCheese", "DinnerPlate4");
  ASSERT_TRUE(IsIn("MoonCheese", "DinnerPlate4"));
  Carry("DinnerPlate4", "Brew");
  Wait(1);
  EXPECT_TRUE(WaitUntil([] { return CanTouch("MoonCheese") && CanTouch("DinnerPlate4"); }, 30));
  EXPECT_NEAR(Position("MoonCheese").x, home.x, 0.1f);
}

}
