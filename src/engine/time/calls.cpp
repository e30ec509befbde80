/*
 * Keeps the calls that components have put off, sorted by the time they are due, and makes them in
 * one pass per frame. RunDelayedCalls() takes out each due entry, puts a repeating one back with
 * its next time and then calls the method. The number of the pass marks what was scheduled or has
 * run during it, and such entries wait for the next pass, so a pass always comes to an end.
 */
#include "engine/time/calls.h"

#include <map>

#include "engine/log.h"
#include "engine/objects/boundary.h"
#include "engine/objects/component.h"
#include "engine/time/due.h"

namespace Tillory {

namespace {
struct DelayedCall {
  Ref<Component> target;
  const MethodInfo* method;
  float period;  // below 0: once
  int64_t pass;  // in which it was scheduled or ran last
};
}
// By the time at which they are due.
static std::multimap<double, DelayedCall> delayedCalls;
static int64_t callPass = 0;
static bool isInCallPass = false;

static void Schedule(Component& target, std::string_view name, float delay, float period) {
  const MethodInfo* method = target.Class().FindMethod(name);
  if (!method || method->takesArgument) {
    return LogError(target, ": ", name, method ? " needs an argument" : " is no method", " and can't be called later");
  }
  // Outside a pass the mark is -1, which no pass has, so the call can run in the next one.
  // Scheduled by a running call, even one without delay waits for the following pass.
  delayedCalls.emplace(Clock::Now() + std::max(delay, 0.f),
                       DelayedCall{target, method, period, isInCallPass ? callPass : -1});
}

void Component::CallLater(std::string_view method, float delay) { Schedule(*this, method, delay, -1); }
void Component::CallRepeatedly(std::string_view method, float delay, float period) {
  // Below 0 would mean once. A period of 0 runs in each pass.
  Schedule(*this, method, delay, std::max(period, 0.f));
}

void Component::CancelCalls(std::string_view method) {
  std::erase_if(delayedCalls, [&](auto& entry) {
    return entry.second.target.InstanceId() == InstanceId() && entry.second.method->name == method;
  });
}
void Component::CancelCalls() {
  std::erase_if(delayedCalls, [&](auto& entry) { return entry.second.target.InstanceId() == InstanceId(); });
}
bool Component::HasCalls(std::string_view method) const {
  return std::any_of(delayedCalls.begin(), delayedCalls.end(), [&](auto& entry) {
    return entry.second.target.InstanceId() == InstanceId() && entry.second.method->name == method;
  });
}

void RunDelayedCalls() {
  isInCallPass = true;
  ++callPass;
  // Searches from the beginning each time, because the call just made may have added or cancelled
  // entries.
  auto findNext = [] {
    auto next = delayedCalls.begin();
    while (next != delayedCalls.end() && IsDue(next->first) && next->second.pass == callPass) ++next;
    return next;
  };
  for (auto next = findNext(); next != delayedCalls.end() && IsDue(next->first); next = findNext()) {
    // Put back before the call, which may cancel it.
    auto entry = delayedCalls.extract(next);
    DelayedCall call = entry.mapped();
    Component* target = call.target.Get();
    // The entry is already out of the map, so calls to a component that has gone vanish here.
    if (!target) continue;
    if (call.period >= 0) {
      // Counts from the due time, not from now, so that delays don't add up: due at 10 with a
      // period of 0.5 and run at 10.02, it is due again at 10.5.
      entry.key() += call.period;
      entry.mapped().pass = callPass;
      delayedCalls.insert(std::move(entry));
    }
    Guard(target, [&] { call.method->call(*target, {}); });
  }
  isInCallPass = false;
}

}
