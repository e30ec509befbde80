/*
 * Fills balloons at the helium tank and at the elephant's trunk, and follows them through flying,
 * being held, riding the lift and coming back empty. Each test begins at the tank through Enter(),
 * which must be called again after a restart or a pause. Balloons are remembered by name, because
 * Next() gives another one as soon as the first has flown. Whether one is full is read from its
 * scale, and whether it flies from its upward speed.
 */
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/physics/body.h"
#include "extensions/characters/character_controller.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class Balloons : public PlayedApp {
 protected:
  Balloons() : PlayedApp("hospital") { Enter(); }
  void Enter() { Go("HeliumTank"), Wait(2); }

  // Throws when the nozzle is empty, as a function that returns a reference cannot use ASSERT. The
  // test then fails with this message.
  static SceneObject& Next() {
    auto balloon = Get<TYSocket>("HeliumTank/Nozzle").FirstToy();
    if (!balloon) throw std::runtime_error("no balloon on the nozzle");
    return balloon->object;
  }
  static float Size(const Which& balloon) { return Get<TYSprites>(balloon).Scale().x; }
  // Looks at the scale of the object itself, while Size() looks at the scale of its sprites, which
  // is what grows at the tank.
  static bool IsEmpty(const Which& balloon) { return Thing(balloon).transform.LocalScale().x < 0.9f; }
  static bool Rises(const Which& balloon) { return Get<RigidBody>(balloon).Velocity().y > 0.3f; }
};

TEST_F(Balloons, TheTankFillsOneAtATapAndLetsItFlyUntilItComesBack) {
  std::string first = Next().name;
  EXPECT_FALSE(CanTouch(first));
  Tap("HeliumTank");
  Wait(0.5f);
  EXPECT_FALSE(CanTouch("HeliumTank"));
  EXPECT_EQ(Picture("HeliumTank/TurnedKnob"), "tank-knob-turned");
  Wait(2.8f);
  EXPECT_EQ(Size(first), 1);
  EXPECT_TRUE(Rises(first));
  EXPECT_TRUE(CanTouch(first));
  EXPECT_NE(Next().name, first);
  EXPECT_LT(Size(Next()), 0.3f);

  EXPECT_TRUE(WaitUntil([&] { return !Thing(first).IsActive(); }, 12));
  // Each tap fills whichever balloon is next, so it can take several until the first one is back
  // on the nozzle. The wait lets each filling finish, since the tank takes no taps meanwhile.
  for (int taps = 0; taps < 8 && !IsIn(first, "Nozzle"); ++taps) Tap("HeliumTank"), Wait(3.5f);
  EXPECT_TRUE(IsIn(first, "Nozzle"));
  EXPECT_LT(Size(first), 0.3f);
}

TEST_F(Balloons, TheTankWorksAgainWhereverItWasLeft) {
  // Moments from the tap itself to shortly before 2.5 seconds, when a filled balloon is known to
  // rise.
  for (float seconds : {0.f, 0.1f, 1.f, 1.9f, 2.2f}) {
    for (bool isRestart : {false, true}) {
      SCOPED_TRACE(Text(seconds, isRestart ? " restart" : " pause"));
      Tap("HeliumTank");
      Wait(seconds);
      isRestart ? Restart() : Pause();
      Enter();
      Wait(3);
      // Wherever the filling was cut off, a small balloon must be waiting and the knob must be
      // back.
      EXPECT_LT(Size(Next()), 0.3f);
      EXPECT_EQ(Picture("HeliumTank/Knob"), "tank-knob");
      std::string next = Next().name;
      Tap("HeliumTank");
      Wait(2.5f);
      EXPECT_TRUE(Rises(next));
      EXPECT_TRUE(WaitUntil([&] { return !Thing(next).IsActive(); }, 15));
    }
  }
}

TEST_F(Balloons, OneThatFloatsDuringASaveFloatsOnAfterTheRestart) {
  std::string first = Next().name;
  Tap("HeliumTank");
  Wait(4);
  // Taken just before the restart. Being higher afterwards shows that it went on from where it
  // was.
  float height = Position(first).y;
  Restart();
  Enter();
  EXPECT_TRUE(Thing(first).IsActive());
  EXPECT_GT(Position(first).y, height);
  EXPECT_TRUE(WaitUntil([&] { return !Thing(first).IsActive(); }, 15));
}

TEST_F(Balloons, AHandHoldsAFullOneByItsStringAlsoAfterARestart) {
  std::string first = Next().name;
  Tap("HeliumTank");
  Wait(2.5f);
  Put("people/woman", At(-7, 0.6f), "CH_Ann");
  Wait(1);
  Carry(first, Person("CH_Ann").socketData.leftHand);
  for (bool isRestart : {false, true}) {
    if (isRestart) Restart(), Enter();
    EXPECT_TRUE(IsIn(first, "CH_Ann"));
    // The balloon hangs 1.5 units above the hand, so it is held by the end of its string and not
    // by its middle.
    EXPECT_NEAR(Position(first).y - Position(Person("CH_Ann").socketData.leftHand).y, 1.5f, 0.1f);
  }
  Carry(first, At(-7, 5));
  Wait(1);
  EXPECT_TRUE(Rises(first));
}

