#include "tests/props/alarm.h"

#include <stdexcept>

namespace Tillory::Test {

void Alarm::Fail() { throw std::runtime_error("the bell is broken"); }

void Alarm::SlowDown() {
  events.SetTimedEventInterval(*this, &Alarm::SlowDown, 18);
  calls += "slow ";
}

void Alarm::Stop() {
  events.RemoveTimedEvent(*this, &Alarm::Stop);
  events.RemoveTimedEvent(*this, &Alarm::Ring);
  calls += "stop ";
}

void Alarm::BreakOther() {
  DestroyNow(&other->object);
  calls += "break ";
}

void Alarm::RingAtOnce() { events.AddTimedEvent(*this, &Alarm::Ring, 100, true); }

}
