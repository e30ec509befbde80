#pragma once
#include <string_view>
#include <vector>

#include "engine/objects/routine.h"

namespace Tillory {

// Keeps the routines that wait and wakes them up.
class RoutineService {
 public:
  enum Group : uint8_t { Hosted, TimedFrame, TimedLate, GroupCount };

  // Takes a routine over; Resume then runs its first step. A host of none makes it a timed routine.
  static RoutineState& Adopt(Routine routine, Component* host, uint8_t group, size_t tag = 0);
  static RoutineHandle Start(RoutineState& routine);
  static RoutineState* Find(const RoutineHandle& handle);
  // One that is in the middle of a step finishes it.
  static void Stop(RoutineState& routine);
  static void StopAll(Component& host);
  static void StopNamed(Component& host, std::string_view name);
  static void StopTagged(size_t tag);

  // Wakes those that waited for a frame, a condition or a time.
  static void RunGroup(uint8_t group);
  // Runs the first steps of routines that were put aside until the current pass is through.
  static RoutineHandle Defer(RoutineState& routine);
  static void RunDeferred();

  static std::string_view NameOf(const Routine& routine) { return routine.coroutine.promise().name; }
  static RoutineHandle latest;  // what was started last, for starts by name

 private:
  friend struct RoutineState;
  friend void RunEndOfStartRoutines();
  friend void RunEndOfFrameRoutines();
  friend void RunPhysicsStepRoutines();

  struct TimeWait {
    double due;
    uint64_t order;
    RoutineHandle routine;
    bool operator<(const TimeWait& other) const {  // the next one due is on top of the heap
      return due != other.due ? due > other.due : order > other.order;
    }
  };
  struct Waiting {
    RoutineList frame;
    std::vector<TimeWait> times;
  };
  // Those that wait for something that happens now and then; who waits anew is woken the next time.
  struct Occasion {
    RoutineList list;
    int64_t count = 0;
    void Happen();
  };
  struct Slot {
    RoutineState* routine = nullptr;
    uint32_t id = 0;
  };

  static void Add(RoutineList& list, RoutineState& routine, int64_t since);
  static void Remove(RoutineState& routine);
  template <class Matches>
  static void StopEach(void*& first, Matches matches);
  static void*& FirstOf(Component* host);
  static bool IsOrphan(const RoutineState& routine);
  static bool IsConditionMet(RoutineState& routine);
  static void Resume(RoutineState& routine);
  static void End(RoutineState& routine);
  static void Forget(RoutineState& routine);
  static void Free(RoutineState& routine) { Routine::Coroutine::from_promise(routine).destroy(); }

  static Waiting waiting[GroupCount];
  static Occasion endOfStart, endOfFrame, physicsStep;
  static RoutineList deferred;
  static std::vector<Slot> slots;
  static std::vector<uint32_t> freeSlots;
  static void* firstTimed;
};

}
