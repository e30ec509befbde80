/*
 * These tests try furniture that moves with somebody on it: a folding bed, a massage chair, a
 * rocking chair, a barber's chair, a toilet and a scale. One fixture starts in the bedroom, the
 * other in the bathroom, and both carry people and things onto the furniture and ask where they
 * ended up. Positions at rest are read before anything moves and compared later, so a piece that
 * drifts is noticed. Restarts are made while things move or are occupied, since a save can come at
 * such a moment.
 */
#include "locations/grandparents/furniture.h"

#include "extensions/behaviours/taps/click_object_animation.h"
#include "locations/grandparents/bathroom.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;
using namespace Custom::Grandparents;

class GrandparentsBedRoom : public PlayedApp {
 protected:
  GrandparentsBedRoom() : PlayedApp("grandparents") { Go("BedRoom"); }

  static bool IsOut() { return Thing("WallBed/Out").IsActive(); }
  static bool IsUp() { return Thing("WallBed/Up").IsActive(); }
  void TapLever() {
    Tap("WallBed/Plate");
    Wait(1);
  }

  const char* child = "CH_GrandparentsYoungest";
};

// ---- The bed in the wall

TEST_F(GrandparentsBedRoom, ABedFoldsUpUnlessSomebodyLiesThere) {
  Carry(child, "LeftHalf");
  Wait(1);
  EXPECT_FALSE(IsIn(child, "WallBed")) << "it is still up";

  TapLever();
  ASSERT_TRUE(IsOut());
  // Whiskers lies there as well, but it is the child who holds the bed down: once the child is
  // gone, the same lever folds it up and puts Whiskers out.
  Carry(child, "LeftHalf");
  Carry("Whiskers", "RightHalf");
  Wait(1);
  ASSERT_TRUE(IsIn(child, "LeftHalf"));
  TapLever();
  EXPECT_TRUE(IsOut());
  // The rule must also hold for somebody who was there when the room was left and entered again.
  LookAway();
  Go("BedRoom");
  TapLever();
  EXPECT_TRUE(IsOut()) << "who was in the drawer still lies there";

  Carry(child, At(4, 0.6f));
  Wait(1);
  ASSERT_TRUE(IsIn("Whiskers", "RightHalf"));
  TapLever();
  EXPECT_TRUE(IsUp());
  EXPECT_FALSE(IsIn("Whiskers", "WallBed"));
  EXPECT_LT(Position("Whiskers").y, 1.6f);
}

TEST_F(GrandparentsBedRoom, ABedThatASaveMeetsOnItsWayArrives) {
  // Saves after 2, 5, 8 and 11 frames catch the bed at different points of its way. Each pass ends
  // with the bed up, as the next one needs it.
  for (int frames = 2; frames < 14; frames += 3) {
    SCOPED_TRACE(frames);
    Tap("WallBed/Plate");
    WaitFrames(frames);
    Restart();
    Wait(1);
    ASSERT_TRUE(IsOut());
    // Whiskers can only stay if the bed has really arrived. The same save on the way up must then
    // not leave Whiskers shut in.
    Carry("Whiskers", "RightHalf");
    Wait(1);
    ASSERT_TRUE(IsIn("Whiskers", "RightHalf"));
    Tap("WallBed/Plate");
    WaitFrames(frames);
    Restart();
    Wait(1);
    EXPECT_TRUE(IsUp());
    EXPECT_FALSE(IsIn("Whiskers", "WallBed"));
  }
}

// ---- Chairs that move

TEST_F(GrandparentsBedRoom, TheMassageChairShakesWhoSitsThereAndComesToRest) {
  const Vector2 seat = Position("MassageChair/Seat"), back = Position("MassageChair/Chair");
  auto shakes = [&] {
    // Seat and chair must both be off their rest at the same moment, so one part that shakes alone
    // isn't enough.
    return WaitUntil([&] { return Position("MassageChair/Seat") != seat && Position("MassageChair/Chair") != back; },
                     2);
  };
  EXPECT_FALSE(shakes());
  for (int round = 0; round < 3; ++round) {
    SCOPED_TRACE(round);
    Carry(child, "MassageChair");
    EXPECT_TRUE(shakes());
    Restart();
    EXPECT_TRUE(shakes());
    Carry(child, At(4, 0.6f));
    Wait(0.5f);
    // Exact equality over three rounds with the same starting values: a chair that stopped
    // wherever its shaking had brought it would fail.
    EXPECT_EQ(Position("MassageChair/Seat"), seat);
    EXPECT_EQ(Position("MassageChair/Chair"), back);
  }
}