TEST_F(Balloons, TheElephantBlowsUpEmptyOnesOnly) {
  Carry("Empty1", "Trunk");
  Wait(2);
  EXPECT_TRUE(IsIn("Empty1", "Trunk"));
  // While the elephant is off, its trunk merely holds a balloon.
  EXPECT_TRUE(IsEmpty("Empty1"));
  Tap("Elephant");  // on, with one in the trunk
  Wait(2);
  EXPECT_FALSE(IsEmpty("Empty1"));
  EXPECT_TRUE(Rises("Empty1"));
  Carry("Empty2", "Trunk");  // one comes while it is on
  Wait(2);
  EXPECT_TRUE(Rises("Empty2"));
  Carry("Empty2", "Trunk");  // it is full
  Wait(1);
  EXPECT_FALSE(IsIn("Empty2", "Trunk"));
  EXPECT_TRUE(Rises("Empty2"));
  EXPECT_TRUE(WaitUntil([] { return IsEmpty("Empty1") && Position("Empty1").y < 7; }, 20));  // on the shelf again
}

TEST_F(Balloons, EmptyOnesStaySmallWhateverHeldThem) {
  Put("people/woman", At(-7, 0.6f), "CH_Ann");
  Wait(1);
  for (const char* holder : {"Hook", "Trunk", "CH_Ann"}) {
    SCOPED_TRACE(holder);
    Carry("Empty1", holder);
    Wait(1);
    EXPECT_TRUE(IsIn("Empty1", holder));
    Restart();
    Enter();
    // Checked again after the restart, because being put back into a holder must not give the
    // balloon its full size either.
    EXPECT_TRUE(IsIn("Empty1", holder));
    EXPECT_TRUE(IsEmpty("Empty1"));
  }
  Carry("Empty1", At(-10.5f, 0.7f));
  Wait(1);
  EXPECT_TRUE(IsEmpty("Empty1"));
  // An empty one stays down near the floor instead of rising.
  EXPECT_LT(Position("Empty1").y, 1.6f);
}

TEST_F(Balloons, TheElephantWorksAgainWhereverItWasLeft) {
  for (float seconds : {0.1f, 0.5f, 0.9f}) {
    SCOPED_TRACE(seconds);
    Carry("Empty3", "Trunk");
    Wait(0.5f);
    Tap("Elephant");
    Wait(seconds);
    Restart();
    Enter();
    // Depending on the moment of the restart, the balloon is still in the trunk or has already
    // left it. Both ways it must end up flying.
    if (IsIn("Empty3", "Trunk")) Tap("Elephant");  // it is off after a restart
    Wait(1.5f);
    EXPECT_TRUE(Rises("Empty3"));
    EXPECT_TRUE(WaitUntil([] { return IsEmpty("Empty3") && Position("Empty3").y < 7; }, 20));
    // Switches the elephant off again, since the tap in the next pass has to switch it on.
    Restart();
    Enter();
  }
}

TEST_F(Balloons, TheLiftLeavesThoseBehindThatNobodyHolds) {
  Put("people/woman", At(10, 0.6f), "CH_Ann");
  Wait(0.5f);
  Carry("CH_Ann", Position("Lift") + Vector2{-0.7f, 0.4f});
  std::string held = Next().name;
  Tap("HeliumTank");
  Wait(2.5f);
  Carry(held, Person("CH_Ann").socketData.leftHand);
  Wait(0.5f);
  std::string flying = Next().name;
  Tap("HeliumTank");
  Wait(2.5f);
  Carry(flying, Position("Lift") + Vector2{0.9f, 1});
  // Kept short, because a loose balloon soon leaves the lift by itself, as the next test shows.
  Wait(0.3f);
  EXPECT_TRUE(IsIn(flying, "Lift"));
  Tap("ToWard");
  Wait(3);
  EXPECT_EQ(Room(), "Ward");
  // The balloon in her hand travels with her, while the loose one stays on the floor where it was.
  EXPECT_TRUE(IsIn(held, "Ward"));
  EXPECT_TRUE(IsIn(flying, "Lobby"));
  EXPECT_TRUE(Rises(flying));
}

TEST_F(Balloons, ThoseUnderTheLiftsCeilingComeOutInFrontOfIt) {
  std::string flying = Next().name;
  Tap("HeliumTank");
  Wait(3);
  Carry(flying, Position("Lift") + Vector2{0.5f, 1});
  Wait(0.3f);
  EXPECT_TRUE(IsIn(flying, "Lift"));
  EXPECT_TRUE(WaitUntil([&] { return !IsIn(flying, "Lift"); }));
  Wait(1);
  // It now belongs to the room's walls and no longer to the lift, so it can go on rising.
  EXPECT_TRUE(IsIn(flying, "Walls"));
  EXPECT_TRUE(Rises(flying));
}

}
