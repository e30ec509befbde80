/*
 * Checks the park's booth game and the tickets it pays out. A game collects points until its time
 * is up, its prize sets a ticket's value, and that ticket then hangs in the arcade's slot until
 * somebody takes it. Six tickets go round: a used one returns to the roll and can be won again.
 * The cases also cover games that are broken off, restarts, and fingers that still tap when a game
 * has just ended.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/world_text.h"
#include "locations/park/counters.h"
#include "locations/park/game.h"
#include "locations/park/prizes.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;

class Booth : public PlayedApp {
 protected:
  Booth() : PlayedApp("booth") { Go("Game"); }

  TYCFrosk1Game& Game() { return Get<TYCFrosk1Game>("Booth"); }
  static std::string Text(const char* counter) { return Get<WorldText>(counter).text; }
  // As the child does: the knob, so many hits, and the time runs out.
  void Play(int hits) {
    // The knob is on the start screen before the first game and on the result screen after one, so
    // the visible screen decides which is tapped.
    Tap(Game().playScreen->IsActive() ? "PlayScreen/Play" : "ResetScreen/Play");
    for (int i = 0; i < hits; ++i) Game().AddPoint(1, Game().WorldPosition3() + Vector3{-4, 3, 0});
    // A game lasts 30 seconds, so 33 see it through to its end. The points, which take a moment to
    // fly in, are counted long before that.
    Wait(33);
  }
};

TEST_F(Booth, AGameCountsDownAndShowsWhatItWon) {
  Tap("PlayScreen/Play");
  EXPECT_TRUE(Game().IsPlaying());
  EXPECT_FALSE(Game().playScreen->IsActive());
  EXPECT_EQ(Text("Seconds"), "29");
  Game().AddPoint(5, Game().WorldPosition3() + Vector3{-4, 3, 0});
  EXPECT_EQ(Text("Points"), "0");  // it is on its way
  Wait(2);
  EXPECT_EQ(Text("Points"), "5");
  EXPECT_EQ(Thing("Booth/Flying").transform.ChildCount(), 0);
  // Of the 30 seconds 12 are taken away, which leaves 18. After 2 + 14 = 16 seconds the game still
  // runs, and two more end it.
  Game().AddTime(-12);
  Wait(14);
  EXPECT_TRUE(Game().IsPlaying());
  Wait(2);
  EXPECT_FALSE(Game().IsPlaying());
  EXPECT_TRUE(Game().resetScreen->IsActive());
  EXPECT_EQ(Text("Best"), "5");
  Wait(3);
  EXPECT_TRUE(Thing("Won/Ticket2").IsActive());
  EXPECT_NEAR(Thing("Won/Ticket2").transform.LocalScale().x, 1, 0.01f);
  EXPECT_FALSE(Thing("Won/Ticket3").IsActive());

  Game().AddPoint(5);  // too late
  EXPECT_EQ(Text("Points"), "5");
  // A poorer game replaces the tickets on show, but the best score stays at 5.
  Play(1);
  EXPECT_TRUE(Thing("Won/Ticket1").IsActive());
  EXPECT_FALSE(Thing("Won/Ticket2").IsActive());
  EXPECT_EQ(Text("Best"), "5");
}

TEST_F(Booth, ATicketOfItsValueHangsOutInTheArcade) {
  struct Case {
    int hits, value;
  };
  for (auto [hits, value] : {Case{9, 3}, {1, 1}, {4, 2}}) {
    SCOPED_TRACE(hits);
    Go("Game");
    Play(hits);
    Tap("ResetScreen/Tickets");
    Wait(1);
    EXPECT_EQ(Room(), "Arcade");
    auto& slot = Get<TYSocket>("GameTickets/Slot");
    ASSERT_EQ(slot.Count(), 1);
    EXPECT_EQ(TYCFrosk1GameTicket::GetTicketValue(slot.FirstToy()), value);
    EXPECT_TRUE(CanTouch(slot.FirstToy()));
    EXPECT_EQ(Picture("GameTickets/Box"), "slot-lit");
  }
  // The earlier ones fell out. Once none of the six is left, the one that hangs there is worth the best game from now
  // on.
  for (auto ticket : {"Ticket1", "Ticket2", "Ticket3"}) EXPECT_TRUE(CanTouch(ticket));
  // The three games used three of the six tickets, and these prizes use up the rest. The last one
  // hangs in the slot with a value of 2.
  for (int left = 3; left > 0; --left) Get<TYCFrosk1GamePrizeGiveAway>("Booth/Prize").GivePrize(2), Wait(1);
  // Zero hits means that no game is played and the ticket keeps its 2. Nine hits raise it to 3,
  // and the single hit after that must not lower it again.
  for (int hits : {0, 9, 1}) {
    Go("Game");
    if (hits > 0) Play(hits);
    Tap(hits > 0 ? "ResetScreen/Tickets" : "PlayScreen/Tickets");
    Wait(1);
    auto& slot = Get<TYSocket>("GameTickets/Slot");
    ASSERT_EQ(slot.Count(), 1);
    EXPECT_EQ(TYCFrosk1GameTicket::GetTicketValue(slot.FirstToy()), hits > 0 ? 3 : 2);
  }
}

TEST_F(Booth, AWinnerHasATicketAlsoWhenAllAreAbout) {
  Go("Arcade");
  auto hanging = [] { return Get<TYSocket>("GameTickets/Slot").FirstToy(); };
  auto win = [](int value) { Get<TYCFrosk1GamePrizeGiveAway>("Booth/Prize").GivePrize(value); };
  for (int i = 0; i < 6; ++i) win(1), Wait(1);
  EXPECT_TRUE(Get<TYSocket>("GameTickets/Roll").Toys().empty());
  auto last = hanging();
  // With the roll empty, a win changes the value of the ticket that already hangs there. A 3
  // raises it from 1, and the 2 that follows leaves it at 3.
  for (auto [won, value] : {std::pair{3, 3}, {2, 3}}) {
    win(won);
    EXPECT_EQ(hanging(), last);
    EXPECT_EQ(TYCFrosk1GameTicket::GetTicketValue(last), value);
  }
  last->DestroyMe();  // paid in, and won again at once
  Wait(1);
  win(2);
  Wait(1);
  // The ticket just paid in is the sole free one, so it must be the very same object that hangs
  // there again, within reach.
  ASSERT_EQ(hanging(), last);
  EXPECT_TRUE(CanTouch(last));
}

TEST_F(Booth, TicketsAndTheBestScoreOutlastARestart) {
  Play(9);
  Tap("ResetScreen/Tickets");
  Wait(1);
  auto won = Get<TYSocket>("GameTickets/Slot").FirstToy()->object.name;
  Carry(won, At(-3, 1));
  EXPECT_EQ(Picture("GameTickets/Box"), "slot");
  Restart();
  Wait(1);
  EXPECT_EQ(Text("Best"), "9");
  EXPECT_EQ(TYCFrosk1GameTicket::GetTicketValue(Get<TYDraggableObject>(won)), 3);
  EXPECT_EQ(Picture(won), "ticket-3-folded");
  // The tickets still on the roll must stay out of reach after the restart, and the one that was
  // taken must not.
  for (auto ticket : {"Ticket1", "Ticket2", "Ticket3"}) EXPECT_EQ(CanTouch(ticket), ticket == won) << ticket;
  // Used up, it waits for the next winner.
  Get<TYDraggableObject>(won).DestroyMe();
  Wait(3);
  EXPECT_TRUE(IsIn(won, "Roll"));
  EXPECT_FALSE(CanTouch(won));
}

TEST_F(Booth, AGameEndsAsItsRoomIsLeft) {
  // Leaving by the door and pausing must both end the game and bring back the start screen. The
  // four points still earn their two tickets, although the time was not up.
  for (bool byPause : {false, true}) {
    SCOPED_TRACE(byPause);
    Tap("PlayScreen/Play");
    Game().AddPoint(4);
    if (byPause)
      Pause();
    else
      Go("Arcade");
    EXPECT_FALSE(Game().IsPlaying());
    Go("Game");
    EXPECT_TRUE(Game().playScreen->IsActive());
    EXPECT_FALSE(Game().resetScreen->IsActive());
    EXPECT_EQ(Game().prize->TicketCount(), 2);
    EXPECT_EQ(Text("Seconds"), "");
  }
  Tap("PlayScreen/Play");
  EXPECT_EQ(Text("Seconds"), "29");
}

TEST_F(Booth, WithoutTimeItEndsAsItBegins) {
  // With no time at all, the game is over within the tap that starts it, and the result screen
  // must already stand there.
  Game().gameDuration = 0;
  Tap("PlayScreen/Play");
  EXPECT_FALSE(Game().IsPlaying());
  EXPECT_TRUE(Game().resetScreen->IsActive());
  Game().gameDuration = 30;
  // Clears the sounds of the first start, so that a "start" heard below could come from the second
  // tap alone.
  Sounds();
  Tap("ResetScreen/Play");
  EXPECT_FALSE(Game().IsPlaying() || Heard("start")) << "that finger was still busy with the game";
  Wait(1.5f);
  Tap("ResetScreen/Play");
  EXPECT_TRUE(Game().IsPlaying());
}

TEST_F(Booth, TheTicketsAnswerSoonAndANewGameOnceTheFingersRest) {
  struct {
    const char *button, *answer;
    float pause, earliest, latest;  // seconds from tap to tap, and from the end of the game to the answer
  } cases[] = {{"ResetScreen/Tickets", "tap", 0.2f, 1.4f, 1.9f},
               {"ResetScreen/Tickets", "tap", 0.7f, 1.4f, 2.4f},
               {"ResetScreen/Play", "start", 0.2f, 3.8f, 4.4f},  // it may be busy with the game still
               {"ResetScreen/Play", "start", 1.1f, 1.4f, 2.7f}};
  for (auto& each : cases) {
    SCOPED_TRACE(::Tillory::Text(each.button, " ", each.pause));
    Go("Game");
    Game().StartGame();
    Game().StopGame();
    const double end = Clock::Now();
    // Taps at a steady pace until the answer sounds, and gives up after nine seconds. The clock is
    // then one pause past the tap that was answered, which is why the pause is subtracted below.
    // Tapping every 0.2 seconds holds a new game back until at least 3.8 seconds, while a pace of
    // 1.1 seconds lets it start sooner, for instance at the tap at 2.2.
    for (Sounds(); !Heard(each.answer) && Clock::Now() < end + 9; Wait(each.pause)) Tap(each.button);
    EXPECT_GT(Clock::Now() - end - each.pause, each.earliest);
    EXPECT_LT(Clock::Now() - end - each.pause, each.latest);
    Wait(2);
    Go("Arcade");
  }
}

TEST_F(Booth, TicketsAreKnownByTheirHeight) {
  auto& kinds = Get<TYCFrosk1GameTicket>("Prize")._ticketTypes;
  for (auto& kind : kinds) {
    EXPECT_EQ(TYCFrosk1GameTicket::GetValue(kind.sprite_hold), kind.value);
    for (auto& other : kinds) {
      // A value is read from the sprite's height, so a more valuable kind must be over 1.2 times
      // as tall as a lesser one to be told apart.
      if (kind.value < other.value) EXPECT_GT(other.sprite_hold->rect.height, 1.2f * kind.sprite_hold->rect.height);
    }
  }
  // Starts at a value that is not 0, to show that a failed lookup resets it and does not leave it
  // alone.
  int32_t value = 7;
  EXPECT_FALSE(TYCFrosk1GameTicket::TryGetValue(kinds[0].sprite_folded, value));
  EXPECT_EQ(value, 0);
  EXPECT_FALSE(TYCFrosk1GameTicket::TrySetTicketValue(Get<TYDraggableObject>("Ticket1"), 4));
}

}
