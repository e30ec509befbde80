/*
 * Checks routines, coroutines that components host or that run as timed ones without a host,
 * against a clock that Run moves on frame by frame. Notebooks write down what was reached, in
 * which frame and in which part of it, while Counters count one at their start and one more in
 * each frame. Starting a routine runs it up to its first wait within the call; after that it goes
 * on in the part of the frame its wait belongs to. The rest is about who may stop a routine and
 * what still runs afterwards.
 */
#include "engine/time/timed.h"
#include "engine/time/tween.h"
#include "tests/fixtures/time_fixture.h"

namespace Tillory::Test {

class Routines : public TimeTest {};

// Never waits; the co_return is what makes it a coroutine.
static Routine AtOnce(Notebook& book) {
  book.Note("begun");
  co_return;
}
static Routine OneFrame(Notebook& book) {
  co_await NextFrame();
  book.Note("frame");
}
static Routine NoTime(Notebook& book) {
  co_await Seconds(0);
  book.Note("zero");
}
static Routine Tenth(Notebook& book) {
  co_await Seconds(0.1f);
  book.Note("tenth");
}
static Routine Condition(Notebook& book) {
  // The question is put once a frame, beginning with the frame after the wait: 1, then 2, which
  // ends it in frame 2.
  co_await Until([&] { return ++book.asked == 2; });
  book.Note("until");
  // The same count goes on with 3, 4 and 5 in the next three frames, so this ends in frame 5.
  co_await While([&] { return ++book.asked < 5; });
  book.Note("while");
}
static Routine TwoEnds(Notebook& book) {
  co_await EndOfFrame();
  book.Note("end");
  // It is already the end of a frame here, so this second wait has to last until the end of the
  // next one.
  co_await EndOfFrame();
  book.Note("end");
}
static Routine Physics(Notebook& book) {
  co_await PhysicsStep();
  book.Note("step");
}
static Routine Parts(Notebook& book) {
  co_await AtOnce(book);
  co_await Tenth(book);
  book.Note("parts");
}
static Routine Others(Notebook& book) {
  // The started routine has ended before anyone waits for it, so this wait is over in the same
  // call.
  co_await book.StartRoutine(AtOnce(book));
  book.Note("ended");
  RoutineHandle handle = book.StartRoutine(OneFrame(book));
  co_await handle;
  book.Note("others");
  // Waiting again on a handle that has ended must not hang.
  co_await handle;
}
static Routine Work(Notebook& book) {
  // Anything with an IsDone can be waited for. It is ready four frames after the routine's start.
  struct Load {
    int64_t end;
    bool IsDone() const { return Clock::Frame() >= end; }
  } load{Clock::Frame() + 4};
  co_await load;
  book.Note("work");
}

// Every way of waiting, with the frame and the part of the frame in which it must be over. Numbers
// count from the start of each routine, although the clock runs on through all of them.
TEST_F(Routines, GoOnInTheirPartOfTheFrame) {
  Make<Watchman>();
  Run(1);
  for (auto [routine, notes] : std::initializer_list<std::pair<Routine (*)(Notebook&), const char*>>{
           {AtOnce, "begun 0 call"},
           {OneFrame, "frame 1 frame"},
           {NoTime, "zero 1 frame"},
           {Tenth, "tenth 3 frame"},
           {Condition, "until 2 frame, while 5 frame"},
           {TwoEnds, "end 1 late, end 2 late"},
           {Physics, "step 1 start"},
           {Parts, "begun 0 call, tenth 3 frame, parts 3 frame"},
           {Others, "begun 0 call, ended 0 call, frame 1 frame, others 1 frame"},
           {Work, "work 4 frame"}}) {
    Notebook& book = Make<Notebook>();
    book.Open();
    RoutineHandle handle = book.StartRoutine(routine(book));
    // One frame more than the longest of them needs.
    Run(6);
    EXPECT_EQ(book.notes, notes);
    EXPECT_TRUE(handle) << "set although it has ended";
    EXPECT_FALSE(handle.IsRunning());
  }
}

// Goes on at the start of a frame, ahead of the part in which frame waits are served. What it
// starts there must not count the running frame as the next one, hence frame 2 and not 1.
static Routine StartAfterPhysics(Notebook& book) {
  co_await PhysicsStep();
  book.StartRoutine(OneFrame(book));
}

TEST_F(Routines, NeverWaitForTheFrameThatIsRunning) {
  Make<Watchman>();
  Notebook& book = Make<Notebook>();
  book.Open();
  book.StartRoutine(StartAfterPhysics(book));
  Run(3);
  EXPECT_EQ(book.notes, "frame 2 frame");
}

TEST_F(Routines, StandStillWithTheGamesTimeUnlessTheyWaitForFrames) {
  Make<Watchman>();
  Notebook& book = Make<Notebook>();
  book.Open();
  // Time stands still for ten frames. Waiting for 0 seconds takes one frame all the same, while
  // 0.1 seconds takes its usual 3 frames after time goes on: 10 + 3 = 13.
  Clock::SetScale(0);
  book.StartRoutine(Tenth(book));
  book.StartRoutine(NoTime(book));
  Run(10);
  Clock::SetScale(1);
  Run(5);
  EXPECT_EQ(book.notes, "zero 1 frame, tenth 13 frame");
}

// A routine belongs to the component that started it, not to the one whose method it is. Disabling
// that component leaves it running; switching off its object, or a parent, ends it.
TEST_F(Routines, EndWithTheirHostsObjectButNotWithItsSwitch) {
  struct Case {
    const char* what;
    void (*act)(Counter&);
    bool goesOn;
  };
  for (auto& [what, act, goesOn] : std::initializer_list<Case>{
           {"disabled", [](Counter& host) { host.SetEnabled(false); }, true},
           {"deactivated", [](Counter& host) { host.object.SetActive(false), host.object.SetActive(true); }, false},
           {"switched on again by its last notice",
            [](Counter& host) {
              // With this on the object, the object is switched on again during its own switching
              // off. The routines have to be gone nevertheless.
              host.object.AddComponent<Stubborn>();
              host.object.SetActive(false);
            },
            false},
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
    // A method of the witness, but started by the host, so the host's fate decides about it.
    RoutineHandle foreign = host.StartRoutine(witness.CountFrames());
    Run(2);
    // One at the start and one for each of the two frames.
    EXPECT_EQ(witness.count, 3);
    act(host);
    EXPECT_EQ(own.IsRunning(), goesOn);
    // Stopping by name ends this one too, though it was started from a routine and not by its
    // name.
    EXPECT_EQ(foreign.IsRunning(), goesOn);
    Run(2);
    EXPECT_EQ(witness.count, goesOn ? 5 : 3);
  }
}

// The handle comes back empty and the count stays 0: a routine doesn't begin when its method is
// called, but when a host accepts it.
TEST_F(Routines, RefuseAnInactiveHost) {
  Counter& host = Make<Counter>();
  host.object.SetActive(false);
  EXPECT_FALSE(host.StartRoutine(host.CountFrames()));
  EXPECT_FALSE(host.StartRoutine("AddSlowly", 3));
  EXPECT_EQ(host.count, 0);
}

TEST_F(Routines, StartByNameWithOneArgument) {
  Counter& host = Make<Counter>();
  RoutineHandle handle = host.StartRoutine("AddSlowly", 3);
  EXPECT_TRUE(handle.IsRunning());
  // An empty handle stops nothing.
  host.StopRoutine(RoutineHandle());
  Run(1);
  EXPECT_EQ(host.count, 3);
  RoutineHandle next = host.StartRoutine("AddSlowly", 4);
  // This routine ended long ago. Its handle must not match the newer one of the same name.
  host.StopRoutine(handle);
  EXPECT_TRUE(next.IsRunning()) << "an old handle stops nobody";
  host.StopRoutine(next);
  Run(1);
  EXPECT_EQ(host.count, 3);
}

// A notice or an event listener may itself be a routine; it then runs on the component it belongs
// to and is ended by that component's StopAllRoutines.
TEST_F(Routines, AreStartedByNoticesAndEvents) {
  LateRiser& early = Make<LateRiser>();
  LateRiser& late = Make<LateRiser>();
  Counter& counter = Make<Counter>();
  Event<int> event;
  event.Add(counter, &Counter::AddSlowly);
  event(3);
  Run(1);
  EXPECT_EQ(counter.count, 3);
  late.StopAllRoutines();
  Run(5);
  EXPECT_TRUE(early.isUp);
  EXPECT_FALSE(late.isUp);
}

// Stops its own host in the middle of a step. The step still runs up to the next wait, so the text
// kept in the routine must stay alive until then.
static Routine StopInside(Counter& self, void (*stop)(Counter&), Counter& other) {
  std::string kept = "some text that needs memory of its own";
  co_await NextFrame();
  stop(self);
  self.count += static_cast<int>(kept.size());
  other.StartRoutine(other.CountFrames());
  // The routine is already stopped here: this must not even begin, or the count would go from 38
  // to 39.
  co_await self.CountFrames();
  self.count = 0;
}
static Routine StopInQuestion(Counter& self, void (*stop)(Counter&)) {
  // The stop comes from inside the question. Though the answer is true, the routine must not go
  // on.
  co_await Until([&] {
    stop(self);
    return true;
  });
  self.count = 1;
}

TEST_F(Routines, FinishTheirStepWhenStoppedFromInside) {
  for (auto [what, stop] : std::initializer_list<std::pair<const char*, void (*)(Counter&)>>{
           {"all", [](Counter& host) { host.StopAllRoutines(); }},
           {"deactivated", [](Counter& host) { host.object.SetActive(false), host.object.SetActive(true); }},
           {"destroyed", [](Counter& host) { DestroyNow(&host.object); }}}) {
    SCOPED_TRACE(what);
    Counter& host = Make<Counter>();
    Counter& asking = Make<Counter>();
    Counter& other = Make<Counter>();
    // Pinned so that the counts can still be read after the case that destroys the objects.
    host.Pin();
    asking.Pin();
    host.StartRoutine(StopInside(host, stop, other));
    asking.StartRoutine(StopInQuestion(asking, stop));
    Run(3);
    // The length of the kept text, added after the stop.
    EXPECT_EQ(host.count, 38);
    EXPECT_EQ(asking.count, 0);
    // Started in the first frame with 1, then one more in each of the other two.
    EXPECT_EQ(other.count, 3) << "what was started after the stop goes on";
    host.Unpin();
    asking.Unpin();
  }
}

static Routine AddAfter(Counter& self, RoutineHandle other) {
  co_await other;
  self.count = 100;
}
// The difference that counts below: here the other's routine is awaited directly and becomes a
// part of this one, while Launch has the other component start it as one of its own.
static Routine Include(Counter&, Counter& other) { co_await other.CountFrames(); }
static Routine Launch(Counter&, Counter& other) { co_await other.StartRoutine(other.CountFrames()); }

TEST_F(Routines, EndSilentlyWhenTheOneTheyWaitForIsStopped) {
  Counter& host = Make<Counter>();
  Counter& other = Make<Counter>();
  RoutineHandle waiting = host.StartRoutine(AddAfter(host, other.StartRoutine(other.CountFrames())));
  Run(1);
  EXPECT_TRUE(waiting.IsRunning());
  other.StopAllRoutines();
  // The waiting one ends within the same call, without running the line behind its wait.
  EXPECT_FALSE(waiting.IsRunning());
  Run(1);
  EXPECT_EQ(host.count, 0);

  // What a routine runs as its part is stopped with it, what it merely started is not.
  other.count = 0;
  // Counts 1 at its start and is stopped before a frame has passed, so it stays at 1.
  host.StopRoutine(host.StartRoutine(Include(host, other)));
  Run(1);
  EXPECT_EQ(other.count, 1);
  // Takes the count from 1 to 2 at once. Its starter is stopped, but it goes on to 3 in the next
  // frame.
  host.StopRoutine(host.StartRoutine(Launch(host, other)));
  Run(1);
  EXPECT_EQ(other.count, 3);
}

// The host lives on while the component whose method it runs is destroyed. The count goes from 1
// at the start through five frames to 6.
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

static Routine Fail(Counter& self) {
  co_await NextFrame();
  // Reaching through an empty reference throws. The three routines here do so after a wait, inside
  // a question and before any wait.
  Ref<Counter>()->count = 1;
  self.count = 100;
}
static Routine AskNobody(Counter& self) {
  co_await Until([] { return Ref<Counter>()->count > 0; });
  self.count = 100;
}
static Routine FailAtOnce(Counter&) {
  Ref<Counter>()->count = 1;
  co_return;
}

TEST_F(Routines, LoseOnlyTheOneThatFails) {
  Counter& host = Make<Counter>();
  for (auto* routine : {Fail, AskNobody, FailAtOnce}) host.StartRoutine(routine(host));
  host.StartRoutine(host.CountFrames());
  Run(3);
  // One at the start and three frames. A failed routine that went on would have made it 100, and
  // one that spread its failure would have stopped the counting.
  EXPECT_EQ(host.count, 4);
}

// Waits exactly as long as the tween it has just started. The count grows only if the tween has
// reached its end, to the last digit, before the routine goes on.
static Routine Ride(Counter& self) {
  co_await NextFrame();
  for (float seconds : {0.5f, 0.1f, 0.3f}) {
    Tween::MoveBy(self.object, {.x = 1, .time = seconds});
    co_await Seconds(seconds);
    self.count += self.transform.Position().x == self.count + 1;
  }
}

TEST_F(Routines, FindTheTweenFinishedThatTheyStarted) {
  Counter& host = Make<Counter>();
  host.StartRoutine(Ride(host));
  Run(30);
  EXPECT_EQ(host.count, 3);
}

// Timed routines have no host: switching the object off doesn't stop them, destroying the
// component does.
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
  // Ends both counting ones, whatever their segment, and the one that would add 10. The other tag
  // survives, so lamp goes from 3 to 23.
  Timed::Kill("shine");
  Run(2);
  EXPECT_EQ(lamp.count, 23);
  EXPECT_EQ(second.count, 3);

  Timed::Start(second.CountFrames());
  Timed::CallAfter(0.1f, second, [&] { second.count = 100; });
  Timed::Kill("");
  Run(1);
  // From 3 to 4 at the new start and to 5 in this frame; the delayed call isn't due yet.
  EXPECT_EQ(second.count, 5);
  int seen = second.count;
  // Even without any delay the call doesn't run at once, so destroying its component on the next
  // line still prevents it.
  Timed::CallAfter(0, second, [&] { seen = 0; });
  DestroyNow(&second);
  Run(4);
  EXPECT_EQ(seen, 5) << "they end with the component whose method they are";
}

// A timed routine started from an ordinary call begins there and then. One started from inside the
// timed pass begins after the running one has finished its step, so "second" comes before "begun".
static Routine TimedStarter(Notebook& book) {
  Timed::Start(AtOnce(book));
  book.Note("first");
  co_await NextFrame();
  Timed::Start(AtOnce(book));
  // Ends this very routine. It still finishes its step, and the one it has just started without a
  // tag runs regardless.
  Timed::Kill("tag");
  book.Note("second");
  co_await NextFrame();
  book.Note("never");
}

TEST_F(Routines, TimedOnesStartLaterInTheirOwnPass) {
  Make<Watchman>();
  Notebook& book = Make<Notebook>();
  book.Open();
  Timed::Start(TimedStarter(book), "tag", TimedSegment::Late);
  Run(3);
  EXPECT_EQ(book.notes, "begun 0 call, first 0 call, second 1 late, begun 1 late");
}

}
