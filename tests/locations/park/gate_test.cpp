#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "locations/park/effects.h"
#include "locations/park/mascot.h"
#include "locations/park/night.h"
#include "locations/park/rooms.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;

class ParkGate : public PlayedApp {
 protected:
  ParkGate() : PlayedApp("park") { Go("Gate"); }

  static float Height(const char* glove) { return Position(glove).y - Position("Bear").y; }
  static bool IsDark(const char* room, std::string_view thing) {
    for (auto& picture : Thing(room).GetComponentsBelow<SpriteRenderer>(true)) {
      if (picture->object.name == thing) return picture->sharedMaterial && picture->sharedMaterial->shader == "Shaded";
    }
    throw std::runtime_error("there is no such picture");
  }
};

TEST_F(ParkGate, TheMascotWavesToWhoeverIsCarriedPast) {
  float down = Height("Bear/LeftArm/Forearm/Glove");
  EXPECT_LT(down, 1.4f);
  for (auto how : {"calmly", "saved in the middle"}) {
    SCOPED_TRACE(how);
    Hold("CH_ParkBaby", "LeftWave", 0.2f);
    EXPECT_TRUE(WaitUntil([] { return Height("Bear/LeftArm/Forearm/Glove") > 1.9f; }, 2));
    if (how[0] == 's') Restart();
    Wait(4);
    EXPECT_NEAR(Height("Bear/LeftArm/Forearm/Glove"), down, 0.1f);
    EXPECT_FLOAT_EQ(Get<HingeJoint>("Bear/LeftArm").limits.min, -100);
    Go("Gate");
  }
}

TEST_F(ParkGate, ALeverTurnsDayIntoNightAndOnlySceneryIsDark) {
  Tap("Lever");
  Wait(1);
  EXPECT_TRUE(IsDark("Gate", "Wall"));
  EXPECT_TRUE(IsDark("Fairground", "Hills"));
  EXPECT_FALSE(IsDark("Arcade", "Wall"));
  EXPECT_FALSE(IsDark("MainMenu", "House"));
  EXPECT_TRUE(Get<Light>("GateLamp1").IsEnabled());
  Pause();
  EXPECT_TRUE(IsDark("Gate", "Wall"));
  Restart();
  Wait(1);
  EXPECT_FALSE(IsDark("Gate", "Wall"));
  EXPECT_FALSE(Get<Light>("GateLamp1").IsEnabled());
  Tap("Lever");
  Wait(1);
  Tap("Lever");
  Wait(1);
  EXPECT_FALSE(IsDark("Gate", "Wall"));
}

TEST_F(ParkGate, TheLawnPuffsWhereSomebodyLands) {
  auto puffs = [] {
    auto effects = Thing("Walls/Line").GetComponentsBelow<TYCFrosk1DestroyDeadPS>();
    return std::ranges::count_if(
        effects, [](auto& puff) { return Distance(puff->WorldPosition(), Position("CH_ParkMother")) < 0.1f; });
  };
  for (bool isRestored : {false, true}) {
    SCOPED_TRACE(isRestored);
    if (isRestored) Restart();
    EXPECT_EQ(puffs(), 0);
    Carry("CH_ParkMother", At(1, 5));
    EXPECT_TRUE(WaitUntil([&] { return puffs() == 1; }, 2));
    Wait(2);
    EXPECT_EQ(puffs(), 0);
  }
}

TEST_F(ParkGate, FireworksAreThereWhileSomebodyLooks) {
  Go("Fairground");
  EXPECT_FALSE(Thing("Rockets").IsActive());
  Go("Gate");
  EXPECT_TRUE(Thing("Rockets").IsActive());
  EXPECT_TRUE(WaitUntil([] { return Get<ParticleSystem>("Rockets").ParticleCount() > 0; }, 3));
}

}
