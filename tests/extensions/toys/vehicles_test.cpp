#include "core/rooms/camera_manager.h"
#include "engine/drawing/camera.h"
#include "engine/input/touches.h"
#include "engine/sound/audio_source.h"
#include "extensions/characters/character_controller.h"
#include "extensions/toys/drivable.h"
#include "extensions/toys/helicopter.h"
#include "tests/fixtures/bare_room.h"

namespace Tillory::Test {

using namespace Extensions;

class Vehicles : public Home {
 protected:
  Vehicles() { Go("Playground"); }

  static Camera& View() { return TYCameraManager::Instance()->GameCamera(); }
  // Presses at one place of the world, and stays at another until it is so. The finger is lifted by then.
  bool Steer(Vector2 from, Vector2 to, const std::function<bool()>& isSo, float seconds = 4) {
    Touches::Down(7, View().WorldToScreen(from));
    WaitFrames(2);
    bool wasSo = WaitUntil(
        [&] {
          Touches::Move(7, View().WorldToScreen(to));
          return isSo();
        },
        seconds);
    Touches::Up(7);
    WaitFrames(1);
    return wasSo;
  }
  bool DriveThrough(const std::string& gate, Vector2 grip, float height) {
    std::string room = Room();
    Go(gate);
    return Steer(Position("FireTruck") + grip, Position(gate) + Vector2{0, height}, [&] { return Room() != room; });
  }
  void Board(const char* vehicle) {
    Go(vehicle);
    PutPerson(CharacterBodyType::Child, CharacterGender::Female, Position(vehicle) + Vector2{4, 0}, "CH_Ann");
    WaitFrames(3);
    Carry("CH_Ann", std::string(vehicle) + "/Seat");
    ASSERT_TRUE(IsIn("CH_Ann", vehicle));
  }
  void PutDown(const char* helicopter) {
    Go(helicopter);
    Carry(helicopter, Position(helicopter) + Vector2{-0.3f, 0});
    Wait(0.5f);
  }
  static TYEHelicopter& Pilot(const char* name) { return Get<TYEHelicopter>(name); }
  static bool HasRemote() { return static_cast<bool>(View().GetComponentBelow<TYEToyController>()); }
  void Push(const char* button, float seconds) {
    Vector2 pixel = View().WorldToScreen(Position(std::string("Camera/Remote/") + button));
    Touches::Down(7, pixel);
    Wait(seconds);
    Touches::Up(7);
    WaitFrames(1);
  }
  void TapSky() {
    Steer(Vector2(View().transform.Position()) + Vector2{-6, 3}, {}, [] { return true; });
  }
};

TEST_F(Vehicles, TheWayEndsWhereItFirstLeavesAllZones) {
  // Two that overlap, and a third one beyond a gap.
  for (float x : {-10, 2, 20}) Put("drivable-zone", At(x, 5));
  WaitFrames(1);
  LayerMask zones = Layers::Mask("L_DRIVABLE_ZONE");
  for (auto [wanted, allowed] : {std::pair{-14.9f, -14.9f}, {-5, -5}, {8, 8}, {11, 10}, {20, 10}, {-25, -18}}) {
    auto hit = PolyNavigation::GetLimitedDestinationInPolygon(At(wanted, 6), At(-15, 6), zones);
    EXPECT_LT(Distance(hit.point, At(allowed, 6)), 0.02f) << wanted;
  }
  EXPECT_TRUE(Physics::queriesStartInColliders);

  Vector2 atEdge = At(-15, 6.45f);
  auto slide = [&](Vector2 push) {
    auto hit = PolyNavigation::GetLimitedDestinationInPolygon(atEdge + push, atEdge, zones);
    return PolyNavigation::GetSlidedDestinationInPolygon(atEdge, hit, 0.5f, 1, 0.1f, zones) - atEdge;
  };
  EXPECT_LT(slide({0, 2}).Length(), 0.01f);
  EXPECT_LT(Distance(slide({2, 2}), {0.354f, 0}), 0.01f);
  EXPECT_LT(Distance(slide({-2, 2}), {-0.354f, 0}), 0.01f);
}

TEST_F(Vehicles, TheTruckTakesItsDriverThroughTheGateAndBackAlsoAfterARestart) {
  Board("FireTruck");
  for (int round = 0; round < 2; ++round) {
    ASSERT_TRUE(DriveThrough("ToGarden", {-1, 1}, 2)) << round;
    EXPECT_EQ(Room(), "Garden");
    Wait(2);
    Restart();
    Go("FireTruck");
    EXPECT_TRUE(IsIn("FireTruck", "Garden"));
    EXPECT_TRUE(IsIn("CH_Ann", "FireTruck"));
    ASSERT_TRUE(DriveThrough("ToPlayground", {-1, 1}, 2)) << round;
    Wait(2);
    EXPECT_TRUE(IsIn("FireTruck", "Playground"));
  }
}

TEST_F(Vehicles, TheTruckPassesWhereverItIsHeldButOnlyGatesOfItsPath) {
  for (float x : {-2.f, 0.f, 0.6f}) {
    for (float height : {0.3f, 2.f, 4.f}) {
      ASSERT_TRUE(DriveThrough(Room() == "Garden" ? "ToPlayground" : "ToGarden", {x, 1.5f}, height)) << x << height;
      Wait(2.5f);
    }
  }
  Get<TYEDrivable>("FireTruck").pathKey = "Other";
  EXPECT_FALSE(DriveThrough("ToPlayground", {0, 1}, 2));
}

TEST_F(Vehicles, TheTruckStaysOnItsRoadAndFacesItsWay) {
  Go("Snail");
  Vector2 start = Position("FireTruck"), grip = start + Vector2{1, 0.5f};
  Go("FireTruck");
  Steer(
      grip, grip, [] { return false; }, 1);
  EXPECT_LT(Distance(Position("FireTruck"), start), 0.01f);
  Steer(
      grip, grip + Vector2{5, 5}, [] { return false; }, 2);
  EXPECT_NEAR(Position("FireTruck").x, start.x + 5, 0.4f);
  EXPECT_NEAR(Position("FireTruck").y, 1.43f, 0.06f);
  grip = Position("FireTruck") + Vector2{0, 1};
  Steer(
      grip, grip - Vector2{3, 0}, [] { return false; }, 1);
  EXPECT_EQ(Thing("FireTruck").transform.LocalScale().x, -1);
}

TEST_F(Vehicles, TheEngineSwellsUnderTheFingerRisesWithTheSpeedAndDiesAway) {
  auto engine = [] {
    for (auto& source : Scene::Current().FindAll<AudioSource>()) {
      if (source->IsPlaying() && source->Clip() == Get<TYEDrivable>("FireTruck").dragSound) return source;
    }
    return Ref<AudioSource>();
  };
  Go("FireTruck");
  EXPECT_FALSE(engine());
  Vector2 grip = Position("FireTruck") + Vector2{1, 0.5f};
  Touches::Down(7, View().WorldToScreen(grip));
  WaitFrames(2);
  ASSERT_TRUE(engine());
  float atFirst = engine()->volume;
  Wait(0.5f);
  EXPECT_GT(engine()->volume, 2 * atFirst);
  Touches::Move(7, View().WorldToScreen(grip + Vector2{3, 0}));
  WaitFrames(2);
  EXPECT_NEAR(engine()->pitch, 1.4f, 0.01f);
  Wait(1);
  EXPECT_LT(engine()->pitch, 1);
  Touches::Up(7);
  WaitFrames(2);
  EXPECT_TRUE(engine());
  Wait(0.5f);
  EXPECT_FALSE(engine());
}

TEST_F(Vehicles, ARideOnDrivesOnlyWithADriverAndSurvivesARestartFacingLeft) {
  Keep("Snail", At(-11, 5));
  EXPECT_NEAR(Position("Snail").y, 5, 0.1f);
  LetGo();
  Wait(2);
  Board("Snail");
  auto drive = [&](float way) {
    Go("Snail");
    Vector2 start = Position("Snail");
    Steer(
        start + Vector2{0, 1}, start + Vector2{way, 1}, [] { return false; }, 1.5f);
    Wait(1);
    EXPECT_GT((Position("Snail").x - start.x) / way, 0.9f);
    EXPECT_LT(Position("Snail").y, 1.5f);
    EXPECT_GT(Thing("Snail").transform.LocalScale().x * way, 0);
    EXPECT_TRUE(IsIn("CH_Ann", "Snail"));
  };
  drive(-3);
  const float hand = Position("CH_Ann/Sprites/RightHand").x;
  Restart();
  Wait(1);
  EXPECT_NEAR(Position("CH_Ann/Sprites/RightHand").x, hand, 0.1f);
  drive(3);
  Carry("CH_Ann", At(-5, 0.6f));
  EXPECT_FALSE(IsIn("CH_Ann", "Snail"));
  EXPECT_FALSE(Thing("Snail/Blocker").IsActive());
}

TEST_F(Vehicles, ATapRollsARideOnAtItsOwnHeight) {
  Board("Tractor");
  Vector2 start = Position("Tractor");
  Tap("Tractor");
  Wait(2);
  EXPECT_GT(Position("Tractor").x, start.x + 2);
  EXPECT_NEAR(Position("Tractor").y, start.y, 0.01f);
}

TEST_F(Vehicles, NobodyBoardsARideOnAwayFromItsRoad) {
  Carry("Tractor", At(-24, 0.6f));
  PutPerson(CharacterBodyType::Child, CharacterGender::Male, At(-21.5f, 0.4f), "CH_Bob");
  Wait(1);
  Carry("CH_Bob", Position("Tractor/Seat"));
  EXPECT_FALSE(IsIn("CH_Bob", "Tractor"));
}

TEST_F(Vehicles, TheHelicopterFliesByItsRemoteAndPushesTheCamera) {
  PutDown("Helicopter");
  ASSERT_TRUE(HasRemote());
  Push("Up", 8);
  EXPECT_NEAR(Position("Helicopter").y, 9.35f, 0.1f);
  EXPECT_NE(Picture("Helicopter"), "helicopter-honey");
  Push("Down", 2);
  EXPECT_NEAR(Position("Helicopter").y, 6.35f, 0.2f);
  float camera = View().transform.Position().x;
  Push("Right", 6);
  EXPECT_GT(View().transform.Position().x, camera + 2);
  EXPECT_TRUE(View().View().Contains(Position("Helicopter")));
  TapSky();
  EXPECT_FALSE(HasRemote());
  Wait(2);
  EXPECT_LT(Position("Helicopter").y, 3);
  EXPECT_EQ(Picture("Helicopter"), "helicopter-honey");
}

TEST_F(Vehicles, TheStuntHelicopterTiltsAndLandsSlowlyAndLevel) {
  PutDown("StuntHelicopter");
  Push("Up", 1.5f);
  Push("Left", 0.4f);
  float x = Position("StuntHelicopter").x;
  Push("Up", 0.5f);
  EXPECT_LT(Position("StuntHelicopter").x, x - 0.5f);
  float y = Position("StuntHelicopter").y;
  Push("Down", 0.1f);
  EXPECT_FALSE(HasRemote());
  Wait(2);
  EXPECT_NEAR(Position("StuntHelicopter").y, y - 2, 0.2f);
  Wait(5);
  EXPECT_LT(Position("StuntHelicopter").y, 2);
  EXPECT_EQ(Thing("StuntHelicopter").transform.Angle(), 0);
}

TEST_F(Vehicles, AHelicopterThatIsTakenFromTheAirIsOff) {
  auto& ann = PutPerson(CharacterBodyType::Adult, CharacterGender::Female, At(-4, 0.5f), "CH_Ann");
  PutDown("Helicopter");
  Push("Up", 1);
  Carry("Helicopter", ann.socketData.leftHand);
  EXPECT_TRUE(IsIn("Helicopter", "CH_Ann"));
  EXPECT_FALSE(Pilot("Helicopter").IsFlying());
  EXPECT_FALSE(HasRemote());
}

TEST_F(Vehicles, AHelicopterThatIsSavedInTheAirComesDownAndFliesAgain) {
  for (int round = 0; round < 2; ++round) {
    PutDown("StuntHelicopter");
    Push("Up", 1);
    Push("Right", 0.5f);
    ASSERT_TRUE(Pilot("StuntHelicopter").IsFlying());
    EXPECT_TRUE(Pilot("StuntHelicopter").trailPS && Pilot("StuntHelicopter").landPS);
    round == 0 ? Restart() : Pause();
    Wait(2);
    EXPECT_FALSE(HasRemote());
    EXPECT_TRUE(IsIn("StuntHelicopter", "Playground"));
    EXPECT_LT(Position("StuntHelicopter").y, 2);
    EXPECT_EQ(Thing("StuntHelicopter").transform.Angle(), 0);
  }
}

}
