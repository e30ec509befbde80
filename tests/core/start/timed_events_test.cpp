#include "core/start/timed_events.h"

#include "tests/fixtures/time_fixture.h"
#include "tests/props/alarm.h"

namespace Tillory::Test {

class TimedEvents : public TimeTest {
 protected:
  // What was called within so many tenths of a second, each tenth as a word of its own.
  std::string Wait(int tenths) {
    std::string calls;
    for (int i = 1; i <= tenths; ++i) {
      Run(3);
      if (!alarm.calls.empty()) calls += Text(i, ":", std::exchange(alarm.calls, {}));
    }
    return calls;
  }

  Alarm& alarm = Make<Alarm>();
  Core::TimedEventsDispatcher& events = alarm.events;
};

TEST_F(TimedEvents, ComeAfterTheirDelayAgainAndAgain) {
  events.AddTimedEvent(alarm, &Alarm::Ring, 0.5f, false);
  events.AddTimedEvent(alarm, &Alarm::Knock, 0.3f, true);
  EXPECT_EQ(Wait(10), "1:knock0.3 4:knock0.3 5:ring 7:knock0.3 10:knock0.3 ring ");
  EXPECT_FLOAT_EQ(events.GetTimedEventInterval(alarm, &Alarm::Ring), 0.5f);
  EXPECT_EQ(events.GetTimedEventInterval(alarm, &Alarm::Stop), -1);
}

// As the hearts come: after 60, 120, 300, 480 seconds.
TEST_F(TimedEvents, ANewIntervalCountsFromTheNextCallOn) {
  events.AddTimedEvent(alarm, &Alarm::SlowDown, 0.6f, false);
  EXPECT_EQ(Wait(15), "6:slow 12:slow ");
  EXPECT_EQ(events.GetTimedEventInterval(alarm, &Alarm::SlowDown), 18);
}

TEST_F(TimedEvents, WhatIsRemovedIsNotCalledAnyMore) {
  events.AddTimedEvent(alarm, &Alarm::Stop, 0.2f, false);
  events.AddTimedEvent(alarm, &Alarm::Ring, 0.2f, false);  // is due in the same moment
  EXPECT_EQ(Wait(5), "2:stop ");

  // Added twice, it needs to be removed twice.
  events.AddTimedEvent(alarm, &Alarm::Ring, 0.1f, false);
  events.AddTimedEvent(alarm, &Alarm::Ring, 0.1f, false);
  events.RemoveTimedEvent(alarm, &Alarm::Ring);
  EXPECT_EQ(Wait(1), "1:ring ");
  events.AddTimedEvent(alarm, &Alarm::Ring, 0.1f, false);
  events.RemoveTimedEvent(alarm, &Alarm::Ring);
  events.RemoveTimedEvent(alarm, &Alarm::Ring);
  EXPECT_EQ(Wait(3), "");
}

TEST_F(TimedEvents, NeitherTheDeadNorTheFailingStopTheOthers) {
  Alarm& second = Make<Alarm>();
  alarm.other = second;
  events.AddTimedEvent(alarm, &Alarm::BreakOther, 0.1f, false);
  events.AddTimedEvent(second, &Alarm::Ring, 0.1f, false);
  events.AddTimedEvent(alarm, &Alarm::Fail, 0.1f, false);
  events.AddTimedEvent(alarm, &Alarm::RingAtOnce, 0.1f, false);
  EXPECT_EQ(Wait(1), "1:break ring ");
}

}
