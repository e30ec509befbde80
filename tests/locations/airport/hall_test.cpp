/*
 * Plays through the airport's hall and entrance as a user would, with taps, drags and waits, and
 * then looks at sprites, positions and what can be touched. The fixture enters the hall before
 * each test, so a test starts there and goes back itself after a restart. Pay is the shared step
 * of the phone machine tests: it fetches one coin and puts it into the slot. The waits matter,
 * since much of what is checked appears only after an animation has run.
 */
#include <regex>

#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/touch/clickable.h"
#include "engine/physics/collider.h"
#include "locations/airport/departure_board.h"
#include "locations/airport/ring_game.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Airport;

class Hall : public PlayedApp {
 protected:
  Hall() : PlayedApp("airport") { Go("Hall"); }

  // Buys one coin and spends it. The search runs from Money6 down to Money1 and returns with the
  // first active coin, so one call never pays twice, and the failure is reached only when none of
  // the six is active.
  void Pay() {
    Tap("Exchange/Button");
    Wait(1.5f);
    for (int coin = 6; coin >= 1; --coin) {
      auto& money = Thing("Money" + std::to_string(coin));
      if (money.IsActive()) return Carry(money, "Exchange/Slot");
    }
    ADD_FAILURE() << "No coin came";
  }
};

TEST_F(Hall, TheBoardShowsOtherPlacesAtEachStartAndTap) {
  auto& board = Get<TYCAirportDepartureBoard>("Departures");
  // Checks each row as it goes and returns all times and names as one string, so a single
  // comparison of two readings shows whether the board has changed.
  auto read = [&] {
    std::string text;
    std::set<std::string> places;
    for (size_t row = 0; row < board.timesText.size(); ++row) {
      // Hours run from 01 to 22 and minutes from 00 to 59: "07:45" passes, "00:15" and "23:10" do
      // not.
      EXPECT_TRUE(std::regex_match(board.timesText[row]->text, std::regex("(0[1-9]|1\\d|2[0-2]):[0-5]\\d")));
      EXPECT_TRUE(std::regex_match(board.namesText[row]->text, std::regex("[A-Z]{1,2} \\d{2,3}")));
      text += board.timesText[row]->text + board.namesText[row]->text;
      places.insert(board.flagRenderers[row]->sprite->name);
    }
    // A set keeps a repeated sprite name once, so two equal flags among five rows would give 4
    // here.
    EXPECT_EQ(places.size(), 5u);
    return text;
  };
  Wait(2);
  auto first = read();
  Tap("Departures");
  Wait(1.5f);
  EXPECT_NE(read(), first);
  EXPECT_NEAR(board.objectsToRoll[0]->transform.EulerAngles().x, 0, 0.1f);
  EXPECT_TRUE(CanTouch("Departures"));
}

TEST_F(Hall, TheMachinePrintsOneTicketAfterTheOther) {
  Tap("Print");
  Wait(1.5f);
  EXPECT_EQ(Picture("Slot/Ticket1"), "ticket-1");
  EXPECT_FALSE(CanTouch("Print"));
  Carry("Ticket1", At(-2, 1));
  Tap("TicketMachine/Right");
  Tap("Print");
  Wait(1.5f);
  EXPECT_EQ(Picture("Slot/Ticket5"), "ticket-2");

  Restart();  // one waits in the slot: the next one pushes it out
  Go("Hall");
  Tap("Print");
  Wait(1.5f);
  EXPECT_TRUE(IsIn("Ticket2", "Slot") || IsIn("Ticket1", "Slot"));
  EXPECT_FALSE(IsIn("Ticket5", "Slot"));
  EXPECT_TRUE(CanTouch("Ticket5"));
  EXPECT_NEAR(Position("Ticket5").y, 1.5f, 1.5f);
}

TEST_F(Hall, SoManyCoinsOpenAPhonesWindow) {
  for (int window = 1; window <= 3; ++window) {
    std::string number = std::to_string(window);
    // Each round must start from zero coins. In round two, two coins have to open Glass2; if the
    // coin of round one still counted, there would be three and Glass3 would open.
    for (int coins = 1; coins <= window; ++coins) Pay();
    for (int other = 1; other <= 3; ++other)
      EXPECT_EQ(CanTouch("Exchange/Glass" + std::to_string(other)), other == window) << window;
    Tap("Exchange/Glass" + number);
    Wait(1.5f);
    Carry("Phones" + number, At(-1, 1));
    Wait(1.5f);
    EXPECT_FALSE(CanTouch("Phones" + number));
    // The glass is level with the phones again, so the window has come back down in front of them.
    EXPECT_NEAR(Position("Glass" + number).y, Position("Phones" + number).y, 0.01f);
  }
}

TEST_F(Hall, ThereIsAlwaysAnotherPhone) {
  for (int phone = 1; phone <= 4; ++phone) {
    SCOPED_TRACE(phone);
    Pay();
    Tap("Exchange/Glass1");
    Wait(1.5f);
    Carry("Phones1", At(-1, 1));
    Wait(1.5f);
    EXPECT_FALSE(CanTouch("Phones1"));  // it came, and its window is shut
  }
}

