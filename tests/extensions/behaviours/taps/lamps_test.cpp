#include "engine/drawing/sprite_renderer.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class Lamps : public Showroom {
 protected:
  Lamps() {
    Go("Workshop");
    Put("furniture/pendant", At(0, 5), "Pendant");
    WaitFrames(2);
  }

  // Its cord is pulled exactly when it shines.
  static void ExpectAgreement() {
    const bool isLit = Shows("Pendant/On");
    EXPECT_EQ(Shows("Pendant/Pulled"), isLit);
    EXPECT_EQ(Shows("Pendant/Cord"), !isLit);
    if (isLit) EXPECT_EQ(Get<SpriteRenderer>("Pendant/On").color.a, 1);
  }
};

TEST_F(Lamps, HaveTheirCordPulledWhileTheyShineInWhateverRhythmTheyAreTapped) {
  for (float pause = 0.1f; pause < 1.25f; pause += 0.1f) {
    SCOPED_TRACE(pause);
    for (int tap = 0; tap < 3; ++tap) Tap("Pendant"), Wait(pause);
    Wait(1.5f);
    ExpectAgreement();
  }
}

TEST_F(Lamps, ComeBackAsTheyWereLeftAlsoHalfwayThere) {
  for (float moment : {0.1f, 0.4f, 0.6f, 2.f}) {
    SCOPED_TRACE(moment);
    const bool wasLit = Shows("Pendant/On");
    Tap("Pendant"), Wait(moment);
    Restart(), Wait(1);
    ExpectAgreement();
    EXPECT_NE(Shows("Pendant/On"), wasLit);
  }
}

}
