/*
 * Checks that motions reach their goal exactly, give up when their object is taken from them, and
 * blend directions properly. Begin starts a routine that awaits the motion and writes into result
 * how it ended; until then result is empty. The tests let time pass and compare both the object
 * and that word.
 */
#include "core/motions.h"

#include "core/toys/draggable.h"
#include "tests/fixtures/played_app.h"

namespace Tillory::Test {

class MotionTest : public PlayedApp {
 protected:
  MotionTest() : PlayedApp("cottage") { Go("Parlour"); }

  // Tells how it ended.
  void Begin(std::function<Motion()> motion) {
    result.clear();
    // The routine runs on an object of its own and not on the one being moved, so it lives on to
    // write its result when the moved one is destroyed.
    SceneObject::Create("Mover").AddComponent<TYOffset>().StartRoutine(Await(std::move(motion)));
  }
  // Takes the function by value, so that it lies in the coroutine's frame and its captures last
  // across the waiting.
  static Routine Await(std::function<Motion()> motion) { result = co_await motion() ? "there" : "broken off"; }

  static inline std::string result;
};

TEST_F(MotionTest, EndsExactlyAtItsGoalAndTakesTheShorterWayRound) {
  SceneObject& lid = SceneObject::Create("Lid");
  lid.transform.SetLocalEulerAngles({0, 0, 350});
  Begin([&] { return TurnTo(lid, 20, 1); });
  Wait(0.5f);
  // From 350 to 20 the shorter way is 30 degrees up through 360, so halfway is 365, which reads as
  // 5.
  EXPECT_NEAR(lid.transform.LocalEulerAngles().z, 5, 2);
  EXPECT_EQ(result, "");
  Wait(0.6f);
  EXPECT_NEAR(lid.transform.LocalEulerAngles().z, 20, 0.001f);
  EXPECT_EQ(result, "there");
  // A motion of no duration is over before Begin returns, hence no Wait.
  Begin([&] { return MoveTo(lid, {3, 4}, 0); });
  EXPECT_EQ(Position(lid), Vector2(3, 4));
  EXPECT_EQ(result, "there");
}

TEST_F(MotionTest, LeavesAloneWhatIsTakenMeanwhile) {
  std::function<void(SceneObject&)> takers[] = {
      [&](SceneObject& duck) { Carry(duck, At(-3, 2)); },
      [&](SceneObject& duck) { duck.GetComponent<TYDraggableObject>()->DestroyMe(); },
      [&](SceneObject& duck) { DestroyNow(&duck); },
  };
  for (auto& take : takers) {
    SceneObject& duck = Put("toys/duck", At(0, 6));
    WaitFrames(1);
    Begin([&] { return MoveTo(duck, At(0.5f, 6), 10); });
    Wait(0.2f);
    take(duck);
    Wait(0.1f);
    EXPECT_EQ(result, "broken off");
  }
}

TEST(Slerp, TurnsAndStretchesOrBlendsWhereThereIsNoTurn) {
  struct Case {
    Vector3 from, to, halfway;
  };
  // Halfway between lengths 1 and 3 is 2, and at 45 degrees both parts are 2 * 0.7071 = 1.41421. A
  // zero vector has no direction and opposite ones have no single way round, so these are blended
  // in a straight line: (1 - 3) / 2 = -1.
  for (auto [from, to, halfway] : {Case{{1, 0, 0}, {0, 3, 0}, {1.41421f, 1.41421f, 0}},
                                   Case{{0, 0, 0}, {0, 2, 0}, {0, 1, 0}}, Case{{1, 0, 0}, {-3, 0, 0}, {-1, 0, 0}}}) {
    Vector3 result = Slerp(from, to, 0.5f);
    EXPECT_NEAR(result.x, halfway.x, 0.001f);
    EXPECT_NEAR(result.y, halfway.y, 0.001f);
  }
}

}
