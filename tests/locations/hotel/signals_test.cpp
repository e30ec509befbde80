/*
 * Checks the hotel's lamps and bell, whose state changes by taps and goes on with time or over a
 * restart. Lit() counts the lamps that are switched on and Rings() asks the bell's animation, so
 * the tests compare plain values after each tap.
 */
#include "locations/hotel/signals.h"

#include "extensions/behaviours/pictures/object_animation.h"
#include "tests/fixtures/hotel.h"

namespace Tillory::Test {

using Custom::Hotel::TYCHotelLights;

class Signals : public Hotel {
 protected:
  static int Lit() {
    int count = 0;
    for (auto& lamp : Get<TYCHotelLights>("LampString").sprites) count += lamp->IsEnabled();
    return count;
  }
  static bool Rings() { return Get<Extensions::TYEObjectAnimation>("FireBell").isPlaying; }
};

TEST_F(Signals, TheStringOfLampsShinesInFourWays) {
  Go("GameRoom");
  // The first tap darkens the string, the second lights eight lamps and the third four.
  for (int lit : {0, 8, 4}) {
    Tap("LampString");
    Wait(0.1f);
    EXPECT_EQ(Lit(), lit);
  }
  Tap("LampString");  // one by one
  Wait(0.15f);
  int before = Lit();
  // Fewer than four at 0.15 s and more at 0.45 s: the count has to grow without another tap.
  EXPECT_LT(before, 4);
  Wait(0.3f);
  EXPECT_GT(Lit(), before);
}

TEST_F(Signals, TheFireBellGoesOnAfterARestartUntilItIsTapped) {
  Go("Corridor");
  Tap("FireBell");
  EXPECT_TRUE(Rings());
  Restart();
  EXPECT_TRUE(Rings());
  Tap("FireBell");
  EXPECT_FALSE(Rings());
  EXPECT_TRUE(Thing("FireBell/Still").IsActiveSelf());
}

TEST_F(Signals, TheSwitchInTheSuiteWorksTheLamp) {
  Go("Suite");
  for (bool isOn : {true, false, true}) {
    Tap("LightSwitch");
    EXPECT_EQ(Thing("Shine").IsActiveSelf(), isOn);
  }
  Restart();
  EXPECT_TRUE(Thing("Shine").IsActiveSelf());
}

}
