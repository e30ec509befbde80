/*
 * Plays through the cinema's lobby: popcorn machine, drink dispensers, straw jar, fridge and
 * magazines. The tests tap a machine, wait for a stretch of its run and then read the level of the
 * box, cup or dispenser through the fixture's helpers. Many call Restart() in the middle to check
 * what a save keeps. Waits and the order of carries matter, since a machine works on whatever
 * stands in its hollow at that time.
 */
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/food/cup.h"
#include "extensions/food/popcorn_box.h"
#include "locations/cinema/drinks.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {
using namespace Core;

class CinemaSnacks : public PlayedApp {
 protected:
  CinemaSnacks() : PlayedApp("cinema") { Go("Lobby"); }

  static int Popcorn(const Which& box) { return Get<Extensions::TYEPopcornBox>(box).currLevel; }
  static float Level(const Which& cup) { return Get<Extensions::TYECup>(cup).scale; }
  static bool IsLidOpen() { return Thing("PopcornMachine/Lid/Flap").transform.LocalPosition().y > 1; }
  // Adds one for each of Seen1 to Seen6 whose sprite is enabled, so the result runs from 0 to 6.
  static int StrawsSeen() {
    int seen = 0;
    for (int straw = 1; straw <= 6; ++straw) seen += Get<SpriteRenderer>(Text("StrawJar/Seen", straw)).IsEnabled();
    return seen;
  }
};

// ---- Popcorn

TEST_F(CinemaSnacks, ThePopcornMachineFillsABoxWithTheColourOfItsButtonBehindItsLid) {
  EXPECT_FALSE(CanTouch("CinemaPopcornBox1")) << "all of the glass lifts the lid";
  Tap("PopcornMachine/Lid/Flap");
  Wait(0.5f);
  EXPECT_TRUE(IsLidOpen());
  for (auto [colour, box] : {std::pair{"Red", 1}, {"Yellow", 2}}) {
    std::string name = Text("CinemaPopcornBox", box);
    // Box 1 stands in the machine from the start. Box 2 has to be carried in, which works because
    // the first round ends by taking box 1 out.
    if (box > 1) Carry(name, "PopcornMachine/Hollow");
    Wait(0.5f);
    Tap(Text("PopcornMachine/", colour, "Button"));
    Wait(1.5f);
    // Pressed in mid-run, at level 2 of 5. The box must still fill up in the first colour.
    Tap("PopcornMachine/BlueButton");
    EXPECT_EQ(Popcorn(name), 2) << "the second press does nothing";
    EXPECT_FALSE(IsLidOpen());
    EXPECT_FALSE(CanTouch(name));
    Wait(4);
    EXPECT_EQ(Popcorn(name), 5);
    Tap("PopcornMachine/Lid/Flap");
    Wait(0.5f);
    EXPECT_TRUE(IsLidOpen()) << "it counts as shut";
    Carry(name, At(-16 + static_cast<float>(box), 0.6f));
    // The piece is found under the name of its colour, so this carry also proves which button
    // filled the box. It takes one, from 5 to 4.
    Carry(Text(name, "/", colour), At(-12, 0.6f));
    EXPECT_EQ(Popcorn(name), 4);
  }
}

TEST_F(CinemaSnacks, ABoxGivesPopcornHoweverMuchLiesAbout) {
  // The box stays in the machine, so the second round refills what the first has emptied while
  // five pieces already lie on the floor.
  for (int filled = 0; filled < 2; ++filled) {
    Tap("PopcornMachine/YellowButton");
    Wait(5.5f);
    Tap("PopcornMachine/Lid/Flap");
    Wait(0.5f);
    for (int left : {4, 3, 2, 1, 0}) {
      Carry("CinemaPopcornBox1/Yellow", At(-20 + static_cast<float>(left), 0.6f));
      EXPECT_EQ(Popcorn("CinemaPopcornBox1"), left);
    }
  }
}

TEST_F(CinemaSnacks, ASaveInMidRunLeavesNothingDead) {
  Tap("PopcornMachine/BlueButton");
  // Long enough to reach level 2 and too short to fill the box. After the restart the level must
  // be kept and the lid must open again.
  Wait(1.2f);
  Restart();
  EXPECT_EQ(Popcorn("CinemaPopcornBox1"), 2);
  Tap("PopcornMachine/Lid/Flap");
  Wait(0.5f);
  EXPECT_TRUE(IsLidOpen());
  Carry("CinemaPopcornBox1/Blue", At(-12, 0.6f));
  EXPECT_EQ(Popcorn("CinemaPopcornBox1"), 1);
}

// ---- Drinks

TEST_F(CinemaSnacks, ADispenserFillsCupsUntilItIsEmptyAndIsFullAgainLater) {
  auto& lemon = Get<Custom::Cinema::TYCCinemaWaterFiller>("LemonDrink");
  Tap("LemonDrink");
  Wait(3);
  EXPECT_EQ(Level("CinemaCup1"), 1);
  // A full dispenser holds 10, and one cup takes 1 of it.
  EXPECT_EQ(lemon.CurrentLevel(), 9);
  Tap("LemonDrink");
  EXPECT_EQ(lemon.CurrentLevel(), 9) << "the cup is full";
  Carry("CinemaCup1", At(-16, 0.6f));
  // Set by hand, so that one more cup empties the dispenser instead of nine.
  lemon.SetCurrentLevel(1);
  Tap("LemonDrink");
  EXPECT_EQ(lemon.CurrentLevel(), 1) << "it pours past";
  Wait(1.5f);
  Carry("CinemaCup4", "LemonDrink/Hollow");
  Wait(0.3f);
  Tap("LemonDrink");
  Wait(3);
  EXPECT_EQ(Level("CinemaCup4"), 1);
  EXPECT_EQ(Thing("LemonDrink/Gauge").transform.LocalScale().y, 0);
  Restart();
  // Looks the dispenser up at each call, so nothing after the restart leans on the reference taken
  // before it.
  auto level = [] { return Get<Custom::Cinema::TYCCinemaWaterFiller>("LemonDrink").CurrentLevel(); };
  EXPECT_EQ(level(), 0) << "as it was left";
  Wait(31);
  EXPECT_EQ(level(), 10);
}

