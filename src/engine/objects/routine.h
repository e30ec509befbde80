#pragma once
#include <concepts>
#include <coroutine>
#include <cstdint>
#include <iterator>
#include <string_view>
#include <utility>

#include "engine/objects/object.h"

namespace Tillory {

class Component;
class RoutineService;
struct RoutineState;

// Names a routine that was started. It stays set when the routine ends: clear your own copy, and it tells you whether
// you are busy.
class RoutineHandle {
 public:
  explicit operator bool() const { return id != 0; }
  bool operator==(const RoutineHandle&) const = default;
  bool IsRunning() const;

 private:
  friend class RoutineService;
  uint32_t slot = 0;
  uint32_t id = 0;
};

// What a method returns that waits across frames. StartRoutine runs it up to its first wait:
//
//   Routine TYCDoor::LetIn(Ref<TYCGuest> guest) {
//     Open();
//     co_await Seconds(0.5f);
//     if (guest) guest->Enter();
//     co_await Until([&] { return IsFree(); });
//     Close();
//   }
//
// After a wait anything may be gone; when it is stopped, nothing after the wait runs. It outlives the call that starts
// it, so it takes texts and records by value.
class [[nodiscard]] Routine {
 public:
  using promise_type = RoutineState;
  using Coroutine = std::coroutine_handle<RoutineState>;

  Routine(Routine&& other) noexcept : coroutine(other.coroutine) { other.coroutine = nullptr; }
  Routine& operator=(Routine&&) = delete;
  ~Routine();

  // co_await Boil(); runs another routine on the same component and waits for its end.
  bool await_ready() const { return false; }
  bool await_suspend(Coroutine waiting);
  void await_resume() const {}

 private:
  friend class RoutineService;
  friend struct RoutineState;
  explicit Routine(Coroutine coroutine) : coroutine(coroutine) {}
  Coroutine coroutine;
};

// Routines that wait for the same thing, in the order in which they began to.
struct RoutineList {
  RoutineState *first = nullptr, *last = nullptr;
};

// The engine's side of a routine, kept with its local variables.
struct RoutineState {
  // The memory of the object whose method it is, and of those that it is given, must outlast their destruction.
  template <class First, class... Rest>
  explicit RoutineState(First& first, Rest&... rest) {
    static_assert((0 + ... + std::derived_from<Rest, Object>) < std::size(decltype(kept){}),
                  "Too many objects: use Ref");
    Object** place = kept;
    Keep(place, first);
    place = kept + 1;
    (Keep(place, rest), ...);
  }
  RoutineState() = default;
  RoutineState(const RoutineState&) = delete;
  ~RoutineState() {
    for (Object* object : kept) {
      if (object) object->Unpin();
    }
  }

  Routine get_return_object() { return Routine(Routine::Coroutine::from_promise(*this)); }
  std::suspend_always initial_suspend(const char* function = __builtin_FUNCTION()) noexcept {
    name = function;
    return {};
  }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception();

  // Each begins a wait.
  void WaitForFrame(bool (*condition)(const void*) = nullptr, const void* context = nullptr);
  void WaitForSeconds(float seconds);
  void WaitForEndOfStart();
  void WaitForEndOfFrame();
  void WaitForPhysicsStep();
  bool WaitForRoutine(const RoutineHandle& other);  // false when that one has ended already

 private:
  friend class Routine;
  friend class RoutineService;

  template <class Parameter>
  void Keep(Object**& place, Parameter& parameter) {
    if constexpr (std::derived_from<Parameter, Object>) {
      *place = const_cast<std::remove_const_t<Parameter>*>(&parameter);
      (*place++)->Pin();
    }
  }

