/*
 * Checks the calls that a component schedules by method name: when they come, how they are
 * cancelled and what they outlive. One table runs every schedule on the same counter and compares
 * its count frame by frame. The second test follows a repeating call through a disabled component,
 * an inactive object and a halted clock until the component is destroyed.
 */
#include "tests/fixtures/time_fixture.h"

namespace Tillory::Test {

class Calls : public TimeTest {};

TEST_F(Calls, ComeWhenTheyAreDue) {
  Counter& counter = Make<Counter>();
  struct Case {
    const char* what;
    void (*schedule)(Counter&);
    std::vector<int> counts;  // after each frame
  };
  // A repeat counts from the time it was due, not from the frame that ran it: with frames of a
  // thirtieth of a second, 0.1 apart means frames 1, 3 and 6. A failing method stops neither its
  // own repeats nor the other calls of its frame: 2, then 3.
  for (auto& [what, schedule, counts] : std::initializer_list<Case>{
           {"at once", [](Counter& c) { c.CallLater("Add", 0); }, {1, 1}},
           {"later", [](Counter& c) { c.CallLater("Add", 0.1f); }, {0, 0, 1, 1}},
           {"twice", [](Counter& c) { c.CallLater("Add", 0), c.CallLater("Add", 0.05f); }, {1, 2, 2}},
           {"repeatedly", [](Counter& c) { c.CallRepeatedly("Add", 0, 0.1f); }, {1, 1, 2, 2, 2, 3}},
           {"once a frame", [](Counter& c) { c.CallRepeatedly("Add", 0, 0); }, {1, 2, 3}},
           {"cancels itself", [](Counter& c) { c.CallRepeatedly("AddOnce", 0, 0); }, {1, 1}},
           {"calls itself", [](Counter& c) { c.CallLater("AddAgain", 0); }, {1, 2, 3}},
           {"needs an argument", [](Counter& c) { c.CallLater("AddSome", 0); }, {0}},
           {"unknown", [](Counter& c) { c.CallLater("Fly", 0); }, {0}},
           {"fails", [](Counter& c) { c.CallRepeatedly("AddAndFail", 0, 0), c.CallLater("Add", 0); }, {2, 3}},
           {"cancelled",
            [](Counter& c) {
              c.CallLater("Add", 0), c.CallLater("Add", 0.05f), c.CallLater("AddOnce", 0);
              c.CancelCalls("Add");
            },
            {1, 1}},
           {"all cancelled",
            [](Counter& c) { c.CallLater("Add", 0), c.CallLater("AddOnce", 0), c.CancelCalls(); },
            {0, 0}},
           {"routine", [](Counter& c) { c.CallLater("CountFrames", 0); }, {1, 2}}}) {
    SCOPED_TRACE(what);
    counter.count = 0;
    schedule(counter);
    EXPECT_EQ(counter.count, 0) << "never inside the scheduling call";
    for (int count : counts) {
      Run(1);
      EXPECT_EQ(counter.count, count);
    }
    // The cases share one counter, so an endless repeat left over from one would count in the
    // next.
    counter.CancelCalls();
    counter.StopAllRoutines();
  }
}

TEST_F(Calls, GoOnUntilTheComponentIsDestroyed) {
  Counter& counter = Make<Counter>();
  Counter& twin = counter.object.AddComponent<Counter>();
  counter.CallRepeatedly("Add", 0, 0);
  EXPECT_TRUE(counter.HasCalls("Add"));
  EXPECT_FALSE(twin.HasCalls("Add"));
  counter.SetEnabled(false);
  counter.StopAllRoutines();
  counter.object.SetActive(false);
  Run(2);
  EXPECT_EQ(counter.count, 2);
  EXPECT_EQ(twin.count, 0);
  Clock::SetScale(0);
  counter.CallLater("AddOnce", 0.01f);
  Run(2);
  Clock::SetScale(1);
  EXPECT_TRUE(counter.HasCalls("AddOnce"));
  // The halted clock has held AddOnce back, so calls are still pending here, and the next frame
  // must not make them.
  DestroyNow(&counter);
  Run(1);
}

}
