/*
 * Covers what happens in the air and around it: jumping out of the flying plane, the exit's lamp,
 * the landing game in the tower and the wire in the cockpit that breaks and burns. A jump needs
 * the engine, a destination and an open exit, in this order, which one helper provides. Success is
 * read from the height of the camera, about 25 in the sky and 5 in the rooms, and from the number
 * of parachutes that hang in their place.
 */
#include "locations/airport/sky.h"

#include <cmath>

#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/physics/collider.h"
#include "engine/services/preferences.h"
#include "locations/airport/cockpit.h"
#include "locations/airport/landing_game.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom::Airport;
using Plane = TYCAirportControlRoomMinigamePlane;

class Sky : public PlayedApp {
 protected:
  Sky() : PlayedApp("airport") {}

  static float ViewHeight() { return Core::TYCameraManager::Instance()->CameraTransform().Position().y; }
  static int SpareParachutes() {
    int count = 0;
    // A toy can belong to the socket and still be far from it, so only those less than 1.6 to its
    // side count as hanging there.
    for (auto& each : Get<Core::TYSocket>("Parachutes").Toys())
      count += std::abs(each->WorldPositionX() - Position("Parachutes").x) < 1.6f;
    return count;
  }
  void FlyAndOpenTheExit() {
    Go("Cockpit");
    Tap("EngineButton");
    Wait(1.5f);
    Tap("Varnolo");
    Wait(6);
    Tap("Exit/Leaf");
    Wait(2.5f);
  }
};

TEST_F(Sky, WhoJumpsLandsBeforeTheTerminalAndGivesTheParachuteBack) {
  FlyAndOpenTheExit();
  Carry("CH_Pilot", "Jump/Doorway");
  Wait(1);
  EXPECT_NEAR(ViewHeight(), 25, 0.1f);
  EXPECT_GT(Position("CH_Pilot").y, 20);
  EXPECT_EQ(SpareParachutes(), 2);
  ASSERT_TRUE(WaitUntil([] { return Room() == "Entrance"; }, 12));
  Wait(6);
  EXPECT_NEAR(ViewHeight(), 5, 0.1f);
  EXPECT_LT(Position("CH_Pilot").y, 2);
  EXPECT_EQ(SpareParachutes(), 3);
  EXPECT_TRUE(CanTouch("CH_Pilot"));

  // The engine is not started again after the restart, yet the copilot can jump: the flight itself
  // has been saved.
  Restart();
  Wait(1);
  Go("Cockpit");
  Tap("Exit/Leaf");
  Wait(2.5f);
  Carry("CH_CoPilot", "Jump/Doorway");
  Wait(1);
  EXPECT_NEAR(ViewHeight(), 25, 0.1f);
}

TEST_F(Sky, AJumpThatIsCutOffEndsOnTheGround) {
  for (bool byRestart : {false, true}) {
    Reinstall();
    FlyAndOpenTheExit();
    Carry("CH_Pilot", "Jump/Doorway");
    Wait(2);
    // Cut off in the middle of the fall. The view must come down, the third parachute must return,
    // and the pilot must stand on the ground where he can be touched.
    byRestart ? Restart() : PressBack();
    Wait(4);
    EXPECT_LT(ViewHeight(), 6);
    EXPECT_EQ(SpareParachutes(), 3);
    Go("Entrance");
    Wait(1);
    EXPECT_LT(Position("CH_Pilot").y, 2);
    EXPECT_TRUE(CanTouch("CH_Pilot"));
  }
}

TEST_F(Sky, ShutOrOnTheGroundTheExitLetsNobodyJump) {
  Go("Cockpit");
  Tap("Exit/Leaf");
  Wait(2.5f);
  Carry("CH_Pilot", Position("Exit") + Vector2(0, 1));
  Wait(1);
  // The exit is open, but the plane has not taken off, so the view stays at room height.
  EXPECT_NEAR(ViewHeight(), 5, 0.1f);
}

TEST_F(Sky, AGreenLampBlinksOverTheExitThatIsOpenInTheAir) {
  // Counts how often the lamp goes from dark to lit within 120 frames; a lamp that is lit from the
  // start adds nothing until it has been dark. It must also be dark at the end, so the blinking
  // has to stop by itself.
  auto blinks = [&] {
    int count = 0;
    for (int frame = 0; frame < 120; ++frame) {
      bool before = Shows("JumpLamps/Green");
      WaitFrames(1);
      count += !before && Shows("JumpLamps/Green");
    }
    EXPECT_FALSE(Shows("JumpLamps/Green"));
    return count;
  };
  Go("Cockpit");
  Tap("Exit/Leaf");
  EXPECT_EQ(blinks(), 0) << "on the ground";
  Tap("EngineButton"), Wait(1.5f);
  Tap("Varnolo"), Wait(6);
  for (int times = 0; times < 2; ++times) {
    Tap("Exit/Leaf");
    EXPECT_GE(blinks(), 5);
    Tap("Exit/Leaf");
    EXPECT_EQ(blinks(), 0) << "it shuts";
  }
}

