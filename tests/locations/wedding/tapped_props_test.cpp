/*
 * Taps the things in the wedding app that answer to a touch, such as the bell, a picture, a candle
 * and the flower sign, and checks how they move, sound and come to rest. Several tests restart the
 * app in the middle of a movement, because a half finished pose must not become the new resting
 * place. The last two tests cover vases, which take one bouquet each, and mirrors, which depend on
 * the memory of the device.
 */
#include <fstream>

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/body.h"
#include "engine/services/device.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class WeddingHall : public PlayedApp {
 protected:
  WeddingHall() : PlayedApp("wedding") {}

  static float Angle(const char* thing) {
    // Angles above 180 become negative, so 350 turns into -10. A small swing to either side is
    // then close to 0, as the comparisons need it.
    float angle = Thing(thing).transform.LocalEulerAngles().z;
    return angle > 180 ? angle - 360 : angle;
  }
};

TEST_F(WeddingHall, TheBellRingsOnceAtAPull) {
  Go("ChapelBell");
  float rope = Position("Pulley/Rope").y;
  Sounds();
  Tap("ChapelBell");
  Wait(0.6f);
  EXPECT_TRUE(Heard("bell"));
  EXPECT_GT(std::abs(Angle("ChapelBell/Bell")), 1);
  EXPECT_NEAR(Position("Pulley/Rope").y, rope - 0.5f, 0.01f);
  Sounds();
  // The bell is still swinging 0.6 seconds after the first pull, so this one must be silent.
  // Sounds() before it keeps the first ring from being heard again.
  Tap("ChapelBell");
  EXPECT_FALSE(Heard("bell"));
  Pause();
  Go("ChapelBell");
  Wait(4.3f);
  EXPECT_NEAR(Position("Pulley/Rope").y, rope, 0.01f);
  EXPECT_NEAR(Angle("ChapelBell/Bell"), 0, 0.01f);
  Tap("ChapelBell");
  EXPECT_TRUE(Heard("bell"));
  Wait(0.4f);
  Restart();
  Go("ChapelBell");
  EXPECT_NEAR(Position("Pulley/Rope").y, rope, 0.01f);
  EXPECT_NEAR(Angle("ChapelBell/Bell"), 0, 0.01f);
}

TEST_F(WeddingHall, APictureSwingsOutAndHangsStillAgain) {
  Go("Picture1");
  Vector2 nail = Position("Picture1");
  Tap("Picture1");
  float furthest = 0;
  // The angle is read after each frame so that the peak is not missed; it has to lie between 29
  // and 45 degrees.
  for (int i = 0; i < 60; ++i) WaitFrames(1), furthest = std::max(furthest, std::abs(Angle("Picture1")));
  EXPECT_NEAR(furthest, 37, 8);
  Restart();  // or it would hang from elsewhere
  Go("Picture1");
  EXPECT_TRUE(WaitUntil([] { return !Get<RigidBody>("Picture1").IsAwake(); }, 40));
  EXPECT_NEAR(Angle("Picture1"), 0, 2);
  EXPECT_LT((Position("Picture1") - nail).Length(), 0.02f);
  for (int i = 0; i < 6; ++i) Tap("Picture1");
  EXPECT_TRUE(WaitUntil([] { return !Get<RigidBody>("Picture1").IsAwake(); }, 40));
  EXPECT_NEAR(Angle("Picture1"), 0, 2);
}

TEST_F(WeddingHall, ATapLightsACandleAndTheNextBlowsItOut) {
  auto burns = [] {
    return Get<Extensions::TYEInstantiateParticleSystem>("LeftCandle/Flame").ParticleSystem()->IsEmitting();
  };
  Go("LeftCandle");
  for (bool isLit : {true, false, true}) {
    Tap("LeftCandle");
    EXPECT_TRUE(Heard(isLit ? "light" : "blow"));
    EXPECT_EQ(burns(), isLit);
    Sounds();
  }
  // The last round left the candle lit, so the restart meets a burning one. It comes back unlit,
  // and the next tap must light it, not blow it out.
  Restart();
  Go("LeftCandle");
  EXPECT_FALSE(burns());
  Tap("LeftCandle");
  EXPECT_TRUE(burns());
}

TEST_F(WeddingHall, TheSignSwellsAndItsFlowerChangesItsColour) {
  Go("FlowerSign");
  auto colour = [] { return Get<SpriteRenderer>("FlowerSign/Flower").color; };
  auto size = [] { return Thing("FlowerSign").transform.LocalScale().x; };
  auto first = colour();
  Tap("FlowerSign");
  Wait(0.2f);
  EXPECT_GT(size(), 1.05f);
  Tap("FlowerSign");  // heard, but it goes on
  Wait(0.4f);
  EXPECT_LT(size(), 0.95f);
  Wait(0.5f);
  EXPECT_EQ(size(), 1);
  auto second = colour();
  EXPECT_NE(second, first);
  Tap("FlowerSign");
  Wait(0.2f);
  Restart();
  Go("FlowerSign");
  EXPECT_EQ(size(), 1);
  Tap("FlowerSign");
  Wait(0.2f);
  EXPECT_GT(size(), 1.05f);
}

TEST_F(WeddingHall, AVaseHoldsOneBouquet) {
  Go("FlowerTable");
  for (bool isRestarted : {false, true}) {
    SCOPED_TRACE(isRestarted);
    Carry("FlowerRoses", Position("Vase2/Water") + Vector2{0, 0.2f});
    Wait(1);
    EXPECT_FALSE(IsIn("FlowerRoses", "Vase2/Water"));
    EXPECT_TRUE(IsIn("FlowerDaisies", "Vase2/Water"));
    Carry("FlowerDaisies", At(-19, 1));
    Carry("FlowerRoses", "Vase2/Water");
    Wait(1);
    EXPECT_TRUE(IsIn("FlowerRoses", "Vase2/Water"));
    // Brings the daisies back to Vase2, where the next round expects them, so that it can run on
    // what the restart has loaded.
    Carry("FlowerRoses", "Vase1/Water");
    Carry("FlowerDaisies", "Vase2/Water");
    Wait(1);
    Restart();
    Go("FlowerTable");
  }
}

TEST_F(WeddingHall, OnlyADeviceWithVeryLittleMemoryGoesWithoutMirrors) {
  for (auto [memory, hasMirrors] : {std::pair{"600", true}, {"599", false}}) {
    SCOPED_TRACE(memory);
    // The stream is a temporary that closes at the end of this statement, so the file is complete
    // before the restart.
    std::ofstream(Device::Storage() + "/device") << "memory " << memory << "\n";
    Restart();
    Go("Gowns");
    Wait(1);
    for (auto mirror : {"LeftMirror", "RightMirror"}) {
      bool isThere = true;
      // Thing throws for what is not in the scene, so here the exception is an answer and not a
      // failure.
      try {
        Thing(mirror);
      } catch (std::exception&) {
        isThere = false;
      }
      EXPECT_EQ(isThere, hasMirrors) << mirror;
    }
  }
}

}
