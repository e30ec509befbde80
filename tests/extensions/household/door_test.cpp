/*
 * Taps doors, cabinet leaves and bell pushes, then checks whether they open, what can be reached
 * behind them and what a restart brings back. The cases in Home and Showroom go to a furnished
 * place first, while those in BareRoom link doors through their fields. What an open door lets
 * through is read after a Wait, as the leaf takes time to swing.
 */
#include "extensions/household/door.h"

#include "core/toys/placement.h"
#include "engine/machines/state_machine.h"
#include "tests/fixtures/bare_room.h"

namespace Tillory::Test {

TEST_F(Home, TheShedsDoorOpensAtTheThirdTapAndStaysSoAfterARestart) {
  Go("ToolShed");
  // Two taps leave the door shut and the third opens it. The ball is tested before the tap, so all
  // three looks find the door still shut.
  for (bool opens : {false, false, true}) {
    EXPECT_FALSE(CanTouch("ShedBall"));
    Tap("ShedDoor");
    EXPECT_EQ(Get<TYEDoor>("ShedDoor").isOpen(), opens);
  }
  // A further step during the swing must not count, or the door would come back shut and the ball
  // would be out of reach after the restart.
  Get<TYEDoor>("ShedDoor").NextState();  // it still swings
  Restart();
  Wait(1);
  EXPECT_TRUE(CanTouch("ShedBall"));
  // The result is dropped so that the next call tells of the closing tap alone.
  Sounds();
  Tap("ShedDoor");
  EXPECT_EQ(Sounds(), "shut ");
  Wait(1);
  EXPECT_FALSE(CanTouch("ShedBall"));
}

TEST_F(Home, NothingFallsThroughTheShedsDoor) {
  Go("ToolShed");
  Put("toys/duck", At(0, 1), "Visitor");
  WaitFrames(2);
  Vector2 shelf = Position("ToolShed/Upper");
  for (bool isOpen : {false, true}) {
    SCOPED_TRACE(isOpen);
    auto& door = Get<TYEDoor>("ShedDoor");
    // The door is moved just when its state differs, so the case holds whichever way the room
    // starts.
    if (door.isOpen() != isOpen) isOpen ? door.Open(false) : door.Close(false);
    Wait(1.2f);
    Carry("Visitor", shelf + Vector2{0.5f, 0.5f});
    Wait(2);
    EXPECT_EQ(IsIn("Visitor", "ToolShed/Upper"), isOpen);
    EXPECT_TRUE(CanTouch("Visitor"));
    EXPECT_TRUE(IsIn("ShedCar", "ToolShed/Upper")) << "what lies there stays there";
  }
  Restart();
  Wait(2);
  EXPECT_TRUE(IsIn("ShedCar", "ToolShed/Upper"));
  EXPECT_TRUE(IsIn("ShedBall", "ToolShed/Lower"));
}

TEST_F(Home, ACabinetMovesBothLeavesOrTheOneThatIsTapped) {
  Go("Washstand");
  Tap("Basin/Cabinet/RightLeaf");
  Wait(1);
  auto &left = Get<TYEDoor>("Basin/Cabinet/LeftLeaf"), &right = Get<TYEDoor>("Basin/Cabinet/RightLeaf");
  EXPECT_TRUE(left.isOpen() && right.isOpen());
  Get<TYEDoor>("Basin/Cabinet").doubleOpen = false;
  Tap(left);
  EXPECT_TRUE(!left.isOpen() && right.isOpen());
}

TEST_F(Home, ACabinetsLeavesAreAsTheyWereLeftAfterARestart) {
  Go("Washstand");
  auto isOpen = [](const char* leaf) { return Get<TYEDoor>(Text("Basin/Cabinet/", leaf)).isOpen(); };
  Tap("Basin/Cabinet/RightLeaf");
  Wait(1.2f);
  // Both leaves were opened before the loop. Round one then shuts the left, giving {false, true},
  // and round two the right, giving {false, false}.
  for (auto [left, right] : {std::pair{true, true}, {false, true}, {false, false}}) {
    SCOPED_TRACE(Text(left, right));
    Restart();
    Wait(1.2f);
    EXPECT_EQ(isOpen("LeftLeaf"), left);
    EXPECT_EQ(isOpen("RightLeaf"), right);
    Get<TYEDoor>("Basin/Cabinet").doubleOpen = false;
    Tap(left ? "Basin/Cabinet/LeftLeaf" : "Basin/Cabinet/RightLeaf");
    Wait(1.2f);
  }
}

TEST_F(BareRoom, ADoorPassesItsTapOnAsFarAsAControlledOneAndNeverInACircle) {
  auto& first = Get<TYEDoor>(Add("hinged-door", 10, "First", 4));
  auto& second = Get<TYEDoor>(Add("hinged-door", 13, "Second", 4));
  // The two doors point at each other. If the tap came round to the first again, it would shut it
  // and the check for both being open would fail.
  first.openWhenThis = second;
  second.openWhenThis = first;
  Wait(1);
  Tap(first);
  EXPECT_TRUE(first.isOpen() && second.isOpen());
  second.isControlled = true;
  Wait(1);
  Tap(first);
  EXPECT_TRUE(!first.isOpen() && second.isOpen());
}

TEST_F(Showroom, ABellPushOnlyOpensItsDoor) {
  Go("BellPush");
  for (int press = 0; press < 2; ++press) {
    Tap("BellPush");
    Wait(1);
    EXPECT_EQ(Picture("BellDoor"), "door-open");
  }
}

TEST_F(BareRoom, ABellPushSendsItsEventToADoorWithAMachine) {
  auto& safe = Add("gadgets/safe", 12, "Strongbox");
  auto& push = Get<TYEClickableOpensDoor>("BellPush");
  push.doorToOpen = safe;
  push.isFSM = true;
  push.fsmEventToSend = "OnPointerDown";
  Go(push);
  Tap(push);
  EXPECT_EQ(Get<StateMachine>(safe).State(), "Open");
}

TEST_F(Home, TheBellsOfFrontDoorsOpenThemForAMoment) {
  for (auto [app, room] : {std::pair{"apartment", "Pavement"}, {"haunted-house", "Gate"}}) {
    SCOPED_TRACE(app);
    Open(app);
    Go(room);
    // Extra rings must not toggle the door: it shows open 0.3 s after the last ring and closed at
    // 1.8 s.
    for (int rings : {1, 2, 7}) {
      for (int i = 0; i < rings; ++i) Tap("DoorBell");
      Wait(0.3f);
      EXPECT_TRUE(Shows("ToHall/Open"));
      Wait(1.5f);
      EXPECT_TRUE(Shows("ToHall/Closed"));
    }
  }
}

TEST_F(Showroom, WhatFallsBehindACabsDoorLiesStill) {
  Go("CabDoor");
  auto& duck = Get<TYDraggableObject>(Put("toys/duck", Position("Footwell") + Vector2{0, 1}));
  WaitFrames(2);
  duck.Physics()->SetKinematic(false);
  DestroyNow(&Get<TYPlacementCollider>("Footwell"));  // a bare edge, on which nothing settles by itself
  Wait(2);
  EXPECT_NEAR(duck.WorldPositionY(), Position("Footwell").y, 0.1f);
  EXPECT_TRUE(duck.Physics()->Kinematic());
}

}
