/*
 * Plays the household things of the grandparents' parlour, bedroom, garage and kitchen:
 * television, radio, clocks, stove, fan, lamps and small props. A fixture starts in the parlour,
 * and tests for other rooms go there first; a derived one adds helpers that read the television's
 * picture. A typical test taps a thing, checks it during and after its movement, and restarts the
 * game midway to see which state is kept and which is dropped. Small lambdas gather what belongs
 * to one state, so that its parts are checked together.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/camera.h"
#include "engine/input/touches.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/household/fire.h"
#include "extensions/stacking/stackable.h"
#include "locations/grandparents/fire_and_fan.h"
#include "locations/grandparents/lamps.h"
#include "locations/grandparents/radio.h"
#include "locations/grandparents/small_props.h"
#include "locations/grandparents/television.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Grandparents;

class GrandparentsHouse : public PlayedApp {
 protected:
  GrandparentsHouse() : PlayedApp("grandparents") { Go("Parlour"); }

  // Brings the angle into the range from -180 to 180, so that 315 reads as -45. A lean to the
  // right is negative.
  static float Angle(const Which& thing) { return std::remainder(Thing(thing).transform.LocalEulerAngles().z, 360.f); }
  // A finger on its upper end, which goes so far from its foot.
  void Lean(const Which& aerial, Vector2 way) {
    // The upper end is reckoned from the aerial's present turn, so the finger meets it however far
    // it leans already.
    Vector2 foot = Position(aerial), tip = Thing(aerial).transform.ToWorld(Vector3{0, 0.8f, 0});
    // Touches are given in screen pixels, the places here in world units.
    auto pixel = [](Vector2 place) { return Camera::Main()->WorldToScreen({place, 0}); };
    Touches::Down(77, pixel(tip));
    // The frames between down, move and up let the game see each of them as a step of its own.
    WaitFrames(3);
    Touches::Move(77, pixel(foot + way));
    WaitFrames(2);
    Touches::Up(77);
    WaitFrames(2);
  }
  int Count(std::string_view sound) {
    int count = 0;
    std::string all = Sounds();
    // Goes on behind each match, so matches do not overlap. The sound must not be empty, or at
    // would never advance.
    for (size_t at = 0; (at = all.find(sound, at)) != std::string::npos; at += sound.size()) ++count;
    return count;
  }
};

// ---- The television

class GrandparentsTelevision : public GrandparentsHouse {
 protected:
  // Joins the names of all channels that show. Two at once would give "SeaDisco" and fail any
  // comparison with one name; none gives an empty string.
  static std::string Channel() {
    std::string shown;
    for (const char* channel : {"Sea", "Disco", "Meadow", "Night"}) {
      if (Shows(Text("OldSet/Set/", channel))) shown += channel;
    }
    return shown;
  }
  static float SnowFalls() { return Get<SpriteRenderer>("OldSet/Set/Snow").color.a; }
};

TEST_F(GrandparentsTelevision, ShowsOneChannelAfterTheOtherAndGoesOff) {
  EXPECT_EQ(Channel(), "");
  for (const char* channel : {"Sea", "Disco", "Meadow", "Night"}) {
    Tap("OldSet/Set");
    Wait(1);
    EXPECT_EQ(Channel(), "");
    // One second after the tap there is full snow and no channel; the channel has to be there
    // after 2.3.
    EXPECT_EQ(SnowFalls(), 1);
    Wait(1.3f);
    EXPECT_EQ(Channel(), channel);
  }
  // The fifth tap, after four channels, switches the set off.
  Tap("OldSet/Set");
  Wait(3);
  EXPECT_EQ(Channel(), "");
  EXPECT_EQ(SnowFalls(), 0);
  Tap("OldSet/Set");
  Tap("OldSet/Set");  // the first channel is skipped
  Wait(3);
  EXPECT_EQ(Channel(), "Disco");
}

TEST_F(GrandparentsTelevision, GoesOnAfterARestartWithTheSameChannel) {
  Tap("OldSet/Set");
  Wait(3);
  Tap("OldSet/Set");
  Wait(0.5f);
  Restart();  // while it was looking for the disco
  Wait(0.5f);
  // The channel was chosen by the tap before the restart, so it appears without another one.
  EXPECT_EQ(Channel(), "Disco");
  EXPECT_LT(SnowFalls(), 1);
  Tap("OldSet/Set");
  Wait(3);
  EXPECT_EQ(Channel(), "Meadow");
}

TEST_F(GrandparentsTelevision, SnowsAsFarAsTheAerialLeans) {
  Lean("OldSet/Aerial", {0, 1});
  // The aerial is upright here and the set is off, and either is enough for no snow.
  EXPECT_EQ(SnowFalls(), 0) << "it is off";
  Lean("OldSet/Aerial", {1, 1});
  Tap("OldSet/Set");
  Wait(3);
  // The finger goes as far aside as up, which makes 45 degrees, negative because it is to the
  // right.
  EXPECT_NEAR(Angle("OldSet/Aerial"), -45, 2);
  // The snow is the lean as a share of the greatest one, 50 degrees: 45 / 50 = 0.9.
  EXPECT_NEAR(SnowFalls(), 0.9f, 0.05f);
  Lean("OldSet/Aerial", {0, 1});
  EXPECT_NEAR(SnowFalls(), 0, 0.05f);
  // The finger goes to the left and even below the foot, which would be about 101 degrees. The
  // aerial stops at 50, and 50 / 50 gives full snow.
  Lean("OldSet/Aerial", {-1, -0.2f});
  EXPECT_NEAR(Angle("OldSet/Aerial"), 50, 0.1f) << "no further";
  EXPECT_EQ(SnowFalls(), 1);
}

// ---- The radio

TEST_F(GrandparentsHouse, TheRadioLightsAStationForEachSongAndIsOffAfterARestart) {
  // Gives the lit stations and the number of the song as one text, such as "Drop1", or just "0"
  // when the radio is off. On the way it checks that each station shows either its dark or its lit
  // sprite, not both or neither.
  auto lit = [] {
    std::string stations;
    for (const char* station : {"Star", "Heart", "Moon", "Drop"}) {
      auto& dark = *Thing(Text("Radio/", station)).GetComponent<SpriteRenderer>();
      auto& light = *Thing(Text("Radio/", station, "/Lit")).GetComponent<SpriteRenderer>();
      EXPECT_NE(dark.IsEnabled(), light.IsEnabled());
      if (light.IsEnabled()) stations += station;
    }
    return Text(stations, Get<TYCGrandparentsRadioController>("Radio").soundToPlay);
  };
  // Left counts up and Right counts down through a ring of 0 to 4, where 0 is off. So Right leads
  // from 0 to 4, and Left from 4 back to 0.
  for (auto [knob, shown] : {std::pair{"Left", "Drop1"},
                             {"Left", "Moon2"},
                             {"Left", "Heart3"},
                             {"Right", "Moon2"},
                             {"Right", "Drop1"},
                             {"Right", "0"},
                             {"Right", "Star4"},
                             {"Left", "0"},
                             {"Left", "Drop1"}}) {
    Tap(Text("Radio/", knob));
    Wait(0.3f);
    EXPECT_EQ(lit(), shown);
  }
  Restart();
  Wait(0.5f);
  EXPECT_EQ(lit(), "0");
  // Starting with Star4 shows that the count was set back to 0 too, not only the lights.
  Tap("Radio/Right");
  EXPECT_EQ(lit(), "Star4");
}

// ---- Clocks

TEST_F(GrandparentsHouse, TheBirdCallsFourTimesAndIsAtHomeAfterARestart) {
  for (int i = 0; i < 2; ++i) {
    // Drops what was heard before, or the second round would count the first round's calls as
    // well.
    Sounds();
    Tap("BirdClock");
    Wait(1);
    EXPECT_FALSE(CanTouch("BirdClock"));
    Wait(7);
    EXPECT_EQ(Count("cuckoo"), 4);
    EXPECT_TRUE(Shows("BirdClock/Shut"));
    EXPECT_TRUE(CanTouch("BirdClock"));
  }
  Tap("BirdClock");
  // The bird is out at this moment, so the restart has to bring it home and free the clock.
  Wait(0.6f);
  Restart();
  Wait(1);
  EXPECT_TRUE(Shows("BirdClock/Shut"));
  EXPECT_TRUE(CanTouch("BirdClock"));
}

TEST_F(GrandparentsHouse, TheTallClockTellsTheTimeAndSwingsForAWhile) {
  // Hands turn clockwise, which is negative: 45 minutes are -270 degrees, the same as 90. The hour
  // hand stands on whole hours, so at 15:45 it is at -90 and not on its way to the next hour.
  for (auto [minutes, hour, minute] : {std::tuple{15 * 60 + 45, -90, 90}, {0, 0, 0}, {6 * 60 + 10, 180, -60}}) {
    // The base is a time at which both hands stand at 0; the minutes are added to it as seconds.
    SetDate(1767225600 + minutes * 60);
    // Longer than a minute, so the clock meets a change of minute after the new date is set.
    Wait(61);
    // Takes the remainder of the difference, so that 180 and -180 count as the same direction.
    EXPECT_NEAR(std::remainder(Angle("TallClock/Hour") - static_cast<float>(hour), 360.f), 0, 0.1f);
    // A minute is 6 degrees, so the tolerance of 7 allows for the minute that passed during the
    // wait.
    EXPECT_NEAR(std::remainder(Angle("TallClock/Minute") - static_cast<float>(minute), 360.f), 0, 7);
  }
  Tap("TallClock");
  Wait(0.5f);
  // Half a second after the tap it is at one end, and a second later at the other.
  EXPECT_NEAR(Angle("TallClock/Pendulum"), -10, 1);
  Wait(1);
  EXPECT_NEAR(Angle("TallClock/Pendulum"), 10, 1);
  EXPECT_FALSE(CanTouch("TallClock"));
  Wait(15.7f);
  // After 17.2 seconds in all it hangs at exactly 0, not merely close to it.
  EXPECT_EQ(Angle("TallClock/Pendulum"), 0);
  Tap("TallClock");
  Wait(1.4f);
  Restart();
  Wait(0.2f);
  EXPECT_EQ(Angle("TallClock/Pendulum"), 0);
  EXPECT_TRUE(CanTouch("TallClock"));
}

TEST_F(GrandparentsHouse, TheAlarmClockIsQuietAfterARestart) {
  Go("BedRoom");
  // Looks at ten frames in a row, because a moving clock may show its Still picture in between.
  // One frame without it is enough.
  auto moves = [&] {
    bool hasMoved = false;
    for (int i = 0; i < 10; ++i) WaitFrames(1), hasMoved |= !Shows("AlarmClock/Still");
    return hasMoved;
  };
  Tap("AlarmClock");
  EXPECT_TRUE(moves());
  Tap("AlarmClock");
  EXPECT_FALSE(moves());
  Tap("AlarmClock");
  WaitFrames(3);
  Restart();
  Wait(0.2f);
  EXPECT_FALSE(moves());
  // This tap has to start the clock. Had the restart only silenced it and kept it switched on, the
  // tap would switch it off.
  Tap("AlarmClock");
  EXPECT_TRUE(moves());
}

// ---- The stove and the fan

TEST_F(GrandparentsHouse, TheStoveBurnsFromATapOrANewLogOn) {
  auto health = [] { return Get<Extensions::TYEFire>("TiledStove").fireHealth; };
  Wait(1);
  EXPECT_EQ(health(), 0) << "the log that lies there lights nothing";
  // Only a log that is newly put in lights the stove; the one that was there from the start did
  // not.
  Carry("Log2", "TiledStove/Logs");
  Wait(2);
  EXPECT_NEAR(health(), 1, 0.01f);
  Tap("TiledStove");
  Wait(2);
  EXPECT_LT(health(), 0.9f);
  // The fire is dying but not yet out, and the new log has to turn that round.
  Carry("Log3", "TiledStove/Logs");
  Wait(9);
  EXPECT_NEAR(health(), 1, 0.01f) << "it burns on";
  Tap("TiledStove");
  Wait(20);
  EXPECT_EQ(health(), 0);
  // Logs still lie in the stove, and loading them again must not count as putting them in.
  Restart();
  Wait(2);
  EXPECT_EQ(health(), 0) << "it was put out";
  Tap("TiledStove");
  Wait(2);
  Restart();
  Wait(2);
  EXPECT_TRUE(Get<ParticleSystem>("TiledStove/Fire").IsPlaying());
}

TEST_F(GrandparentsHouse, TheFanGoesOnAfterARestart) {
  // The field, both pictures and the animation have to tell the same; each call checks that before
  // it answers.
  auto isOn = [] {
    bool isOn = Get<TYCGrandparentsVentilator>("Lamps/Fan").isOn;
    EXPECT_EQ(Shows("Lamps/Fan/Flying"), isOn);
    EXPECT_EQ(Shows("Lamps/Fan/Still"), !isOn);
    EXPECT_EQ(Get<Extensions::TYEObjectAnimation>("Lamps/Fan").isPlaying, isOn);
    return isOn;
  };
  Tap("Lamps/Fan");
  EXPECT_TRUE(isOn());
  Restart();
  Wait(0.2f);
  EXPECT_TRUE(isOn());
  Tap("Lamps/Fan");
  EXPECT_FALSE(isOn());
}

// ---- Lamps

TEST_F(GrandparentsHouse, ALampsCordIsBackInItsPlaceHoweverOftenItIsPulled) {
  float rest = Position("WallLamp/Cord").y;
  Tap("WallLamp");
  WaitFrames(2);
  // The light does not change at once but with the pull of the cord, so it is still dark after two
  // frames.
  EXPECT_FALSE(Shows("WallLamp/Light"));
  Wait(0.3f);
  EXPECT_TRUE(Shows("WallLamp/Light"));
  WaitFrames(1);
  Tap("WallLamp");
  WaitFrames(6);
  // The cord is still moving from the tap six frames earlier. If its rest were taken from where it
  // is now, it would end up lower with each pull.
  Tap("WallLamp");
  Wait(1);
  // Three taps make on, off, on, so none may be lost while the cord moves.
  EXPECT_TRUE(Shows("WallLamp/Light"));
  EXPECT_NEAR(Position("WallLamp/Cord").y, rest, 0.001f);
  Tap("WallLamp");
  WaitFrames(7);
  Restart();
  Wait(0.2f);
  EXPECT_FALSE(Shows("WallLamp/Light"));
  EXPECT_NEAR(Position("WallLamp/Cord").y, rest, 0.001f);
}

TEST_F(GrandparentsHouse, TheLavaRisesFromWhereItRests) {
  Go("BedRoom");
  auto height = [] { return Position("LavaLamp/Blobs/Blob1").y; };
  float rest = height();
  // The greatest height above the first rest within 130 frames.
  auto reach = [&] {
    float most = 0;
    for (int i = 0; i < 130; ++i) WaitFrames(1), most = std::max(most, height() - rest);
    return most;
  };
  // With three rounds, a blob that started anew from wherever it was would drift away from the
  // expected 0.5.
  for (int i = 0; i < 3; ++i) {
    Tap("LavaLamp");
    EXPECT_NEAR(reach(), 0.5f, 0.03f);
    Tap("LavaLamp");
    Wait(0.4f);
  }
  Tap("LavaLamp");
  Wait(1.5f);
  Restart();
  Wait(2);
  EXPECT_NEAR(height(), rest, 0.001f) << "it is off";
  EXPECT_FALSE(Get<SpriteRenderer>("LavaLamp/Switch").flipY);
}

TEST_F(GrandparentsHouse, TheGarageHasLight) {
  Go("Garage");
  for (bool isOn : {true, false, true}) {
    Tap("Garage/Things/Scenery/Light");
    EXPECT_EQ(Shows("Light/On/Glow"), isOn);
    EXPECT_EQ(Shows("Light/Off"), !isOn);
  }
}

// ---- Small things

TEST_F(GrandparentsHouse, TheJewelleryBoxGivesAndTakesWhileItIsOpen) {
  Go("BedRoom");
  EXPECT_FALSE(CanTouch("Pearls"));
  Tap("JewelBox");
  WaitFrames(2);
  // The second tap falls into the opening and must neither shut the box nor stop it.
  Tap("JewelBox");  // it opens all the same
  Wait(0.5f);
  EXPECT_TRUE(Shows("JewelBox/Open"));
  Carry("Pearls", At(7, 0.7f));
  Wait(0.5f);
  EXPECT_FALSE(IsIn("Pearls", "JewelBox"));
  Carry("Pearls", "JewelBox/Tray");
  Wait(0.5f);
  EXPECT_TRUE(IsIn("Pearls", "JewelBox"));
  Restart();
  Wait(0.5f);
  EXPECT_TRUE(Shows("JewelBox/Open"));
  EXPECT_TRUE(CanTouch("Pearls"));
  Tap("JewelBox/Front");
  Wait(0.5f);
  EXPECT_TRUE(Shows("JewelBox/Shut"));
  EXPECT_FALSE(CanTouch("Pearls"));
}

TEST_F(GrandparentsHouse, ADoorBellIsLitForASecond) {
  // The parlour is given a bell of its own here, under the name by which the test finds it.
  Put("door-bell", At(0, 5), "Bell");
  WaitFrames(2);
  auto isLit = [] { return Thing("Bell").GetComponent<SpriteRenderer>()->IsEnabled(); };
  EXPECT_FALSE(isLit());
  Tap("Bell");
  EXPECT_TRUE(isLit());
  EXPECT_FALSE(CanTouch("Bell"));
  // Breaks off the second of light; the bell must not stay lit or locked.
  Restart();
  Wait(0.1f);
  EXPECT_FALSE(isLit());
  Tap("Bell");
  Wait(1.1f);
  EXPECT_FALSE(isLit());
  EXPECT_TRUE(CanTouch("Bell"));
}

TEST_F(GrandparentsHouse, TheRackSortsPlatesAndBowls) {
  Go("Kitchen");
  // A place in the rack, so far to the side of its middle and a little above it.
  auto place = [](float aside) { return Position("Rack/Inside") + Vector2{aside, 0.33f}; };
  EXPECT_TRUE(IsIn("Plate1", "Rack/Inside"));
  Carry("Bowl1", place(0.8f));
  Carry("Plate2", place(0.3f));
  // Nearer to the plates than to the first bowl at 0.8, yet it joins that bowl: the kind decides,
  // not the place.
  Carry("Bowl2", place(-0.2f));
  Wait(0.5f);
  EXPECT_TRUE(IsIn("Plate2", "Plate1"));
  EXPECT_TRUE(IsIn("Bowl2", "Bowl1"));
  Restart();
  Wait(0.5f);
  EXPECT_TRUE(IsIn("Plate2", "Plate1"));
  EXPECT_TRUE(IsIn("Bowl1", "Rack/Inside"));
  Carry("Plate1", "DishDresser/Top");
  Wait(0.5f);
  // The plate at the bottom of the old pile has left the rack, so this one has to stand in the
  // rack itself.
  Carry("Plate3", place(0));
  Wait(0.5f);
  EXPECT_TRUE(IsIn("Plate3", "Rack/Inside")) << "it begins a new pile";
  EXPECT_FALSE(IsIn("Plate3", "Plate1"));
}

}
