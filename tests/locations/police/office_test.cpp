/*
 * Plays the police office: the coffee machine, the closet behind the aquarium, the mugshot camera
 * and the printer with its scanner, with restarts in the middle of their motions. Cup, Mugshot and
 * Printed look into a socket anew at each call, so a test that still needs a thing after it has
 * left its socket must keep its own reference. A restart is followed by Go, which brings the test
 * back to the office.
 */
#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "extensions/food/cup.h"
#include "locations/police/coffee_machine.h"
#include "locations/police/lift_down.h"
#include "locations/police/printer.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Police;

class PoliceOffice : public PlayedApp {
 protected:
  PoliceOffice() : PlayedApp("police") {}
  void SetUp() override { Go("Office"); }

  static Ref<TYDraggableObject> Cup() { return Get<TYSocket>("CoffeeMachine/Holder").FirstToy(); }
  static bool IsPouring() { return Get<TYCPoliceCoffeeMachine>("CoffeeMachine").isPouring; }
  static Ref<TYDraggableObject> Mugshot() { return Get<TYSocket>("MugshotCamera/Slot").FirstToy(); }
  static Ref<Sprite> PhotoOn(const Which& print) { return Get<TYSprites>(print).MainSprite()->sprite; }
  static std::vector<Ref<TYDraggableObject>> Printed() { return Get<TYSocket>("Printer/Slot").Toys(); }
  // Counts what the printer keeps in its clone list, which can be less than what lies in the slot:
  // prints of the duck or a sitter are not in it.
  static size_t Copies() { return Get<TYCPolicePrinter>("Printer").cloneList.size(); }
  void Print() {
    Tap("Printer/PrintKnob");
    Wait(7);
  }
  static bool ShowsCloset() { return CanTouch("RobotSuit"); }
};

TEST_F(PoliceOffice, APressFillsACupThatCanOnlyThenBeTaken) {
  Tap("CoffeeMachine/Knob");
  Wait(1);
  ASSERT_TRUE(Cup());
  EXPECT_FALSE(CanTouch(Cup()));
  EXPECT_FALSE(CanTouch("CoffeeMachine/Knob"));
  Wait(4.5f);
  EXPECT_FALSE(IsPouring());
  EXPECT_TRUE(CanTouch("CoffeeMachine/Knob"));
  EXPECT_GT(Cup()->GetComponent<Extensions::TYECup>()->scale, 0.9f);
  auto cup = Cup();
  Carry(cup, "CoffeeTable");
  EXPECT_FALSE(Cup());
}

TEST_F(PoliceOffice, WithAllCupsOutNothingPoursAndTheClosetStillOpens) {
  // No cup is carried away in between, yet the holder is empty after the seventh press, and that
  // press must not leave the machine pouring.
  for (int cup = 0; cup < 7; ++cup) {
    Tap("CoffeeMachine/Knob");
    Wait(5.5f);
  }
  EXPECT_FALSE(Cup());
  EXPECT_FALSE(IsPouring());
  Tap("Hand");
  Wait(1);
  EXPECT_TRUE(ShowsCloset());
}

TEST_F(PoliceOffice, LeftInMidPourTheCupCanBeTakenAndTheClosetOpens) {
  for (float seconds : {0.3f, 1.2f, 3.f}) {
    SCOPED_TRACE(seconds);
    Tap("CoffeeMachine/Knob");
    Wait(seconds);
    Restart();
    Go("Office");
    Wait(1);
    EXPECT_FALSE(IsPouring());
    EXPECT_TRUE(CanTouch("CoffeeMachine/Knob"));
    ASSERT_TRUE(Cup());
    auto cup = Cup();
    Carry(cup, "CoffeeTable");
  }
  Tap("Hand");
  Wait(1);
  EXPECT_TRUE(ShowsCloset());
}

