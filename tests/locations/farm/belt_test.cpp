/*
 * Sends toys along the farm's belt from Yard to Market and sells them to the pig, then reads
 * positions, sockets, button pictures and the balance. Restarts and pauses fall in the middle of a
 * ride or a meal, where a thing could get lost or be paid for twice. The fixture's own check
 * therefore pairs the balance with an empty Tummy.
 */
#include "core/sockets/socket.h"
#include "engine/animation/animator.h"
#include "locations/farm/conveyor_belt.h"
#include "locations/farm/market.h"
#include "tests/fixtures/farm.h"

namespace Tillory::Test {

using namespace Custom::FarmHouse;

class FarmBelt : public Farm {
 protected:
  static void ExpectSold(int coins) {
    EXPECT_EQ(Get<TYCFarmHouseMarket>("Pig").balance, coins);
    EXPECT_EQ(Get<Core::TYSocket>("Tummy").Count(), 0);
  }
};

TEST_F(FarmBelt, CarriesThingsFromTheYardThroughTheBarnIntoThePig) {
  Go("Yard");
  Carry("Pumpkin", "Track");
  Carry("Wool", "Track");
  Tap("YardButton");
  EXPECT_EQ(Picture("YardButton/Light"), "bottom-green");
  float start = Position("Wool").x;
  Wait(1);
  // The belt runs at one unit a second; the tolerance leaves room for the length of a frame.
  EXPECT_NEAR(Position("Wool").x, start + 1, 0.05f);

  Go("Barn");
  ASSERT_TRUE(WaitUntil([] { return IsIn("Wool", "Barn"); }));
  Restart();  // it goes on, and any button stops it
  ASSERT_TRUE(WaitUntil([] { return Position("Wool").x > Position("BarnButton").x; }));
  Tap("BarnButton");
  EXPECT_EQ(Picture("BarnButton/Light"), "bottom-red");
  start = Position("Wool").x;
  Wait(1);
  EXPECT_EQ(Position("Wool").x, start);
  Tap("BarnButton");

  Go("Market");
  ASSERT_TRUE(WaitUntil([] { return Get<TYCFarmHouseMarket>("Pig").balance == 2; }, 20));
  Wait(3);
  ExpectSold(2);
  Go("Yard");
  EXPECT_TRUE(IsIn("Wool", "Yard"));  // what is sold begins anew
}

TEST_F(FarmBelt, ThrowsOffWhoRidesASkateboard) {
  Go("Yard");
  Put("toys/skateboard", At(8, 0.6f), "Skateboard");
  Wait(0.1f);
  Thing("Skateboard").name = "skateboard";
  Carry("CH_FarmCowBoy", "skateboard");
  ASSERT_TRUE(IsIn("CH_FarmCowBoy", "skateboard"));
  Carry("skateboard", "Track");
  Wait(1);
  EXPECT_FALSE(IsIn("skateboard", "Track"));
}

TEST_F(FarmBelt, ThePigPaysOnceForEachThingAlsoIfTheGameIsLeftMeanwhile) {
  Go("Market");
  for (auto* food : {"Apples", "Oranges", "Tomatoes"}) Carry(food, "Tummy");
  EXPECT_EQ(Get<TYCFarmHouseMarket>("Pig").balance, 3);
  Pause();
  ExpectSold(3);
  Carry("Apples", "Tummy");
  Wait(0.5f);
  Restart();
  // The fourth fruit went in half a second before the restart: 3 would mean that its coin was
  // lost, 5 that it was paid twice.
  ExpectSold(4);
  Wait(3);
  EXPECT_NEAR(Thing("Jaw").transform.LocalPosition().y, -0.873f, 0.001f);
}

TEST_F(FarmBelt, ThePigLeavesAloneWhatTheBasketHasHandedOutAgain) {
  Go("Market");
  PutPerson(CharacterBodyType::Adult, CharacterGender::Female, At(3, 0.5f), "Ann");
  Carry("Apples", At(0, 1));
  for (auto hand : {"LeftHand", "RightHand"}) Carry("Apples", Text("Ann/Sprites/", hand));
  // Three apples are out by now, one put down and two in her hands, so the next one taken reuses
  // the one in the Tummy. The pig still pays for it, but must not put it away while it is held.
  Carry("MarketApple1", "Tummy");
  Carry("Apples", At(2, 1));  // the last one brings the first one back
  Keep("Apples", At(2, 5));
  Wait(2);
  EXPECT_TRUE(Thing("MarketApple1").IsActive());
  LetGo();
  Wait(1);
  EXPECT_TRUE(CanTouch("MarketApple1"));
  ExpectSold(1);
}

TEST_F(FarmBelt, TheBoardCountsTo9999) {
  Go("Market");
  auto& market = Get<TYCFarmHouseMarket>("Pig");
  // A -1 stands for a place without a picture, so 9 shows its units alone. The last row repeats
  // the digits of 9876, because at 10000 the board keeps what it showed before; the rows must stay
  // in this order.
  for (auto [coins, units, tens, thousands] :
       std::vector<std::array<int, 4>>{{9, 9, -1, -1}, {10, 0, 1, -1}, {9876, 6, 7, 9}, {10000, 6, 7, 9}}) {
    SCOPED_TRACE(coins);
    market.balance = coins;
    market.UpdateBalance();
    for (auto [place, digit] : {std::pair("Units", units), {"Tens", tens}, {"Thousands", thousands}})
      EXPECT_EQ(Picture(place), digit < 0 ? "" : "digit-" + std::to_string(digit));
  }
}

}
