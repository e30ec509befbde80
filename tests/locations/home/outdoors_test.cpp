#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "extensions/behaviours/motion/jump.h"
#include "extensions/behaviours/sounds/sound_controller.h"
#include "extensions/behaviours/taps/on_click_scale.h"
#include "extensions/pets/garden/watering_can.h"
#include "extensions/playground/swing_seat.h"
#include "save/sharing.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;
using namespace Extensions;

class Playground : public Home {
 protected:
  Playground() {
    Go("Playground/Things/Climbing/Trampoline");
    Put("people/girl", At(15, 0.6f), "CH_Ann");
    Put("people/man", At(20, 0.6f), "CH_Bob");
    WaitFrames(2);
  }

  float Highest(const Which& toy, float seconds) {
    float highest = 0;
    WaitUntil([&] { return highest = std::max(highest, Position(toy).y), false; }, seconds);
    return highest;
  }
};

TEST_F(Playground, TheSwingTakesBothHandsButNoSaveKeepsThem) {
  static int32_t saved;
  auto hand = []() -> TYSocket& { return *Person("CH_Ann").socketData.leftHand; };
  Carry(Put("food/apple", At(13, 0.6f), "Snack"), hand());
  Wait(0.5f);
  ASSERT_TRUE(IsIn("Snack", "CH_Ann"));
  Carry("CH_Ann", "Swing");
  Wait(0.4f);
  EXPECT_FALSE(IsIn("Snack", "CH_Ann"));
  auto note = +[](TempFileHolder&) { saved = Person("CH_Ann").socketData.leftHand->maxAcceptedItems; };
  TYSharing::Instance().onAfterSave.Add(note);
  Pause();
  TYSharing::Instance().onAfterSave.Remove(note);
  EXPECT_EQ(saved, 2);
  for (int start = 0; start < 2; ++start) {
    EXPECT_EQ(hand().maxAcceptedItems, 0);
    for (float side : {-1.f, 1.f}) {
      EXPECT_TRUE(WaitUntil([&] { return side * (Position("Swing/Ropes/Seat").x - Position("Swing").x) > 0.8f; }, 3));
    }
    Restart();
  }
  LookAway();
  Go("Swing");
  EXPECT_TRUE(WaitUntil([&] { return Position("CH_Ann").x > Position("Swing").x + 0.8f; }, 3));
  Carry("CH_Ann", At(15, 0.6f));
  Wait(0.5f);
  EXPECT_EQ(hand().maxAcceptedItems, 2);
  EXPECT_NEAR(Position("Swing/Ropes/Seat").x, Position("Swing").x, 0.001f);
}

TEST_F(Playground, NobodyIsLeftUntouchableOnTheSlide) {
  auto isDown = [](const char* who) { return Distance(Position(who), Position("Slide/Foot")) < 0.01f; };
  Carry("CH_Ann", "Slide/Top");
  WaitFrames(4);
  EXPECT_FALSE(isDown("CH_Ann") || CanTouch("CH_Ann"));
  Get<TYSocket>("Slide/Top").Receive(Get<TYDraggableObject>("CH_Bob"));  // a second finger
  Wait(2);
  EXPECT_TRUE(CanTouch("CH_Ann"));
  EXPECT_TRUE(isDown("CH_Bob") && CanTouch("CH_Bob"));

  Carry("CH_Ann", "Slide/Top");
  WaitFrames(4);
  Restart();
  Carry("CH_Bob", At(20, 0.6f));  // he stands in front of her
  EXPECT_TRUE(isDown("CH_Ann"));
  EXPECT_TRUE(CanTouch("CH_Ann"));
}

TEST_F(Playground, ThreeBounceAlsoAfterARestartAndAFourthFliesOff) {
  Put("toys/duck", At(17, 0.6f), "First"), Put("toys/ball", At(18.5f, 0.6f), "Second");
  for (auto [name, x] : {std::pair{"First", 16.8f}, {"Second", 17.7f}, {"CH_Ann", 18.4f}}) Carry(name, At(x, 4));
  Wait(3);
  EXPECT_TRUE(Heard("bounce"));
  Carry("CH_Bob", At(17.2f, 4));
  Wait(5);
  EXPECT_LT(Position("CH_Bob").y, 2);
  EXPECT_LT(Position("CH_Bob").x, Position("Trampoline").x);

  Restart();
  for (const char* name : {"First", "Second", "CH_Ann"}) {
    Wait(1);
    EXPECT_GT(Highest(name, 1.5f), 3.5f) << name;
    EXPECT_EQ(Get<RigidBody>(name).GravityScale(), 2) << name;
    EXPECT_EQ(Get<RigidBody>(name).Drag(), 2) << name;
  }
  auto& jump = Get<TYCHomeJump>("Trampoline");
  EXPECT_EQ(jump.items.size(), 3u);
  auto& first = Get<TYDraggableObject>("First");
  TYDraggableObject::SimulateOnPointerDown(first, first, {});
  EXPECT_EQ(jump.items.size(), 2u);

  LookAway();
  Go("Trampoline");
  Wait(2);
  EXPECT_GT(Highest("CH_Ann", 1.5f), 3.5f);
}

