/*
 * Decides containment from coarse to fine: objects are split into colliders, colliders into pairs,
 * and a pair has its bounds compared before its shapes. Each active collider must lie within a
 * single one of the other object; being covered by several together is not enough.
 */
#include "core/shapes/containment.h"

#include "engine/physics/collider.h"

namespace Tillory {

bool Physics2DExtensions::IsInsideSceneObject(const SceneObject& a, const SceneObject& b) {
  auto collidersA = a.GetComponentsBelow<Collider>(), collidersB = b.GetComponentsBelow<Collider>();
  return !collidersA.empty() && !collidersB.empty() && AreCollidersAInsideCollidersB(collidersA, collidersB);
}

bool Physics2DExtensions::AreCollidersAInsideCollidersB(const Colliders& a, const Colliders& b) {
  return std::all_of(a.begin(), a.end(), [&](auto& collider) {
    return !collider->IsActiveAndEnabled() || IsColliderAInsideColliders(*collider, b);
  });
}

bool Physics2DExtensions::IsColliderAInsideColliders(const Collider& collider, const Colliders& colliders) {
  return std::any_of(colliders.begin(), colliders.end(),
                     [&](auto& other) { return other->IsActiveAndEnabled() && IsInsideCollider(collider, *other); });
}

bool Physics2DExtensions::IsInsideCollider(const Collider& a, const Collider& b) {
  if (&a == &b) return false;
  Bounds inner = a.Bounds(), outer = b.Bounds();
  // Levels the depth, so that only x and y decide whether the bounds fit.
  outer.center.z = inner.center.z;
  if (!BoundsIsEncapsulated(outer, inner)) return false;
  Separation separation = a.SeparationFrom(b);
  // At a distance of 0 or more the shapes merely touch or lie apart, so neither can be inside.
  if (!separation.isValid || separation.distance >= 0) return false;
  // Where they would part: what lies inside has the other beyond its own edge, and not the other way round.
  Vector2 step = separation.normal * 0.005f;
  return a.Contains(separation.pointB - step) != b.Contains(separation.pointA + step);
}

}
