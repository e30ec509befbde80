/*
 * Checks the Egyptian hall by playing with its lid, jewels, hammer and fans. The fixture enters
 * the room first, so each case starts there with everything shut. Several cases restart while
 * something is still moving, and expect it at the end of its way afterwards, not where it was
 * interrupted.
 */
#include "locations/museum/egypt.h"

#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"
#include "locations/museum/fire_box.h"
#include "tests/fixtures/museum.h"

namespace Tillory::Test {

class Egypt : public Museum {
 protected:
  Egypt() { Go("Egypt"); }
};

TEST_F(Egypt, TheSarcophagusShutsWhenItsMummyHasShownOff) {
  float shut = Position("Lid").x;
  for (int round = 0; round < 2; ++round) {
    EXPECT_FALSE(CanTouch("Mummy"));
    Tap("Lid");
    Wait(0.5f);
    // This early tap must not cut the opening short: the lid still travels its full 2.9 to the
    // left, and then shuts by itself as in the first round.
    if (round == 1) Tap("Mummy");  // while the lid is still on its way
    Wait(1.6f);
    EXPECT_NEAR(Position("Lid").x, shut - 2.9f, 0.01f);
    if (round == 0) Tap("Mummy");
    EXPECT_TRUE(WaitUntil([&] { return CanTouch("Lid") && std::abs(Position("Lid").x - shut) < 0.01f; }, 8));
    EXPECT_EQ(Picture("Mummy"), "mummy-1");
  }
}

TEST_F(Egypt, TheLidIsInOneOfItsTwoPlacesAfterARestart) {
  float shut = Position("Lid").x;
  Tap("Lid");
  Wait(0.7f);
  // At 0.7 seconds the lid is still sliding. The restart puts it at the open end, so the next tap
  // shuts it.
  Restart();
  EXPECT_NEAR(Position("Lid").x, shut - 2.9f, 0.01f);
  Tap("Lid");
  Wait(2.2f);
  EXPECT_NEAR(Position("Lid").x, shut, 0.01f);
}

TEST_F(Egypt, ThreeJewelsWakeWhoeverSleepsBesideThePharaoh) {
  auto sleeps = [] { return !Person("CH_MuseumExplorer").visualData.AreEyesOpen(); };
  Carry("CH_MuseumExplorer", "LeftSeat");
  Wait(1);
  EXPECT_TRUE(sleeps());
  Tap("Sphinx/Mouth");
  Wait(1.2f);
  // Three presses break the glass and free the jewels. Two are placed before the restart and must
  // still count after it, so that the third one wakes the sleeper.
  for (int press = 0; press < 3; ++press) Tap("JewelBox");
  for (auto jewel : {"Ruby", "Sapphire"}) Carry(jewel, "Pharaoh/Collar"), Wait(1);
  Restart();
  Wait(1);
  EXPECT_TRUE(sleeps());
  Carry("Emerald", "Pharaoh/Collar");
  Wait(1);
  EXPECT_FALSE(sleeps());
  Restart();
  Wait(1);
  EXPECT_FALSE(sleeps());

  Carry("CH_MuseumExplorer", "RightSeat");
  Wait(1);
  EXPECT_TRUE(sleeps());
  Carry("CH_MuseumExplorer", At(2, 0.6f));
  EXPECT_FALSE(sleeps());
}

TEST_F(Egypt, TheHammerBreaksTheGlassWithItsThirdBlow) {
  auto& box = Get<Custom::TYCMuseumFirebox>("JewelBox");
  EXPECT_FALSE(CanTouch("Emerald"));
  // Held here for three seconds, the hammer does not strike, and the count stays at 0.
  Hold("Hammer", Position("JewelBox") + Vector2{-0.5f, 0.2f}, 3);
  EXPECT_EQ(box.curr, 0);
  Keep("Hammer", Position("JewelBox") + Vector2{1, -1.1f});  // its head is on the glass
  Wait(1);
  EXPECT_EQ(box.curr, 1);
  EXPECT_TRUE(box.canBreak);
  // The first blow has fallen after one second. By 2.6 seconds the third has broken the glass, so
  // no further blow is possible.
  Wait(1.6f);
  EXPECT_FALSE(box.canBreak);
  EXPECT_TRUE(Thing("Shard1").IsActive());
  LetGo();
  Wait(3.5f);
  EXPECT_FALSE(Thing("Shard1").IsActive());
  EXPECT_NEAR(Thing("Hammer/Sprites").transform.LocalAngle(), 0, 0.01f);
  Restart();
  EXPECT_TRUE(CanTouch("Emerald"));
  EXPECT_EQ(Picture("JewelBox/Glass"), "");
}

TEST_F(Egypt, FansThatWereOnTheirWayHaveArrivedAfterARestart) {
  auto angles = [] { return std::pair{Thing("Fan1").transform.LocalAngle(), Thing("Fan3").transform.LocalAngle()}; };
  auto shut = angles();
  Tap("Fans/Fans");
  Wait(3.2f);
  auto open = angles();
  EXPECT_GT(open.second, shut.second + 20);
  Tap("Fans/Fans");
  Wait(0.5f);
  Restart();
  EXPECT_NEAR(angles().first, shut.first, 0.01f);
  EXPECT_NEAR(angles().second, shut.second, 0.01f);
}

}
