/*
 * Plays the cells of the police station, with the hole behind one of them that leads to the
 * basement, the alarm, the manhole and the yard. The fixtures share their helpers and differ in
 * the room where SetUp() lets them begin. Being locked in shows as not being touchable, and being
 * somewhere as lying below that object in the scene. Many checks run in a loop of two, once
 * directly and once after a restart, because doors, keys, bricks and levers have to be found as
 * they were left.
 */
#include "core/sound/audio_controller.h"
#include "engine/services/preferences.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "locations/police/cell.h"
#include "locations/police/manhole.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Police;

class Cells : public PlayedApp {
 protected:
  Cells() : PlayedApp("police") {}
  void SetUp() override { Go("GroundFloorRoom"); }

  static constexpr auto thief = "CH_PoliceBigThief", keys = "105_others_keys_2";
  // Needs the key to be within reach and the door shut, since a tap on an open door would shut it.
  // The key stays in the lock afterwards.
  void OpenSecondCell() {
    Carry(keys, "SecondCell/Bars/Lock");
    Tap("SecondCell/Bars/Door");
    Wait(1);
  }
  // Brick1 goes to Place1 and so on, so count may be 9 at most.
  void LayBricks(int count) {
    for (int i = 1; i <= count; ++i) Carry(Text("Brick", i), "EscapeWall/Place" + std::to_string(i));
  }
  static int BricksInWall() {
    int bricks = 0;
    for (int i = 1; i <= 9; ++i) bricks += IsIn(Text("Brick", i), "EscapeWall");
    return bricks;
  }
};

TEST_F(Cells, OnlyAKeyOpensADoorAndAShutOneLocksIn) {
  // A brick is not accepted by the lock, so the door stays fixed and the thief behind it out of
  // reach.
  Carry("Brick1", "SecondCell/Bars/Lock");
  EXPECT_FALSE(IsIn("Brick1", "SecondCell/Bars/Lock"));
  EXPECT_FALSE(CanTouch("SecondCell/Bars/Door"));
  EXPECT_FALSE(CanTouch(thief));

  Carry(keys, "SecondCell/Bars/Lock");
  Press(keys, 0.5f);
  EXPECT_TRUE(IsIn(keys, "SecondCell/Bars/Lock")) << "it was only pressed";
  // In the lock the key's own picture is empty. It gets it back on the rack below.
  EXPECT_EQ(Picture(keys), "") << "the door shows it";
  Tap("SecondCell/Bars/Door");
  Wait(1);
  for (int start = 0; start < 2; ++start) {
    EXPECT_TRUE(CanTouch(thief));
    EXPECT_FALSE(CanTouch(keys)) << "it went along with the door";
    Restart();
    Wait(1);
  }
  Tap("SecondCell/Bars/Door");
  Wait(1);
  EXPECT_FALSE(CanTouch(thief));
  // Leaving the room and returning is another way to lose the lock, besides a restart.
  LookAway();
  Go("GroundFloorRoom");
  EXPECT_FALSE(CanTouch(thief));
  // The door can be tapped only with a key in its lock, so taking the key away after shutting it
  // locks the cell.
  Carry(keys, "KeyRack/Hook2");
  EXPECT_TRUE(IsIn(keys, "KeyRack/Hook2"));
  EXPECT_EQ(Picture(keys), "cell-keys-2");
  for (int start = 0; start < 2; ++start) {
    EXPECT_FALSE(CanTouch("SecondCell/Bars/Door"));
    EXPECT_TRUE(IsIn(thief, "SecondCell/Inside/Floor"));
    Restart();
    Wait(1);
  }
}

// One key lies on the floor of the cell and the other is in the sergeant's hand. Shutting the door
// must bring out both and leave only the sergeant inside.
TEST_F(Cells, KeysAreNeverLockedIn) {
  const std::string both[] = {"105_others_keys", keys};
  Carry(both[0], "FirstCell/Inside/Floor");
  Carry("CH_PoliceSergeant", "FirstCell/Inside/Floor");
  Carry(both[1], "CH_PoliceSergeant");
  Wait(1);
  // An ASSERT, because without the key in the hand the rest of the test would prove nothing.
  ASSERT_TRUE(IsIn(both[1], "CH_PoliceSergeant"));
  Tap("FirstCell/Bars/Door");
  Wait(2);
  for (int start = 0; start < 2; ++start) {
    for (auto& key : both) {
      EXPECT_TRUE(CanTouch(key)) << key;
      EXPECT_FALSE(IsIn(key, "FirstCell/Inside")) << key;
    }
    EXPECT_FALSE(CanTouch("CH_PoliceSergeant"));
    Restart();
    Wait(1);
  }
  // Either key fits this cell. Two taps open and shut the door, so the second key finds it shut
  // like the first, and the rack takes the key to free the lock.
  for (auto& key : both) {
    Carry(key, "FirstCell/Bars/Lock");
    Tap("FirstCell/Bars/Door");
    Wait(1);
    EXPECT_TRUE(CanTouch("CH_PoliceSergeant"));
    Tap("FirstCell/Bars/Door");
    Wait(1);
    Carry(key, "KeyRack");
  }
}

