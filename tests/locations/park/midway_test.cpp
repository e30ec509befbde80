#include "core/rooms/camera_manager.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/drawing/world_text.h"
#include "engine/input/touches.h"
#include "locations/park/strength.h"
#include "locations/park/toss.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;

class Midway : public PlayedApp {
 protected:
  Midway() : PlayedApp("park") { Go("Midway"); }

  static bool IsLit(const char* lamp) { return Get<SpriteRenderer>(std::string(lamp) + "/Light/Glow").IsEnabled(); }
  static Vector2 OnScreen(Vector2 place) {
    return TYCameraManager::Instance()->GameCamera().WorldToScreen(Vector3(place));
  }
  // Flicks it over the mat; so many units a frame.
  void Throw(const char* toy, Vector2 speed) {
    Vector2 from = Position(toy), over = At(6.6f, 1.8f);
    Touches::Down(7, OnScreen(from + Vector2{0, 0.2f}));
    WaitFrames(3);
    for (int i = 1; i <= 10; ++i) Touches::Move(7, OnScreen(from + (over - from) * (i / 10.f))), WaitFrames(1);
    for (int i = 1; i <= 5; ++i) Touches::Move(7, OnScreen(over + speed * static_cast<float>(i))), WaitFrames(1);
    Touches::Up(7);
    Wait(4);
  }
};

TEST_F(Midway, ABlowShowsHowHighTheMarkerWas) {
  auto& aim = Get<TYCFrosk1HammerGameAim>("Marker");
  auto& score = Get<TYCFrosk1HammerGameScore>("Bar");
  Carry("Hammer", "Pad");
  EXPECT_TRUE(IsIn("Hammer", "Pad"));
  ASSERT_TRUE(WaitUntil([&] { return score.IsHit(); }, 1));
  float power = aim.Power();
  EXPECT_GT(power, 0.2f);
  Wait(1.2f);
  EXPECT_FLOAT_EQ(aim.Power(), power);
  EXPECT_NEAR(score.transform.LocalScale().x, power, 0.01f);
  for (int i = 0; i < 5; ++i) {
    const char* lamps[] = {"Lamp1", "Lamp2", "Lamp3", "Lamp4", "Lamp5"};
    float above = power * 6 - 0.4f - static_cast<float>(i);
    if (std::abs(above) > 0.2f) EXPECT_EQ(IsLit(lamps[i]), above > 0) << i;
  }
  Wait(5);
  EXPECT_FALSE(score.IsHit());
  EXPECT_FALSE(IsLit("Lamp1"));
  EXPECT_NEAR(aim.Power(), 0, 0.01f);
  Carry("Hammer", "Pad");  // it can be struck again
  EXPECT_TRUE(WaitUntil([&] { return score.IsHit(); }, 1));
}

TEST_F(Midway, WhoLiftsTheHammerWhereItLiesStrikesAgain) {
  auto& score = Get<TYCFrosk1HammerGameScore>("Bar");
  Carry("Hammer", "Pad");
  for (auto [wait, height] : {std::pair{2.f, 0.8f}, {4.f, 5.f}, {2.f, 0.8f}}) {
    SCOPED_TRACE(wait);
    ASSERT_TRUE(WaitUntil([&] { return score.IsHit(); }, 1));
    Wait(wait);
    ASSERT_TRUE(IsIn("Hammer", "Pad"));
    Carry("Hammer", Position("Hammer") + Vector2{0, height});
  }
  EXPECT_TRUE(WaitUntil([&] { return score.IsHit(); }, 1));
}

TEST_F(Midway, TheHammerIsRaisedOverItsPadAlone) {
  for (auto [place, angle] : {std::pair{"Pad", 325.f}, {"Tester", 0.f}, {"Rack", 0.f}}) {
    SCOPED_TRACE(place);
    Keep("Hammer", Position(place));
    Wait(0.5f);
    EXPECT_NEAR(Get<TYDraggableObject>("Hammer").Sprites()->transform.Angle(), angle, 0.1f);
    LetGo();
    Wait(1);
  }
}

TEST_F(Midway, TheHammerGoesBackToItsRackAndIsTheOnlyOne) {
  Carry("Hammer", At(-4.2f, 5));
  Wait(0.5f);
  EXPECT_TRUE(IsIn("Hammer", "Rack"));
  Keep("Hammer", At(-4.2f, 5));
  Wait(0.2f);
  Restart();
  Wait(1);
  EXPECT_TRUE(IsIn("Hammer", "Rack"));
  int hammers = 0;
  for (auto& toy : Scene::Current().FindAll<TYCFrosk1HammerGameHammer>(true)) hammers += !!toy;
  EXPECT_EQ(hammers, 1);
}

TEST_F(Midway, ASwingingStarCountsTapsGameAfterGame) {
  for (int round = 0; round < 2; ++round) {
    SCOPED_TRACE(round);
    Tap("StarStart");
    Wait(2);
    Tap("SwingingPoint");
    Tap("SwingingPoint");
    EXPECT_EQ(Get<WorldText>("StarPoints").text, "2");
    Wait(20);
    EXPECT_FALSE(Get<TYCFrosk1HammerGamePrototype>("StarGame").IsPlaying());
    Tap("SwingingPoint");
    EXPECT_EQ(Get<WorldText>("StarPoints").text, "2");
  }
}

TEST_F(Midway, BeanbagsFlyIntoTheBasketAndLiftTheHat) {
  float hat = Position("ClownHat").y;
  Throw("Beanbag1", {0.3f, 0.3f});
  Throw("Beanbag2", {0.3f, 0.3f});
  EXPECT_TRUE(IsIn("Beanbag1", "Basket")) << Position("Beanbag1").x;
  EXPECT_TRUE(IsIn("Beanbag2", "Basket"));
  EXPECT_NEAR(Position("ClownHat").y, hat + 0.9f, 0.01f);
  Throw("Beanbag3", {0.02f, 0});  // hardly
  EXPECT_FALSE(IsIn("Beanbag3", "Basket"));
  Restart();
  Wait(2);
  EXPECT_NEAR(Position("ClownHat").y, hat + 0.9f, 0.01f);
  Carry("Beanbag1", At(4, 0.8f));
  Wait(1);
  EXPECT_NEAR(Position("ClownHat").y, hat + 0.45f, 0.01f);
  EXPECT_TRUE(IsIn("Beanbag2", "Bag1"));
}

}