TEST_F(Playground, TheHoopLetsABallThroughAndIsOpenAfterASave) {
  Carry("HoopBall", "Hoop/Ring");
  EXPECT_NEAR(Position("HoopBall").x, Position("Hoop/Ring").x, 0.05f);
  EXPECT_FALSE(Get<Collider>("Hoop/Ring").IsEnabled());
  Restart();
  EXPECT_TRUE(Get<Collider>("Hoop/Ring").IsEnabled());
  Wait(3);
  Carry("HoopBall", "Hoop/Ring");
  Wait(3);
  EXPECT_TRUE(Heard("swish"));
  EXPECT_LT(Position("HoopBall").y, 1.5f);
  EXPECT_TRUE(Get<Collider>("Hoop/Ring").IsEnabled());
}

class BackGarden : public Home {
 protected:
  BackGarden() { Go("Garden"); }

  static float Cloth() { return Thing("Parasol/Cloth").IsActive() ? Thing("Parasol/Cloth").transform.Scale().x : 0; }
};

TEST_F(BackGarden, TheParasolTurnsBackHalfWayAndIsNeverSavedThere) {
  Tap("Parasol");
  Wait(1);
  EXPECT_EQ(Cloth(), 0);
  Tap("Parasol");
  Wait(0.2f);
  Tap("Parasol");
  EXPECT_GT(Cloth(), 0.1f);
  EXPECT_LT(Cloth(), 0.7f);
  Wait(0.5f);
  EXPECT_EQ(Cloth(), 0);
  Tap("Parasol");
  Restart();
  EXPECT_EQ(Cloth(), 1);
  Tap("Parasol");
  Wait(1);
  EXPECT_EQ(Cloth(), 0);
}

TEST_F(BackGarden, AGrowthThatWasBrokenOffLongAgoDoesNotSlowTheNext) {
  Tap("Parasol");
  Wait(1);
  Get<TYCHomeOnClickScale>("Parasol").myPurpose = TYCHomeOnClickScale::purpose::Increase;
  Tap("Parasol"), Tap("Parasol");
  Wait(10);
  EXPECT_LT(Cloth(), 0.5f);
  Tap("Parasol");
  Wait(0.7f);
  EXPECT_GT(Cloth(), 0.9f);
}

TEST_F(BackGarden, TheTreeDropsLeavesAndItsApplesAreSmallUntilTheyArePicked) {
  auto apple = [] { return Get<TYSocket>("Twig3").FirstToy(); };
  Tap("AppleTree/Trunk");
  Wait(2);
  EXPECT_GT(Get<ParticleSystem>("AppleTree/Trunk").ParticleCount(), 0);
  auto picked = apple();
  ASSERT_TRUE(picked);
  EXPECT_NEAR(picked->Scale().x, 0.75f, 0.001f);
  Carry(picked, At(7, 0.6f));
  ASSERT_TRUE(WaitUntil([&] { return static_cast<bool>(apple()); }));
  EXPECT_NEAR(picked->Scale().x, 1, 0.001f);
  Restart();  // as it grows
  Wait(2);
  EXPECT_NEAR(apple()->Scale().x, 0.75f, 0.001f);
  EXPECT_TRUE(Get<TYCHomeBackgroundSound>("BirdSong").soundController->IsPlaying());
}

TEST_F(BackGarden, TheCanTurnsToTheFlowerBoxAndPoursThere) {
  auto& can = Get<TYEWateringCan>("Pump/Stand/Can");
  Keep(can, Position("FlowerBox") + Vector2{-1, 3.4f});
  Wait(1.5f);
  EXPECT_GT(can.WateringPoint().x, can.WorldPositionX());
  EXPECT_GT(can.psInstatiate->WorldPositionX(), can.WorldPositionX());
  EXPECT_LT(can.transform.Find("Sprites")->Find("Body")->LocalScale().x, 0);
  EXPECT_FALSE(can.IsFilled());
  LetGo();
  Wait(2);
  EXPECT_LT(can.WateringPoint().x, can.WorldPositionX());
  EXPECT_LT(can.WorldPositionY(), 2);
}

}
