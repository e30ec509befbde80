/*
 * Typed callbacks in ordered lists, which events and yes-or-no questions are built on. A Handler
 * packs its target and a function pointer into plain bytes, beside a small caller that knows how
 * to unpack them. HandlerList keeps handlers in a shared vector that is copied on write, so Raise
 * and Ask walk a snapshot while the handlers they call add or remove others. Whether a target
 * still exists is asked right before its call.
 */
#pragma once
#include <cstring>
#include <memory>
#include <vector>

#include "engine/objects/value.h"

namespace Tillory {

class Component;
class Routine;
void StartFromEvent(Object& target, Routine routine);

// For calls that are over before the value is.
template <class T>
Value BorrowValue(T& value) {
  using Plain = std::remove_cv_t<T>;
  // Objects are class types too, so this test must come before the others, or they would end up in
  // Value::Borrow.
  if constexpr (requires { static_cast<Object&>(value); }) {
    return static_cast<Object&>(value);
  } else if constexpr (!std::is_class_v<T> || std::is_base_of_v<Reference, T> || std::is_same_v<Plain, std::string> ||
                       std::is_same_v<Plain, Value>) {
    return value;
  } else {
    return Value::Borrow(value);
  }
}

// A method of an object, or a plain function, as one comparable value.
template <class Result, class... Args>
class Handler {
 public:
  template <class T, class Method>
  Handler(T& target, Method method) : target(target) {
    // Member pointers differ in size between compilers and classes. One that doesn't fit fails
    // here at build time instead of overrunning the bytes.
    static_assert(sizeof method <= sizeof bytes);
    std::memcpy(bytes, &method, sizeof method);
    // Without captures the lambda turns into a plain function pointer. The types T and Method live
    // on only inside it, so handlers of different classes fit in one list.
    call = [](const Handler& self, Args... args) -> Result {
      Method method;
      std::memcpy(&method, self.bytes, sizeof method);
      // Target() is nullptr once the object is gone, so callers must ask IsAlive() first.
      T& object = static_cast<T&>(*self.target.Target());
      auto run = [&]() -> decltype(auto) {
        if constexpr (std::is_invocable_v<Method, T&, Args...>) {
          return (object.*method)(args...);
        } else {
          return (object.*method)();  // it doesn't care for the particulars
        }
      };
      // Calling a routine method only makes the routine. StartFromEvent then runs it on the
      // component, or as a timed one for other objects.
      if constexpr (std::is_same_v<decltype(run()), Routine>) {
        StartFromEvent(object, run());
      } else {
        return static_cast<Result>(run());
      }
    };
  }
  explicit Handler(Result (*function)(Args...)) : isFunction(true) {
    std::memcpy(bytes, &function, sizeof function);
    call = [](const Handler& self, Args... args) -> Result {
      Result (*function)(Args...);
      std::memcpy(&function, self.bytes, sizeof function);
      return function(args...);
    };
  }
  Handler(Object& target, EventEar ear) : target(target) {
    std::memcpy(bytes, &ear, sizeof ear);
    call = [](const Handler& self, Args... args) -> Result {
      EventEar ear;
      std::memcpy(&ear, self.bytes, sizeof ear);
      // The extra element keeps the array from having length zero when the event has no arguments.
      // The ear gets the true count: two arguments make three values, of which it sees two.
      const Value values[sizeof...(Args) + 1] = {BorrowValue(args)...};
      ear(*self.target.Target(), {values, sizeof...(Args)});
    };
  }
  // A plain function has no target that could go away, so an empty reference doesn't count against
  // it.
  bool IsAlive() const { return isFunction || target; }
  Result operator()(Args... args) const { return call(*this, args...); }
  // Compares ids, not targets: two handlers whose objects are gone would both read as nullptr and
  // seem equal, while their ids still differ.
  bool operator==(const Handler& other) const {
    return target.InstanceId() == other.target.InstanceId() && std::memcmp(bytes, other.bytes, sizeof bytes) == 0;
  }

 private:
  Ref<Object> target;
  // Must start zeroed: a pointer may fill only part of it, and operator== compares all 16.
  char bytes[16] = {};
  Result (*call)(const Handler&, Args...);
  bool isFunction = false;
};

// The ordered handlers of an event or a question. A call runs over the list as it stood when it began.
template <class Result, class... Args>
class HandlerList {
 public:
  using Entry = Handler<Result, Args...>;
  using Entries = std::vector<Entry>;

  HandlerList() = default;
  // Copies start without subscribers.
  HandlerList(const HandlerList&) {}
  // The assigned-to list keeps the subscribers it had.
  HandlerList& operator=(const HandlerList&) { return *this; }

