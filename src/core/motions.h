#pragma once
#include <functional>

#include "engine/engine.h"
#include "engine/time/tween.h"

// How a routine changes something over a time:
//
//   co_await TurnTo(lid, 80, 0.3f);
//   StartRoutine(FadeTo(glow, 0, 1));                     // meanwhile
//   if (!co_await MoveTo(toy, hole, 0.5f)) co_return;     // it is gone, or somebody took it
//   co_await Over(2, [&](float share) { water->level = share; });
//
// The first step is made at once, the last one ends exactly at the goal, and the routine goes on a frame later. With 0
// seconds it is there at once. Unlike a tween it ends with its routine.
namespace Tillory::Core {

class TYDraggableObject;

// What is changed: an object or any of its components, or a Ref to one, which may be none.
struct MotionTarget {
  MotionTarget(Component& component) : component(component) {}
  MotionTarget(SceneObject& object) : component(object.transform) {}
  template <class T>
  MotionTarget(const Ref<T>& target) : component(target ? MotionTarget(*target).component : nullptr) {}

  Ref<Component> component;
};

// co_await tells whether it came to its end. It breaks off, and leaves its target as it is, when that is gone, or is a
// toy that a finger, a socket or the pool has taken since.
class [[nodiscard]] Motion {
 public:
  using Step = std::function<void(float share)>;
  Motion(float seconds, Ease ease, Step step) : seconds(seconds), ease(ease), step(std::move(step)) {}

  // It also breaks off when this is no longer so: co_await MoveTo(...).While([&] { return isOpen; });
  Motion While(std::function<bool()> condition) &&;
  Motion Of(const MotionTarget& target) &&;
  // For StartRoutine. Its functions outlive the caller then: they take what they need by value.
  operator Routine() &&;

  bool await_ready();
  void await_suspend(Routine::Coroutine routine);
  bool await_resume() const { return !isBrokenOff; }

 private:
  bool Advance();  // true when it is over

  float seconds;
  Ease ease;
  Step step;
  std::vector<std::function<bool()>> conditions;
  float share = 0;
  bool isBrokenOff = false;
};

// Calls with a share that grows to 1, each frame; with a target, only while that may be changed.
Motion Over(float seconds, Motion::Step step, Ease ease = Ease::linear);
Motion Over(const MotionTarget& target, float seconds, Motion::Step step, Ease ease = Ease::linear);

// All begin with how it is now. Depth stays as it is.
Motion MoveTo(const MotionTarget& target, Vector2 worldPosition, float seconds, Ease ease = Ease::linear);
Motion MoveLocalTo(const MotionTarget& target, Vector2 localPosition, float seconds, Ease ease = Ease::linear);
// Its local angle; what is mirrored stays so. To an angle it takes the shorter way round, by an angle all of it.
Motion TurnTo(const MotionTarget& target, float degrees, float seconds, Ease ease = Ease::linear);
Motion TurnBy(const MotionTarget& target, float degrees, float seconds, Ease ease = Ease::linear);
Motion ScaleTo(const MotionTarget& target, Vector2 scale, float seconds, Ease ease = Ease::linear);
// A sprite renderer alone; of anything else, all sprites on its object and below it.
Motion FadeTo(const MotionTarget& target, float alpha, float seconds, Ease ease = Ease::linear);
Motion TintTo(const MotionTarget& target, Color color, float seconds, Ease ease = Ease::linear);

}
