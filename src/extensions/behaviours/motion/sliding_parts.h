#pragma once
#include "core/behaviour.h"
#include "engine/time/tween.h"

namespace Tillory::Extensions {

// What slides open: leaves, drawers, panels. A private member of the prop, which keeps the flag itself:
//
//   SlidingParts leaves;
//
//   leaves.Add(leftLeaf, {0.1f, 0}, {-1.7f, 0});  // at each start
//   leaves.Stand(isOpen);
//   leaves.Slide(isOpen = !isOpen, {.time = 2});  // at a tap: on the way they turn round
//
// Who takes no taps on the way asks AreSliding() before that.
class SlidingParts {
 public:
  // Its local places when it is shut and open: they are never measured on the way.
  void Add(const Ref<SceneObject>& part, Vector2 shut, Vector2 open);
  // Shut where it stands in the content, and in every save.
  void AddShut(const Ref<SceneObject>& part, Vector2 way);

  // What can be reached from the moment they open to the moment they shut: a floor or a seat behind them; all that lies
  // in a place, and the place itself.
  void AddBehind(const Ref<Collider>& collider);
  void AddContents(const Ref<SceneObject>& place);
  // What would show before a shut drawer: its local height while that is open. Else it is far above the room.
  void AddParked(const Ref<SceneObject>& place, float height);

  void Stand(bool isOpen);
  void Slide(bool isOpen, TweenSettings motion);  // what it calls at its end is called once
  bool AreSliding() const { return Clock::Now() < end; }
  bool Pull(bool& isOpen);  // a tap on a drawer, out or in; false on the way, when it takes none

 private:
  struct Part {
    Ref<SceneObject> object;
    Vector2 shut, open;
  };
  void Open(bool isOpen);
  void Park(bool isOpen, float delay);

  std::vector<Part> parts;
  std::vector<Ref<Collider>> behind;
  std::vector<Ref<SceneObject>> contents;
  std::vector<std::pair<Ref<SceneObject>, float>> parked;
  double end = 0;
};

}