TEST_F(Cells, WhoClimbsIntoAShutCellLetsTheKeyDropOutside) {
  Carry(keys, "CH_PoliceSergeant");
  ASSERT_TRUE(IsIn(keys, "CH_PoliceSergeant"));
  // Holding someone over a way out for 1.5 seconds takes them to the other room, which the next
  // line makes sure of.
  Hold("CH_PoliceSergeant", "ToBasementRoom", 1.5f);
  ASSERT_EQ(Room(), "BasementRoom");
  Carry("CH_PoliceSergeant", "Rope/Place");
  Wait(4);
  ASSERT_TRUE(IsIn("CH_PoliceSergeant", "SecondCell/Inside/Floor"));
  // The rope leads into a shut cell, where the key could not be reached any more. So it has to
  // fall outside.
  EXPECT_FALSE(IsIn(keys, "SecondCell/Inside"));
  EXPECT_TRUE(CanTouch(keys));
}

TEST_F(Cells, WhatIsLetGoInFrontOfAShutCellStaysOutside) {
  Put("toys/ball", At(0, 0.6f), "Ball");
  for (auto [cell, x] : {std::pair{"FirstCell", -2.2f}, {"SecondCell", 9.f}}) {
    SCOPED_TRACE(cell);
    Carry("Ball", At(x, 3.5f));
    Wait(2);
    // FirstCell is open at the start and takes the ball, SecondCell is shut and does not. The
    // std::string makes this compare text and not two pointers.
    EXPECT_EQ(IsIn("Ball", Text(cell, "/Inside/Floor")), cell == std::string("FirstCell"));
  }
}

TEST_F(Cells, NineBricksCloseTheHoleAndATapBringsThemDown) {
  for (bool isLeft : {false, true}) {
    SCOPED_TRACE(isLeft);
    LayBricks(9);
    EXPECT_EQ(BricksInWall(), 9);
    // A full wall closes the way to the basement.
    EXPECT_FALSE(Thing("ToBasementRoom").IsActive());
    Tap("EscapeWall/Bricks");
    Wait(1);
    // One second after the tap some bricks have come down but not all: 4 to 8 are still in the
    // wall.
    EXPECT_LT(BricksInWall(), 9);
    EXPECT_GT(BricksInWall(), 3);
    // The first round lets the rest fall, the second restarts in the middle of it. Either way all
    // nine must lie on the floor of the cell.
    isLeft ? Restart() : Wait(1.5f);
    Wait(2);
    EXPECT_EQ(BricksInWall(), 0);
    EXPECT_TRUE(CanTouch("ToBasementRoom"));
    for (int i = 1; i <= 9; ++i) EXPECT_TRUE(IsIn(Text("Brick", i), "SecondCell/Inside/Floor")) << i;
    // The bricks now lie behind a shut door, so it has to be opened before the second round can
    // lay them again.
    if (!isLeft) OpenSecondCell();
  }
}

TEST_F(Cells, APosterHidesTheHoleAndOnlyAnOpenCellTakesIt) {
  // The cell is still shut here, so the wall must refuse the poster.
  Carry("Poster", "EscapeWall/PosterPlace");
  EXPECT_FALSE(IsIn("Poster", "EscapeWall"));
  OpenSecondCell();
  LayBricks(2);
  Carry("Poster", "EscapeWall/PosterPlace");
  Restart();
  Wait(1);
  // With the poster over the wall a brick put on the floor stays there, and the two bricks behind
  // it can't be touched.
  Carry("Brick3", "SecondCell/Inside/Floor");
  Wait(1);
  EXPECT_EQ(BricksInWall(), 2);
  EXPECT_FALSE(CanTouch("EscapeWall/Bricks"));
  // Hanging the poster elsewhere uncovers the two bricks again, and a third can join them.
  Carry("Poster", "PosterNail");
  EXPECT_TRUE(CanTouch("EscapeWall/Bricks"));
  Carry("Brick3", "EscapeWall/Place3");
  EXPECT_EQ(BricksInWall(), 3);
}

