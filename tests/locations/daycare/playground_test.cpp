/*
 * Plays the daycare's playground and nap room by dropping characters and toys on the equipment and
 * checking where they end up. Most tests carry somebody to a named place, wait, and compare
 * positions, angles or whether a thing can be touched. Many then restart, because a save made in
 * the middle of a movement has to come back in a settled state. After a restart a test goes to its
 * place again before it touches anything there.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "extensions/characters/character_controller.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class DaycarePlayground : public PlayedApp {
 protected:
  DaycarePlayground() : PlayedApp("daycare") {}
  void SetUp() override { Go("Playground"); }

  static constexpr const char* child = "CH_DaycareClimber";
  static constexpr const char* carer = "CH_DaycareBigCarer";
  static void ExpectAt(const Which& who, Vector2 place, float tolerance = 0.02f) {
    EXPECT_NEAR(Position(who).x, place.x, tolerance);
    EXPECT_NEAR(Position(who).y, place.y, tolerance);
  }
  // The offset is in the local space of the top, so the expected places follow its position, scale
  // and rotation.
  static Vector2 Below(const Which& top, float x, float y) { return Thing(top).transform.ToWorld({x, y, 0}); }
  // The remainder brings angles into the range from -180 to 180, so 316.8 reads as -43.2 and a
  // value just under 360 reads as nearly 0.
  static float Angle(const Which& thing) { return std::remainder(Thing(thing).transform.LocalAngle(), 360.f); }
};

TEST_F(DaycarePlayground, TheBigSlideLeadsRoundItsBendsAndEverySaveHasItsRidersDown) {
  Go("Elephant");
  Carry(child, "Elephant/Top");
  Wait(0.5f);
  // The rider is moving here, hence the wide tolerance; the foot of the slide is checked with the
  // narrow default.
  ExpectAt(child, Below("Elephant/Top", 0.8f, -1.63f), 0.2f);
  Wait(0.3f);
  ExpectAt(child, Below("Elephant/Top", 0.4f, -2.49f), 0.2f);
  // The restart comes 0.8 s into the ride, and the child must be at the foot without any further
  // wait.
  Restart();
  Go("Elephant");
  Vector2 foot = Below("Elephant/Top", 1.1f, -3.32f);
  ExpectAt(child, foot);
  Carry(carer, "Elephant/Top");
  Wait(2);
  ExpectAt(carer, foot);
  EXPECT_FALSE(IsIn(child, "Elephant")) << "the next one pushes them off";
  EXPECT_TRUE(CanTouch(child));
}

TEST_F(DaycarePlayground, WhoIsCaughtOnTheSlideStaysInTheHand) {
  Go("Elephant");
  Carry(child, "Elephant/Top");
  Wait(0.4f);
  // The child is taken off in mid-ride and stays held until LetGo, so a ride that went on would
  // pull them away from the finger.
  Keep(child, At(-16.4f, 4));
  Wait(1);
  EXPECT_NEAR(Position(child).x, At(-16.4f, 0).x, 0.3f);
  LetGo();
  Wait(2);
  EXPECT_FALSE(IsIn(child, "Elephant"));
}

TEST_F(DaycarePlayground, ThePieceOfTheClimbingFrameSaysWhereItLeads) {
  Go("Frame");
  Vector2 slideEnd = Below("Frame/Top", 1.17f, -0.6f), ladderEnd = Below("Frame/Top", 0.8f, -0.65f);
  Carry(child, "Frame/Top");
  Wait(1);
  ExpectAt(child, slideEnd);
  EXPECT_NEAR(Angle("BridgeGreenSlide"), 0, 0.1f);

  Carry("BridgeGreenSlide", At(-7, 0.4f));
  Wait(1);
  EXPECT_FALSE(IsIn(child, "Frame")) << "there is nothing left to sit on";
  // With no piece in the holder, even a drop right above the top must not seat anybody.
  Carry(child, Position("Frame/Top") + Vector2(0, 0.2f));
  Wait(2);
  EXPECT_FALSE(IsIn(child, "Frame"));

  for (const char* ladder : {"BridgeLogLather", "BridgeLather"}) {
    SCOPED_TRACE(ladder);
    Carry(ladder, "Frame/Holder");
    // The second round runs after a restart and shows that the ladder still leans and still leads
    // down to the same end.
    for (int start = 0; start < 2; ++start) {
      EXPECT_NEAR(Angle(ladder), -43.2f, 0.1f);
      Carry(child, "Frame/Top");
      Wait(1.5f);
      ExpectAt(child, ladderEnd);
      Restart();
      Go("Frame");
      ExpectAt(child, ladderEnd);
      // Clears the frame so that the next round, or the next ladder, starts without a rider.
      Carry(child, At(-17, 0.6f));
    }
    Carry(ladder, At(-8, 0.4f));
    EXPECT_NEAR(Angle(ladder), 0, 0.1f);
  }
}

TEST_F(DaycarePlayground, TheCaterpillarDropsWhomItSwallowsAtItsTail) {
  Go("Caterpillar");
  Vector2 landing(145.63f, 1.1f);
  Carry(carer, "Caterpillar/Mouth");
  Wait(0.5f);
  EXPECT_LT(Thing(carer).transform.LocalScale().y, 0.4f);
  EXPECT_FALSE(CanTouch(carer)) << "in there";
  Wait(0.2f);
  // Just x is compared at this moment; height, size and touch are checked after the restart.
  EXPECT_NEAR(Position(carer).x, landing.x, 0.01f);
  Restart();
  Go("Caterpillar");
  ExpectAt(carer, landing);
  EXPECT_NEAR(Thing(carer).transform.LocalScale().y, 1, 0.001f);
  EXPECT_TRUE(CanTouch(carer));
}

TEST_F(DaycarePlayground, WhoIsSwallowedWhileNobodyLooksHasTheirFullSize) {
  Go("Caterpillar");
  Carry(carer, "Caterpillar/Mouth");
  // Three frames are enough to begin the swallowing but not to end it, so the view is left while
  // the carer may be partly shrunk. The child, who was never swallowed, serves as the measure of
  // full size.
  WaitFrames(3);
  LookAway();
  EXPECT_EQ(Person(carer).transform.LocalScale(), Person(child).transform.LocalScale());
  Go("Caterpillar");
  Wait(2);
  ExpectAt(carer, {145.63f, 1.1f});
  EXPECT_NEAR(Thing(carer).transform.LocalScale().y, 1, 0.001f);
}

TEST_F(DaycarePlayground, ASecondFingerMayTakeWhatSomebodyIsOn) {
  Go("Frame/Top");
  Carry(child, "Frame/Top");
  // After five frames the child is still on the way down, so the slide is pulled from under a
  // moving rider.
  WaitFrames(5);
  Carry("BridgeGreenSlide", At(-7, 0.4f));
  Wait(2);
  EXPECT_FALSE(IsIn(child, "Frame"));
  EXPECT_LT(Position(child).y, 2);
  EXPECT_TRUE(CanTouch(child));

  Go("Steps");
  // One finger holds the steps in the air while a second puts the child on them; LetGo then drops
  // both together.
  Keep("Steps", At(9.5f, 3));
  Carry(child, "Steps/Sprites/High");
  LetGo();
  Wait(2);
  EXPECT_LT(Position("Steps").y, 1.8f) << "on the lawn";
  Carry(child, At(6, 0.6f));
  EXPECT_TRUE(CanTouch("Steps"));
}

TEST_F(DaycarePlayground, ATapSetsTheSwingGoingAndTheNextOneStopsIt) {
  Go("Swing");
  // Taken before the first tap, since every later offset is measured from the seat at rest.
  Vector2 rest = Position("Hanging/Seat");
  auto offset = [&] { return Position("Hanging/Seat") - rest; };
  Carry(child, "Swing/Hanging/Seat/Place");
  Tap("Swing/Knob");
  Wait(0.5f);
  EXPECT_NEAR(offset().x, 1.13f, 0.3f);
  EXPECT_NEAR(Position(child).x - Position("Hanging/Seat").x, 0, 0.05f);
  EXPECT_GT(Angle("LeftRope"), 12);
  // The pause falls in mid-swing. One second later the seat must be well on the other side, which
  // a swing that started again from rest or lost its pace would miss.
  Pause();
  Wait(1);
  EXPECT_LT(offset().x, -0.5f) << "as fast as before";
  Restart();
  Go("Swing");
  // Both sides have to be reached in turn, each within three seconds, so a seat that hangs still
  // or leans to one side fails.
  auto swings = [&] {
    return WaitUntil([&] { return offset().x > 1; }, 3) && WaitUntil([&] { return offset().x < -1; }, 3);
  };
  EXPECT_TRUE(swings());
  EXPECT_TRUE(IsSounding("Swing"));
  Tap("Swing/Knob");
  // The stopping tap is only 0.3 s old at the restart. The swing must come back at rest, neither
  // going on nor frozen at an angle.
  Wait(0.3f);
  Restart();
  Go("Swing");
  Wait(1.2f);
  EXPECT_LT(offset().Length(), 0.01f);
  EXPECT_NEAR(Angle("LeftRope"), 0, 0.1f);
  Tap("Swing/Knob");
  EXPECT_TRUE(swings());
}

TEST_F(DaycarePlayground, WhatSomebodyIsOnStaysWhereItIs) {
  Go("Steps");
  Vector2 place = Position("Steps");
  Carry(child, "Steps/Sprites/High");
  Carry(carer, "Steps/Sprites/Low");
  // The second round repeats the check after a restart, so the lock has to be restored together
  // with the riders.
  for (int start = 0; start < 2; ++start) {
    SCOPED_TRACE(start);
    EXPECT_FALSE(CanTouch("Steps"));
    Restart();
    Go("Steps");
  }
  Carry(child, At(6, 0.6f));
  EXPECT_FALSE(CanTouch("Steps")) << "one of them is still there";
  Carry(carer, At(15, 0.6f));
  EXPECT_TRUE(CanTouch("Steps"));
  Carry("Steps", At(10, 0.7f));
  EXPECT_GT(Distance(Position("Steps"), place), 1);

  Go("SeeSaw");
  Carry(child, "SeeSaw/Board/Left");
  Carry(carer, "SeeSaw/Board/Right");
  EXPECT_FALSE(CanTouch("SeeSaw"));
  Carry(child, At(0, 0.6f));
  EXPECT_FALSE(CanTouch("SeeSaw"));
  Carry(carer, At(8, 0.6f));
  EXPECT_TRUE(CanTouch("SeeSaw"));
}

TEST_F(DaycarePlayground, WhoBouncesStaysBehindWhenTheTrampolineIsTakenAway) {
  const char* trampoline = "SmallTrampoline";
  Go(trampoline);
  Carry(child, Position(trampoline) + Vector2(0, 2));
  EXPECT_TRUE(WaitUntil([&] { return Position(child).y > Position(trampoline).y + 1.2f; }, 3));
  // The trampoline goes to x 4 while the child is bouncing; the child must come down near x 9
  // instead of being dragged along.
  Carry(trampoline, At(4, 0.7f));
  Wait(2);
  EXPECT_NEAR(Position(child).x, At(9, 0).x, 1.5f);
  EXPECT_LT(Position(child).y, 1.7f) << "on the lawn";
  EXPECT_TRUE(CanTouch(child));
  Restart();
  Go(trampoline);
  Carry(carer, Position(trampoline) + Vector2(0, 2));
  Wait(1);
  EXPECT_GT(Position(carer).y, Position(trampoline).y + 0.7f) << "it bounces elsewhere, too";
}

class DaycareNapRoom : public PlayedApp {
 protected:
  DaycareNapRoom() : PlayedApp("daycare") {}
  void SetUp() override { Go("NapRoom"); }
};

TEST_F(DaycareNapRoom, TheBoxTakesTeddiesAlone) {
  for (auto [toy, stays] : {std::pair{"Teddy", true}, {"Duck", false}, {"RoseTeddy", true}}) {
    SCOPED_TRACE(toy);
    Carry(toy, "TeddyBox/Inside");
    // Leaves a refused toy the time to drop out of the box before its place is checked.
    Wait(2);
    EXPECT_EQ(IsIn(toy, "TeddyBox"), stays);
    EXPECT_TRUE(CanTouch(toy));
  }
  Restart();
  Go("NapRoom");
  EXPECT_TRUE(IsIn("RoseTeddy", "TeddyBox"));
  // A tap on the refused duck after a restart must not set it falling again.
  Tap("Duck");
  Wait(1);
  EXPECT_FALSE(Get<TYDraggableObject>("Duck").IsFalling()) << "it lies where it was";
}

TEST_F(DaycareNapRoom, TheStoolCantBeTakenFromUnderSomebody) {
  const char* sitter = "CH_DaycareDreamer";
  Carry("StarStool", At(1.5f, 0.8f));
  EXPECT_NEAR(Position("StarStool").x, At(1.5f, 0).x, 0.3f);
  Carry(sitter, "StarStool/Seat");
  EXPECT_FALSE(CanTouch("StarStool"));
  // The stool must be locked again as soon as its sitter has been restored, not just at the moment
  // somebody sits down.
  Restart();
  Go("NapRoom");
  EXPECT_FALSE(CanTouch("StarStool"));
  Carry(sitter, At(9, 0.6f));
  EXPECT_TRUE(CanTouch("StarStool"));
}

}
