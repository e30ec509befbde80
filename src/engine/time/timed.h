#pragma once
#include <string_view>

#include "engine/objects/routine.h"

namespace Tillory {

enum class TimedSegment : uint8_t {
  Frame,
  Late  // after OnLateFrame: has the last word on a pose
};

// Routines that go on when their component is disabled or inactive. They end with the object whose method they are, or
// when someone kills their tag, which any number of routines can share:
//   Timed::Start(Pour(cup), Text("glasspour", InstanceId()), TimedSegment::Late);
class Timed {
 public:
  // The first step runs inside the call, or, when a timed routine makes the call, later in the same frame.
  static RoutineHandle Start(Routine routine, std::string_view tag = {}, TimedSegment segment = TimedSegment::Frame);
  static void Kill(std::string_view tag);

  // Runs the callback once after some seconds of game time, if the owner still exists then:
  //   Timed::CallAfter(2, *this, [this] { Close(); });
  template <class F>
  static RoutineHandle CallAfter(float seconds, Object& owner, F callback, std::string_view tag = {}) {
    return Start(WaitAndCall(owner, seconds, std::move(callback)), tag);
  }

 private:
  template <class F>
  static Routine WaitAndCall(Object&, float seconds, F callback) {
    co_await Seconds(seconds);
    callback();
  }
};

void RunTimedRoutines(TimedSegment segment);

}