TEST_F(Sky, AFingerLandsThePlanes) {
  Go("Tower");
  Tap("GameScreen");
  auto& game = Get<CTYAirportControlRoomMiniGame>("Game/Panel");
  int landed = 0;
  for (int tries = 0; tries < 40 && landed < 3; ++tries) {
    Wait(2);
    ASSERT_TRUE(game.IsPlaying());
    // A lost game shows its board. The test starts another one and goes on with the next try.
    if (Thing("Game/Panel/Board").IsActive()) {
      Tap("Game/Panel/Board/Again");
      continue;
    }
    // The loop runs over a copy, so the plane handed to Carry stays valid even if the game changes
    // its list meanwhile.
    for (auto& plane : std::vector(Plane::planes)) {
      bool isIn = plane && game.coll->Contains(plane->WorldPosition());
      if (!isIn) continue;
      bool isHelicopter = plane->compatibleLandingZone == TYCAirportLandZone::ZoneType::Helipad;
      Carry(plane, Position(isHelicopter ? "Helipad1" : "Runway1"));
      break;
    }
    landed = std::stoi(game.scoreText->text);
  }
  EXPECT_GE(landed, 3);
  PressBack();
  Wait(1);
  EXPECT_FALSE(game.IsPlaying() || game.Active());
  EXPECT_EQ(Room(), "Tower");
  EXPECT_GE(Preferences::GetInt("topScore"), 3);
  EXPECT_TRUE(Plane::planes.empty());
  Restart();
  Wait(1);
  Go("Tower");
  Tap("GameScreen");
  Wait(1);
  EXPECT_TRUE(Get<CTYAirportControlRoomMiniGame>("Game/Panel").IsPlaying());
}

TEST_F(Sky, CornersAreCutAndEndsStay) {
  std::vector<Vector3> path{{0, 0, 0}, {2, 0, 0}, {2, 2, 0}};
  auto smooth = Plane::Chaikin(path, 3);
  // Each inner point is replaced by two and the ends stay, so three rounds give 4, 6 and then 10
  // points. A path of two points has no corner and stays as it is.
  EXPECT_EQ(smooth.size(), 10u);
  EXPECT_EQ(smooth.front(), path.front());
  EXPECT_EQ(smooth.back(), path.back());
  EXPECT_EQ(Plane::Chaikin({{0, 0, 0}, {1, 0, 0}}, 3).size(), 2u);
  // A line whose ends are the same has no length to divide by; the answer must be that point.
  EXPECT_EQ(Plane::NearestPointOnFiniteLine({1, 1}, {1, 1}, {5, 5}), Vector2(1, 1));
}

TEST_F(Sky, TheWireAlsoBreaksWhileNobodyLooks) {
  Go("Cockpit");
  // The time spent in both rooms adds up: after about 111 the wire is still whole, after about 131
  // it is cut.
  Wait(61);
  Go("Cabin");
  Wait(50);
  EXPECT_TRUE(Thing("Wire/Ends/Whole").IsActive());
  Wait(20);
  EXPECT_TRUE(Thing("Wire/Ends/Cut").IsActive());
}

TEST_F(Sky, AWireThatIsNotMendedBurnsAndIsMendedAfterwards) {
  Go("Cockpit");
  // Five taps cut the wire and the sixth mends it. Left cut for 14 it burns, and the fire counts
  // as out once its collider is off; then a single tap is enough again.
  for (int taps = 0; taps < 5; ++taps) Tap("Wire/Ends");
  EXPECT_TRUE(Thing("Wire/Ends/Cut").IsActive());
  Tap("Wire/Ends");
  EXPECT_TRUE(Thing("Wire/Ends/Whole").IsActive());
  for (int taps = 0; taps < 5; ++taps) Tap("Wire/Ends");
  Wait(14);
  EXPECT_TRUE(CanTouch("Extinguisher"));
  Keep("Extinguisher", Position("Wire/Fire") + Vector2(1.4f, -0.6f));
  EXPECT_TRUE(WaitUntil([] { return !Get<Collider>("Wire/Fire").IsEnabled(); }, 20)) << "it is out";
  LetGo();
  Tap("Wire/Ends");
  EXPECT_TRUE(Thing("Wire/Ends/Whole").IsActive());
}

}
