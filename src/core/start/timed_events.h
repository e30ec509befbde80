#pragma once
#include <deque>

#include "engine/objects/event.h"

namespace Tillory::Core {

// A method that is called again and again.
struct TimedEvent {
  float delayBetwenCalls;
  double lastTime;  // game time from which on it is called next
  Handler<void, TimedEvent&> Called;
  bool isRemoved = false;

  void CallIfGood();
};

// Calls methods after a time, and again after each such time, until they are removed:
//   TYGameManager::Instance()->eventsDispatcher.AddTimedEvent(*this, &TYEFoodRefiller::Refill, 30, false);
// They may take the TimedEvent&, or nothing. It is called at most once a frame; time that was missed is not made up.
class [[not_saved]] TimedEventsDispatcher {
 public:
  // The first call comes at once, or after the delay. Added twice, it is called twice.
  template <class T, class Method>
  void AddTimedEvent(T& target, Method method, float delay, bool beginNow) {
    Add({target, method}, delay, beginNow);
  }
  // These mean the first that was added; what isn't there is ignored.
  template <class T, class Method>
  void RemoveTimedEvent(T& target, Method method) {
    if (TimedEvent* event = Find({target, method})) event->isRemoved = true;
  }
  // Counts from the next call on.
  template <class T, class Method>
  void SetTimedEventInterval(T& target, Method method, float interval) {
    if (TimedEvent* event = Find({target, method})) event->delayBetwenCalls = interval;
  }
  // -1 when there is none.
  template <class T, class Method>
  float GetTimedEventInterval(T& target, Method method) {
    TimedEvent* event = Find({target, method});
    return event ? event->delayBetwenCalls : -1;
  }

  // Once a frame.
  void Update();

 private:
  using Callback = Handler<void, TimedEvent&>;
  void Add(const Callback& callback, float delay, bool beginNow);
  TimedEvent* Find(const Callback& callback);

  std::deque<TimedEvent> events;  // they stay where they are while more are added
};

}
