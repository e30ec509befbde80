/*
 * Keeps a queue of callbacks, and each frame drops the dead ones before it asks the others whether
 * they are due.
 */
#include "core/start/timed_events.h"

#include "engine/objects/boundary.h"
#include "engine/time/due.h"

namespace Tillory::Core {

void TimedEvent::CallIfGood() {
  if (isRemoved || !Called.IsAlive() || !IsDue(lastTime)) return;
  // Counted from now, not from the due time: due at 10, called at 10.4 with a delay of 30, it
  // comes again at 40.4.
  lastTime = Clock::Now() + delayBetwenCalls;
  Guard(nullptr, [&] { Called(*this); });
}

void TimedEventsDispatcher::Add(const Callback& callback, float delay, bool beginNow) {
  events.push_back({delay, beginNow ? 0 : Clock::Now() + delay, callback});
}

TimedEvent* TimedEventsDispatcher::Find(const Callback& callback) {
  for (TimedEvent& event : events) {
    if (!event.isRemoved && event.Called == callback) return &event;
  }
  return nullptr;
}

void TimedEventsDispatcher::Update() {
  // Entries are erased only here, before any call, so a callback that removes itself merely sets a
  // flag and its reference stays valid.
  std::erase_if(events, [](TimedEvent& event) { return event.isRemoved || !event.Called.IsAlive(); });
  // Some may be added meanwhile.
  for (size_t i = 0; i < events.size(); ++i) events[i].CallIfGood();
}

}