TEST_F(CinemaSnacks, ACupThatGetsFullElsewhereStopsNoOther) {
  // Cup 2 stands under the berry drink and cup 1 under the lemon one. Moving cup 2 aside first
  // frees the place for cup 1, which in turn frees the lemon's.
  Carry("CinemaCup2", At(-16, 0.6f));
  Carry("CinemaCup1", "BerryDrink/Hollow");
  Carry("CinemaCup2", "LemonDrink/Hollow");
  Tap("BerryDrink");
  // The head start lets cup 1 get full while cup 2 is still filling, and that must not end the
  // lemon's run.
  Wait(1);
  Tap("LemonDrink");
  Wait(3);
  EXPECT_EQ(Level("CinemaCup1"), 1);
  EXPECT_EQ(Level("CinemaCup2"), 1);
}

TEST_F(CinemaSnacks, ADispenserLeftOnTakesTheNextTap) {
  Tap("BerryDrink");
  // Leaves the cup partly filled and the dispenser running when the game is left.
  Wait(0.3f);
  Restart();
  EXPECT_LT(Level("CinemaCup2"), 1);
  Tap("BerryDrink");
  Wait(3);
  EXPECT_EQ(Level("CinemaCup2"), 1);
}

TEST_F(CinemaSnacks, AsManyStrawsAreSeenAsAreLeft) {
  EXPECT_EQ(StrawsSeen(), 6);
  for (int straw = 0; straw < 6; ++straw) {
    // Dragging the jar draws a straw out of it, so the six carries leave 5, 4, 3, 2, 1 and 0 to be
    // seen.
    Carry("StrawJar", At(-16 + static_cast<float>(straw), 0.6f));
    Wait(0.1f);
    EXPECT_EQ(StrawsSeen(), 5 - straw);
  }
  // The jar shows six less the straws that exist outside it: with two of the six destroyed, four
  // are left and two are seen again.
  Get<TYDraggableObject>("CinemaStraw2").DestroyMe();
  Get<TYDraggableObject>("CinemaStraw5").DestroyMe();
  Wait(0.2f);
  EXPECT_EQ(StrawsSeen(), 2);
  Restart();
  EXPECT_EQ(StrawsSeen(), 2);
}

// ---- Fridge and magazines

TEST_F(CinemaSnacks, WhatIsBehindAFridgeDoorCanBeTakenWhileThatIsOpen) {
  EXPECT_FALSE(CanTouch("CinemaFridge/LeftDoor/Upper/Juice"));
  Tap("CinemaFridge/LeftDoor");
  // Comes without a wait after the left door's tap, and the right door must stay shut.
  Tap("CinemaFridge/RightDoor");
  Wait(1.5f);
  EXPECT_FALSE(CanTouch("CinemaFridge/RightDoor/Upper/Doughnut")) << "one at a time";
  Restart();
  Carry("CinemaFridge/LeftDoor/Upper/Juice", At(-6, 0.6f));
  Tap("CinemaFridge/LeftDoor/Beside");
  Wait(1.5f);
  EXPECT_FALSE(CanTouch("CinemaFridge/LeftDoor/Upper/Milk"));
  // Out of the fridge the juice is found by its bare name and no longer depends on the door, while
  // the milk is shut in.
  EXPECT_TRUE(CanTouch("Juice"));
}

TEST_F(CinemaSnacks, AMagazineLooksAsItIsHeld) {
  Carry("MagazineRack", "CH_CinemaUsher");
  EXPECT_EQ(Picture("CinemaMagazine1"), "magazine-1-open");
  Carry("CinemaMagazine1", "MagazineTable/Flat2");
  EXPECT_EQ(Picture("CinemaMagazine1"), "magazine-1-flat");
  // Held by the finger and not let go, the magazine shows its closed picture; it lies flat again
  // only after LetGo().
  Keep("CinemaMagazine1", At(5, 3));
  EXPECT_EQ(Picture("CinemaMagazine1"), "magazine-1");
  LetGo();
  Wait(1);
  EXPECT_EQ(Picture("CinemaMagazine1"), "magazine-1-flat");

  auto hasSome = [] { return Get<SpriteRenderer>("MagazineRack/Seen").IsEnabled(); };
  // Magazine 1 is out already, so these five carries empty the rack. It is checked before each one
  // and must still show some.
  for (int magazine = 2; magazine <= 6; ++magazine) {
    EXPECT_TRUE(hasSome());
    Carry("MagazineRack", At(-6 + static_cast<float>(magazine), 0.5f));
  }
  EXPECT_FALSE(hasSome());
  Restart();
  EXPECT_FALSE(hasSome());
  Carry("CinemaMagazine3", "MagazineRack/Back");
  Wait(0.3f);
  EXPECT_TRUE(hasSome());
}

}
