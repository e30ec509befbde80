#pragma once
#include "core/start/timed_events.h"
#include "engine/engine.h"

namespace Tillory::Test {

// Rings when its time has come, and writes that down.
class Alarm : public Behaviour {
 public:
  std::string calls;
  Ref<Alarm> other;
  [[not_saved]] Core::TimedEventsDispatcher events;

  void Ring() { calls += "ring "; }
  void Knock(Core::TimedEvent& event) { calls += Text("knock", event.delayBetwenCalls, " "); }
  void Fail();
  void SlowDown();    // from the next call on
  void Stop();        // itself, and the ringing
  void BreakOther();  // which is destroyed
  void RingAtOnce();  // as well

 private:
  void OnFrame() { events.Update(); }
};

}
