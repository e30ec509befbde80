/*
 * Drives the cinema's auditorium by taps and waits and checks what film, start button, room sound,
 * tickets and curtains do in answer. GoogleTest builds the fixture anew for each test, and its
 * constructor enters the auditorium. The helpers look their objects up at each call, so they can
 * also be used after Restart(). Begin() brings a film to the point where it runs, and CanBegin()
 * and IsFresh() then tell a paused film from one that has gone back to its beginning.
 */
#include "locations/cinema/screen.h"

#include "core/rooms/room.h"
#include "engine/video/video_player.h"
#include "locations/cinema/ticket_machine.h"
#include "tests/fixtures/cinema.h"

namespace Tillory::Test {

class CinemaScreen : public Cinema {
 protected:
  CinemaScreen() { Go("Auditorium"); }

  static VideoPlayer& Player() { return Get<VideoPlayer>("BigScreen"); }
  static std::string Film() { return Get<Custom::Cinema::TYCCinemaClipPlayer>("BigScreen").videoName; }
  // Stricter than CanBegin(): a paused film offers the button too, but only a reset screen has the
  // clapper showing and the room's own sound on.
  static bool IsFresh() {
    return Get<SpriteRenderer>("BigScreen/Screen/Start/Clapper").IsEnabled() && CanBegin() && !IsRoomSilent();
  }
  static bool CanBegin() { return Thing("BigScreen/Screen/Start/Button").IsActive(); }
  void Begin() {
    Tap("BigScreen/Screen/Start/Button");
    // Outlasts the lead-in between the tap and the film. A shorter wait could find the player
    // still at rest.
    Wait(3.3f);
    EXPECT_TRUE(Player().IsPlaying() && IsRoomSilent());
  }
  static bool IsRoomSilent() { return Get<TYRoom>("Auditorium").Mute(); }
};

TEST_F(CinemaScreen, ItShowsWhatTheMachineHasChosenAlsoAfterARestart) {
  // The steps add up, as each arrow goes on from the film before. The last one, hats, is what the
  // restart has to keep.
  for (auto [arrow, film] : {std::pair{"Left", "films/voyage"}, {"Right", "films/popcorn"}, {"Right", "films/hats"}}) {
    Tap(Text("Tickets/", arrow));
    Wait(0.2f);
    EXPECT_EQ(Film(), film);
  }
  Restart();
  EXPECT_EQ(Film(), "films/hats");
  EXPECT_EQ(Get<SpriteRenderer>("BigScreen/Screen/Still").sprite, Get<SpriteRenderer>("Tickets/Small").sprite);
}

TEST_F(CinemaScreen, ItsFilmEndsWithConfettiAlsoInTheFullView) {
  for (bool fillsView : {false, true}) {
    SCOPED_TRACE(fillsView);
    Begin();
    if (fillsView) Tap("BigScreen/Screen/Fill");
    // Called before the wait, so that the pop belongs to this round's ending and not to the one
    // before.
    Sounds();
    Wait(8);
    EXPECT_TRUE(IsFresh());
    EXPECT_FALSE(Thing("BigScreen/Overlay").IsActive());
    EXPECT_TRUE(Heard("pop"));
    EXPECT_FALSE(CanTouch("LeftConfetti"));
    Wait(2);
    EXPECT_TRUE(CanTouch("LeftConfetti"));
  }
}

TEST_F(CinemaScreen, WhateverTheChildDoesMeanwhileCallsOffTheStart) {
  struct Way {
    const char* name;
    std::function<void()> leave;
  };
  for (auto& [name, leave] : std::vector<Way>{{"another film", [&] { Tap("Tickets/Right"); }},
                                              {"the door", [&] { Tap("ToLobby"); }},
                                              {"another room", [&] { Go("Lobby"); }},
                                              {"a pause", [&] { Pause(); }}}) {
    SCOPED_TRACE(name);
    // Two of the ways lead out of the auditorium, so each round has to come back before it can tap
    // the button.
    Go("BigScreen");
    Tap("BigScreen/Screen/Start/Button");
    Wait(1);
    leave();
    // With the second before it this makes 5 s, more than the 3.3 s in Begin(), so a start that
    // was not called off would be playing by now.
    Wait(4);
    EXPECT_FALSE(Player().IsPlaying());
    EXPECT_TRUE(IsFresh());
  }
}

TEST_F(CinemaScreen, APausedFilmGoesOnWhereItStood) {
  for (auto& pause :
       std::vector<std::function<void()>>{[&] { Tap("BigScreen/Screen/Stop"); }, [&] { Tap("ToLobby"); }}) {
    Begin();
    Wait(2);
    pause();
    Wait(1);
    // Read a second after the pause, as the mark from which the film must go on.
    float stood = Player().Time();
    EXPECT_FALSE(Player().IsPlaying());
    EXPECT_TRUE(CanBegin() && !IsFresh());
    Go("BigScreen");
    Tap("BigScreen/Screen/Start/Button");
    Wait(0.5f);
    EXPECT_TRUE(Player().IsPlaying());
    // A film that stood at 2 s must now be between 2.3 and 2.7 s; one begun anew would be near 0.5
    // s.
    EXPECT_NEAR(Player().Time(), stood + 0.5f, 0.2f);
    Pause();
    EXPECT_TRUE(IsFresh());
  }
}

TEST_F(CinemaScreen, TwoFingersOnItCountOnce) {
  Begin();
  Wait(0.5f);
  const char *stop = "BigScreen/Screen/Stop", *start = "BigScreen/Screen/Start/Button";
  for (bool plays : {false, true}) {
    // The first tap of a pair wins and the second, which follows without a wait, is ignored: stop
    // then start leaves the film paused, start then stop leaves it playing. The second round needs
    // the pause left by the first.
    Tap(plays ? start : stop);
    Tap(plays ? stop : start);
    Wait(0.5f);
    EXPECT_EQ(Player().IsPlaying(), plays);
  }
}

TEST_F(CinemaScreen, TheMachinesTicketsCanBeTakenWheneverTheGameIsLeft) {
  Tap("Tickets");
  Wait(0.5f);
  Tap("Tickets");
  Wait(0.5f);
  Restart();
  Wait(1);
  EXPECT_TRUE(IsIn("Ticket2", "Tickets/Slot"));
  EXPECT_FALSE(IsIn("Ticket1", "Tickets"));
  for (auto ticket : {"Ticket1", "Ticket2"}) {
    Carry(ticket, At(-12, 1));
    Wait(1);
    EXPECT_FALSE(IsIn(ticket, "Tickets"));
  }
}

// Shut, they keep fingers from what they hide.
TEST_F(CinemaScreen, CurtainsHideTheScreenUntilTheyAreDrawnOrTheGameStarts) {
  // "a start" names no object; it stands for Restart() below. Each round needs the curtains open,
  // so its first check also proves that the previous way of opening them worked.
  for (auto* opens : {"ScreenCurtains", "ScreenCurtains/Left", "ScreenCurtains/Right", "a start"}) {
    SCOPED_TRACE(opens);
    EXPECT_TRUE(CanTouch("BigScreen/Screen/Start/Button"));
    Tap("ScreenCurtains");
    Wait(1.1f);
    EXPECT_FALSE(CanTouch("BigScreen/Screen/Start/Button"));
    // The std::string makes this compare the text; two plain pointers would compare addresses.
    opens == std::string("a start") ? Restart() : Tap(opens);
    Wait(1.1f);
  }
  EXPECT_TRUE(CanTouch("BigScreen/Screen/Start/Button"));
}

}
