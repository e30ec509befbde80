/*
 * Plays through the bedrooms: pillows and quilts, beds that fold or shut, televisions, a suitcase
 * and things on the walls. Bedrooms supplies two people who are found by name and a readout of the
 * pillows; the television and suitcase fixtures build on it and add readouts of their own, so that
 * a whole state compares as one string. A test enters its room before it puts anybody there.
 * Restarts in the middle check that what was seen before can be told again from what was kept.
 */
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"
#include "extensions/household/fire.h"
#include "locations/hotel/beds.h"
#include "locations/hotel/decorations.h"
#include "locations/hotel/fold_out_bed.h"
#include "locations/hotel/suitcase.h"
#include "tests/fixtures/hotel.h"

namespace Tillory::Test {

using Core::CharacterBodyType;
using Core::CharacterGender;

class Bedrooms : public Hotel {
 protected:
  // Ben lands 1.5 to the right of Ann, so -10 puts them at -10 and -8.5. Later steps find both by
  // these names.
  static void PutPeople(float x) {
    PutPerson(CharacterBodyType::Adult, CharacterGender::Female, At(x, 0.6f), "Ann");
    PutPerson(CharacterBodyType::Child, CharacterGender::Male, At(x + 1.5f, 0.6f), "Ben");
  }
  // Goes by the pictures, in the order of the names and with a blank after each word: "dented
  // plump " means that StarPillow1 alone is dented. A picture other than "pillow-used" counts as
  // plump.
  static std::string Dented() {
    std::string pillows;
    for (auto pillow : {"StarPillow1", "StarPillow2"})
      pillows += Picture(pillow) == "pillow-used" ? "dented " : "plump ";
    return pillows;
  }
};

// ---- Beds

TEST_F(Bedrooms, APillowIsDentedWhileSomebodyLiesOnItsSide) {
  Go("Suite");
  PutPeople(-10);
  EXPECT_EQ(Dented(), "plump plump ");
  Carry("Ann", "StarBed/Sleep");
  EXPECT_EQ(Dented(), "dented plump ");
  EXPECT_TRUE(Shows("StarBed/Quilt"));
  Carry("Ben", "StarBed/Sleep");
  EXPECT_EQ(Dented(), "dented dented ");
  Restart();
  EXPECT_EQ(Dented(), "dented dented ");
  Carry("Ann", At(-4, 1));
  Carry("Ben", At(-3, 1));
  EXPECT_EQ(Dented(), "plump plump ");
  EXPECT_FALSE(Shows("StarBed/Quilt"));
}

TEST_F(Bedrooms, ABedForgetsAPillowThatWasTakenAway) {
  Go("Suite");
  PutPeople(-10);
  Carry("StarPillow1", At(-4, 0.6f));
  Carry("StarPillow2", At(-3, 0.6f));
  Carry("StarPillow2", "StarBed/Pillows");  // now it is the first one
  Carry("StarPillow1", "StarBed/Pillows");
  // StarPillow2 leaves while StarPillow1 stays, then comes back. Ann must dent StarPillow2, though
  // in the test above she dents StarPillow1: the side goes by how the pillows were put in, not by
  // their names.
  Carry("StarPillow2", At(-4, 0.6f));
  Carry("StarPillow2", "StarBed/Pillows");
  Carry("Ann", "StarBed/Sleep");
  EXPECT_EQ(Dented(), "plump dented ");
  // The pillow goes before the sleeper does. When Ann gets up the bed has no hold on it any more,
  // so the dent stays.
  Carry("StarPillow2", At(-4, 0.6f));
  Carry("Ann", At(-3, 1));
  EXPECT_EQ(Dented(), "plump dented ");  // nobody plumps it up out there
}

TEST_F(Bedrooms, ThePlainBedTakesOneSleeperAtATimeAndTheLargeOneTwo) {
  for (auto [room, bed, x, sleepers] :
       {std::tuple{"FamilyRoom", "MoonBed", -13.f, 1}, {"Suite", "StarBed", -10.f, 2}}) {
    SCOPED_TRACE(bed);
    Go(room);
    PutPeople(x);
    Carry("Ann", Text(bed, "/Sleep"));
    // Ben is let go above the bed and not at a named place, so the bed itself decides whether it
    // takes him.
    Carry("Ben", Position(bed) + Vector2{0, 1});
    Wait(1);
    // Each IsIn counts as 0 or 1: the MoonBed gives 1 + 0, the StarBed 1 + 1.
    EXPECT_EQ(IsIn("Ann", bed) + IsIn("Ben", bed), sleepers);
    // Frees the names for the next pass, where PutPeople makes another Ann and Ben. Otherwise a
    // lookup by name could find the sleepers of the first room.
    Thing("Ann").name = "Cid", Thing("Ben").name = "Dan";
  }
}

TEST_F(Bedrooms, TheRedBedShutsOnlyWhenNothingIsInIt) {
  Go("Suite");
  PutPeople(-12.5f);
  // Looks the bed up at each call, so it also answers for the one that is there after a Restart.
  auto isOpen = [] { return Get<Custom::Hotel::TYCRedbed>("Ladybird").open; };
  Tap("Ladybird/Shell");
  Wait(1);
  EXPECT_TRUE(isOpen());
  // A sleeper, a sitter and a pillow are tried one by one. Each is taken out again before the
  // next, so each must keep the bed open by itself.
  for (auto [thing, place] :
       {std::pair{"Ann", "Ladybird/Sleep"}, {"Ben", "Ladybird/Seat"}, {"StarPillow1", "Ladybird/Pillows"}}) {
    SCOPED_TRACE(thing);
    Carry(thing, place);
    ASSERT_TRUE(IsIn(thing, "Ladybird"));
    Tap("Ladybird/Shell/Face");
    EXPECT_TRUE(isOpen());
    Carry(thing, At(-4, 0.8f));
  }
  Carry("Ann", "Ladybird/Sleep");
  Restart();
  EXPECT_TRUE(isOpen());
  EXPECT_TRUE(IsIn("Ann", "Ladybird"));
  // There is no Wait after the Restart, so the shell has to stand at its full height at once and
  // not rise anew.
  EXPECT_NEAR(Position("Ladybird/Shell/Left").y - Position("Ladybird").y, 6.3f, 0.01f);
  Carry("Ann", At(-11, 1));
  Tap("Ladybird/Shell/Face");
  Wait(1);
  EXPECT_FALSE(isOpen());
  // Let go above the shut bed, Ann must not slip in.
  Carry("Ann", Position("Ladybird") + Vector2{-0.5f, 1.5f});
  EXPECT_FALSE(IsIn("Ann", "Ladybird"));
}

TEST_F(Bedrooms, TheBedForTwoCoversEachSleeper) {
  Go("FamilyRoom");
  PutPeople(-18);
  Carry("Ann", "TwoBeds/Back");
  Restart();
  EXPECT_TRUE(Shows("SkyQuilt"));
  EXPECT_FALSE(Shows("RoseQuilt"));
  // Ben lies down before Ann leaves, so that the quilts change over with one sleeper staying: the
  // back place goes with SkyQuilt, the front one with RoseQuilt.
  Carry("Ben", "TwoBeds/Front");
  Carry("Ann", At(-15, 1));
  EXPECT_FALSE(Shows("SkyQuilt"));
  EXPECT_TRUE(Shows("RoseQuilt"));
}

TEST_F(Bedrooms, TheCaterpillarStaysABedOverARestartAndFoldsWhenItIsEmpty) {
  Go("FamilyRoom");
  PutPeople(-7);
  // How far the end lies to the right of the start: below 1 when folded, about 3.4 when it is a
  // bed.
  auto length = [] { return Position("Caterpillar/Body/End").x - Position("Caterpillar").x; };
  // Somebody on the folded seat blocks the tap, so the length stays below 1 until Ann has left.
  Carry("Ann", "Caterpillar/SeatIn");
  Tap("Caterpillar/Body/Face");
  Wait(1);
  EXPECT_LT(length(), 1);
  Carry("Ann", At(-3, 1));
  Tap("Caterpillar/Body/Face");
  Wait(1);
  Restart();
  EXPECT_NEAR(length(), 3.4f, 0.01f);
  Carry("Ann", "Caterpillar/Places/Left");
  Carry("Ben", "Caterpillar/Places/Right");
  Tap("Caterpillar/Body/Face");
  // Restarts right after the tap. Had the tap begun to fold the bed under its two sleepers, the
  // length or their places would show it here.
  Restart();
  EXPECT_TRUE(IsIn("Ann", "Caterpillar") && IsIn("Ben", "Caterpillar"));
  EXPECT_NEAR(length(), 3.4f, 0.01f);
  Carry("Ann", At(-3, 1));
  Carry("Ben", At(-2, 1));
  Tap("Caterpillar/Body/Face");
  Wait(1);
  EXPECT_LT(length(), 1);
}

TEST_F(Bedrooms, ABlanketOverTheFrameIsADen) {
  Go("FamilyRoom");
  Carry("StarBlanket", "Den/Pole");
  Carry("CH_HotelBaby", "Den/Inside");
  Restart();
  EXPECT_TRUE(Shows("StarBlanket/Sprites/Curtains"));
  // The curtains are drawn, yet the baby behind them can still be picked up.
  EXPECT_TRUE(CanTouch("CH_HotelBaby"));
  Carry("StarBlanket", At(8.8f, 1));
  EXPECT_FALSE(Shows("StarBlanket/Sprites/Curtains"));
  EXPECT_EQ(Picture("StarBlanket"), "star-blanket");
}

// ---- Television

class HotelTelevision : public Bedrooms {
 protected:
  // Gives the first channel whose picture is active, or "dark" when none is.
  static std::string Channel(const std::string& television) {
    for (auto channel : {"Sea", "Stage", "Night"}) {
      if (Thing(Text(television, "/", channel)).IsActiveSelf()) return channel;
    }
    return "dark";
  }
};

TEST_F(HotelTelevision, EachTapThatSwitchesItOnShowsTheNextChannel) {
  Go("Suite");
  // Every second tap switches it off, and it remembers where it was: after Night the next one is
  // Sea again.
  for (auto channel : {"Sea", "dark", "Stage", "dark", "Night", "dark", "Sea"}) {
    Tap("SuiteTelevision");
    EXPECT_EQ(Channel("SuiteTelevision"), channel);
  }
  Restart();
  EXPECT_EQ(Channel("SuiteTelevision"), "dark");
}

TEST_F(HotelTelevision, AMovingRemoteLeadsThroughTheChannels) {
  for (auto [room, television, remote] :
       {std::tuple{"Suite", "SuiteTelevision", "SuiteRemote"}, {"FamilyRoom", "FamilyTelevision", "FamilyRemote"}}) {
    SCOPED_TRACE(room);
    Go(room);
    Vector2 set = Position(television);
    // Left lying for 7 s to the right and then to the left of the set, the remote does nothing.
    // Held for 1.2 s a little farther left, it brings up Sea, which is still on after 4.5 s and
    // gone 1 s later. The two places differ by just 0.2, so it is the holding that counts.
    Carry(remote, set + Vector2{2.2f, 1});
    Wait(7);
    EXPECT_EQ(Channel(television), "dark");
    Carry(remote, set + Vector2{-2.3f, 1});
    Wait(7);
    EXPECT_EQ(Channel(television), "dark");
    Hold(remote, set + Vector2{-2.5f, 1}, 1.2f);
    EXPECT_EQ(Channel(television), "Sea");
    Wait(4.5f);
    EXPECT_EQ(Channel(television), "Sea");
    Wait(1);
    EXPECT_EQ(Channel(television), "dark");
  }
}

TEST_F(HotelTelevision, OneTapLightsWhatARemotePutOut) {
  Go("FamilyRoom");
  Hold("FamilyRemote", Position("FamilyTelevision") + Vector2{-2.5f, 1}, 1.2f);
  // The hold has put Sea on, as in the test above. A tap now leads straight on to Stage and
  // doesn't switch the set off first; once that has gone dark by itself, a single tap gives Night.
  Tap("FamilyTelevision");
  EXPECT_EQ(Channel("FamilyTelevision"), "Stage");
  Wait(6);
  EXPECT_EQ(Channel("FamilyTelevision"), "dark");
  Tap("FamilyTelevision");
  EXPECT_EQ(Channel("FamilyTelevision"), "Night");
}

TEST_F(HotelTelevision, ItsSnowstormBlowsOutACandle) {
  Go("Suite");
  Tap("BedCandle/Wick");
  auto isLit = [] { return Get<Extensions::TYECandle>("BedCandle").isLit; };
  for (auto channel : {"Sea", "dark", "Stage", "dark", "Night"}) {
    // The check comes before the tap, so the candle outlasts 3 s each of dark, Sea, dark, Stage
    // and dark. The channel named in a failure is the one about to come, not the one on the
    // screen.
    Wait(3);
    EXPECT_TRUE(isLit()) << channel;
    Tap("SuiteTelevision");
  }
  EXPECT_EQ(Channel("SuiteTelevision"), "Night");
  Wait(3);
  EXPECT_FALSE(isLit());
}

// ---- The suitcase

class HotelSuitcase : public Bedrooms {
 protected:
  // Joins the names of the clothes that are active, with nothing between them. Two shown at once
  // would give a longer name that equals none of the expected ones, and an empty string means that
  // nothing shows.
  static std::string Shown() {
    std::string shown;
    for (auto& toy : Get<TYSocket>("WardrobeTrunk/Inside").Toys()) {
      if (toy->object.IsActiveSelf()) shown += toy->object.name;
    }
    return shown;
  }
};

TEST_F(HotelSuitcase, ItsKnobsLeadThroughTheClothes) {
  Go("Suite");
  EXPECT_EQ(Shown(), "TravelVest");
  Tap("WardrobeTrunk/Back");
  EXPECT_EQ(Shown(), "TravelSandals");
  // The first tap undoes the step back and returns to the vest, the second goes on to the dots.
  Tap("WardrobeTrunk/Forth");
  Tap("WardrobeTrunk/Forth");
  EXPECT_EQ(Shown(), "TravelDots");
  Restart();
  EXPECT_EQ(Shown(), "TravelDots");
  EXPECT_EQ(Picture("TravelDots"), "lemon-dots-stand");
}

TEST_F(HotelSuitcase, WhatIsPutInShows) {
  Go("Suite");
  Carry("TravelVest", At(10, 0.6f));
  EXPECT_EQ(Picture("TravelVest"), "camera-vest-folded");
  // With the vest gone, another piece takes its turn, so the trunk doesn't look empty.
  EXPECT_EQ(Shown(), "TravelSandals");
  Put("clothes/sundress", At(11, 0.6f), "Travel");  // its name is part of the others'
  Carry("Travel", "WardrobeTrunk/Inside");
  WaitFrames(2);
  EXPECT_EQ(Shown(), "Travel");
  // Let go right at the place for clothes, the money still isn't taken in.
  Carry("PocketMoney", Position("WardrobeTrunk/Inside"));
  EXPECT_FALSE(IsIn("PocketMoney", "WardrobeTrunk"));
}

// ---- Decorations

TEST_F(Bedrooms, WallsAnswerTheFinger) {
  Go("FamilyRoom");
  Tap("Founder");
  EXPECT_EQ(Picture("Founder"), "founder-2");
  EXPECT_FALSE(Shows("GuestHole/Guest"));

  Tap("Pane");
  EXPECT_EQ(Thing("Pane").transform.ChildCount(), 1);
  Restart();
  // What a tap adds to the pane is a child of it. It isn't kept over a restart, and below it also
  // goes by itself within 5 s.
  EXPECT_EQ(Thing("Pane").transform.ChildCount(), 0);
  Tap("Pane");
  Wait(5);
  EXPECT_EQ(Thing("Pane").transform.ChildCount(), 0);
}

}