TEST_F(PoliceOffice, TheHandOpensAndShutsTheClosetButNotWhileCoffeePours) {
  float up = Position("Tank").y;
  Tap("CoffeeMachine/Knob");
  Wait(1);
  Tap("Hand");
  Wait(1);
  // Exactly the same height is asked for, since the aquarium must not even begin to move during a
  // pour.
  EXPECT_EQ(Position("Tank").y, up);
  Wait(4);
  Tap("Hand");
  Wait(1);
  EXPECT_LT(Position("Tank").y, up - 2.5f);
  EXPECT_FALSE(Cup()) << "it has fallen out";
  EXPECT_TRUE(ShowsCloset());
  EXPECT_FALSE(Thing("CoffeeMachine").IsActive());
  Tap("Hand");
  Wait(1.5f);
  EXPECT_NEAR(Position("Tank").y, up, 0.01f);
  EXPECT_TRUE(CanTouch("CoffeeMachine/Knob"));
  EXPECT_FALSE(ShowsCloset());
}

TEST_F(PoliceOffice, LeftWhileTheAquariumMovesItHasArrivedAfterwards) {
  float up = Position("Tank").y;
  // The second pass depends on the first: it starts with the closet open and shuts it. Each motion
  // is broken off after 0.2 seconds, and the tank must then stand at one end, 2.86 lower or back
  // up, not between them.
  for (bool opens : {true, false}) {
    SCOPED_TRACE(opens);
    Tap("Hand");
    Wait(0.2f);
    Restart();
    Go("Office");
    Wait(1);
    EXPECT_NEAR(Position("Tank").y, opens ? up - 2.86f : up, 0.01f);
    EXPECT_EQ(Thing("CoffeeMachine").IsActive(), !opens);
    EXPECT_EQ(Thing("Panel/Front").IsActive(), !opens);
    EXPECT_EQ(ShowsCloset(), opens);
  }
}

TEST_F(PoliceOffice, WhoSitsDownIsPhotographedAndTheMugshotKeepsTheirFace) {
  Carry("CH_PoliceDetective", "MugshotStool/Seat");
  ASSERT_TRUE(Mugshot());
  EXPECT_FALSE(CanTouch("CH_PoliceDetective"));
  Vector2 inCamera = Position(Mugshot());
  Wait(2.5f);
  EXPECT_LT(Position(Mugshot()).y, inCamera.y - 1);
  EXPECT_TRUE(CanTouch("CH_PoliceDetective"));
  EXPECT_EQ(PhotoOn(Mugshot())->number, 0) << "it is no picture of the content";
  Restart();
  Go("Office");
  // Longer than the 2.5 seconds the first photograph was given, so a second one for the same
  // sitter would be in the slot by now.
  Wait(3);
  ASSERT_TRUE(Mugshot());
  EXPECT_EQ(PhotoOn(Mugshot())->number, 0);
  EXPECT_EQ(PhotoOn(Mugshot())->rect.width, 126);
  EXPECT_EQ(Get<TYSocket>("MugshotCamera/Slot").Toys().size(), 1u) << "who still sits there gets no second one";
}

TEST_F(PoliceOffice, AMugshotThatIsTakenOnItsWayStaysInTheHandAndASaveEndsTheSlide) {
  Carry("CH_PoliceDetective", "MugshotStool/Seat");
  Wait(1.4f);
  auto print = Mugshot();
  // The print is pulled out 1.4 seconds after he sat down; 2 seconds later the slide must not have
  // drawn it back.
  Carry(print, At(0, 0.6f));
  Wait(2);
  EXPECT_NEAR(Position(print).x, At(0, 0).x, 0.1f);

  Carry("CH_PoliceDetective", At(-9, 0.6f));
  Carry("CH_PoliceDetective", "MugshotStool/Seat");
  Wait(1.2f);
  float above = Position(Mugshot()).y;
  Restart();
  Go("Office");
  // There is no Wait after the restart, so the print must already have been put at its end when
  // the room comes back.
  EXPECT_LT(Position(Mugshot()).y, above - 0.5f);
  EXPECT_TRUE(CanTouch("CH_PoliceDetective"));
}