  const Object* Owner() const;
  Object* kept[4] = {};  // the first is the one whose method it is
  const char* name = "";
  Component* host = nullptr;  // what it ends with; timed routines have none
  RoutineState *previousOfHost = nullptr, *nextOfHost = nullptr;
  RoutineList* list = nullptr;  // where it waits
  RoutineState *previous = nullptr, *next = nullptr;
  int64_t since = 0;  // the frame or step in which the wait began
  bool (*condition)(const void*) = nullptr;
  const void* context = nullptr;
  RoutineList waiters;  // for the end of this one
  RoutineHandle handle;
  RoutineHandle part;  // the one that it runs by co_await and that is stopped with it
  size_t tag = 0;
  uint8_t group = 0;
  bool running = false;
  bool stopped = false;
};
inline Routine::~Routine() {
  if (coroutine) coroutine.destroy();
}

template <class Parameter>
concept IsObject = (sizeof(Parameter) > 0) && std::derived_from<Parameter, Object>;
template <class Parameter>
concept IsPointer = std::is_pointer_v<Parameter> && !std::is_function_v<std::remove_pointer_t<Parameter>>;
template <class Parameter>
concept OutlivesCall = !std::is_same_v<std::remove_cv_t<Parameter>, std::string_view> && !IsPointer<Parameter> &&
                       (!std::is_reference_v<Parameter> || IsObject<std::remove_cvref_t<Parameter>>);

}

template <class... Parameters>
struct std::coroutine_traits<Tillory::Routine, Parameters...> {
  static_assert((Tillory::OutlivesCall<Parameters> && ...),
                "A routine outlives the call that starts it. Take texts and records by value, objects by reference or "
                "Ref; include the headers of those; write a method or a function in place of a lambda.");
  using promise_type = Tillory::RoutineState;
};

namespace Tillory {

// What a routine can wait for.

struct NextFrame {
  bool await_ready() const { return false; }
  void await_suspend(Routine::Coroutine routine) const { routine.promise().WaitForFrame(); }
  void await_resume() const {}
};

// Game time; 0 means the next frame.
struct Seconds {
  explicit Seconds(float seconds) : seconds(seconds) {}
  bool await_ready() const { return false; }
  void await_suspend(Routine::Coroutine routine) const { routine.promise().WaitForSeconds(seconds); }
  void await_resume() const {}

 private:
  float seconds;
};

// Asked once a frame, from the next frame on.
template <std::predicate Condition>
struct Until {
  explicit Until(Condition condition) : condition(std::move(condition)) {}
  bool await_ready() const { return false; }
  void await_suspend(Routine::Coroutine routine) const {
    routine.promise().WaitForFrame(
        [](const void* self) { return static_cast<bool>(static_cast<const Until*>(self)->condition()); }, this);
  }
  void await_resume() const {}

 private:
  Condition condition;
};
template <std::predicate Condition>
auto While(Condition condition) {
  return Until([condition = std::move(condition)] { return !condition(); });
}

// When all that start in this frame have started, and the sockets among them have taken their contents back: before
// the physics and OnFrame. For OnStarted; later in a frame it means that moment of the next one.
struct EndOfStart {
  bool await_ready() const { return false; }
  void await_suspend(Routine::Coroutine routine) const { routine.promise().WaitForEndOfStart(); }
  void await_resume() const {}
};

// When the picture is complete and can be read.
struct EndOfFrame {
  bool await_ready() const { return false; }
  void await_suspend(Routine::Coroutine routine) const { routine.promise().WaitForEndOfFrame(); }
  void await_resume() const {}
};

// After the next step of the physics and its contacts.
struct PhysicsStep {
  bool await_ready() const { return false; }
  void await_suspend(Routine::Coroutine routine) const { routine.promise().WaitForPhysicsStep(); }
  void await_resume() const {}
};

// co_await StartRoutine(...) or a handle that was kept: goes on when that routine has ended.
inline auto operator co_await(const RoutineHandle& handle) {
  struct End {
    RoutineHandle handle;
    bool await_ready() const { return false; }
    bool await_suspend(Routine::Coroutine routine) const { return routine.promise().WaitForRoutine(handle); }
    void await_resume() const {}
  };
  return End{handle};
}

// Work in the background, such as a load or a download: goes on when it is done.
template <class Work>
requires requires(const Work& work) {
  { work.IsDone() } -> std::convertible_to<bool>;
}
auto operator co_await(const Work& work) {
  return Until([&work] { return work.IsDone(); });
}

// The frame's steps.
void RunEndOfStartRoutines();
void RunFrameRoutines();
void RunEndOfFrameRoutines();
void RunPhysicsStepRoutines();

// Called when the component's object is switched off or it is destroyed.
void StopRoutinesOf(Component& component);

}
