/*
 * Digs for a chest in the sand and opens chests under water. In the sand a spade carries
 * shovelfuls between two heaps, and Piles() sums up both heaps and the counter in one string that
 * the tests compare after each dig. Under water the tests follow what an open or shut chest shows,
 * gives and covers, also across a pause or a restart.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/drawing/sorting_group.h"
#include "locations/beach/buried_treasure.h"
#include "tests/fixtures/beach.h"

namespace Tillory::Test {

class SandPiles : public BeachApp {
 protected:
  SandPiles() { Go("Treasure"); }

  void Dig(const char* place) {
    Carry("Spade", place);
    // Three seconds are enough for the shovelful to land and for the spade to get back to its peg.
    Wait(3);
  }
  // What shows of the pile and of the place beside it, and the counter: "Half Rest 1".
  static std::string Piles() {
    std::string shown;
    for (const char* place : {"Pile", "Beside"}) {
      for (Transform* stage : Thing(Text("Treasure/", place)).transform.Children())
        if (stage->object.IsActiveSelf()) shown += stage->object.name + " ";
      // The bar follows the first place only, so an untouched pile with nothing beside it and a
      // count of 0 reads "Whole | 0".
      shown += place == std::string("Pile") ? "| " : "";
    }
    return Text(shown, Get<Custom::Beach::TYCBuriedTreasure>("Treasure").count);
  }
};

TEST_F(SandPiles, ThreeShovelfulsUncoverTheChestAndThreeBuryItAgain) {
  EXPECT_EQ(Piles(), "Whole | 0");
  EXPECT_FALSE(CanTouch("PirateChest"));
  // What leaves one heap shows on the other: the stages on the two sides change in opposite order
  // until the pile is gone at 2.
  for (const char* left : {"Half | Rest 1", "Rest | Half 2", "| Whole 2"}) {
    Dig("Pile");
    EXPECT_EQ(Piles(), left);
    EXPECT_TRUE(IsIn("Spade", "Peg"));
  }
  Tap("PirateChest");
  Wait(0.5f);
  EXPECT_TRUE(CanTouch("Spyglass"));
  // The chest was left open, yet the first shovelful back must already shut it and put it and its
  // spyglass out of reach.
  for (const char* left : {"Rest | Half 1", "Half | Rest 0", "Whole | 0"}) {
    Dig("Beside");
    EXPECT_EQ(Piles(), left);
    EXPECT_FALSE(CanTouch("PirateChest") || CanTouch("Spyglass"));
    EXPECT_EQ(Picture("PirateChest"), "small-closed");
  }
}

TEST_F(SandPiles, ASaveFindsADigFinishedWheneverItComes) {
  // The moments run from the instant the spade is dropped to well into the dig. Each round ends by
  // filling the hole again, so the next one starts from "Whole | 0".
  for (float seconds : {0.f, 0.2f, 0.7f, 1.5f}) {
    SCOPED_TRACE(seconds);
    Carry("Spade", "Pile");
    Wait(seconds);
    Restart();
    EXPECT_EQ(Piles(), "Half | Rest 1");
    EXPECT_TRUE(IsIn("Spade", "Peg"));
    Dig("Beside");
    EXPECT_EQ(Piles(), "Whole | 0");
  }
  Carry("Spade", "Pile");
  Wait(0.2f);
  Pause();
  // The pause has already completed the dig. Waiting on shows that it isn't counted a second time.
  Wait(3);
  EXPECT_EQ(Piles(), "Half | Rest 1");
  EXPECT_TRUE(CanTouch("Spade"));
}

TEST_F(SandPiles, ASpadeWhosePegIsTakenFallsDownInFrontOfIt) {
  Put("sand/spade", At(13, 0.6f), "SecondSpade");
  Wait(0.5f);
  Carry("Spade", "Pile");
  // The second spade takes the peg while the first is still digging, so the first has nowhere to
  // return to.
  Carry("SecondSpade", "Peg");
  Wait(3);
  EXPECT_TRUE(IsIn("SecondSpade", "Peg"));
  EXPECT_TRUE(CanTouch("Spade"));
  EXPECT_LT(Position("Spade").y, 1.8f);
}

TEST_F(SandPiles, AChestIsOnlyBuriedWhereItLiesInTheHole) {
  for (int i = 0; i < 3; ++i) Dig("Pile");
  Carry("PirateChest", At(8, 0.7f));
  Tap("PirateChest");
  Wait(0.5f);
  Dig("Beside");
  EXPECT_TRUE(CanTouch("Spyglass"));
  EXPECT_TRUE(CanTouch("PirateChest"));
  // The dig beside took the count from 3 to 2, so one more shovelful has to clear the hole before
  // the chest can go back in.
  Dig("Pile");
  Carry("PirateChest", "Hole");
  Dig("Beside");
  EXPECT_FALSE(CanTouch("Spyglass") || CanTouch("PirateChest"));
}

class SunkenTreasure : public BeachApp {
 protected:
  SunkenTreasure() { Go("Underwater"); }
  static bool Shows(const char* loot) { return Get<TYSprites>(loot).object.IsActive(); }
};

TEST_F(SunkenTreasure, OnlyAnOpenChestShowsAndGivesItsLoot) {
  // Each pass ends with a tap that turns the chest over, so after the third pass it is open again
  // for the gem to be taken out.
  for (bool isOpen : {false, true, false}) {
    EXPECT_EQ(Shows("Gem"), isOpen);
    EXPECT_EQ(CanTouch("Gem"), isOpen);
    Restart();
    Wait(0.2f);
    EXPECT_EQ(Shows("Gem"), isOpen);
    EXPECT_EQ(CanTouch("Gem"), isOpen);
    Tap("SunkenChest");
    Wait(0.5f);
  }
  Carry("Gem", At(4, 0.6f));
  Carry("Gem", "SunkenChest/Loot");
  EXPECT_TRUE(IsIn("Gem", "SunkenChest"));
  Tap("SunkenChest");
  Wait(0.5f);
  EXPECT_FALSE(Shows("Gem"));
  // The gem is thrown out of a shut chest and must still turn up where it can be seen and touched.
  Get<TYSocket>("SunkenChest/Loot").DiscardAll();
  Wait(1);
  EXPECT_TRUE(Shows("Gem") && CanTouch("Gem"));
}

TEST_F(SunkenTreasure, TheGreatChestIsInFrontOnlyWhileItIsOpen) {
  auto order = [] { return Get<SortingGroup>("GreatChest").sortingOrder; };
  // Both orders are read from the running game, so the test depends on their relation and not on
  // fixed numbers.
  int shut = order();
  Tap("GreatChest");
  Wait(1);
  int open = order();
  EXPECT_GT(open, shut);
  Pause();
  EXPECT_EQ(order(), open);
  Restart();
  Wait(0.2f);
  EXPECT_EQ(order(), open);
  Tap("GreatChest");
  Wait(1);
  EXPECT_EQ(order(), shut);
}

}
