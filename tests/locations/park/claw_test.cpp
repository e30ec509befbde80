#include "core/pool/click_spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "engine/drawing/camera.h"
#include "engine/input/touches.h"
#include "engine/physics/body.h"
#include "locations/park/claw_machine.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

using namespace Custom;

class ParkClaw : public PlayedApp {
 protected:
  ParkClaw() : PlayedApp("park") { Go("Claw"); }

  // Holds the joystick to one side, as a finger does, until the claw is there.
  void Steer(float x) {
    Vector2 stick = Position("Joystick") + Vector2{0, 1};
    bool goesRight = x > Position("Carriage").x;
    auto pixel = [](Vector2 place) { return Camera::Main()->WorldToScreen(Vector3(place)); };
    Touches::Down(0, pixel(stick));
    WaitFrames(2);
    Touches::Move(0, pixel(stick + Vector2{goesRight ? 0.4f : -0.4f, 0}));
    WaitUntil([&] { return (Position("Carriage").x >= x - 0.03f) == goesRight; }, 6);
    Touches::Up(0);
    WaitFrames(2);
  }
  static int Prizes() {
    int shown = 0;
    for (int i = 1; i <= 4; ++i) shown += Get<TYCFrosk1ClawMachineItem>(Text("Booth/Prize", i)).IsActive();
    return shown;
  }
};

TEST_F(ParkClaw, WhatItHoldsWaitsInTheArcade) {
  struct Case {
    const char* prize;
    float aside;
  };
  for (auto [prize, aside] :
       {Case{"Booth/Prize1", 0}, {"Booth/Prize2", 0.35f}, {"Booth/Prize3", -0.35f}, {"Booth/Prize4", 0}}) {
    SCOPED_TRACE(prize);
    Go("Claw");
    Wait(1);
    auto look = Picture(prize);
    Steer(Position(prize).x + aside);
    Tap("Take");
    ASSERT_TRUE(WaitUntil([] { return Room() == "Arcade"; }, 12));
    Wait(2);
    auto won = Get<TYSocket>("PlushTray/Tray").FirstToy();
    ASSERT_TRUE(won);
    EXPECT_EQ(Picture(won), look);
    EXPECT_TRUE(CanTouch(won));
    EXPECT_EQ(Prizes(), 4);
  }
}

TEST_F(ParkClaw, WhoHasLeftIsntCalledBack) {
  Steer(Position("Booth/Prize1").x);
  Tap("Take");
  Wait(2);
  Go("Splash");
  EXPECT_TRUE(WaitUntil([] { return !Get<TYSocket>("PlushTray/Tray").Toys().empty(); }, 12));
  Wait(1);
  EXPECT_EQ(Room(), "Splash");
}

TEST_F(ParkClaw, ItStopsAtItsLimitsAndComesBackWithoutAPrize) {
  float home = Position("LeftLimit").x;
  Steer(home + 1);
  Steer(home - 5);
  EXPECT_FLOAT_EQ(Position("Carriage").x, home);
  Tap("Take");
  Wait(0.8f);
  EXPECT_LT(Position("Head").y, 5);
  Wait(5);
  EXPECT_GT(Position("Head").y, 6.7f);
  EXPECT_EQ(Room(), "Claw");
  Steer(Position("RightLimit").x + 5);
  EXPECT_FLOAT_EQ(Position("Carriage").x, Position("RightLimit").x);
  Wait(3);
  EXPECT_FALSE(Get<RigidBody>("LeftHook").IsAwake());  // or the room is drawn for ever
}

TEST_F(ParkClaw, LeftAtAnyMomentItIsAtHomeAgain) {
  for (float seconds : {0.5f, 1.2f, 2.3f, 3.3f, 4.2f}) {
    SCOPED_TRACE(seconds);
    Steer(Position("Booth/Prize1").x);
    Tap("Take");
    Wait(seconds);
    Pause();
    Wait(1);
    EXPECT_FLOAT_EQ(Position("Carriage").x, Position("LeftLimit").x);
    EXPECT_EQ(Prizes(), 4);
    for (int i = 1; i <= 4; ++i) EXPECT_NEAR(Position(Text("Booth/Prize", i)).y, 3.3f, 0.05f);
  }
}

TEST_F(ParkClaw, ToysPassThroughItToTheFloor) {
  for (auto place : {"Booth/Prize2", "LeftHook", "RightHook/Tip", "DropPosition"}) {
    auto& toy = *Put("toys/duck", {Position(place).x, 7.5f}, "Visitor").GetComponent<TYDraggableObject>();
    WaitFrames(2);
    toy.BeginDrop();
    Wait(3);
    EXPECT_LT(toy.WorldPositionY(), 2.3f) << place;
    Destroy(&toy.object);
  }
}

TEST_F(ParkClaw, TheBoxShowsNoMoreThanThereIsToWin) {
  Go("Arcade");
  auto& spawner = Get<TYClickSpawner>("PlushTray/Spawner");
  for (int i = 0; i < 18; ++i) ASSERT_TRUE(spawner.GenerateNewItem());
  Pause();
  EXPECT_EQ(Prizes(), 2);
  Get<TYDraggableObject>("Plush3").DestroyMe();
  Wait(1);
  EXPECT_EQ(Prizes(), 3);
}

}
