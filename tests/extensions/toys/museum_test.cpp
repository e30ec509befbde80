/*
 * Tries out the museum's moving exhibits: a pen, a pharaoh, a chariot, a catapult, a duel on
 * horseback and a magnifying glass, and the globe from the home scene. Most tests set something
 * going and then pause, restart or take a part away in the middle. They check that it ends in a
 * proper state, or that something that happens once does not happen again.
 */
#include "extensions/toys/museum.h"

#include "engine/effects/particle_system.h"
#include "extensions/characters/character_controller.h"
#include "extensions/toys/medieval.h"
#include "tests/fixtures/museum.h"

namespace Tillory::Test {
using namespace Extensions;

class OldTimes : public Museum {
 protected:
  static float Angle(const Which& thing) { return Thing(thing).transform.LocalEulerAngles().z; }
};

TEST_F(OldTimes, ThePenScribblesOnlyOverTheBook) {
  Go("Foyer");
  for (auto [place, writes] : {std::pair{At(13.9f, 4.4f), true}, {At(17.5f, 6), false}}) {
    Keep("Pen", place);
    EXPECT_EQ(Get<TYEMuseumPen>("Pen").soundIsPlaying, writes);
    EXPECT_EQ(Thing("Pen").GetComponentBelow<ParticleSystem>()->IsEmitting(), writes) << "ink";
    EXPECT_NEAR(Angle("Pen"), writes ? 90 : 0, 0.1f);
    // Sound and tilt are checked right after this, so letting go has to reset both at once.
    LetGo();
    EXPECT_FALSE(Get<TYEMuseumPen>("Pen").soundIsPlaying);
    EXPECT_NEAR(Angle("Pen"), 0, 0.1f);
    Wait(2);
  }
}

TEST_F(OldTimes, ThePharaohWakesOnceAndForGood) {
  Go("Egypt");
  Tap("Sphinx/Mouth"), Wait(1.2f);
  // One press for each of the three jewels, which have to be out before they can be carried.
  for (int press = 0; press < 3; ++press) Tap("JewelBox");
  for (auto jewel : {"Ruby", "Sapphire", "Emerald"}) {
    // Checked before each jewel, so one or two of them must not be enough to wake him.
    EXPECT_FALSE(Shows("Pharaoh/Face/Eyes") || Heard("awake"));
    Carry(jewel, "Pharaoh/Collar");
    Wait(0.5f);
  }
  EXPECT_TRUE(Shows("Pharaoh/Face/Eyes") && Heard("awake"));
  // Forgets the first awakening, so that the last check hears only what follows when the ruby is
  // put back.
  Sounds();
  Carry("Ruby", At(-1, 0.6f));
  Restart();
  EXPECT_TRUE(Shows("Pharaoh/Face/Eyes"));
  Carry("Ruby", "Pharaoh/Collar");
  Wait(0.5f);
  EXPECT_FALSE(Heard("awake"));
}

TEST_F(OldTimes, TheChariotDrivesToTheEndOfItsFloorUnlessTheGameIsLeft) {
  Go("Knights");
  Carry("LittleChariot", At(14.5f, 0.6f));
  Wait(0.5f);
  EXPECT_NEAR(Position("LittleChariot").x, At(17.5f, 0).x, 0.5f);
  EXPECT_TRUE(Get<TYEChariot>("LittleChariot").soundIsOn);
  Pause();
  Wait(1);
  // In the first half second the chariot covers about three units. Driving on for another second
  // would take it far past 18.5, so the pause has really stopped it.
  EXPECT_LT(Position("LittleChariot").x, At(18.5f, 0).x);
  EXPECT_EQ(Picture("LittleChariot"), "chariot-1");
  Carry("LittleChariot", At(14.5f, 0.6f));
  Wait(3);
  EXPECT_NEAR(Position("LittleChariot").x, At(24.7f, 0).x, 0.3f);
  EXPECT_FALSE(Get<TYEChariot>("LittleChariot").soundIsOn);
}

TEST_F(OldTimes, TheCatapultThrowsItsRockAndSurvivesARestartInMidSwing) {
  Go("Knights");
  Carry("Rock1", "Catapult");
  Tap("Catapult");
  Wait(4);
  EXPECT_GT(Position("Rock1").x, At(-4.8f, 0).x);
  EXPECT_LT(Position("Rock1").x, At(10.2f, 0).x);
  // Restarted right after the tap, so the arm is caught in its swing. It has to be back in its
  // first position and ready to be tapped.
  Tap("Catapult");
  Restart();
  EXPECT_TRUE(Shows("Catapult/Arm0") && CanTouch("Catapult"));
}

TEST_F(OldTimes, ADuelHasOneWinnerAndEndsExactlyAtHome) {
  Go("Knights");
  Go("StartPost");
  Wait(0.5f);
  Vector2 home = Position("LeftHorse");
  // The second of three duels is cut by a restart, and the third shows that nothing of that is
  // left over.
  for (bool isLeftMidway : {false, true, false}) {
    Tap("StartPost");
    Wait(0.7f);
    EXPECT_GT(Position("LeftHorse").x, home.x + 2);
    // The two must differ, which means that exactly one side has won.
    EXPECT_NE(Shows("LeftBanner"), Shows("RightBanner"));
    EXPECT_FALSE(CanTouch("CH_MuseumSunKnight") || CanTouch("StartPost"));
    if (isLeftMidway) Restart();
    Wait(5.2f);
    // Home was measured once before the loop, so even a tiny drift in each duel would add up and
    // fail.
    EXPECT_LT(Distance(Position("LeftHorse"), home), 0.001f);
    EXPECT_FALSE(Shows("LeftBanner") || Shows("RightBanner"));
    EXPECT_TRUE(CanTouch("CH_MuseumSunKnight") && CanTouch("CH_MuseumMoonKnight"));
    Go("StartPost");
    Wait(0.5f);
  }
}

TEST_F(OldTimes, ARiderWhoIsLiftedOffAsTheDuelBeginsIsFreeAndRaisesTheLance) {
  Go("Knights");
  Go("StartPost");
  Wait(0.5f);
  EXPECT_NEAR(Angle("SunLance"), 24, 0.1f);
  Tap("StartPost");
  // The rider is taken off before a single frame is waited for, while the duel has only just
  // begun.
  Get<TYSocket>("LeftHorse/Saddle").DiscardAll();
  Wait(4);
  EXPECT_TRUE(Person("CH_MuseumSunKnight").addToMenu && CanTouch("CH_MuseumSunKnight"));
  Restart();
  Go("StartPost");
  Wait(0.5f);
  EXPECT_NEAR(Angle("SunLance"), 90, 0.1f);
  Sounds();
  Tap("StartPost");
  // With a saddle empty the post starts nothing.
  EXPECT_FALSE(Heard("neigh"));

  Carry("MoonLance", Person("CH_MuseumMoonKnight").socketData.leftHand);
  EXPECT_NEAR(Angle("MoonLance"), 24, 0.1f);
}

TEST_F(OldTimes, TheGlassShowsABuriedBoneCleanAndLeavesNothingInTheMud) {
  Go("StoneAge");
  Restart();
  size_t bones = Get<TYSocket>("Mud/Bones").Toys().size();
  EXPECT_EQ(Thing("Mud/Bones").GetComponentsBelow<TYDraggableObject>(true).size(), bones);
  // Every bone has two pictures, its own and a clean one, but the clean copy is no toy. Counted
  // after a restart, so copies that were saved would show as extras.
  EXPECT_EQ(Thing("Mud/Bones").GetComponentsBelow<SpriteRenderer>(true).size(), 2 * bones);

  Vector2 overSkull = Position("Skull") + Vector2{0, 0.4f};
  Keep("MagnifyingGlass", overSkull);
  EXPECT_TRUE(Heard("found"));
  EXPECT_EQ(Picture("Skull(Clean)"), "skull-4");
  EXPECT_TRUE(Thing("Skull(Clean)").IsActive());
  Sounds();
  Wait(1);
  // The glass is still over the skull, and the find is announced only once.
  EXPECT_FALSE(Heard("found"));
  LetGo();
  EXPECT_FALSE(Thing("Skull(Clean)").IsActive());
  Wait(2);

  Carry("Skull", At(-3, 0.5f));
  Keep("MagnifyingGlass", Position("Skull") + Vector2{0, 0.4f});
  // Once dug out, the skull has no clean picture to show under the glass.
  EXPECT_FALSE(Thing("Skull(Clean)").IsActive());
  LetGo();
}

TEST_F(Home, TheGlobeTurnsAlsoAfterItWasPutAway) {
  Go("MusicRoom");
  // Switching an object off ends what runs on it, so the turning has to start again when it comes
  // back.
  Thing("Globe").SetActive(false);
  Thing("Globe").SetActive(true);
  auto before = Picture("Globe");
  Wait(0.5f);
  EXPECT_NE(Picture("Globe"), before);
}

}
