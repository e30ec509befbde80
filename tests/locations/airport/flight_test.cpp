/*
 * Flies the airport's plane from two places, the lever in the cockpit and the buttons in the
 * tower, and checks how the two agree. Plane and tower screen each keep their own inAir, so a
 * flight by the lever alone can set them apart. Height is read from the scenery, which sinks when
 * the plane rises. Restarts in the air and in the middle of a flight check that the saved state is
 * a finished one, with its controls free.
 */
#include "core/rooms/room.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/effects/particle_system.h"
#include "locations/airport/background_planes.h"
#include "locations/airport/cockpit.h"
#include "locations/airport/tower_screen.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Airport;

class Flight : public PlayedApp {
 protected:
  Flight() : PlayedApp("airport") {}

  static bool IsPlaneInAir() { return Get<TYCAirportSpeedLever>("Varnolo").inAir; }
  static bool IsScreenInAir() { return TYCAirportControlRoomPlaneManager::Instance()->inAir; }
  static float Land(const Which& room) { return Thing(room).transform.LocalPosition().y; }
  // Until the lever can be touched again.
  void Fly() {
    // Works both ways, as the lever takes off from the ground and lands from the air. The engine
    // has to be on before, or the plane stays where it is.
    Go("Cockpit");
    Tap("Varnolo");
    Wait(6);
  }
};

TEST_F(Flight, PressPullFlyAndLandAlsoAfterARestartInTheAir) {
  Go("Cockpit");
  Tap("Varnolo");
  Wait(1);
  EXPECT_FALSE(IsPlaneInAir()) << "without its engine";
  Tap("EngineButton");
  Wait(1.5f);
  float ground = Land("Cockpit/World/Window/View/Land");
  Fly();
  ASSERT_TRUE(IsPlaneInAir());
  EXPECT_LT(Land("Cockpit/World/Window/View/Land"), ground - 5);
  EXPECT_TRUE(CanTouch("Varnolo"));
  EXPECT_TRUE(Shows("Takeofflandsign/Land"));
  EXPECT_TRUE(Shows("Door/InAir"));

  Restart();
  Wait(1);
  Go("Cockpit");
  EXPECT_TRUE(IsPlaneInAir());
  EXPECT_LT(Get<Core::TYRoom>("Cockpit").SaveHierarchy->transform.SiblingIndex(),
            Thing("Cockpit/World").transform.SiblingIndex())
      << "the windscreen is drawn in front of the wall";
  EXPECT_LT(Land("Cockpit/World/Window/View/Land"), ground - 5);
  EXPECT_LT(Land("Cabin/Outside/World/View/Land"), -5);
  EXPECT_TRUE(Shows("Takeofflandsign/Land"));
  EXPECT_TRUE(Shows("EngineButton/On"));
  EXPECT_TRUE(Shows("Door/InAir"));
  EXPECT_FALSE(Shows("Door/PlaneDoor/Ground"));
  Fly();
  EXPECT_FALSE(IsPlaneInAir());
  EXPECT_NEAR(Land("Cockpit/World/Window/View/Land"), ground, 0.01f);
  EXPECT_TRUE(Shows("Door/OnGround"));
}

TEST_F(Flight, TheTowerNeverEndsUpOppositeToThePlane) {
  auto press = [&](const char* button) {
    Go("Tower");
    Tap(button);
    Wait(9);
  };
  press("TakeOffButton");  // starts the engine, too
  EXPECT_TRUE(IsScreenInAir() && IsPlaneInAir());
  press("TakeOffButton");
  EXPECT_TRUE(IsScreenInAir() && IsPlaneInAir());
  Fly();  // lands, and the screen doesn't know
  EXPECT_TRUE(IsScreenInAir() && !IsPlaneInAir());
  // The plane is already down while the screen is still up, so this must bring down the screen
  // without sending the plane up again.
  press("LandButton");
  EXPECT_FALSE(IsScreenInAir() || IsPlaneInAir());
}

TEST_F(Flight, LeftAtAnyMomentNothingIsDead) {
  for (float seconds : {0.1f, 1.5f, 4.5f}) {
    SCOPED_TRACE(seconds);
    Go("Tower");
    // The state carries over from round to round, so the rounds take off, land and take off again.
    // After the restart the flight that was begun counts as done, however early it was left.
    bool wasInAir = IsScreenInAir();
    Tap(wasInAir ? "LandButton" : "TakeOffButton");
    Wait(seconds);
    Restart();
    Wait(1);
    Go("Tower");
    EXPECT_EQ(IsScreenInAir(), !wasInAir);
    EXPECT_FALSE(TYCAirportControlRoomPlaneManager::Instance()->isTransitioning);
    EXPECT_TRUE(CanTouch("TakeOffButton") && CanTouch("LandButton"));
    Go("Cockpit");
    EXPECT_EQ(IsPlaneInAir(), !wasInAir);
    EXPECT_TRUE(CanTouch("Varnolo") && CanTouch("EngineButton") && CanTouch("Exit/Leaf"));
  }
}

TEST_F(Flight, DoorsShutBeforeThePlaneMovesAndInEverySave) {
  Go("Cockpit");
  Vector2 shut = Position("Exit/Leaf");
  Tap("Exit/Leaf");
  Wait(2.5f);
  EXPECT_LT(Position("Exit/Leaf").x, shut.x - 2);
  Restart();
  Wait(1);
  Go("Cockpit");
  // The door was open when the app was left, but it comes back shut.
  EXPECT_NEAR(Position("Exit/Leaf").x, shut.x, 0.01f);
  Tap("Exit/Leaf");
  Wait(2.5f);
  EXPECT_LT(Position("Exit/Leaf").x, shut.x - 2) << "it opens the same way";
  Tap("EngineButton");
  Wait(1.5f);
  Tap("Varnolo");
  Wait(2);
  EXPECT_NEAR(Position("Exit/Leaf").x, shut.x, 0.01f);
  Wait(4);
  EXPECT_TRUE(CanTouch("Exit/Leaf"));
}

TEST_F(Flight, ALandingWaitsForThePlaneOnTheScreen) {
  Go("Tower");
  auto& other = Get<TYCAirportBgAirplane>("OtherPlane");
  ASSERT_TRUE(WaitUntil([&] { return other.isInFlight; }, 15));
  Tap("TakeOffButton");
  Wait(0.5f);
  // The button has been pressed, but the screen waits while the other plane is in flight. Later
  // that plane must be free to fly again, or it would stay grounded after the first take-off.
  EXPECT_FALSE(IsScreenInAir());
  ASSERT_TRUE(WaitUntil([] { return IsScreenInAir(); }, 10));
  Wait(8);
  EXPECT_TRUE(IsPlaneInAir());
  EXPECT_FALSE(other.restrictFlight);
}

}