// A listener for the test below that only counts how often it is called.
struct Counter : Behaviour {
  int count = 0;
  void Count() { ++count; }
};

TEST_F(Cells, WhoeverComesFromTheBasementBringsTheWallDown) {
  OpenSecondCell();
  LayBricks(3);
  Carry("Poster", "EscapeWall/PosterPlace");
  auto& counter = Thing("BrickCrate").AddComponent<Counter>();
  // Added before the walk to the basement, since the bricks fall on the way back and no call may
  // be missed.
  Get<TYCPoliceBricks>("EscapeWall").OnEscapeRouteRevealed.Add(counter, &Counter::Count);
  Go("BasementRoom");
  Go("GroundFloorRoom");
  Wait(3);
  EXPECT_EQ(BricksInWall(), 0);
  EXPECT_FALSE(IsIn("Poster", "EscapeWall"));
  EXPECT_TRUE(CanTouch("Poster"));
  EXPECT_GT(Position("Poster").x, Position("ToBasementRoom").x + 2) << "beside the hole";
  EXPECT_EQ(counter.count, 3) << "once for each brick";
}

TEST_F(Cells, TheRopeLeadsBackIntoTheCell) {
  Go("BasementRoom");
  // The little thief is in the basement from the start. The sergeant has to be taken down there
  // first, from the ground floor where the first climb ends.
  for (auto who : {"CH_PoliceLittleThief", "CH_PoliceSergeant"}) {
    SCOPED_TRACE(who);
    if (who == std::string("CH_PoliceSergeant")) Hold(who, "ToBasementRoom", 1.5f);
    ASSERT_EQ(Room(), "BasementRoom");
    Carry(who, "Rope/Place");
    Wait(3);
    EXPECT_EQ(Room(), "GroundFloorRoom");
    EXPECT_TRUE(IsIn(who, "SecondCell/Inside/Floor"));
    // The rope puts them into a cell that is shut, so they can't be touched from outside.
    EXPECT_FALSE(CanTouch(who));
  }
}

TEST_F(Cells, TheAlarmHidesTheDoorsUntilItsLeverIsUp) {
  Tap("AlarmLever");
  for (int start = 0; start < 2; ++start) {
    Wait(2);
    EXPECT_FALSE(Thing("ToOffice").IsActive());
    EXPECT_TRUE(Thing("AlarmLever/Lit").IsActive());
    EXPECT_TRUE(Get<Extensions::TYEObjectAnimation>("AlarmLamp1").isPlaying);
    EXPECT_EQ(Picture("AlarmLever"), "lever-3");
    EXPECT_TRUE(Get<Extensions::TYEObjectAnimation>("Barrier").IsOpen());
    // The alarm is saved as a number under this key: 1 while it is on and 0 after.
    EXPECT_EQ(Preferences::GetInt("False"), 1);
    Restart();
  }
  Tap("AlarmLever");
  for (int start = 0; start < 2; ++start) {
    Wait(2);
    EXPECT_TRUE(Thing("ToOffice").IsActive());
    EXPECT_EQ(Picture("AlarmLamp1"), "red-lamp-0");
    EXPECT_FALSE(Get<Extensions::TYEObjectAnimation>("Barrier").IsOpen());
    EXPECT_EQ(Preferences::GetInt("False"), 0);
    Restart();
  }
}

TEST_F(Cells, WhoRingsTheBellCanSilenceItUnlessTheAlarmDoes) {
  auto rings = [] {
    // Only a sound that loops counts as ringing, so the short sound of a tap does not make this
    // true.
    return std::ranges::any_of(Thing("AlarmBell").GetComponentsBelow<TYAudioController>(),
                               [](auto& sound) { return sound->IsPlaying() && sound->Loop(); });
  };
  Go("AlarmBell");
  // Each tap turns the bell over: on, off and on again. It is thus ringing by hand when the alarm
  // begins.
  for (bool isRinging : {true, false, true}) {
    Tap("AlarmBell");
    EXPECT_EQ(rings(), isRinging);
  }
  Tap("AlarmLever");
  Wait(2);
  EXPECT_TRUE(rings());
  Tap("AlarmBell");
  EXPECT_TRUE(rings());
  // The end of the alarm silences the bell altogether, although it had been rung by hand before.
  Tap("AlarmLever");
  Wait(2);
  EXPECT_FALSE(rings());
}

