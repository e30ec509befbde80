#pragma once
#include <memory>

#include "engine/engine.h"

namespace Tillory {

// Something to do later, whatever it is.
class QueuedAction {
 public:
  template <class F>
  QueuedAction(F action) : held(std::make_unique<Held<F>>(std::move(action))) {}
  void operator()() { held->Run(); }

 private:
  struct Holder {
    virtual ~Holder() = default;
    virtual void Run() = 0;
  };
  template <class F>
  struct Held : Holder {
    explicit Held(F action) : action(std::move(action)) {}
    void Run() override { action(); }
    F action;
  };
  std::unique_ptr<Holder> held;
};

// Lets any thread hand work to the main one, which alone may touch the scene:
//   EventProcessor::QueueEvent([] { ShowBanner(); });
// It is done in the next frame, in the order in which it was handed in, as soon as the scene has a processor.
class EventProcessor : public Behaviour {
 public:
  static inline Ref<EventProcessor> instance;

  static void QueueEvent(QueuedAction action);

 private:
  void OnCreated() { instance = *this; }
  void OnFrame();
};

// The same from the main thread alone. It is always there, and also does what its actions add in the same frame.
class ActionRunner : public Behaviour {
 public:
  static void ExecuteOnMainThread(QueuedAction action);

 private:
  void OnFrame();
};

}
