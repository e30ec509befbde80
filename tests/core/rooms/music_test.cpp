/*
 * Plays whole apps and asks through Music() which tune is heard when the song of a place and
 * another source compete. The tests go to a player, switch it on by a tap or by carrying something
 * to it, give the change time to settle and compare names. Then they walk away, stop it or let it
 * run out to see what takes over.
 */
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

// What a child hears where more than one tune plays.
class RoomMusic : public Home {};

TEST_F(RoomMusic, AtTheFarEndOfAWideRoomItsOwnSongIsHeardAgain) {
  struct Case {
    const char* app;
    const char* player;
    std::function<void()> begin;
    const char* tune;
    const char* farEnd;
    const char* song;
  };
  for (auto& [app, player, begin, tune, farEnd, song] : std::vector<Case>{
           {"home", "Radio", [&] { Tap("Radio"); }, "waltz", "ToStreet", "living-room"},
           {"wedding", "DjDesk", [&] { Carry("123_others_disk_yellow", "DjDesk/Turntable"); }, "sun", "ToChapel",
            "party"},
           {"park", "Carousel", [&] { Tap("Carousel/Console/StartKnob"); }, "organ", "ToSplash", "fairground"}}) {
    SCOPED_TRACE(app);
    Open(app);
    Go(player);
    Wait(1);
    EXPECT_EQ(Music(), song);
    begin();
    Wait(1);
    EXPECT_EQ(Music(), tune);
    // Away first, then back: the tune has to play on unheard, or it would be missing on the
    // return.
    for (auto [place, heard] : {std::pair{farEnd, song}, {player, tune}}) {
      Go(place);
      Wait(0.5f);
      EXPECT_EQ(Music(), heard) << "at " << place;
    }
  }
}

TEST_F(RoomMusic, ACarOfTheMapPlaysItsTuneInPlaceOfTheStreets) {
  Go("Street");
  Tap("MapButton");
  Wait(1.5f);
  Tap("IceCreamCarButton");
  ASSERT_TRUE(WaitUntil([] { return CanTouch("IceCreamCar/Chime"); }));
  EXPECT_EQ(Music(), "street");
  Tap("IceCreamCar/Chime");
  Wait(0.5f);
  EXPECT_EQ(Music(), "tune");
  Go("LivingRoom");
  Wait(0.5f);
  EXPECT_EQ(Music(), "living-room");
  Go("Street");
  Wait(0.5f);
  EXPECT_EQ(Music(), "tune");
  // The same tap that switched the chime on switches it off; until then it has outlasted the stay
  // in the living room.
  Tap("IceCreamCar/Chime");
  Wait(0.5f);
  EXPECT_EQ(Music(), "street");
}

TEST_F(RoomMusic, AShortFilmIsHeardAloneToo) {
  Open("cinema");
  for (auto& [name, end, heard] : std::vector<std::tuple<const char*, std::function<void()>, const char*>>{
           {"its end", [&] { Wait(8.5f); }, "lobby"},
           {"its button: it goes on in its set", [&] { Tap("SmallTelevision/Overlay/Close"); }, "wool"},
           {"a pause", [&] { Pause(); }, "wool"},
           {"another room", [&] { Go("Marquee"); }, "marquee"},
           {"a restart", [&] { Restart(); }, "lobby"}}) {
    SCOPED_TRACE(name);
    Go("SmallTelevision");
    // Two of the endings leave the film running. It is over within 9.5 seconds of its start, as
    // the first round shows, so this wait lets it run out before the next one.
    Wait(9);
    for (int taps = 0; taps < 2; ++taps) Tap("SmallTelevision/Case");
    Wait(0.5f);
    EXPECT_EQ(Music(), "wool");
    end();
    Wait(0.5f);
    EXPECT_EQ(Music(), heard);
  }
}

TEST_F(RoomMusic, ShortPiecesOfMusicAreHeardAloneToo) {
  for (auto& [app, player, piece, song] : {std::tuple{"museum", "Gramophone", "voyage", "foyer"},
                                           {"museum", "MusicButton", "stars", "space-hall"},
                                           {"police", "Carousel/StartKnob", "carousel", "dog-yard"}}) {
    SCOPED_TRACE(player);
    Open(app);
    Go(player);
    Wait(1);
    Tap(player);
    Wait(1);
    EXPECT_EQ(Music(), piece);
    // The piece runs out by itself, without a second tap, and gives the room back to its song.
    Wait(18);
    EXPECT_EQ(Music(), song);
  }
}

TEST_F(RoomMusic, AYardWithoutASongHearsItsLoudspeakersAndItsDiscsUpToTheGate) {
  Open("street");
  // The round without a disc comes first, since nothing takes the disc off the turntable again.
  for (const char* disc : {"", "SunDisc"}) {
    Go("Speakers");
    if (*disc) Carry(disc, "Turntable");
    Go("ToStreet");
    Wait(1);
    EXPECT_EQ(Music(), *disc ? "sun" : "skate-yard");
  }
}

TEST_F(RoomMusic, TheChapelHearsItsPianoUpToTheFarEndAndNobodyElseDoes) {
  Open("wedding");
  Go("Piano");
  Carry("ParadeRoll", "Piano/Slot");
  // The garden in between shows that the roll isn't heard there but plays on: nobody starts it
  // again for the last place.
  for (auto [place, heard] : {std::pair{"ToParty", "roll-parade"}, {"Garden", "garden"}, {"Piano", "roll-parade"}}) {
    Go(place);
    Wait(1);
    EXPECT_EQ(Music(), heard) << place;
  }
}

}