TEST_F(Hall, AFourthCoinComesBackAndARestartForgetsAll) {
  for (int coins = 0; coins < 4; ++coins) Pay();
  Wait(2);
  EXPECT_TRUE(CanTouch("Money1"));
  EXPECT_TRUE(CanTouch("Exchange/Glass3"));
  // Nothing waits between these taps and the restart, so both are cut off at their very start. One
  // coin afterwards must open Glass1, which it could not do if the earlier three were still
  // counted.
  Tap("Exchange/Glass3");
  Tap("Exchange/Button");
  Restart();
  Go("Hall");
  Wait(1);
  EXPECT_FALSE(CanTouch("Phones3"));
  EXPECT_TRUE(CanTouch("Exchange/Button"));
  Pay();
  EXPECT_TRUE(CanTouch("Exchange/Glass1"));
}

TEST_F(Hall, TenRingsWinTheGameBehindThePoster) {
  auto& game = Get<TYCAirportPlaneEasterEgg>("RingGame");
  for (int round = 0; round < 2; ++round) {
    Tap("RingGame/Poster");
    auto isOver = [&] { return !game.plane->IsActive() || !game.IsPlaying(); };
    // True when a ring lies between 0.2 behind and 1.5 ahead of the plane and more than 0.1 above
    // it. A ring 1.0 ahead and 0.3 higher asks for a tap; one 2.0 ahead does not yet. The loop
    // below taps once for each such moment and gives up when 12 pass without one.
    auto isTooLow = [&] {  // for the ring that comes next
      return std::ranges::any_of(game.ringPool, [&](auto& ring) {
        Vector2 way = ring->transform.Position() - game.plane->transform.Position();
        return way.x > -0.2f && way.x < 1.5f && way.y > 0.1f;
      });
    };
    while (WaitUntil([&] { return isTooLow() || isOver(); }, 12) && !isOver()) Tap("RingGame/View/Band");
    EXPECT_EQ(game.scoreText->text, " ") << round;
    // The score stays blank until the game has closed itself; only then do the poster and the "0"
    // come back, and the second round can start from them.
    EXPECT_TRUE(WaitUntil([&] { return !game.IsPlaying(); }, 8));
    EXPECT_TRUE(CanTouch("RingGame/Poster"));
    EXPECT_EQ(game.scoreText->text, "0");
  }
}

TEST_F(Hall, TheGameEndsWhenNobodyPlaysOrLooks) {
  auto& game = Get<TYCAirportPlaneEasterEgg>("RingGame");
  Tap("RingGame/Poster");
  Wait(3);
  Go("Security");
  EXPECT_FALSE(game.IsPlaying());
  Go("Hall");
  Tap("RingGame/Poster");
  EXPECT_TRUE(game.IsPlaying());
  EXPECT_TRUE(WaitUntil([&] { return !game.IsPlaying(); }, 60));
  EXPECT_TRUE(CanTouch("RingGame/Poster"));
}

TEST_F(Hall, SomebodyRidesOnTheTwoWheeler) {
  Carry("CH_AirportClerk", "Segway/Deck");
  Wait(1);
  // The ride below means nothing without a rider, so the test stops here if the clerk is not on
  // it.
  ASSERT_TRUE(IsIn("CH_AirportClerk", "Segway"));
  float from = Position("Segway").x;
  Carry("Segway", Position("Segway") + Vector2(-1.5f, 0.3f));
  Wait(2);
  // The hand moves it only 1.5 to the left, so it has to roll at least 1.0 further by itself.
  EXPECT_LT(Position("Segway").x, from - 2.5f);
  EXPECT_TRUE(IsIn("CH_AirportClerk", "Segway"));
}

TEST_F(Hall, GlassDoorsOpenForWhoComesAndShutBehindThem) {
  Go("Entrance");
  float shut = Position("GlassDoors/Left").x;
  auto isOpen = [&] { return Position("GlassDoors/Left").x < shut - 1.4f; };
  Tap("GlassDoors/Left");
  Wait(0.6f);
  EXPECT_TRUE(isOpen());
  Wait(6);
  // Compared exactly, not nearly: a leaf that stops a little short would shift its shut place with
  // each opening.
  EXPECT_EQ(Position("GlassDoors/Left").x, shut);
  EXPECT_TRUE(CanTouch("GlassDoors/Left"));
  // The traveller is held at the doors, not dropped, and the room has to change while the finger
  // is still down. LetGo ends the hold afterwards.
  Keep("CH_Traveller", Position("GlassDoors") + Vector2(0, 1));
  Wait(0.6f);
  EXPECT_TRUE(isOpen());
  EXPECT_TRUE(WaitUntil([] { return Room() == "Hall"; }, 3));
  LetGo();
}

}
