/*
 * Tries the baby shop's swing, mobiles, carousel and unicorn, and puts babies into clothes and
 * seats. Movement is measured and not asked for: Travel() follows a thing over 62 frames, and
 * Moves() turns the result into yes or no. The tests stop a ride by a tap, a restart or by taking
 * a toy or rider away, and compare the place of rest with the one noted at the start.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"
#include "locations/mall/stores/baby_rides.h"
#include "locations/mall/stores/hanging_props.h"
#include "tests/fixtures/mall.h"

namespace Tillory::Test {

class MallBabyShop : public Mall {
 protected:
  MallBabyShop() { Go("BabyShop"); }

  void Hand(const Which& toy, const Which& target) {
    Carry(toy, target);
    Wait(0.5f);
  }
  // How far apart the places are that it comes to in two seconds.
  Vector2 Travel(const char* thing) {
    // Both corners start at the first position and are pushed apart by what follows. A seat that
    // goes from x = 1 to 1.37 and back gives 0.37, the width of its path and not its length.
    Vector2 low = Position(thing), high = low;
    for (int frame = 0; frame < 62; ++frame) {
      WaitFrames(1);
      Vector2 now = Position(thing);
      low = {std::min(low.x, now.x), std::min(low.y, now.y)};
      high = {std::max(high.x, now.x), std::max(high.y, now.y)};
    }
    return high - low;
  }
  bool Moves(const char* thing) { return Distance(Travel(thing), Vector2()) > 0.01f; }
  // The plus sign turns the lambda into a plain function pointer, which can't capture anything, so
  // the count has to be static. It is set to zero here because it outlives a single test.
  static void CountStartsOf(Event<>& event) {
    starts = 0;
    event.Add(+[] { ++starts; });
  }

  static inline int starts = 0;
};

TEST_F(MallBabyShop, TheSwingGoesOnAsOneSwingAfterPausesAndComesToRest) {
  Vector2 rest = Position("SwingSeat");
  Hand("CH_MallBabyBoy", "SwingSeat");
  CountStartsOf(Get<Custom::TYCStoresBabySwing>("SwingKnob").OnSwingStart);
  // The taps start, stop and start the swing again, which makes two starts.
  for (int tap = 0; tap < 3; ++tap) {
    Tap("SwingKnob");
    Wait(0.3f);
  }
  EXPECT_EQ(starts, 2);
  Restart();
  // Two pauses at uneven moments. If a second swing were started on top of the first, the path
  // measured below would no longer be 0.37 wide.
  for (float seconds : {0.7f, 0.2f}) {
    Wait(seconds);
    Pause();
  }
  Go("Swing");
  Wait(1);
  EXPECT_NEAR(Travel("CH_MallBabyBoy").x, 0.37f, 0.03f);

  // The seat has to be well away from its rest when it is stopped, or the way back would not be
  // tested.
  ASSERT_TRUE(WaitUntil([&] { return Position("SwingSeat").x > rest.x + 0.12f; }));
  Tap("SwingKnob");
  Restart();  // before it has come to rest
  Wait(1.2f);
  EXPECT_LT(Distance(Position("SwingSeat"), rest), 0.001f);
  EXPECT_FALSE(Moves("SwingSeat"));
}

TEST_F(MallBabyShop, MobilesAndSignMoveUntilATapOrARestart) {
  for (auto [prop, part] : {std::pair{"Mobiles", "Strand2/Figure"}, {"StorkSign", "Rocking/Bundle"}}) {
    Vector2 rest = Position(part);
    for (bool restarts : {true, false}) {
      SCOPED_TRACE(Text(prop, restarts ? ", restart" : ", tap"));
      Tap(prop);
      Wait(2);
      EXPECT_TRUE(Moves(part));
      // Waits for a pose more than 0.15 off, so that staying where it stopped would fail the check
      // below. The part is copied into the capture by name, since structured bindings can't be
      // captured under every C++ standard.
      ASSERT_TRUE(WaitUntil([&, part = part] { return Distance(Position(part), rest) > 0.15f; }));
      restarts ? Restart() : Tap(prop);
      Wait(0.4f);
      EXPECT_LT(Distance(Position(part), rest), 0.001f);
      EXPECT_FALSE(Moves(part));
    }
  }
}

TEST_F(MallBabyShop, MobilesWithoutPosesStayStill) {
  Get<Custom::TYCStoresMobileAnimation>("Mobiles").positions.clear();
  Tap("Mobiles");
  EXPECT_FALSE(Moves("Strand2/Figure"));
  EXPECT_NE(Errors().find("positions"), std::string::npos);
}

TEST_F(MallBabyShop, TheCarouselTurnsWithFiveToysAlsoAfterARestart) {
  auto carousel = []() -> auto& { return Get<Custom::TYCStoresHangingToys>("Carousel"); };
  CountStartsOf(carousel().OnCarouselStart);
  // The fish is the fourth toy and the bee the fifth, and the carousel turns from five on.
  Hand("HangingFish", "Carousel/Arm2/Hook");
  EXPECT_FALSE(Moves("HangingFish"));
  Hand("HangingBee", "Carousel/Arm5/Hook");
  EXPECT_TRUE(Moves("HangingFish"));
  EXPECT_EQ(starts, 1);

  Restart();
  EXPECT_TRUE(Moves("HangingFish"));
  EXPECT_EQ(carousel().numberOfToys, 5);
  // Back to four toys: the carousel has to run down within 2 s, and start again with the next toy.
  Get<TYSocket>("Carousel/Arm5/Hook").DiscardAll();
  Wait(2);
  EXPECT_FALSE(Moves("HangingFish"));
  Hand("HangingHeart", "Carousel/Arm5/Hook");
  EXPECT_TRUE(Moves("HangingFish"));
}

TEST_F(MallBabyShop, TheUnicornGallopsOnlyWithARider) {
  // Also checks that the knob's picture agrees with the movement. Each call takes about 2.5 s, so
  // the ride has to keep its state for that long.
  auto gallops = [&] {
    Wait(0.5f);
    bool moves = Moves("Unicorn/Steed");
    EXPECT_EQ(Picture("UnicornKnob"), moves ? "unicorn-on" : "unicorn-off");
    return moves;
  };
  Tap("UnicornKnob");
  EXPECT_FALSE(gallops());
  Hand("CH_MallBabyBoy", "Unicorn/Steed/Saddle");
  for (bool expected : {true, false, true}) {
    Tap("UnicornKnob");
    EXPECT_EQ(gallops(), expected);
  }
  Restart();
  // Unlike the carousel, the unicorn stands still after a restart, although the rider is still in
  // the saddle, and needs a new tap.
  EXPECT_FALSE(gallops());
  Tap("UnicornKnob");
  EXPECT_TRUE(gallops());
  Carry("CH_MallBabyBoy", At(-2, 0.6f));
  EXPECT_FALSE(gallops());
}

TEST_F(MallBabyShop, BabiesAreDressedAndPutIntoPitCotAndPram) {
  // The rompers are put on one over the other without undressing the baby, so a worn one must not
  // keep the next from being taken.
  for (auto romper : {"FrogRomper", "BerryRomper", "StarRomper", "RainbowRomper"}) {
    Hand(romper, "CH_MallBabyBoy");
    EXPECT_TRUE(IsIn(romper, "CH_MallBabyBoy")) << romper;
  }
  for (auto place : {"PramSeat", "Cradle/Place", "PitSeat2"}) {
    Hand("CH_MallBabyBoy", place);
    EXPECT_TRUE(IsIn("CH_MallBabyBoy", place)) << place;
  }
  Restart();
  Wait(0.2f);
  EXPECT_NEAR(Position("PramDoll2").x - Position("PramDoll1").x, 0.6f, 0.01f);
}

TEST_F(MallBabyShop, WhoIsTappedOutOfASeatStandsOnTheGround) {
  Hand("CH_MallNanny", "PitSeat2");
  float seat = Position("CH_MallNanny").y;
  Get<TYSocket>("PitSeat2").SetCollider(false);  // as when the pram stands in front of it
  Tap("CH_MallNanny");
  Wait(2);
  ASSERT_FALSE(IsIn("CH_MallNanny", "PitSeat2"));
  // With the seat's collider off the tap still has to free her, and she has to sink at least 0.3
  // below the height at which she sat.
  EXPECT_LT(Position("CH_MallNanny").y, seat - 0.3f);
}

}
