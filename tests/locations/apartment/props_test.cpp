/*
 * Plays the flat's small props, many of which act on a timer of their own: a parcel, letters, a
 * clock, a toy spaceship, a floating note, an orrery and a dragonfly. Long delays are shortened by
 * setting a counter or a waiting time on the component, in two cases followed by a restart so that
 * the new value counts from the beginning. Most tests then restart in the middle of a motion and
 * check that the prop is neither lost nor stuck, and that nothing is given out twice.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/drawing/world_text.h"
#include "engine/effects/particle_system.h"
#include "engine/machines/state_machine.h"
#include "engine/time/calendar.h"
#include "locations/apartment/frog.h"
#include "locations/apartment/post.h"
#include "save/save_manager.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class FlatProps : public PlayedApp {
 protected:
  FlatProps() : PlayedApp("apartment") {}

  static bool Blows(const Which& thing) { return Get<ParticleSystem>(thing).IsEmitting(); }
  static float Height(const Which& thing) { return Thing(thing).transform.LocalPosition().y; }
  static int Hearts() { return Core::TYSaveManager::Instance()->commonData.Hearts(); }
  // An empty box gives an empty reference, which is what the count of full boxes below relies on.
  static Ref<Core::TYDraggableObject> LetterIn(int box) {
    return Get<Core::TYSocket>(Text("LetterBox", box)).FirstToy();
  }
  static int FullBoxes() { return !!LetterIn(1) + !!LetterIn(2) + !!LetterIn(3); }
};

TEST_F(FlatProps, TheParcelGivesOneHeartAndComesBackAlsoWhenLeftHalfWay) {
  Go("Hall");
  int hearts = Hearts();
  Vector2 inside = Position("Box/Heart");
  Tap("Delivery/Box");
  // The heart is credited at the tap itself and not when its flight ends, so the restart half-way
  // can neither lose it nor give it twice.
  EXPECT_EQ(Hearts(), hearts + 1);
  EXPECT_FALSE(CanTouch("Delivery/Box"));
  Wait(0.5f);
  EXPECT_GT(Position("Box/Heart").y, inside.y + 1);
  Restart();
  Wait(1);
  EXPECT_FALSE(Shows("Delivery/Box"));
  EXPECT_EQ(Hearts(), hearts + 1);

  // With 59 of the 60 rounds done, one round of ten seconds is left. After 1 + 5 seconds the
  // parcel must still be away, and after six more it must be there.
  Get<StateMachine>("Delivery").SetInt("waited", 59);  // of sixty times ten seconds
  Wait(5);
  EXPECT_FALSE(Shows("Delivery/Box"));
  Wait(6);
  ASSERT_TRUE(Shows("Delivery/Box/Closed"));
  EXPECT_FALSE(Shows("Delivery/Box/Open"));
  // The heart flew up last time, so it has to be put back into the box before the parcel is opened
  // again.
  EXPECT_NEAR(Position("Box/Heart").y, inside.y, 0.01f);
  Tap("Delivery/Box");
  Wait(1);
  EXPECT_TRUE(Shows("Delivery/Box/Open"));
  // The open box is still there one second after the tap and must have vanished by 1.4.
  Wait(0.4f);
  EXPECT_FALSE(Shows("Delivery/Box"));
  EXPECT_TRUE(Heard("poof"));
  EXPECT_EQ(Hearts(), hearts + 2);
}

TEST_F(FlatProps, TheParcelIsBackAfterTenMinutesAndOpensAgain) {
  Go("Delivery");
  Tap("Delivery/Box");
  // Ten minutes are 600 seconds: at 595 the parcel must still be missing, and at 610 it can be
  // opened.
  Wait(595);
  EXPECT_FALSE(Shows("Delivery/Box"));
  Wait(15);
  Tap("Delivery/Box");
  EXPECT_TRUE(Shows("Delivery/Box/Open"));
}

TEST_F(FlatProps, TheSprinklerStartsAgainWhileItsLastDropsStillFly) {
  Go("Roof");
  for (bool runs : {true, false, true}) {
    Tap("LawnSprinkler");
    // The wait is short on purpose: at the third tap drops from the first run are still in the
    // air, and they must not keep the sprinkler from starting.
    Wait(0.2f);
    EXPECT_EQ(Blows("LawnSprinkler"), runs);
  }
}

TEST_F(FlatProps, LettersComeIntoFreeBoxesUntilAllAreOutAndAgainWhenOneIsThrownAway) {
  Go("Hall");
  Get<Custom::Apartment::TYCApartmentLetterSpawner>("Postman").waitTime = 2;
  Restart();
  // Three letters at two seconds each take about six seconds; the rest of the nine gives the
  // postman a round in which he finds no free box.
  Wait(9);
  ASSERT_EQ(FullBoxes(), 3) << "and a round has passed with all of them full";
  // Each letter taken out is replaced within 2.5 seconds. After three of them all six letters are
  // in use, three on the floor and three in the boxes.
  for (int box : {2, 1, 3}) {
    Carry(LetterIn(box), At(-18 + box * 1.5f, 0.8f));
    Wait(2.5f);
    ASSERT_EQ(FullBoxes(), 3);
  }
  auto last = LetterIn(2);
  Carry(last, At(-18, 0.8f));
  Wait(5);
  EXPECT_EQ(FullBoxes(), 2) << "there are only six";
  Carry(last, "WasteBasket");
  Wait(4);
  // The letter thrown away is the very one that comes back, and it goes into the box that was
  // free.
  EXPECT_EQ(LetterIn(2), last);
  EXPECT_TRUE(CanTouch(last));
}

TEST_F(FlatProps, TheClockShowsTwoDigitsAndThePresentTimeAfterARestart) {
  auto shown = [] { return Get<WorldText>("DigitalClock").text; };
  // Half past the minute leaves thirty seconds before the display would change by itself, so the
  // short waits below can't disturb it. The negative daylight-saving field lets mktime work out
  // which time applies.
  std::tm morning{.tm_sec = 30, .tm_min = 7, .tm_hour = 9, .tm_mday = 5, .tm_year = 126, .tm_isdst = -1};
  Go("Hall");
  Tap("DigitalClock");
  SetDate(std::mktime(&morning));
  Wait(2);
  EXPECT_EQ(shown(), "");
  Tap("DigitalClock");
  EXPECT_EQ(shown(), "09 : 07");
  SetDate(Calendar::Now() + 60);
  Wait(1.1f);
  EXPECT_EQ(shown(), "09 : 08");
  Restart();
  SetDate(std::mktime(&morning) + 3600);
  Wait(1.1f);
  EXPECT_EQ(shown(), "10 : 07");
}

TEST_F(FlatProps, TheCupboardsDoorKeepsFingersOffItsShelvesWhileItIsShut) {
  Go("Hall");
  EXPECT_FALSE(CanTouch("Torch"));
  Tap("Closet/Door");
  // The door is saved open, and the shelves behind it must be open to fingers again too.
  Restart();
  Wait(0.5f);
  EXPECT_TRUE(Shows("Closet/Door/Open"));
  EXPECT_TRUE(CanTouch("Torch"));
  Tap("Closet/Door");
  Wait(0.5f);
  EXPECT_TRUE(Shows("Closet/Door/Closed"));
  EXPECT_FALSE(CanTouch("Torch"));
}

TEST_F(FlatProps, WhatWasOnRunsAfterARestartAndOneTapEndsIt) {
  Go("LivingRoom");
  Tap("Tank");
  EXPECT_TRUE(Heard("glass"));
  Tap("AirConditioner");
  Go("Roof");
  Tap("LawnSprinkler");
  Go("Nursery");
  Tap("Spaceship");
  EXPECT_TRUE(Shows("Spaceship/Lit"));
  // The blinking starts some time after the light: not yet at 2.5 seconds, but by 3.2 after the
  // restart.
  Wait(2.5f);
  EXPECT_FALSE(Shows("Spaceship/Blinking"));
  Restart();
  Wait(3.2f);
  EXPECT_TRUE(Shows("Spaceship/Lit"));
  EXPECT_TRUE(Shows("Spaceship/Blinking"));
  EXPECT_EQ(Get<SpriteRenderer>("Spaceship/Lit").color.a, 1);
  // Three taps switch it off, on and off again. The middle one starts a new delay for the
  // blinking, which the last has to cancel.
  for (int taps = 0; taps < 3; ++taps) Tap("Spaceship");
  Wait(0.1f);
  // The range allows an alpha from 0.4 to 0.9, so the glow must have begun to fade but not be
  // gone.
  EXPECT_NEAR(Get<SpriteRenderer>("Afterglow").color.a, 0.65f, 0.25f) << "its light dies down slowly";
  Wait(3.2f);
  EXPECT_FALSE(Shows("Spaceship/Lit"));
  EXPECT_EQ(Get<SpriteRenderer>("Afterglow").color.a, 0);
  EXPECT_FALSE(Shows("Spaceship/Blinking")) << "it was switched off before they came";

  for (auto [room, prop] : {std::pair{"LivingRoom", "AirConditioner"}, {"Roof", "LawnSprinkler"}}) {
    SCOPED_TRACE(prop);
    Go(room);
    EXPECT_TRUE(Blows(prop));
    Tap(prop);
    EXPECT_FALSE(Blows(prop));
  }
}

TEST_F(FlatProps, AHeldNoteSoundsAgainAndAgainAndIsNeverLeftInTheAir) {
  Go("LivingRoom");
  float rest = Height("NoteE");
  constexpr Color unplayed{0, 0, 0, 1};
  // The note is painted black first, so that any other colour afterwards must come from its being
  // played.
  Get<SpriteRenderer>("NoteE").color = unplayed;
  // Empties the record of sounds, so the text compared below holds just the notes of this one
  // press.
  Sounds();
  Press("NoteE", 1.3f);
  EXPECT_NE(Get<SpriteRenderer>("NoteE").color, unplayed);
  EXPECT_EQ(Sounds(), "note-e note-e note-e ");
  EXPECT_GT(Height("NoteE"), rest + 0.3f);
  Wait(1);
  EXPECT_NEAR(Height("NoteE"), rest, 0.01f);
  Press("NoteE", 0.5f);
  // The restart catches the note in the air; it must be saved or restored at its place of rest.
  Restart();
  Wait(1);
  EXPECT_NEAR(Height("NoteE"), rest, 0.01f);
}

TEST_F(FlatProps, TheSunIsUpExactlyWhileThePlanetsAreInLine) {
  Go("Nursery");
  Tap("Stick2");
  Wait(1.5f);
  EXPECT_TRUE(Shows("Orrery/Night"));
  EXPECT_FALSE(Heard("sunrise"));
  // The second stick alone was not enough; this one completes the line and the sunrise begins.
  Tap("Stick4");
  Wait(0.3f);
  EXPECT_TRUE(Heard("sunrise"));
  // Moves the first stick out of line, to a height of 0.4, before the sunrise is over. The night
  // must win in the end, whichever of the two changes finishes last.
  Tap("Stick1");  // while it rises
  Wait(1.5f);
  EXPECT_TRUE(Shows("Orrery/Night"));
  EXPECT_NEAR(Height("Stick1"), 0.4f, 0.001f);

  Tap("Stick1");
  // The stick is still sliding back when the game restarts; it has to arrive at 0 and count as in
  // line.
  Restart();
  Wait(1.5f);
  EXPECT_TRUE(Shows("Orrery/Day"));
  EXPECT_NEAR(Height("Stick1"), 0, 0.001f);
  Tap("Stick3");
  Wait(1.5f);
  EXPECT_TRUE(Shows("Orrery/Night"));
}

TEST_F(FlatProps, TheDragonflyComesOnceAfterEachStartAndIsNeverLeftOnItsWay) {
  // The reed's place is written out as fixed coordinates, so a dragonfly that was saved somewhere
  // else can't become its own yardstick.
  auto isOnReed = [] { return Distance(Position("Dragonfly"), Vector2{79.558f, 1.9828f}) < 0.01f; };
  Go("Roof");
  EXPECT_TRUE(isOnReed());
  Get<Custom::Apartment::TYCApartmentFrogEatingDragonfly>("Dragonfly").waitTime = 3;
  Restart();
  ASSERT_TRUE(WaitUntil([&] { return !isOnReed(); }));
  // The small frog is hidden while the dragonfly is on its way and has to be back when the flight
  // is broken off.
  EXPECT_FALSE(Shows("Froglet"));
  Restart();
  Wait(0.1f);
  EXPECT_TRUE(isOnReed());
  EXPECT_TRUE(Shows("Froglet"));

  ASSERT_TRUE(WaitUntil([] { return Shows("Frog/Snapping"); }));
  EXPECT_LT(Distance(Position("Dragonfly"), Position("Frog")), 0.3f);
  Wait(0.6f);
  EXPECT_TRUE(isOnReed());
  // Five seconds are longer than the waiting time of three set above, so a second flight after the
  // same start would show here.
  EXPECT_FALSE(WaitUntil([&] { return !isOnReed(); }, 5));
  EXPECT_TRUE(Shows("Frog/Sitting"));
}

}