  bool Has(const Entry& entry) const {
    if (entries) {
      for (auto& other : *entries) {
        if (other == entry) return true;
      }
    }
    return false;
  }
  bool HasLive() const {
    if (entries) {
      for (auto& entry : *entries) {
        if (entry.IsAlive()) return true;
      }
    }
    return false;
  }
  void Add(const Entry& entry) {
    Entries& list = Change();
    // Events of process-wide objects outlive scenes: shed the dead before growing.
    if (list.size() == list.capacity()) std::erase_if(list, [](const Entry& other) { return !other.IsAlive(); });
    list.push_back(entry);
  }
  // Searches before Change(), so that a handler that isn't there never costs a copy. Drops the one
  // added last: A, B, A becomes A, B.
  void Remove(const Entry& entry) {
    if (!Has(entry)) return;
    Entries& list = Change();
    for (size_t i = list.size(); i-- > 0;) {
      if (list[i] == entry) {
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
        return;
      }
    }
  }
  // Lets go of the vector without emptying it, so a call under way still finishes its snapshot.
  void Clear() { entries.reset(); }
  std::shared_ptr<const Entries> Snapshot() const { return entries; }

 private:
  // Every change goes through here. A use count above one means that somebody holds a snapshot, so
  // the change goes to a fresh copy and the old vector stays as it was.
  Entries& Change() {
    if (!entries) {
      entries = std::make_shared<Entries>();
    } else if (entries.use_count() > 1) {
      entries = std::make_shared<Entries>(*entries);
    }
    return *entries;
  }
  std::shared_ptr<Entries> entries;
};

// Lets the driver hear any event without counting as a listener.
class EventBase {
 public:
  struct Watch {
    Ref<Object> component;
    const char* event;
  };
  using Observer = void (*)(const Watch& watch);
  static Observer observer;

  // Keeps the address only, so the watch must stay in place as long as the event may be raised.
  void SetWatch(const Watch* watch) { this->watch = watch; }

 protected:
  void Observe() const {
    if (watch && observer) observer(*watch);
  }
  const Watch* watch = nullptr;
};

// Something that happens to a component, and who wants to hear of it:
//   OnTapped.Add(*this, &TYCLamp::SwitchOn);
// Adding twice calls twice; Remove drops one. Handlers whose object is gone are skipped.
template <class... Args>
class Event : public EventBase {
 public:
  Event() = default;
  // Starts without the other's watch as well as without its handlers.
  Event(const Event&) {}
  Event& operator=(const Event&) { return *this; }

  template <class T, class Method>
  void Add(T& target, Method method) { handlers.Add({target, method}); }
  void Add(void (*function)(Args...)) { handlers.Add(Handler<void, Args...>(function)); }
  template <class T, class Method>
  void Remove(T& target, Method method) { handlers.Remove({target, method}); }
  void Remove(void (*function)(Args...)) { handlers.Remove(Handler<void, Args...>(function)); }
  void Listen(Object& target, EventEar ear) { handlers.Add({target, ear}); }
  void Unlisten(Object& target, EventEar ear) { handlers.Remove({target, ear}); }
  void Clear() { handlers.Clear(); }
  bool HasListeners() const { return handlers.HasLive(); }

  // The observer comes first and hears of the event even when nobody listens. A handler added
  // during the call waits for the next Raise; one removed during it is still called this time if
  // its object exists.
  void Raise(Args... args) const {
    Observe();
    auto list = handlers.Snapshot();
    if (!list) return;
    for (auto& handler : *list) {
      // Asked anew for each handler, since an earlier one may have destroyed the target of a later
      // one.
      if (handler.IsAlive()) handler(args...);
    }
  }
  void operator()(Args... args) const { Raise(args...); }

 private:
  HandlerList<void, Args...> handlers;
};

// A question that listeners may answer with yes, which settles it. Nobody asked means no.
template <class... Args>
class Question {
 public:
  Question() = default;
  Question(const Question&) {}
  Question& operator=(const Question&) { return *this; }
  static constexpr void IsQuestion() {}

  // Unlike an event, a question takes the same handler once, so a single Remove is enough to be
  // rid of it.
  template <class T, class Method>
  void Add(T& target, Method method) {
    Handler<bool, Args...> handler{target, method};
    if (!handlers.Has(handler)) handlers.Add(handler);
  }
  template <class T, class Method>
  void Remove(T& target, Method method) { handlers.Remove({target, method}); }
  void Clear() { handlers.Clear(); }
  bool HasListeners() const { return handlers.HasLive(); }

  // Stops at the first yes: with answers no, yes, yes the third handler isn't called, so handlers
  // can't count on being asked.
  bool Ask(Args... args) const {
    auto list = handlers.Snapshot();
    if (!list) return false;
    for (auto& handler : *list) {
      if (handler.IsAlive() && handler(args...)) return true;
    }
    return false;
  }

 private:
  HandlerList<bool, Args...> handlers;
};

}
