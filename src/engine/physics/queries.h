#pragma once
#include <limits>
#include <utility>
#include <vector>

#include "engine/physics/collider.h"

namespace Tillory {

class SceneObject;

// What a query met; all zero and no collider when it met nothing.
struct RaycastHit {
  Ref<Collider> collider;
  Ref<RigidBody> body;
  Ref<SceneObject> object;  // the body's, or the collider's if it has no body
  Vector2 point;            // on the surface; the start itself when the query begins inside
  Vector2 normal;           // out of the surface; against the direction when the query begins inside
  Vector2 centroid;         // the middle of the moved circle or box when it touched
  float distance = 0;
  float fraction = 0;  // of the whole length

  explicit operator bool() const { return static_cast<bool>(collider); }
};

// Asks the world what is where:
//   if (auto hit = Physics::Raycast(tip, {0, -1}, 2, Layers::Mask("L_FLOOR"))) ...
//   for (auto& collider : Physics::OverlapPointAll(pointer, interactiveLayer)) ...
// A query sees every collider that is enabled, active and not taken out by its body, the caller's own included.
//
// Direction (0, 0) or distance 0 tests the place itself. The nearest hit comes first; at equal distance the one that is
// drawn in front, then the smaller z, then the older.
struct Physics {
  static constexpr float unlimited = std::numeric_limits<float>::infinity();

  static RaycastHit Raycast(Vector2 origin, Vector2 direction, float distance = unlimited,
                            LayerMask mask = Layers::all);
  static std::vector<RaycastHit> RaycastAll(Vector2 origin, Vector2 direction, float distance = unlimited,
                                            LayerMask mask = Layers::all);

  static RaycastHit Linecast(Vector2 from, Vector2 to, LayerMask mask = Layers::all);
  static std::vector<RaycastHit> LinecastAll(Vector2 from, Vector2 to, LayerMask mask = Layers::all);

  static RaycastHit CircleCast(Vector2 origin, float radius, Vector2 direction, float distance = unlimited,
                               LayerMask mask = Layers::all);
  static std::vector<RaycastHit> CircleCastAll(Vector2 origin, float radius, Vector2 direction,
                                               float distance = unlimited, LayerMask mask = Layers::all);

  static RaycastHit BoxCast(Vector2 origin, Vector2 size, float degrees, Vector2 direction, float distance = unlimited,
                            LayerMask mask = Layers::all);
  static std::vector<RaycastHit> BoxCastAll(Vector2 origin, Vector2 size, float degrees, Vector2 direction,
                                            float distance = unlimited, LayerMask mask = Layers::all);

  // What lies at a point, front-most first. Not subject to queriesStartInColliders.
  static Ref<Collider> OverlapPoint(Vector2 point, LayerMask mask = Layers::all);
  static std::vector<Ref<Collider>> OverlapPointAll(Vector2 point, LayerMask mask = Layers::all);

  // Turned off around single queries. Without the second a query passes over what it starts in altogether.
  static inline bool queriesHitTriggers = true;
  static inline bool queriesStartInColliders = true;
};

// Queries pass over triggers for as long as it stands, and not for ever when an error comes between:
//   SolidsOnly filter;
//   auto floor = Physics::Raycast(foot, {0, -1});
class SolidsOnly {
 public:
  ~SolidsOnly() { Physics::queriesHitTriggers = before; }

 private:
  bool before = std::exchange(Physics::queriesHitTriggers, false);
};

}
