/*
 * Runs coroutines that wait for frames, seconds, physics steps, other routines and the like. Adopt
 * ties a routine to its host and gives it a slot, by which handles find it. Each wait then puts it
 * in a list or in the heap of times, and the frame's steps take it out and call Resume. Resume
 * runs it to its next wait and frees it once it is done or stopped. Everything happens through
 * shared static lists, so any resumed routine may change them, and the loops take their next entry
 * afresh.
 */
#include "engine/objects/routine.h"

#include <algorithm>

#include "engine/log.h"
#include "engine/objects/boundary.h"
#include "engine/objects/event.h"
#include "engine/objects/routine_service.h"
#include "engine/objects/scene_object.h"
#include "engine/time/due.h"
#include "engine/time/timed.h"

namespace Tillory {

// How StartRoutine by name learns which routine the called method has started.
RoutineHandle RoutineService::latest;
RoutineService::Waiting RoutineService::waiting[GroupCount];
RoutineService::Occasion RoutineService::endOfStart, RoutineService::endOfFrame, RoutineService::physicsStep;
RoutineList RoutineService::deferred;
std::vector<RoutineService::Slot> RoutineService::slots;
std::vector<uint32_t> RoutineService::freeSlots;
// Head of the list of routines without a host; the others hang on their component.
void* RoutineService::firstTimed = nullptr;

// ---- What waits where

void RoutineService::Add(RoutineList& list, RoutineState& routine, int64_t since) {
  routine.since = since;
  // The links are part of the routine itself, so it can stand in one list at a time and must be
  // removed before it is added again.
  routine.list = &list;
  routine.previous = list.last;
  routine.next = nullptr;
  (list.last ? list.last->next : list.first) = &routine;
  list.last = &routine;
}

void RoutineService::Remove(RoutineState& routine) {
  // A routine that waits for seconds stands in no list, so there is nothing to unlink.
  if (!routine.list) return;
  (routine.previous ? routine.previous->next : routine.list->first) = routine.next;
  (routine.next ? routine.next->previous : routine.list->last) = routine.previous;
  routine.list = nullptr;
}

// The context is kept as a bare pointer and read again each time the condition is asked, so it
// must last until the wait is over.
void RoutineState::WaitForFrame(bool (*condition)(const void*), const void* context) {
  if (stopped) return;
  this->condition = condition;
  this->context = context;
  RoutineService::Add(RoutineService::waiting[group].frame, *this, Clock::Frame());
}

void RoutineState::WaitForSeconds(float seconds) {
  if (stopped) return;
  // Written as a negation so that NaN ends up here too, along with zero, negative and very short
  // times. All of them wait for a frame.
  if (!(seconds > 2 * dueTolerance)) return WaitForFrame();
  static uint64_t order = 0;
  auto& times = RoutineService::waiting[group].times;
  // A stopped routine leaves its entry behind in the heap. Entries hold handles, not pointers, so
  // Find can tell which are dead. Erasing breaks the heap order, hence the rebuilding.
  if (times.size() == times.capacity()) {  // shed the stopped before growing
    std::erase_if(times, [](auto& wait) { return !RoutineService::Find(wait.routine); });
    std::make_heap(times.begin(), times.end());
  }
  times.push_back({Clock::Now() + seconds, ++order, handle});
  std::push_heap(times.begin(), times.end());
}

void RoutineState::WaitForEndOfStart() {
  if (!stopped) RoutineService::Add(RoutineService::endOfStart.list, *this, RoutineService::endOfStart.count);
}

void RoutineState::WaitForEndOfFrame() {
  if (!stopped) RoutineService::Add(RoutineService::endOfFrame.list, *this, RoutineService::endOfFrame.count);
}

void RoutineState::WaitForPhysicsStep() {
  if (!stopped) RoutineService::Add(RoutineService::physicsStep.list, *this, RoutineService::physicsStep.count);
}

// True means that the caller must stay suspended, false that the other routine is already over. A
// stopped caller gets true, since it must not run on; Resume destroys it once control is back
// there.
bool RoutineState::WaitForRoutine(const RoutineHandle& other) {
  if (stopped) return true;
  RoutineState* awaited = RoutineService::Find(other);
  if (!awaited) return false;
  RoutineService::Add(awaited->waiters, *this, 0);
  return true;
}

// Runs the awaited routine at once, with the host and group of the outer one. If it finishes
// without waiting, its handle is dead by the time WaitForRoutine looks, and false lets the outer
// one go straight on.
bool Routine::await_suspend(Coroutine waiting) {
  RoutineState& outer = waiting.promise();
  if (outer.stopped) return true;
  RoutineState& inner = RoutineService::Adopt(std::move(*this), outer.host, outer.group);
  // Set before the start, so that stopping the outer routine while the inner one runs also ends
  // the inner one.
  outer.part = inner.handle;
  return outer.WaitForRoutine(RoutineService::Start(inner));
}

// ---- From start to end

bool RoutineHandle::IsRunning() const { return RoutineService::Find(*this) != nullptr; }

// The id rises each time a slot is given out. A handle with slot 3 and id 1 finds nothing once
// slot 3 has been given out again with id 2.
RoutineState* RoutineService::Find(const RoutineHandle& handle) {
  if (handle.slot >= slots.size()) return nullptr;
  const Slot& slot = slots[handle.slot];
  return slot.id == handle.id ? slot.routine : nullptr;
}

void*& RoutineService::FirstOf(Component* host) { return host ? host->firstRoutine : firstTimed; }

RoutineState& RoutineService::Adopt(Routine routine, Component* host, uint8_t group, size_t tag) {
  // Takes the coroutine out of the Routine, so from here on the service alone destroys it.
  RoutineState& state = std::exchange(routine.coroutine, nullptr).promise();
  state.host = host;
  state.group = group;
  state.tag = tag;
  // The memory of the host must outlast its destruction while the routine may still touch it.
  // Forget undoes this.
  if (host) host->Pin();
  void*& first = FirstOf(host);
  state.nextOfHost = static_cast<RoutineState*>(first);
  if (state.nextOfHost) state.nextOfHost->previousOfHost = &state;
  first = &state;

  if (freeSlots.empty()) {
    freeSlots.push_back(static_cast<uint32_t>(slots.size()));
    slots.emplace_back();
  }
  state.handle.slot = freeSlots.back();
  freeSlots.pop_back();
  Slot& slot = slots[state.handle.slot];
  slot.routine = &state;
  state.handle.id = ++slot.id;
  return state;
}

RoutineHandle RoutineService::Start(RoutineState& routine) {
  // Copied first, because the routine may end and be freed inside Resume.
  RoutineHandle handle = routine.handle;
  Resume(routine);
  return handle;
}

// Hosted ones end with their host, timed ones with the object whose method they are.
const Object* RoutineState::Owner() const { return host ? host : kept[0]; }

bool RoutineService::IsOrphan(const RoutineState& routine) {
  const Object* owner = routine.Owner();
  // Routines without any owner are never orphans.
  return owner && !owner->Exists();
}

void RoutineService::Resume(RoutineState& routine) {
  if (IsOrphan(routine)) return Stop(routine);
  auto coroutine = Routine::Coroutine::from_promise(routine);
  // While this is set, Stop only marks the routine: destroying a coroutine that is not suspended
  // is undefined. The destruction is made up for below, after control has come back.
  routine.running = true;
  coroutine.resume();
  routine.running = false;
  if (routine.stopped) {
    coroutine.destroy();
  } else if (coroutine.done()) {
    End(routine);
  }
}

void RoutineState::unhandled_exception() {
  // Throws the current exception again inside Guard, which also learns the owner. Once Guard
  // returns, the coroutine goes to its final suspend point, so it ends like any other and its
  // waiters go on.
  Guard(Owner(), [] { throw; });
}

void RoutineService::End(RoutineState& routine) {
  // Comes before the waiters, so they already see the routine as no longer running and can't wait
  // for it again. The memory goes last, because the list of waiters lies in it.
  Forget(routine);
  while (RoutineState* waiter = routine.waiters.first) {
    Remove(*waiter);
    Resume(*waiter);
  }
  Free(routine);
}

// Stopping spreads both ways: to those that wait for the routine, which are stopped and not
// resumed, and to the part it is waiting for. The mark is set first, so that the two can't call
// each other without end.
void RoutineService::Stop(RoutineState& routine) {
  if (routine.stopped) return;
  routine.stopped = true;
  Forget(routine);
  while (routine.waiters.first) Stop(*routine.waiters.first);
  if (RoutineState* part = Find(routine.part)) Stop(*part);
  if (!routine.running) Free(routine);
}

// Takes the routine out of all lists and makes its handles dead, but leaves its memory. Each
// routine must pass through here once, or its host would be unpinned twice.
void RoutineService::Forget(RoutineState& routine) {
  Remove(routine);
  if (routine.previousOfHost) {
    routine.previousOfHost->nextOfHost = routine.nextOfHost;
  } else {
    FirstOf(routine.host) = routine.nextOfHost;
  }
  if (routine.nextOfHost) routine.nextOfHost->previousOfHost = routine.previousOfHost;
  if (routine.host) routine.host->Unpin();
  slots[routine.handle.slot].routine = nullptr;
  freeSlots.push_back(routine.handle.slot);
}

// Stopping one can end others, so each search begins afresh.
template <class Matches>
void RoutineService::StopEach(void*& first, Matches matches) {
  for (auto* routine = static_cast<RoutineState*>(first); routine;) {
    if (matches(*routine)) {
      Stop(*routine);
      // The next routine may be among those that ended too. Each stop takes at least one off the
      // list, so starting over comes to an end.
      routine = static_cast<RoutineState*>(first);
    } else {
      routine = routine->nextOfHost;
    }
  }
}

void RoutineService::StopAll(Component& host) {
  StopEach(host.firstRoutine, [](auto&) { return true; });
}
void RoutineService::StopNamed(Component& host, std::string_view name) {
  StopEach(host.firstRoutine, [&](auto& routine) { return routine.name == name; });
}
void RoutineService::StopTagged(size_t tag) {
  StopEach(firstTimed, [&](auto& routine) { return routine.tag == tag; });
}

// ---- The frame's steps

// False also when asking ended the routine.
bool RoutineService::IsConditionMet(RoutineState& routine) {
  if (IsOrphan(routine)) return Stop(routine), false;
  bool isMet = false;
  // The condition is game code and may stop its own routine. Stop then leaves the memory alone,
  // and it is freed here.
  routine.running = true;
  bool isSound = Guard(routine.Owner(), [&] { isMet = routine.condition(routine.context); });
  routine.running = false;
  if (routine.stopped) return Free(routine), false;
  // A condition that failed isn't asked again: the routine ends and its waiters go on.
  if (!isSound) return End(routine), false;
  // Back in line with the number of this frame, so it is asked again in the next one and not twice
  // in this.
  if (!isMet) Add(waiting[routine.group].frame, routine, Clock::Frame());
  return isMet;
}

void RoutineService::RunGroup(uint8_t group) {
  // Whoever waits from now on stands behind all that waited before this frame.
  RoutineList& frame = waiting[group].frame;
  // The list is ordered by frame, so the first newcomer ends the loop. In frame 42 a routine that
  // has waited since 41 goes on, and one that starts waiting now stays.
  while (frame.first && frame.first->since < Clock::Frame()) {
    RoutineState& routine = *frame.first;
    Remove(routine);
    if (!routine.condition || IsConditionMet(routine)) Resume(routine);
  }
  auto& times = waiting[group].times;
  while (!times.empty() && IsDue(times.front().due)) {
    RoutineHandle due = times.front().routine;
    // The entry leaves the heap before the routine runs, since the routine may push its next wait
    // onto the same heap.
    std::pop_heap(times.begin(), times.end());
    times.pop_back();
    if (RoutineState* routine = Find(due)) Resume(*routine);
  }
}

void RoutineService::Occasion::Happen() {
  // Counting up first separates old from new. When 7 becomes 8, those that came at 7 go on, and
  // one that waits again during the loop is marked 8 and stays until the next time.
  ++count;
  while (list.first && list.first->since < count) {
    RoutineState& routine = *list.first;
    Remove(routine);
    Resume(routine);
  }
}

RoutineHandle RoutineService::Defer(RoutineState& routine) {
  Add(deferred, routine, 0);
  return routine.handle;
}

// Has no such limit: routines deferred while this runs still get their turn in the same call.
void RoutineService::RunDeferred() {
  while (RoutineState* routine = deferred.first) {
    Remove(*routine);
    Resume(*routine);
  }
}

void RunEndOfStartRoutines() { RoutineService::endOfStart.Happen(); }
void RunFrameRoutines() { RoutineService::RunGroup(RoutineService::Hosted); }
void RunEndOfFrameRoutines() { RoutineService::endOfFrame.Happen(); }
void RunPhysicsStepRoutines() { RoutineService::physicsStep.Happen(); }
void StopRoutinesOf(Component& component) { RoutineService::StopAll(component); }

// ---- What components call

RoutineHandle Component::StartRoutine(Routine routine) {
  // On refusal the routine never gets to run, and the caller receives an empty handle.
  if (!Exists() || !object.IsActive()) {
    LogError(*this, ": can't start ", RoutineService::NameOf(routine), " on an inactive object");
    return {};
  }
  RoutineHandle handle = RoutineService::Start(RoutineService::Adopt(std::move(routine), this, RoutineService::Hosted));
  // Set after the start, since the routine may start others in its first stretch; the outermost
  // one must have the last word.
  RoutineService::latest = handle;
  return handle;
}

RoutineHandle Component::StartRoutine(std::string_view method, const Value& argument) {
  // Cleared first, so a method that is missing or starts nothing yields an empty handle instead of
  // that of an earlier routine.
  RoutineService::latest = {};
  if (!Class().FindMethod(method)) LogError(*this, ": no routine ", method);
  Call(*this, method, argument);
  return std::exchange(RoutineService::latest, {});
}

void Component::StopRoutine(const RoutineHandle& handle) {
  if (RoutineState* routine = RoutineService::Find(handle)) RoutineService::Stop(*routine);
}
void Component::StopRoutine(std::string_view method) { RoutineService::StopNamed(*this, method); }
void Component::StopAllRoutines() { RoutineService::StopAll(*this); }

void StartFromEvent(Object& target, Routine routine) {
  // On a component the routine ends with it, and is refused while its object is inactive. Other
  // objects can't host routines, so theirs run as timed ones.
  if (target.Class().kind == ClassInfo::ComponentClass) {
    static_cast<Component&>(target).StartRoutine(std::move(routine));
  } else {
    Timed::Start(std::move(routine));
  }
}

}
