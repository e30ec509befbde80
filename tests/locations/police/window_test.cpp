/*
 * Plays the windows of the police garage: a sponge foams a pane, a squeegee wipes it, and the soap
 * bucket decides whether the sponge works at all. Foam is judged by the particles that are alive
 * on the pane.
 */
#include "engine/effects/particle_system.h"
#include "engine/machines/state_machine.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class PoliceWindow : public PlayedApp {
 protected:
  PoliceWindow() : PlayedApp("police") { Go("Garage"); }
  static bool IsFoaming(const char* pane) { return Get<ParticleSystem>(pane).ParticleCount() > 0; }
  static constexpr auto sponge = "2_cleaningtools_sponge", squeegee = "0_cleaningTools_Squeegee";
};

TEST_F(PoliceWindow, TheSpongeFoamsEachPaneAndTheSqueegeeWipesIt) {
  Hold(sponge, "Window/Left", 0.5f);
  EXPECT_TRUE(Heard("scrub"));
  Wait(5);
  EXPECT_TRUE(IsFoaming("Window/Left"));
  EXPECT_FALSE(IsFoaming("Window/Right"));
  Hold(squeegee, "Window/Left", 0.5f);
  EXPECT_TRUE(Heard("squeegee"));
  Wait(2);
  EXPECT_FALSE(IsFoaming("Window/Left"));
}

TEST_F(PoliceWindow, WithoutSoapTheSpongeDoesNothing) {
  Tap("SoapBucket");
  // The bucket is tapped once before both passes, so the second one checks that its state outlasts
  // the restart.
  for (bool isRestarted : {false, true}) {
    SCOPED_TRACE(isRestarted);
    if (isRestarted) Restart();
    Sounds();
    Hold(sponge, "Window/Left", 0.5f);
    EXPECT_FALSE(IsFoaming("Window/Left"));
    EXPECT_FALSE(Heard("scrub"));
  }
  Tap("SoapBucket");
  Hold(sponge, "Window/Left", 0.5f);
  EXPECT_TRUE(IsFoaming("Window/Left"));
}

}
