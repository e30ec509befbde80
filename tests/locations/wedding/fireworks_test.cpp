#include "locations/wedding/fireworks.h"

#include "core/touch/clickable.h"
#include "core/toys/draggable.h"
#include "engine/physics/body.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;

class WeddingGarden : public PlayedApp {
 protected:
  WeddingGarden() : PlayedApp("wedding") { Go("Launcher"); }

  static bool IsReady() {
    for (int i = 1; i <= 5; ++i) {
      auto& rocket = Thing(Text("Launcher/Rocket", i));
      Vector2 away = rocket.transform.Position() - Thing(Text("Launcher/Place", i)).transform.Position();
      if (!rocket.IsActive() || away.Length() > 0.001f || rocket.transform.LocalScale().x != 1) return false;
    }
    return CanTouch("Launcher/Launcher");
  }
};

TEST_F(WeddingGarden, RocketsFlyUpBurstAndAreThereAgain) {
  float left = Position("Rocket1").x, middle = Position("Rocket3").x, right = Position("Rocket5").x;
  float button = Position("Launcher/Panel/Button").y;
  Tap("Launcher");
  Wait(0.3f);
  EXPECT_TRUE(Heard("whoosh"));
  EXPECT_LT(Position("Launcher/Panel/Button").y, button - 0.05f);
  EXPECT_FALSE(CanTouch("Launcher/Launcher"));
  Wait(0.2f);
  for (int i = 1; i <= 5; ++i) {
    EXPECT_FALSE(Thing(Text("Launcher/Rocket", i)).IsActive());
    EXPECT_NEAR(Position(Text("Launcher/Rocket", i)).y, 8, 0.01f);
  }
  EXPECT_LE(Position("Launcher/Rocket1").x, left);  // the way it leans
  EXPECT_GE(Position("Launcher/Rocket3").x, middle);
  EXPECT_GE(Position("Launcher/Rocket5").x, right);
  EXPECT_FALSE(Heard("burst"));
  Wait(0.3f);
  EXPECT_TRUE(Heard("burst"));
  EXPECT_NEAR(Position("Launcher/Burst1").x, Position("Launcher/Rocket1").x, 0.01f);
  Wait(28);
  EXPECT_FALSE(IsReady());
  Wait(2.2f);
  EXPECT_TRUE(IsReady());
  EXPECT_FLOAT_EQ(Position("Launcher/Panel/Button").y, button);
}

TEST_F(WeddingGarden, WhoeverComesBackFindsTheRocketsReady) {
  for (float seconds : {0.2f, 0.6f, 5.f}) {
    for (bool isRestart : {false, true}) {
      SCOPED_TRACE(Text(seconds, isRestart ? " restart" : " pause"));
      Tap("Launcher");
      Wait(seconds);
      isRestart ? Restart() : Pause();
      Go("Launcher");
      Wait(1);
      EXPECT_TRUE(IsReady());
    }
  }
}

TEST_F(WeddingGarden, ARocketFliesFromWhereItIsAndComesBackToItsBox) {
  for (bool isInHand : {false, true}) {
    SCOPED_TRACE(isInHand);
    Go("RocketBox");
    if (isInHand) Carry("RocketBox/Hole2/HandRocket2", "CH_WeddingPetalGirl");
    Tap("HandRocket2");
    Wait(0.6f);
    EXPECT_GT(Position("HandRocket2/Sprites").y, Position("HandRocket2").y + 2);
    EXPECT_FALSE(CanTouch("HandRocket2"));
    Wait(34);
    EXPECT_TRUE(IsIn("HandRocket2", "RocketBox/Hole2"));
    EXPECT_TRUE(CanTouch("HandRocket2"));
    EXPECT_NEAR(Position("HandRocket2/Sprites").y, Position("HandRocket2").y, 0.01f);
    EXPECT_EQ(Picture("HandRocket2"), "rocket-sky");
  }
}

TEST_F(WeddingGarden, ARocketThatWasLeftInTheAirIsAtHand) {
  for (bool isRestart : {false, true}) {
    SCOPED_TRACE(isRestart);
    Go("RocketBox");
    Tap("HandRocket1");
    Wait(1);
    isRestart ? Restart() : Pause();
    Go("RocketBox");
    Wait(isRestart ? 1 : 34);
    EXPECT_TRUE(CanTouch("HandRocket1"));
    EXPECT_EQ(Picture("HandRocket1"), "rocket-poppy");
    EXPECT_NEAR(Position("HandRocket1/Sprites").y, Position("HandRocket1").y, 0.01f);
  }
}

TEST_F(WeddingGarden, BalloonsRiseAndAreNeverUsedUp) {
  auto rising = [] {
    std::vector<std::string> names;
    for (int i = 1; i <= 6; ++i) {
      auto& balloon = Thing(Text("Balloon", i));
      if (balloon.IsActive() && balloon.GetComponent<RigidBody>()->Velocity().y > 0.3f && CanTouch(balloon))
        names.push_back(balloon.name);
    }
    return names;
  };
  Go("BalloonBox");
  ASSERT_TRUE(WaitUntil([&] { return !rising().empty(); }, 12));
  auto wereRising = rising().size();
  Tap("BalloonBox");
  Wait(0.5f);
  EXPECT_GT(rising().size(), wereRising) << "some are left for a tap";
  auto first = rising().front();
  Carry(first, At(2, 1.5f));
  Wait(1);
  EXPECT_GT(Get<RigidBody>(first).Velocity().y, 0.3f);
  EXPECT_LT(Get<RigidBody>(first).Velocity().y, 2);
  Restart();
  Go("BalloonBox");
  Wait(15);
  for (int i = 0; i < 8; ++i) {
    SCOPED_TRACE(i);
    Tap("BalloonBox");
    Wait(0.5f);
    EXPECT_FALSE(rising().empty());
    Wait(35);
  }
}

}