TEST_F(GrandparentsBedRoom, TheRockingChairTakesItsSeatAlong) {
  Put("rocking-chair", At(0, 1.7f), "Rocker");
  Wait(0.5f);
  const Vector2 rest = Position("Rocker/Seat");
  auto rocks = [&] {
    // The front picture and the seat's shift to the right must come together, or the sitter would
    // not follow the chair.
    return WaitUntil([&] { return Thing("Rocker/Front").IsActive() && Position("Rocker/Seat").x > rest.x; }, 2);
  };
  EXPECT_FALSE(rocks());
  Carry(child, "Rocker");
  EXPECT_TRUE(rocks());
  Restart();
  EXPECT_TRUE(rocks());
  Carry(child, At(4, 0.6f));
  Wait(0.5f);
  EXPECT_TRUE(Thing("Rocker/Back").IsActive());
  EXPECT_EQ(Position("Rocker/Seat"), rest);
}

class GrandparentsBathroom : public PlayedApp {
 protected:
  GrandparentsBathroom() : PlayedApp("grandparents") { Go("Bathroom"); }

  void TapLid() {
    Tap("Toilet/Lid");
    Wait(0.5f);
  }
  // Whether it stays where it is dropped.
  bool GoesInto(const char* toy, const char* place) {
    Carry(toy, place);
    Wait(1.5f);
    return IsIn(toy, place);
  }
  void PutAway(const char* toy) {
    // This compares pointers, so pass the member person itself and not another string with the
    // same text. The two places keep somebody and a thing from lying on each other.
    Carry(toy, At(toy == person ? 8 : 6, 0.6f));
    Wait(1);
  }

  const char* person = "CH_GrandparentsTeenager";
};

TEST_F(GrandparentsBathroom, TheBarbersChairGoesBetweenTwoHeights) {
  auto height = [](const char* part) { return Position(part).y; };
  const float seat = height("BarberChair/Seat"), pedal = height("Pedal");
  Carry(person, "BarberChair");
  for (bool isUp : {true, false, true, false}) {
    Tap("Pedal");
    // On the way up the restart follows the tap at once, so the chair has to reach its upper
    // height after loading. Heights are measured from the start each time, which shows any drift.
    if (isUp) Restart();
    Wait(0.5f);
    EXPECT_NEAR(height("BarberChair/Seat"), seat + (isUp ? 0.5f : 0), 0.001f);
    EXPECT_NEAR(height("Pedal"), pedal + (isUp ? 0.5f : 0), 0.001f);
    EXPECT_TRUE(IsIn(person, "BarberChair"));
  }
}

// ---- The toilet

TEST_F(GrandparentsBathroom, AToiletTakesSomebodyOrTheBrushWhileItIsOpen) {
  EXPECT_FALSE(GoesInto(person, "Toilet/Seat"));
  PutAway(person);
  EXPECT_FALSE(GoesInto("LooBrush", "Toilet/Scrubbing"));
  PutAway("LooBrush");
  TapLid();

  ASSERT_TRUE(GoesInto(person, "Toilet/Seat"));
  EXPECT_FALSE(GoesInto("LooBrush", "Toilet/Scrubbing"));
  PutAway("LooBrush");
  // The lid isn't tapped again after this. The brush gets in only if the open lid was saved.
  Restart();
  PutAway(person);
  ASSERT_TRUE(GoesInto("LooBrush", "Toilet/Scrubbing")) << "it is open after a restart, too";
  EXPECT_FALSE(GoesInto(person, "Toilet/Seat"));
}

TEST_F(GrandparentsBathroom, ALidThatShutsLetsNothingIn) {
  for (auto [toy, place] :
       {std::pair{person, "Toilet/Seat"}, {"LooBrush", "Toilet/Scrubbing"}, {"Comb", "Toilet/Water"}}) {
    SCOPED_TRACE(toy);
    // The lid was shut at the end of the pass before, so each pass opens it first.
    TapLid();
    ASSERT_TRUE(GoesInto(toy, place));
    Get<Extensions::TYEClickObjectAnimation>("Toilet").PlayAnimation();
    Wait(1.5f);
    EXPECT_FALSE(IsIn(toy, place));
    // Whoever was inside must also have come down and not hang in the air where the seat is.
    EXPECT_LT(Position(toy).y, 1.7f);
    PutAway(toy);
  }
}

// ---- The scale

TEST_F(GrandparentsBathroom, TheScaleWeighsPeopleAndThings) {
  // The needle's angle is the reading, and 0 means an empty scale. The tests ask only for a
  // difference from 0, so the needle may turn either way.
  auto reading = [] { return Thing("Scale/Needle").transform.LocalEulerAngles().z; };
  EXPECT_EQ(reading(), 0);
  Carry(person, "Scale");
  Wait(1);
  const float weight = reading();
  EXPECT_NE(weight, 0);
  Restart();
  EXPECT_NEAR(reading(), weight, 0.01f);
  PutAway(person);
  EXPECT_EQ(reading(), 0);
  Carry("Comb", "Scale");
  Wait(1);
  EXPECT_NE(reading(), 0);
}

}
