/*
 * Checks the dance school's things that make music or dance: piano, loudspeakers, boombox,
 * ballerina, disc player and backdrop machine. The helpers read whether a thing's animation plays,
 * how large it is, which clip it holds and whether the room's own sound is muted for it. Each test
 * enters the room it needs and then uses Restart() to find out which states are kept and which
 * begin anew.
 */
#include "locations/dance_school/music_props.h"

#include "core/rooms/room.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_source.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class DanceMusic : public PlayedApp {
 protected:
  DanceMusic() : PlayedApp("dance-school") {}
  static bool Dances(const Which& thing) { return Get<Extensions::TYEObjectAnimation>(thing).isPlaying; }
  static float Size(const Which& thing) { return Thing(thing).transform.LocalScale().x; }
  // Finds the room from the thing itself, through the TYRoom above it, so no room name is needed.
  static bool RoomIsSilent(const Which& thing) { return Thing(thing).GetComponentAbove<TYRoom>()->Mute(); }
  static std::string Song(const Which& player) { return Get<AudioSource>(player).Clip()->name; }
};

TEST_F(DanceMusic, APianoPlaysForAsLongAsSomebodySitsThereAndIsSeen) {
  constexpr const char *stool = "PianoStool", *pianist = "CH_DancePianist";
  // All three signs have to be there. When the pianist has left, the test asks for each one to be
  // gone, since !plays() would pass with only one of them off.
  auto plays = [] { return Dances("Piano/Hammers") && Dances("LeftHorn") && RoomIsSilent("Piano"); };
  Go("Studio");
  Carry(pianist, stool);
  Wait(0.1f);
  EXPECT_TRUE(plays());
  Restart();
  Wait(1);
  EXPECT_TRUE(plays());
  // Being out of sight stops the music, but the pianist keeps the seat, so it plays again as soon
  // as the view is back.
  LookAway();
  EXPECT_FALSE(plays());
  Go("Piano");
  Wait(1);
  EXPECT_TRUE(IsIn(pianist, stool));
  EXPECT_TRUE(plays());
  Carry(pianist, At(-9, 0.6f));
  Wait(0.1f);
  EXPECT_FALSE(Dances("Piano/Hammers") || Dances("LeftHorn") || RoomIsSilent("Piano"));
}

TEST_F(DanceMusic, LoudspeakersKeepTheirSizeHoweverOftenTheyAreTapped) {
  constexpr const char *loudspeakers = "Loudspeakers", *big = "Loudspeakers/MiddleCone",
                       *small = "Loudspeakers/LeftCone";
  Go("Reception");
  // Taken before the first tap. The last checks compare with these, so a size that drifted a
  // little with each tap would show.
  const float bigSize = Size(big), smallSize = Size(small);
  for (int tap = 0; tap < 3; ++tap) {
    Tap(loudspeakers);
    Wait(0.1f);
    EXPECT_GT(Size(big), bigSize);
    EXPECT_LT(Size(small), smallSize);
    // Switches off again in the first two rounds only; the third leaves the loudspeakers running
    // for the restart.
    if (tap < 2) Tap(loudspeakers);
  }
  Restart();
  Wait(0.1f);
  EXPECT_GT(Size(big), bigSize);  // they run on
  EXPECT_TRUE(RoomIsSilent(loudspeakers));
  Tap(loudspeakers);
  EXPECT_FLOAT_EQ(Size(big), bigSize);
  EXPECT_FLOAT_EQ(Size(small), smallSize);
  EXPECT_FALSE(RoomIsSilent(loudspeakers));
}

TEST_F(DanceMusic, ABoomboxNeverPlaysOneSongTwiceInARow) {
  constexpr const char *boombox = "Boombox", *bars = "Boombox/Bars";
  Go("Reception");
  // Starts from the first entry in sounds, so even the first press has to choose another song.
  std::string last = Get<Custom::TYCDanceSchoolStaticBoombox>(boombox).sounds[0]->name;
  for (int press = 0; press < 8; ++press) {
    Tap("Boombox/Play");
    EXPECT_NE(Song(boombox), last);
    last = Song(boombox);
  }
  EXPECT_TRUE(Thing(bars).IsActive());
  Restart();
  EXPECT_FALSE(Thing(bars).IsActive());
  EXPECT_FALSE(RoomIsSilent(boombox));
  // What the button started is off after a restart. With isOn set, the boombox comes on by itself,
  // which the test looks for 2.2 s later.
  Get<Custom::TYCDanceSchoolStaticBoombox>(boombox).isOn = true;
  Restart();
  Wait(2.2f);
  EXPECT_TRUE(Thing(bars).IsActive());
  Tap("Boombox/Stop");
  EXPECT_FALSE(Thing(bars).IsActive() || RoomIsSilent(boombox));
}

TEST_F(DanceMusic, ABallerinaDancesOnAfterARestartAndStopsInFront) {
  Go("Reception");
  Tap("Ballerina");
  Wait(0.5f);
  Restart();
  Wait(0.5f);
  EXPECT_TRUE(Dances("Ballerina"));
  Tap("Ballerina");
  EXPECT_FALSE(Dances("Ballerina"));
  EXPECT_TRUE(Thing("Ballerina/Front").IsActive());
}

TEST_F(DanceMusic, APlayerShowsItsLightsWithADiscAlone) {
  constexpr const char *player = "DiscPlayer", *bars = "DiscPlayer/Bars";
  Go("Studio");
  Carry("StudioDisc214", player);
  // The player holds one disc: the second pushes the first out, and "moon" is the second one's
  // song.
  Carry("StudioDisc215", player);  // the first one makes room
  EXPECT_FALSE(IsIn("StudioDisc214", player));
  for (bool restarts : {false, true}) {
    if (restarts) Restart();
    Wait(0.5f);
    EXPECT_TRUE(Thing(bars).IsActive() && Dances("LeftSpeaker"));
    EXPECT_EQ(Song(player), "moon");
  }
  Carry("StudioDisc215", At(-3, 0.6f));
  EXPECT_FALSE(Thing(bars).IsActive() || Dances("LeftSpeaker"));
}

TEST_F(DanceMusic, ABackdropIsChosenOnTheScreenAndThenHangsOnTheStage) {
  constexpr const char *machine = "BackdropMachine", *screen = "BackdropMachine/Screen";
  Go("Auditorium");
  // The choice wraps round from lake to sea on the screen alone. The old backdrop hangs on until
  // Hang is tapped.
  Tap("BackdropMachine/Back");  // from the first one to the last one
  EXPECT_EQ(Picture(screen), "sea");
  EXPECT_TRUE(Thing("Lake").IsActive());
  Tap("BackdropMachine/Hang");
  EXPECT_TRUE(Thing("Sea").IsActive());
  EXPECT_FALSE(Thing("Lake").IsActive());
  // Looked at without a wait, while the button is still down. A second later both buttons must be
  // up.
  EXPECT_TRUE(Thing("BackdropMachine/Back/Pressed").IsActive());
  Wait(1);
  EXPECT_FLOAT_EQ(Thing("Sea").transform.LocalScale().y, 1);  // it has rolled down, and stays so
  EXPECT_FALSE(Thing("BackdropMachine/Back/Pressed").IsActive() || Thing("BackdropMachine/Hang/Pressed").IsActive());
  Tap("BackdropMachine/Next");
  // The sea hung before this, so finding the lake on stage and screen shows that a restart goes
  // back to the first backdrop.
  Restart();
  EXPECT_EQ(Picture(screen), "lake");
  EXPECT_TRUE(CanTouch(machine) && Thing("Lake").IsActive());
}

}
