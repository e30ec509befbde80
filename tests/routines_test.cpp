/*
 * Shows in which part of a frame each kind of wait ends, what stops a routine and how far a
 * failure reaches. The tests start routines on a host, let frames pass with Run and compare the
 * counts or texts that were left behind. A routine takes its first step within the call that
 * starts it, so an endless counter stands at 3 after two frames. Timed routines come last: they
 * have no host and are ended by tag or with their component.
 */
#include "engine/time/timed.h"
#include "engine/time/tween.h"
#include "tests/time_fixture.h"

namespace Tillory::Test {

class Routines : public TimeTest {};

TEST_F(Routines, EachWaitEndsInItsPartOfTheFrame) {
  Make<Watchman>();
  Run(1);
  Counter& host = Make<Counter>();
  std::string what;
  int64_t begin = 0;
  auto note = [&](const char* wait) { what = Text(wait, " ", Clock::Frame() - begin, " ", Watchman::hour); };
  // Shared by the next two conditions, so the order of the checks matters: the first asks twice
  // and leaves 2, the second asks with 3, 4 and 5 and ends in its third frame.
  int asked = 0;
  // The lambdas are kept in variables because a coroutine reaches its captures through the
  // closure, which must outlive it.
  auto nextFrame = [&]() -> Routine {
    co_await NextFrame();
    note("frame");
  };
  auto zero = [&]() -> Routine {
    co_await Seconds(0);
    note("zero");
  };
  auto seconds = [&]() -> Routine {
    co_await Seconds(0.1f);
    note("seconds");
  };
  auto until = [&]() -> Routine {
    co_await Until([&] { return ++asked == 2; });
    note("until");
  };
  auto whileTrue = [&]() -> Routine {
    co_await While([&] { return ++asked < 5; });
    note("while");
  };
  auto end = [&]() -> Routine {
    co_await EndOfFrame();
    note("end");
  };
  auto secondEnd = [&]() -> Routine {
    co_await EndOfFrame();
    co_await EndOfFrame();
    note("second end");
  };
  auto physics = [&]() -> Routine {
    co_await PhysicsStep();
    note("physics");
  };
  auto part = [&]() -> Routine {
    co_await seconds();
    note("part");
  };
  auto started = [&]() -> Routine {
    co_await host.StartRoutine(nextFrame());
    note("started");
  };
  auto atOnce = [&]() -> Routine { co_return; };
  auto ended = [&]() -> Routine {
    co_await host.StartRoutine(atOnce());
    note("ended");
  };

  // Waits at most ten frames for a note. The handle must stay valid after the routine has ended,
  // but no longer count as running.
  auto check = [&](Routine routine, const char* expected) {
    SCOPED_TRACE(expected);
    what.clear();
    begin = Clock::Frame();
    Watchman::hour = "call";
    RoutineHandle handle = host.StartRoutine(std::move(routine));
    for (int i = 0; i < 10 && what.empty(); ++i) Run(1);
    EXPECT_EQ(what, expected);
    EXPECT_TRUE(handle);
    EXPECT_FALSE(handle.IsRunning());
  };
  check(nextFrame(), "frame 1 frame");
  check(zero(), "zero 1 frame");
  check(seconds(), "seconds 3 frame");
  check(until(), "until 2 frame");
  check(whileTrue(), "while 3 frame");
  check(end(), "end 1 late");
  check(secondEnd(), "second end 2 late");
  check(physics(), "physics 1 start");
  check(part(), "part 3 frame");
  check(started(), "started 1 frame");
  // A routine that has already ended holds nobody up: the waiting one goes on within the same
  // call, in frame 0.
  check(ended(), "ended 0 call");
}

TEST_F(Routines, NoFrameEndsInItself) {
  Counter& host = Make<Counter>();
  auto outer = [&]() -> Routine {
    co_await PhysicsStep();
    host.StartRoutine(host.AddSlowly(1));
  };
  host.StartRoutine(outer());
  Run(1);
  EXPECT_EQ(host.count, 0) << "its wait began in this frame, before the routines had their turn";
  Run(1);
  EXPECT_EQ(host.count, 1);
}

TEST_F(Routines, StandStillWithTheGamesTimeUnlessTheyWaitForFrames) {
  Counter& host = Make<Counter>();
  int frames = 0, seconds = 0;
  auto frame = [&]() -> Routine {
    for (;;) {
      co_await NextFrame();
      ++frames;
    }
  };
  auto second = [&]() -> Routine {
    for (;;) {
      co_await Seconds(0.05f);
      ++seconds;
    }
  };
  host.StartRoutine(frame());
  host.StartRoutine(second());
  Clock::SetScale(0);
  Run(10);
  EXPECT_EQ(frames, 10);
  EXPECT_EQ(seconds, 0);
  Clock::SetScale(1);
  // Two frames are enough to end the wait of 0.05 s once, though it began before the time stood
  // still.
  Run(2);
  EXPECT_EQ(seconds, 1);
}

TEST_F(Routines, EndWithTheirHostsObjectButNotWithItsSwitch) {
  struct Case {
    const char* what;
    void (*act)(Counter&);
    bool goesOn;
  };
  // Switching an object off and at once on again still ends its routines. Each case gets new
  // objects, as some acts destroy the host.
  for (auto& [what, act, goesOn] : std::initializer_list<Case>{
           {"disabled", [](Counter& host) { host.SetEnabled(false); }, true},
           {"deactivated", [](Counter& host) { host.object.SetActive(false), host.object.SetActive(true); }, false},
           {"parent deactivated", [](Counter& host) { host.transform.Parent()->object.SetActive(false); }, false},
           {"component destroyed", [](Counter& host) { DestroyNow(&host); }, false},
           {"object destroyed", [](Counter& host) { DestroyNow(&host.object); }, false},
           {"stopped by name", [](Counter& host) { host.StopRoutine("CountFrames"); }, false},
           {"all stopped", [](Counter& host) { host.StopAllRoutines(); }, false}}) {
    SCOPED_TRACE(what);
    Counter& host = Make<Counter>();
    Counter& witness = Make<Counter>();
    host.transform.SetParent(&SceneObject::Create("Parent").transform);
    RoutineHandle own = host.StartRoutine("CountFrames");
    // The method is the witness's, but the host is the one that was asked to start it. So whatever
    // befalls the host decides, and even stopping by name on the host reaches it.
    RoutineHandle foreign = host.StartRoutine(witness.CountFrames());
    Run(2);
    EXPECT_EQ(witness.count, 3);
    act(host);
    EXPECT_EQ(own.IsRunning(), goesOn);
    EXPECT_EQ(foreign.IsRunning(), goesOn);
    Run(2);
    EXPECT_EQ(witness.count, goesOn ? 5 : 3);
  }
}

TEST_F(Routines, RefuseAnInactiveHost) {
  Counter& host = Make<Counter>();
  host.object.SetActive(false);
  EXPECT_FALSE(host.StartRoutine(host.CountFrames()));
  EXPECT_FALSE(host.StartRoutine("AddSlowly", 3));
  // Not even the first step was taken, or the count would be 1.
  EXPECT_EQ(host.count, 0);
}

TEST_F(Routines, StartByNameWithOneArgument) {
  Counter& host = Make<Counter>();
  RoutineHandle handle = host.StartRoutine("AddSlowly", 3);
  EXPECT_TRUE(handle.IsRunning());
  host.StopRoutine(RoutineHandle());
  Run(1);
  EXPECT_EQ(host.count, 3);
  RoutineHandle next = host.StartRoutine("AddSlowly", 4);
  host.StopRoutine(handle);
  EXPECT_TRUE(next.IsRunning()) << "an old handle stops nobody";
  host.StopRoutine(next);
  Run(1);
  EXPECT_EQ(host.count, 3);
}

TEST_F(Routines, FinishTheirStepWhenStoppedFromInside) {
  struct Case {
    const char* what;
    void (*stop)(Counter&);
  };
  for (auto& [what, stop] : std::initializer_list<Case>{
           {"all", [](Counter& host) { host.StopAllRoutines(); }},
           {"deactivated", [](Counter& host) { host.object.SetActive(false), host.object.SetActive(true); }},
           {"destroyed", [](Counter& host) { DestroyNow(&host.object); }}}) {
    SCOPED_TRACE(what);
    Ref<Counter> host = Make<Counter>();
    Counter& other = Make<Counter>();
    std::string steps;
    auto inner = [&]() -> Routine {
      steps += "d";
      co_await NextFrame();
    };
    auto routine = [&]() -> Routine {
      // Lives in the routine's own frame; reading it after the stop shows that this memory lasts
      // until the step is over.
      std::string kept = "b";
      co_await NextFrame();
      steps += "a";
      stop(*host);
      steps += kept;
      other.StartRoutine(other.CountFrames());
      // Here the stop takes hold, before the inner routine has begun, so neither "d" nor "c" is
      // written.
      co_await inner();
      steps += "c";
    };
    host->StartRoutine(routine());
    Run(3);
    EXPECT_EQ(steps, "ab");
    // It counts once as it starts, in the first frame, and once in each of the two frames left.
    EXPECT_EQ(other.count, 3) << "what was started after the stop goes on";
  }
  // The same in the middle of a question.
  Counter& host = Make<Counter>();
  auto asking = [&]() -> Routine {
    // The answer is yes, but it comes from a routine that has just been stopped, so the count must
    // stay 0.
    co_await Until([&] {
      host.StopAllRoutines();
      return true;
    });
    host.count = 100;
  };
  host.StartRoutine(asking());
  Run(2);
  EXPECT_EQ(host.count, 0);
}

TEST_F(Routines, EndSilentlyWhenTheOneTheyWaitForIsStopped) {
  Counter& host = Make<Counter>();
  Counter& other = Make<Counter>();
  bool wentOn = false;
  RoutineHandle counting = other.StartRoutine(other.CountFrames());
  auto waiting = [&]() -> Routine {
    co_await counting;
    wentOn = true;
  };
  RoutineHandle handle = host.StartRoutine(waiting());
  Run(1);
  EXPECT_TRUE(handle.IsRunning());
  other.StopAllRoutines();
  EXPECT_FALSE(handle.IsRunning());
  Run(1);
  EXPECT_FALSE(wentOn);

  // What a routine runs as its part is stopped with it, what it merely started is not.
  auto whole = [&]() -> Routine { co_await other.CountFrames(); };
  auto starter = [&]() -> Routine { co_await other.StartRoutine(other.CountFrames()); };
  other.count = 0;
  host.StopRoutine(host.StartRoutine(whole()));
  Run(1);
  // Counted by the first step, before the stop; the frame adds nothing.
  EXPECT_EQ(other.count, 1);
  host.StopRoutine(host.StartRoutine(starter()));
  Run(1);
  // 2 from the first step and 3 from the frame: the inner routine has other for its host and
  // outlives the one that waited for it.
  EXPECT_EQ(other.count, 3);
}

TEST_F(Routines, WakeUpInADestroyedComponent) {
  Counter& host = Make<Counter>();
  Counter& doomed = Make<Counter>();
  RoutineHandle handle = host.StartRoutine(doomed.CountFrames());
  Destroy(&doomed.object);
  Run(5);
  EXPECT_TRUE(handle.IsRunning());
  EXPECT_EQ(doomed.count, 6) << "its memory is there until the routine has ended";
  EXPECT_FALSE(doomed.Exists());
  host.StopAllRoutines();
}

TEST_F(Routines, LoseOnlyTheOneThatFails) {
  Counter& host = Make<Counter>();
  auto fails = [&]() -> Routine {
    co_await NextFrame();
    Ref<Counter>()->count = 1;
    host.count = 100;
  };
  auto asksWrongly = [&]() -> Routine {
    co_await Until([] { return Ref<Counter>()->count > 0; });
    host.count = 100;
  };
  auto failsAtOnce = [&]() -> Routine {
    Ref<Counter>()->count = 1;
    co_return;
  };
  // One fails after a wait, one while its condition is asked and one in its first step. The
  // counter among them still gets 1 at its start and 3 from the frames.
  host.StartRoutine(fails());
  host.StartRoutine(asksWrongly());
  host.StartRoutine(host.CountFrames());
  host.StartRoutine(failsAtOnce());
  Run(3);
  EXPECT_EQ(host.count, 4);
}

TEST_F(Routines, FindTheTweenFinishedThatTheyStarted) {
  Counter& host = Make<Counter>();
  float x = 0;
  auto routine = [&]() -> Routine {
    co_await NextFrame();
    for (float seconds : {0.5f, 0.1f, 0.3f}) {
      Tween::MoveBy(host.object, {.x = 1, .time = seconds});
      co_await Seconds(seconds);
      x = host.transform.Position().x;
      // The wait is as long as the tween. Were the routine to go on before the tween's last move,
      // x would be no whole number and the later moves would be left out.
      if (x != std::round(x)) co_return;
    }
  };
  host.StartRoutine(routine());
  Run(30);
  EXPECT_EQ(x, 3);
}

TEST_F(Routines, TimedOnesGoOnWithoutTheirObject) {
  Counter& lamp = Make<Counter>();
  Counter& second = Make<Counter>();
  Timed::Start(lamp.CountFrames(), "shine");
  Timed::Start(second.CountFrames(), "shine", TimedSegment::Late);
  lamp.object.SetActive(false);
  Run(2);
  EXPECT_EQ(lamp.count, 3);
  Timed::Start(lamp.AddSlowly(10), "shine");
  Timed::Start(lamp.AddSlowly(20), "other");
  Timed::Kill("shine");
  Run(2);
  // 3 from before and 20 from the routine tagged "other"; the kill ended both counters and the 10
  // that was still waiting.
  EXPECT_EQ(lamp.count, 23);
  EXPECT_EQ(second.count, 3);

  Timed::Start(second.CountFrames());
  Timed::CallAfter(0.1f, second, [&] { second.count = 100; });
  Timed::Kill("");
  Run(1);
  EXPECT_EQ(second.count, 5);
  int seen = second.count;
  Timed::CallAfter(0, second, [&] { seen = 0; });
  DestroyNow(&second);
  Run(4);
  // Had the call come through, seen would be 0.
  EXPECT_EQ(seen, 5) << "they end with the component whose method they are";
}

TEST_F(Routines, TimedOnesStartLaterInTheirOwnPass) {
  Make<Watchman>();
  Run(1);
  std::string steps;
  auto inner = [&]() -> Routine {
    steps += Text("inner ", Watchman::hour, ", ");
    co_return;
  };
  auto outer = [&]() -> Routine {
    // Started from a plain call, the inner one runs before the outer goes on. Started within a
    // pass, as below, it has to wait until the outer one's step is over.
    Timed::Start(inner());
    steps += "outer, ";
    co_await NextFrame();
    Timed::Start(inner());
    // Ends the routine that calls it: the step is finished, but there is no next one.
    Timed::Kill("tag");
    steps += Text("outer ", Watchman::hour, ", ");
    co_await NextFrame();
    steps += "never";
  };
  Watchman::hour = "call";
  Timed::Start(outer(), "tag", TimedSegment::Late);
  Run(3);
  EXPECT_EQ(steps, "inner call, outer, outer late, inner late, ");
}

}
