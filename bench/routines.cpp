// What 10,000 routines and 1,000 tweens cost in each frame.
#include <benchmark/benchmark.h>

#include "engine/engine.h"
#include "engine/objects/scene.h"
#include "engine/time/tween.h"

using namespace Tillory;

static Routine WaitForFrames(Component&) {
  for (;;) co_await NextFrame();
}
static Routine WaitForTenths(Component&) {
  for (;;) co_await Seconds(0.1f);
}
// At a thirtieth of a second for each step, one wait spans 30 million steps, so this is about the
// cost of routines that stay asleep.
static Routine WaitForLong(Component&) {
  for (;;) co_await Seconds(1e6f);
}
// The coroutine keeps only a reference to the component, so the host has to outlive it.
static Routine WaitForCondition(Component& component) {
  for (;;) co_await Until([&] { return component.DoNotSave() == 1; });
}

// The clock moves first, so that tweens and routines see the time of the frame they run in. Three
// steps make about the tenth of a second that WaitForTenths asks for.
static void Step() {
  Clock::Advance(1 / 30.0);
  RunTweens();
  RunFrameRoutines();
}

static void Routines(benchmark::State& state, Routine (*routine)(Component&)) {
  Scene scene("Bench");
  Scene::SetCurrent(&scene);
  for (int i = 0; i < 10000; ++i) {
    Component& host = SceneObject::Create("Host").transform;
    host.StartRoutine(routine(host));
  }
  for (auto _ : state) Step();
}
BENCHMARK_CAPTURE(Routines, next_frame, WaitForFrames)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Routines, tenth_of_a_second, WaitForTenths)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Routines, long_time, WaitForLong)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Routines, condition, WaitForCondition)->Unit(benchmark::kMicrosecond);

static void StartAndStop(benchmark::State& state) {
  Scene scene("Bench");
  Scene::SetCurrent(&scene);
  Component& host = SceneObject::Create("Host").transform;
  for (auto _ : state) {
    // Starting and stopping are timed together; without the stop, routines would pile up from one
    // round to the next.
    for (int i = 0; i < 10000; ++i) host.StartRoutine(WaitForTenths(host));
    host.StopAllRoutines();
  }
}
BENCHMARK(StartAndStop)->Unit(benchmark::kMicrosecond);

static void Tweens(benchmark::State& state) {
  Scene scene("Bench");
  Scene::SetCurrent(&scene);
  for (int i = 0; i < 1000; ++i) {
    SceneObject& object = SceneObject::Create("Moved");
    Tween::MoveTo(object, {.x = 1, .looptype = Loop::pingPong});
    Tween::RotateBy(object, {.z = 1, .looptype = Loop::loop});
  }
  for (auto _ : state) Step();
  // Both kinds of tween loop without end, so they are stopped before the scene they move goes
  // away.
  Tween::StopAll();
}
BENCHMARK(Tweens)->Unit(benchmark::kMicrosecond);

BENCHMARK_MAIN();