TEST_F(Cells, AnAlarmLeverThatIsLeftOnItsWayArrives) {
  bool isOn = false;
  // The restarts hit the lever at different points of its way. Each moment is tried for a pull up
  // and a pull down, and isOn keeps count over all ten pulls.
  for (float seconds : {0.f, 0.05f, 0.1f, 0.15f, 0.2f}) {
    for (int pull = 0; pull < 2; ++pull) {
      isOn = !isOn;
      SCOPED_TRACE(Text(seconds, isOn ? " on" : " off"));
      Tap("AlarmLever");
      Wait(seconds);
      Restart();
      Wait(1);
      EXPECT_EQ(Picture("AlarmLever"), isOn ? "lever-3" : "lever-1");
      EXPECT_EQ(Thing("ToOffice").IsActive(), !isOn);
    }
  }
}

class Manhole : public Cells {
 protected:
  void SetUp() override { Go("BasementRoom"); }
  // Carries both loose bricks away first, because each of them blocks the lever. Works only while
  // they can still be touched.
  void PullLever() {
    Carry("LooseBrick1", At(12, 0.6f));
    Carry("LooseBrick2", At(9.4f, 0.6f));
    Wait(1);
    Tap("ManholeLever");
  }
  // All parts of it agree.
  static void ExpectOpen(bool isOpen) {
    // Lever, ladder, both ways through, hatch and cover are checked together, as they must never
    // disagree. Open, the left half of the hatch stands at 2.8 instead of 3.781.
    EXPECT_EQ(Picture("ManholeLever"), isOpen ? "lever-3" : "lever-1");
    EXPECT_EQ(Picture("WayUp"), isOpen ? "ladder-3" : "");
    EXPECT_EQ(Thing("Ladder/ToYard").IsActive(), isOpen);
    EXPECT_EQ(Thing("Manhole/ToBasementRoom").IsActive(), isOpen);
    EXPECT_NEAR(Thing("Hatch/Left").transform.LocalPosition().x, isOpen ? 2.8f : 3.781f, 0.01f);
    EXPECT_NEAR(Thing("Cover/Right").transform.LocalPosition().x, isOpen ? 1.377f : 0, 0.01f);
    // The lever must be free in both positions, or the manhole could not be moved again.
    EXPECT_TRUE(CanTouch("ManholeLever"));
  }
};

TEST_F(Manhole, EachBrickThatShowsKeepsTheLeverStuck) {
  EXPECT_FALSE(CanTouch("ManholeLever"));
  // A spoon in the upper crack makes the first brick vanish, but the second alone still blocks the
  // lever.
  Carry("Spoon1", "UpperCrack");
  Wait(1);
  EXPECT_FALSE(CanTouch("LooseBrick1")) << "it is gone";
  EXPECT_FALSE(CanTouch("ManholeLever"));
  Carry("Spoon2", "LowerCrack");
  for (int start = 0; start < 2; ++start) {
    Wait(1);
    EXPECT_TRUE(CanTouch("ManholeLever"));
    Restart();
  }
  // Taking the spoon out brings its brick back, and the lever is stuck again.
  Carry("Spoon1", "SpoonShelf/Top");
  Wait(1);
  EXPECT_TRUE(CanTouch("LooseBrick1"));
  EXPECT_FALSE(CanTouch("ManholeLever"));
}

TEST_F(Manhole, BricksThatWereThrownAwayComeBackToWhereTheyBelong) {
  for (auto brick : {"LooseBrick1", "LooseBrick2"}) Carry(brick, "Rest/Bin");
  Wait(1);
  EXPECT_TRUE(CanTouch("ManholeLever"));
  Carry("Spoon1", "UpperCrack");
  // Long enough for things in the bin to come back. The second brick then blocks the lever as
  // before.
  Wait(32);
  EXPECT_EQ(Picture("LooseBrick1"), "") << "the spoon has made it vanish";
  EXPECT_EQ(Picture("LooseBrick2"), "loose-brick-2");
  EXPECT_FALSE(CanTouch("ManholeLever"));
}

