/*
 * A thing to co_await that holds its routine back until a game time is reached or a callback says
 * to stop.
 */
#pragma once
#include "engine/engine.h"

namespace Tillory {

struct NeverBreak {
  bool operator()() const { return false; }
};

// A wait that may end early: co_await TYWaitForSeconds(2, [&] { return toy->IsMoving(); }). Game time, from when it is
// made.
template <std::predicate BreakCallback = NeverBreak>
class TYWaitForSeconds {
 public:
  explicit TYWaitForSeconds(float time, BreakCallback breakCallback = {})
      : targetTime(Clock::Now() + time), breakCallback(std::move(breakCallback)) {}
  void Break() { targetTime = Clock::Now(); }

  // So even a wait of 0 seconds suspends the routine.
  bool await_ready() const { return false; }
  void await_suspend(Routine::Coroutine routine) const {
    // It hands over its own address and must stay in place meanwhile; a temporary in a co_await
    // does, as it lives until the whole expression ends.
    routine.promise().WaitForFrame(
        [](const void* self) { return static_cast<const TYWaitForSeconds*>(self)->IsOver(); }, this);
  }
  void await_resume() const {}

 private:
  bool IsOver() const { return breakCallback() || Clock::Now() >= targetTime; }

  double targetTime;
  BreakCallback breakCallback;
};

}