TEST_F(PoliceOffice, ThingsAndPeopleBringSheetsAndStripsOfTheBoothFallOut) {
  Print();
  EXPECT_EQ(Printed().size(), 1u);
  Carry("ScannedDuck", At(0, 0.6f));
  EXPECT_FALSE(CanTouch("Printer/PrintKnob"));
  Carry("photo_booth", "Scanner/Thing");
  Wait(1);
  EXPECT_FALSE(Get<TYSocket>("Scanner/Thing").FirstToy());
  Carry("CH_PoliceDetective", "Scanner/Sitter");
  Print();
  EXPECT_EQ(Printed().size(), 2u);
  // Neither the duck nor the sitter was a sheet, so the two prints do not count as copies.
  EXPECT_EQ(Copies(), 0u);
}

TEST_F(PoliceOffice, SixCopiesOfASheetAtMostAndThoseThrownAwayAreGone) {
  Print();
  Carry("ScannedDuck", At(0, 0.6f));
  Carry(Printed().front(), "Scanner/Thing");
  Wait(1);
  // The supply is noted before the copying. It must be the same at the end, with five copies still
  // there, so copies do not use it up.
  int32_t left = Get<Core::TYClickSpawner>("Printer/Sheets").AvailItemsCount();
  for (size_t copies = 1; copies <= 7; ++copies) {
    Print();
    EXPECT_EQ(Copies(), std::min<size_t>(copies, 6));
    if (copies == 3) {
      Restart();
      Go("Office");
      Wait(1);
    }
  }
  EXPECT_EQ(Printed().size(), 6u);
  for (auto& copy : Printed()) EXPECT_EQ(Picture(copy), "sheet-1");
  auto last = Printed().back();
  last->DestroyMe();
  Wait(1);
  EXPECT_FALSE(last);
  EXPECT_EQ(Copies(), 5u);
  EXPECT_EQ(Get<Core::TYClickSpawner>("Printer/Sheets").AvailItemsCount(), left);
}

TEST_F(PoliceOffice, LeftInMidScanItIsReadyAgain) {
  Tap("Printer/PrintKnob");
  Wait(3);
  EXPECT_TRUE(Thing("Printer/Load5").IsActive());
  EXPECT_FALSE(CanTouch("Printer/PrintKnob"));
  Restart();
  Go("Office");
  Wait(1);
  EXPECT_FALSE(Thing("Printer/Load5").IsActive());
  EXPECT_TRUE(CanTouch("Printer/PrintKnob"));
  Print();
  // Two sheets, because the scan that was broken off still brings its own.
  EXPECT_EQ(Printed().size(), 2u);
}

TEST_F(PoliceOffice, ACopiedFaceStaysWhenTheSheetUnderTheGlassIsThrownAway) {
  auto scan = [&](const Which& sheet) {
    Carry(sheet, "Scanner/Thing");
    Wait(1);
    Print();
    Carry(sheet, At(0, 0.6f));
  };
  Carry("ScannedDuck", At(-1, 0.6f));
  Carry("CH_PoliceDetective", "MugshotStool/Seat");
  Wait(2.5f);
  scan(Mugshot());
  Restart();
  Go("Office");
  Wait(1);
  auto copy = Printed().front();
  scan(copy);
  // The scan has carried the first copy out of the slot, so the front one is now the copy made
  // from it. Its photo must outlast that first copy.
  auto copyOfCopy = Printed().front();
  copy->DestroyMe();
  Wait(1);
  EXPECT_FALSE(copy);
  ASSERT_TRUE(PhotoOn(copyOfCopy));
  EXPECT_EQ(PhotoOn(copyOfCopy)->rect.width, 126);
}

}
