/*
 * Hands routines to the RoutineService, in one group per segment, and runs these groups; a flag
 * tells Start() whether such a pass is under way.
 */
#include "engine/time/timed.h"

#include "engine/objects/routine_service.h"

namespace Tillory {

static bool isInTimedPass = false;

// 0 marks routines without a tag.
static size_t TagNumber(std::string_view tag) { return tag.empty() ? 0 : std::hash<std::string_view>()(tag) | 1; }

RoutineHandle Timed::Start(Routine routine, std::string_view tag, TimedSegment segment) {
  auto group = segment == TimedSegment::Frame ? RoutineService::TimedFrame : RoutineService::TimedLate;
  // TagNumber() sets the lowest bit of the hash, so that no tag gets the 0 of the untagged.
  RoutineState& state = RoutineService::Adopt(std::move(routine), nullptr, group, TagNumber(tag));
  return isInTimedPass ? RoutineService::Defer(state) : RoutineService::Start(state);
}

void Timed::Kill(std::string_view tag) {
  // An empty tag has the number 0, which all untagged routines share.
  if (!tag.empty()) RoutineService::StopTagged(TagNumber(tag));
}

void RunTimedRoutines(TimedSegment segment) {
  isInTimedPass = true;
  RoutineService::RunGroup(segment == TimedSegment::Frame ? RoutineService::TimedFrame : RoutineService::TimedLate);
  // The flag still stands here, so a routine started by a deferred one is deferred as well.
  RoutineService::RunDeferred();
  isInTimedPass = false;
}

}
