#pragma once
#include "engine/engine.h"

namespace Tillory {

class Collider;

// Whether things lie inside others, as their colliders tell.
struct Physics2DExtensions {
  using Colliders = std::vector<Ref<Collider>>;

  // With all active colliders of a and below it. False when one of the two has none.
  static bool IsInsideSceneObject(const SceneObject& a, const SceneObject& b);
  // Each in one of the others. Those that are switched off don't count.
  static bool AreCollidersAInsideCollidersB(const Colliders& a, const Colliders& b);
  static bool IsColliderAInsideColliders(const Collider& collider, const Colliders& colliders);
  static bool IsInsideCollider(const Collider& a, const Collider& b);
  static bool BoundsIsEncapsulated(const Bounds& outer, const Bounds& inner) {
    return outer.Contains(inner.Min()) && outer.Contains(inner.Max());
  }
};

}
