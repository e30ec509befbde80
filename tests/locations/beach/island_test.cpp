/*
 * Checks the grills, the radio and the torch on the island, above all which of their states
 * outlast a restart. Both grills run through the same steps from a table of names and cooking
 * times, the radio is switched on and off with a restart after each tap, and the torch is put out
 * once. Cooking depends on a lit grill, on lying on its grate and on enough time, and the steps
 * take away one of these at a time.
 */
#include "core/rooms/room.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_system.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/food/food_item.h"
#include "locations/beach/switches.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class BeachIsland : public PlayedApp {
 protected:
  BeachIsland() : PlayedApp("beach") { Go("Island"); }
  static bool IsDone(const char* food) { return Get<Extensions::TYEFoodItem>(food).isCooked; }
};

TEST_F(BeachIsland, ALitGrillCooksAllThatLiesOnIt) {
  for (auto [grill, button, bed, first, second, seconds] :
       {std::tuple{"StoneGrill", "Fire", "Fire/Coals", "Steak", "Corn", 5.f},
        {"BarrelGrill", "Switch", "Coals", "Drumstick", "Skewer", 4.f}}) {
    SCOPED_TRACE(grill);
    std::string knob = Text(grill, "/", button);
    auto glow = [&] { return Get<SpriteRenderer>(Text(grill, "/", bed)).color.a; };
    EXPECT_EQ(glow(), 0);
    EXPECT_EQ(Get<SpriteRenderer>(knob + "/Ball").color.a, 1);
    Tap(knob);
    // One second short of the cooking time, 4 s for the stone grill, so that putting out the fire
    // next leaves the food raw.
    Wait(seconds - 1);
    EXPECT_GT(glow(), 0.2f);
    Tap(knob);  // too early
    Wait(2);
    EXPECT_FALSE(IsDone(first));
    Tap(knob);
    // The second piece spends this round on the table and has to stay raw beside the lit grill.
    Carry(second, "GrillTable");
    Wait(seconds + 0.5f);
    EXPECT_TRUE(IsDone(first));
    EXPECT_FALSE(IsDone(second));
    Carry(second, Text(grill, "/Grate"));
    Wait(1);
    Restart();
    // The knob is not touched after the restart, so the grill must still be lit for the food to
    // get done.
    Wait(seconds + 0.5f);
    EXPECT_TRUE(IsDone(second));
    // The picture must have changed along with the flag: "corn-1" for Corn, "skewer-1" for Skewer.
    EXPECT_EQ(Picture(second), Text(second == std::string("Corn") ? "corn" : "skewer", "-1"));
  }
}

TEST_F(BeachIsland, WhatIsNoFoodClearsTheGrill) {
  // Without its food component the sausage is a plain toy, which the grate must not keep.
  Destroy(&Get<Extensions::TYEFoodItem>("Sausage"));
  WaitFrames(1);
  Carry("Sausage", "StoneGrill/Grate");
  Wait(1);
  EXPECT_TRUE(Get<TYSocket>("StoneGrill/Grate").Toys().empty());
}

TEST_F(BeachIsland, RadioAndTorchGoOnAsTheyShould) {
  auto isBurning = [] { return Get<ParticleSystem>("Torch1").IsEmitting(); };
  auto isDancing = [] { return Get<Extensions::TYEObjectAnimation>("Radio").isPlaying; };
  EXPECT_TRUE(isBurning());
  Tap("Torch1");
  EXPECT_FALSE(isBurning());
  for (bool isOn : {true, false}) {
    Tap("Radio/Radio");
    Restart();
    Wait(0.2f);
    // The torch was put out before the loop and nobody lit it again: unlike the radio's state,
    // that is not kept.
    EXPECT_TRUE(isBurning());
    EXPECT_EQ(Get<Custom::Beach::TYCIslandRadio>("Radio/Radio").isOn, isOn);
    EXPECT_EQ(isDancing(), isOn);
    // The room's own sound is muted for as long as the radio plays.
    EXPECT_EQ(Get<TYRoom>("Island").Mute(), isOn);
  }
}

}
