/*
 * Visits a salon: a machine whose hood tries hair on whoever sits below it, a basin that rinses
 * foam, and small props such as combs, a clip jar, a juice tap, cushions, a lamp and a sign. Most
 * of the tests bring a thing into some state, interrupt it or let it run, and check what can be
 * seen and touched afterwards. The hood tests share ExpectFree, which says what must hold once the
 * hood has let somebody go.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/characters/character_controller.h"
#include "extensions/food/liquid_item.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {
using namespace Core;

class ContestSalon : public PlayedApp {
 protected:
  ContestSalon() : PlayedApp("beauty-contest") { Go("Salon"); }

  static constexpr auto hairdresser = "CH_ContestHairdresser";

  static std::string HairOf(const Which& who) { return Picture(Person(who).visualData.hairRenderer); }
  // The height alone decides, so a hood still on its way counts as down as soon as it passes below
  // 5.
  static bool IsHoodDown() { return Position("HairMachine/Hood").y < 5; }
  void SitDown(const Which& who, const Which& prop) {
    Carry(who, Text(prop.Find().name, "/Chair/Seat"));
    Wait(0.3f);
  }
  void PressDown() {
    Tap("HairMachine/Down");
    // Long enough for the hood to finish its way, down or up, since the same button does both.
    Wait(1.2f);
  }
  static void ExpectFree(const Which& who) {
    EXPECT_FALSE(IsHoodDown());
    EXPECT_TRUE(CanTouch(who));
    // Being touchable isn't enough: the places for a hat and a wig must take things again as well.
    for (auto& slot : {Person(who).socketData.hat, Person(who).socketData.wig}) EXPECT_TRUE(slot->IsEnabled());
  }
};

// ---- The hair machine

TEST_F(ContestSalon, TheHoodTriesOnTheHairOfOthersAndTheLastOneStays) {
  SitDown(hairdresser, "HairMachine");
  // With the hood still up this tap must change nothing.
  Tap("HairMachine/Right");
  EXPECT_EQ(HairOf(hairdresser), "hairbob") << "the hood is up";
  PressDown();
  EXPECT_TRUE(IsHoodDown());
  EXPECT_FALSE(CanTouch(hairdresser));
  EXPECT_EQ(HairOf(hairdresser), "hairbob");

  std::set<std::string> seen{"hairbob"};
  do {
    std::string before = HairOf(hairdresser);
    Tap("HairMachine/Right");
    EXPECT_NE(HairOf(hairdresser), before) << "each tap is seen";
    EXPECT_EQ(Picture("HairMachine/Hair"), HairOf(hairdresser));
    if (HairOf(hairdresser) == "hairlong")
      EXPECT_EQ(Picture(Person(hairdresser).visualData.hairRenderer2), "hairlong") << "it shows below a hat";
  } while (seen.insert(HairOf(hairdresser)).second && seen.size() < 30);
  EXPECT_EQ(HairOf(hairdresser), "hairbob") << "a ring";
  EXPECT_GE(seen.size(), 9u);
  EXPECT_FALSE(seen.contains("hairwisps")) << "a baby's";
  EXPECT_TRUE(seen.contains("hairlong"));

  // One step back from the person's own hair gives a different one, so the restart below can tell
  // whether the choice was kept.
  Tap("HairMachine/Left");
  std::string chosen = HairOf(hairdresser);
  PressDown();
  ExpectFree(hairdresser);
  Restart();
  Wait(1);
  EXPECT_EQ(HairOf(hairdresser), chosen);
  PressDown();
  Tap("HairMachine/Right");
  Tap("HairMachine/Right");
  EXPECT_NE(HairOf(hairdresser), chosen) << "everybody's hair is there again";
}

TEST_F(ContestSalon, AHatFallsOffAndTheHairBelowItIsTheirOwn) {
  Put("clothes/cap", At(-11, 0.5f), "Cap");
  Wait(0.3f);
  Carry("Cap", Text(hairdresser, "/Sprites/Hat"));
  Wait(0.5f);
  ASSERT_TRUE(IsIn("Cap", hairdresser));
  SitDown(hairdresser, "HairMachine");
  PressDown();
  // Lowering the hood must push the cap off, and the hair then shown must be the hairdresser's
  // own.
  EXPECT_FALSE(IsIn("Cap", hairdresser));
  EXPECT_EQ(HairOf(hairdresser), "hairbob");
}

TEST_F(ContestSalon, NobodyStaysLockedUnderTheHood) {
  // At 0.4 seconds the hood is still coming down, at 1.5 it has arrived. Each is ended by a pause,
  // a restart, leaving the room and taking the person off the seat.
  for (float after : {0.4f, 1.5f}) {
    SCOPED_TRACE(after);
    auto lower = [&] {
      // Some endings leave the hairdresser on the chair, so sitting down again is only done when
      // needed.
      if (!IsIn(hairdresser, "HairMachine/Chair")) SitDown(hairdresser, "HairMachine");
      Tap("HairMachine/Down");
      Wait(after);
    };
    lower();
    Pause();
    ExpectFree(hairdresser);
    lower();
    Restart();
    Wait(0.5f);
    ExpectFree(hairdresser);
    lower();
    Go("Hallway");
    Wait(2);
    Go("HairMachine");
    Wait(0.5f);
    ExpectFree(hairdresser);
    lower();
    // Takes the person out of the seat directly, since nobody under the hood can be touched.
    Get<TYSocket>("HairMachine/Chair/Seat").Discard(Get<TYDraggableObject>(hairdresser));
    Wait(2);
    ExpectFree(hairdresser);
  }
}

TEST_F(ContestSalon, TheHoodLeavesBabiesAlone) {
  SitDown("CH_ContestBaby", "HairMachine");
  // After the same press that would lock up an adult, the hood must be up and the baby free.
  PressDown();
  ExpectFree("CH_ContestBaby");
}

// ---- The basin

TEST_F(ContestSalon, OnlyRunningWaterRinsesTheFoamAway) {
  SitDown(hairdresser, "Basin");
  auto lather = [&] {
    Hold("ContestShampoo1", Text(hairdresser, "/Sprites/Hat"), 1);
    ASSERT_TRUE(Person(hairdresser).hasShampooPS());
  };
  lather();
  Wait(4);
  EXPECT_TRUE(Person(hairdresser).hasShampooPS());
  Tap("Basin/Shower");
  // One second of water is too little, and with the tap shut again the foam has to stay through
  // the next three.
  Wait(1);
  Tap("Basin/Shower");
  Wait(3);
  EXPECT_TRUE(Person(hairdresser).hasShampooPS()) << "shut too early";
  Tap("Basin/Shower");
  Wait(3);
  EXPECT_FALSE(Person(hairdresser).hasShampooPS());
  // The tap was left open, so the new foam must go without another tap.
  lather();
  Wait(3);
  EXPECT_FALSE(Person(hairdresser).hasShampooPS()) << "the water still runs";
}

// ---- Small things

TEST_F(ContestSalon, CombsLieInTheDrawerAndComeBackStraight) {
  for (bool isRestarted : {false, true}) {
    SCOPED_TRACE(isRestarted);
    EXPECT_FALSE(CanTouch("ContestComb1"));
    Tap("CombDrawer/Shut");
    EXPECT_TRUE(CanTouch("ContestComb1"));
    // Only the first pass restarts, which must shut the drawer again. The second leaves it open
    // for the comb below.
    if (!isRestarted) Restart();
    Go("CombCabinet");
    Wait(0.5f);
  }
  auto& comb = Get<TYDraggableObject>("ContestComb1");
  Carry(comb, At(-5, 0.5f));
  comb.SetLocalRotation(50);
  // The comb was turned by 50 degrees and is thrown away outside the drawer; within four seconds
  // it must lie inside it, straight.
  comb.DestroyMe();
  Wait(4);
  EXPECT_TRUE(IsIn(comb, "CombDrawer"));
  EXPECT_NEAR(comb.WorldRotation(), 0, 0.1f);
}

TEST_F(ContestSalon, TheJarShowsThatItIsEmpty) {
  auto looksFull = [] { return Get<SpriteRenderer>("ClipJar/Clips").IsEnabled(); };
  // The jar gives six clips, put down 0.7 apart from -7 to -3.5. It must look full before each one
  // is taken and empty after the sixth.
  for (int i = 0; i < 6; ++i) {
    EXPECT_TRUE(looksFull());
    Carry("ClipJar", At(-7 + 0.7f * static_cast<float>(i), 0.5f));
    Wait(0.3f);
  }
  EXPECT_FALSE(looksFull());
  Carry("ContestClip3", "ClipJar");
  Wait(0.5f);
  EXPECT_TRUE(looksFull());
}

TEST_F(ContestSalon, TheToucanWatchesTheCupFill) {
  auto& bird = Get<SpriteRenderer>("Toucan");
  EXPECT_FALSE(bird.flipX);
  Tap("JuiceTap");
  Wait(0.5f);
  // The bird is turned only while the juice runs and turns back once the cup is full.
  EXPECT_TRUE(bird.flipX);
  Wait(5);
  EXPECT_FALSE(bird.flipX);
  EXPECT_TRUE(Get<Extensions::TYELiquidItem>("ContestCup1").IsFilled());
  Carry("ContestCup1", At(5, 0.5f));
  EXPECT_FALSE(CanTouch("JuiceTap")) << "without a cup there is no juice";
}

TEST_F(ContestSalon, EachKindOfPetHasItsPlaceOnTheCushionsAlsoAfterARestart) {
  // The numbers are each kind's distance from the middle of the cushions, so the pets find
  // different places though all are dropped on the same seat.
  for (auto [kind, x] : {std::pair{"dog", -1.9f}, {"cat", 0.1f}, {"hamster", -2.3f}, {"bunny", 0.9f}}) {
    Put(Text("pets/", kind), At(12, 0.4f), kind);
    Wait(0.3f);
    Carry(kind, "Cushions/Seat");
    Wait(0.3f);
    EXPECT_NEAR(Position(kind).x, Position("Cushions").x + x, 0.01f) << kind;
  }
  Carry("Ribbon", "Cushions/Seat");
  EXPECT_FALSE(IsIn("Ribbon", "Cushions")) << "there is a dog already";
  Restart();
  Wait(0.5f);
  EXPECT_NEAR(Position("cat").x, Position("Cushions").x + 0.1f, 0.01f);
}

TEST_F(ContestSalon, AShutUmbrellaHasNoLight) {
  auto shows = [](std::string_view look) { return Thing(Text("PetLamp/", look)).IsActiveSelf(); };
  EXPECT_FALSE(CanTouch("PetLamp/Lamp"));
  Tap("PetLamp/Handle");
  EXPECT_TRUE(shows("Unlit"));
  Tap("PetLamp/Lamp");
  EXPECT_TRUE(shows("Lit"));
  // The lamp was open and lit, but it must come back shut, with its light out of reach.
  Restart();
  Wait(0.5f);
  EXPECT_TRUE(shows("Shut"));
  EXPECT_FALSE(shows("Lit"));
  EXPECT_FALSE(CanTouch("PetLamp/Lamp"));
}

TEST_F(ContestSalon, TheSignShowsItsTricksInTurnAndRestsAfterARestart) {
  Go("SalonSign");
  Tap("SalonSign");
  Tap("SalonSign");  // doesn't count
  // The first trick hides this head while it runs and shows it again at the end.
  EXPECT_FALSE(Thing("SalonSign/Head1").IsActiveSelf());
  Wait(3);
  EXPECT_TRUE(Thing("SalonSign/Head1").IsActiveSelf());
  Tap("SalonSign");
  Wait(0.2f);
  // The blade rests at 24 degrees. Being more than 1 away shows that the second trick has begun,
  // and the restart must bring the blade back to 24.
  EXPECT_GT(std::abs(Thing("SalonSign/Blade1").transform.LocalEulerAngles().z - 24), 1);
  Restart();
  Go("SalonSign");
  EXPECT_NEAR(Thing("SalonSign/Blade1").transform.LocalEulerAngles().z, 24, 0.1f);
  Tap("SalonSign");
  Wait(0.5f);
  Restart();
  Go("SalonSign");
  EXPECT_TRUE(Thing("SalonSign/Head1").IsActiveSelf());
}

}
