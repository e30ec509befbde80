/*
 * Heats flasks over a burner on the laboratory stand and follows the smoke and the final poof,
 * then checks that the scales hold their reading. Burner and flask go on the same stand, the
 * switch starts the process, and the checks are placed just before and after each expected moment.
 */
#include "extensions/toys/laboratory.h"

#include "core/sockets/socket.h"
#include "engine/drawing/sprite_renderer.h"
#include "tests/fixtures/school.h"

namespace Tillory::Test {
using namespace Extensions;

class Laboratory : public School {
 protected:
  Laboratory() { Go("Laboratory"); }
  void Place(const Which& toy) {
    Carry(toy, "LabStand");
    Wait(0.2f);
  }
  void Switch() { Tap("Burner/Sprites/Switch"); }
  static bool Smokes() { return Get<ParticleSystem>("LabStand/Smoke").IsEmitting(); }
  static bool HasFlask() { return static_cast<bool>(Get<TYSocket>("LabStand/Over").FirstToy()); }
};

TEST_F(Laboratory, AFlaskSmokesInItsColourAndGoesOffThreeSecondsAfterTheSwitch) {
  Place("Burner");
  Place("PinkFlask");
  Switch();
  Wait(0.9f);
  EXPECT_FALSE(Smokes());
  // Counted from the switch, the checks fall at 0.9, 2.6 and 3.1 s: no smoke yet, smoke with the
  // flask still there, and both gone.
  Wait(1.7f);
  EXPECT_TRUE(Smokes() && HasFlask());
  EXPECT_EQ(Get<ParticleSystem>("LabStand/Smoke").main.startColor.colorMax, Get<TYEFlask>("PinkFlask").particleColour);
  Wait(0.5f);
  EXPECT_FALSE(Smokes() || HasFlask());
  EXPECT_TRUE(Heard("poof"));

  // Over a flame that burns already it takes five, also after a restart.
  Place("GreenFlask");
  Restart();
  // At 3.5 s the flask is still there, though the first was gone by then; at 5.5 s it has
  // disappeared.
  Wait(3.5f);
  EXPECT_TRUE(Smokes() && HasFlask());
  EXPECT_TRUE(IsSounding("Burner"));
  Wait(2);
  EXPECT_FALSE(HasFlask());
  EXPECT_TRUE(CanTouch("PinkFlask"));
}

TEST_F(Laboratory, SwitchingOffOrTakingAwayStopsIt) {
  Place("Burner");
  Place("PinkFlask");
  Switch();
  Wait(1.5f);
  Switch();
  // Six seconds are longer than either delay, so a countdown that went on unseen would show.
  Wait(6);
  EXPECT_TRUE(HasFlask() && !Smokes());

  Switch();
  Wait(1.5f);
  Carry("Burner", "Bin");
  Wait(6);
  EXPECT_TRUE(HasFlask() && !Smokes());
  // Carried off while lit, the burner must also go out itself, flame picture included.
  EXPECT_FALSE(Get<TYEBurner>("Burner").isOn);
  EXPECT_FALSE(Get<SpriteRenderer>("Burner/Sprites/Switch/Flame").IsEnabled());
}

TEST_F(Home, TheScalesKeepTheirReadingUntilTheyAreEmptied) {
  auto reading = [] { return Thing("Scales/Needle").transform.LocalEulerAngles().z; };
  Go("Scales");
  Carry("Ketchup", "Scales");
  Wait(0.5f);
  float first = reading();
  EXPECT_NE(first, 0);
  Restart();
  EXPECT_NEAR(reading(), first, 0.01f);
  Carry("Ketchup", At(2, 1));
  // Compared exactly and without a wait: the needle drops to 0 as soon as the scales are empty.
  EXPECT_EQ(reading(), 0);
}

}