TEST_F(Manhole, AllItsPartsFollowTheLeverWheneverTheGameIsLeft) {
  PullLever();
  Wait(4);
  ExpectOpen(true);
  bool isOpen = true;
  for (float seconds : {0.1f, 0.5f, 1.f, 1.6f, 2.2f}) {
    for (int pull = 0; pull < 4; ++pull) {
      // isOpen still has the old value here: if it is true, the coming tap shuts the manhole.
      SCOPED_TRACE(Text(seconds, isOpen ? " after it shut" : " after it opened"));
      Tap("ManholeLever");
      isOpen = !isOpen;
      Wait(seconds);
      // Pulls 0 and 1 end in a restart and pulls 2 and 3 in a pause, so each is tried once for
      // shutting and once for opening.
      pull < 2 ? Restart() : Pause();
      Wait(4);
      ExpectOpen(isOpen);
    }
  }
}

TEST_F(Manhole, OneAfterTheOtherClimbsOutIntoTheYard) {
  PullLever();
  Wait(4);
  Carry("CH_PoliceLittleThief", "WayUp/Place");
  Wait(0.6f);
  // Cuts the climb short. The climber must not arrive in the yard after loading, nor hang on the
  // ladder.
  Restart();
  Wait(1);
  EXPECT_EQ(Room(), "BasementRoom") << "whoever is left on the way stands at its foot again";
  for (int i = 0; i < 2; ++i) {
    Carry("CH_PoliceLittleThief", "WayUp/Place");
    Wait(3);
    EXPECT_EQ(Room(), "Yard");
    // Going down through the hole brings the climber back to the basement, so the second pass
    // starts like the first.
    Hold("CH_PoliceLittleThief", At(17.4f, 0), 1.5f);  // the finger is over the hole
    EXPECT_EQ(Room(), "BasementRoom");
  }
}

TEST_F(Manhole, AFingerTakesAClimberOffTheLadder) {
  PullLever();
  Wait(4);
  Carry("CH_PoliceLittleThief", "WayUp/Place");
  // Still on the ladder at this moment, unlike after the three seconds of a full climb.
  Wait(0.3f);
  Carry("CH_PoliceLittleThief", At(8, 0.6f));
  Wait(3);
  // A climb that still ran after the finger took over would have changed the room by now.
  EXPECT_EQ(Room(), "BasementRoom");
  EXPECT_NEAR(Position("CH_PoliceLittleThief").x, At(8, 0).x, 0.5f);
}

class StationYard : public Cells {
 protected:
  void SetUp() override { Go("Yard"); }
};

// Each signal is started twice. The first time a second tap stops it, the next time a restart, and
// both must bring back the picture it had before.
TEST_F(StationYard, WhatSoundsIsStillAfterTheNextTapAndAfterARestart) {
  for (auto signal : {"GardenSiren", "Loudspeaker"}) {
    SCOPED_TRACE(signal);
    std::string still = Picture(signal);
    for (bool restarts : {false, true}) {
      Tap(signal);
      Wait(0.5f);
      EXPECT_TRUE(Get<Extensions::TYEObjectAnimation>(signal).isPlaying);
      restarts ? Restart() : Tap(signal);
      Wait(0.5f);
      EXPECT_FALSE(Get<Extensions::TYEObjectAnimation>(signal).isPlaying);
      EXPECT_EQ(Picture(signal), still);
    }
  }
}

TEST_F(StationYard, TheWantedBoardShinesForWhatIsCarriedToIt) {
  auto isLit = [] { return Thing("WantedBoard/Lit").IsActive(); };
  Put("shop/print", At(4, 0.6f), "Face");
  // The same print moves from the left place to the right one and must light the board a second
  // time, after the light has gone out.
  for (auto place : {"LeftPlace", "RightPlace"}) {
    SCOPED_TRACE(place);
    Carry("Face", Text("WantedBoard/", place));
    Wait(0.5f);
    EXPECT_TRUE(isLit());
    EXPECT_TRUE(IsIn("Face", place));
    Wait(5);
    EXPECT_FALSE(isLit());
  }
}

TEST_F(StationYard, TheDishSwingsAsLongAsItSounds) {
  auto& dish = Get<Extensions::TYEClickObjectAnimation>("Wanted/Dish");
  Tap(dish);
  Wait(1.5f);
  EXPECT_TRUE(dish.isPlaying);
  // This tap comes 1.5 seconds after the first. The dish must still swing 2 seconds later and be
  // at rest after 4, so it follows the latest sound.
  Tap(dish);
  Wait(2);
  EXPECT_TRUE(dish.isPlaying) << "the second tap sounds still";
  Wait(2);
  EXPECT_FALSE(dish.isPlaying);
}

}
