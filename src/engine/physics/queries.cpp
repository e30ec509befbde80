/*
 * Answers rays, moved circles, moved boxes and point tests through one path: a public function
 * builds a Cast, Find collects what it meets, and First or All puts that in order and describes
 * it. Find brings the collider index up to date, sweeps the probe's box through its tree and lets
 * the shape of a collider decide. The two switches in Physics are read while the sweep runs, so
 * they have to be set before the query and stay put until it returns.
 */
#include "engine/physics/queries.h"

#include <optional>

#include "engine/drawing/drawn_place.h"
#include "engine/objects/scene_object.h"
#include "engine/physics/body.h"
#include "engine/physics/shape_tree.h"

namespace Tillory {

namespace {
struct Found {
  Collider* collider;
  ShapeHit hit;
  RigidBody* body;
  std::optional<DrawnPlace> drawn{};  // found out when it matters

  bool IsBefore(Found& other);
};
}

// Distance decides first. The drawn place is looked up on a tie and then kept in the Found, which
// is why neither side is const; sorting many ties asks for it once per collider.
bool Found::IsBefore(Found& other) {
  if (hit.distance != other.hit.distance) return hit.distance < other.hit.distance;
  for (Found* each : {this, &other}) {
    if (!each->drawn) each->drawn.emplace(each->collider->object);
  }
  if (int inFront = drawn->Compare(*other.drawn)) return inFront > 0;
  float z = collider->transform.Position().z, otherZ = other.collider->transform.Position().z;
  return z != otherZ ? z < otherZ : collider->InstanceId() < other.collider->InstanceId();
}

namespace {
struct Cast {
  ConvexPiece probe;
  Vector2 from, direction;
  float distance;
  LayerMask mask;

  // All of them, or only what is as near as the nearest.
  std::vector<Found> Find(bool nearestOnly) const {
    std::vector<Found> found;
    // An infinite distance passes, since it is the default; NaN would slip through the comparisons
    // further on.
    if (!IsFinite(from) || !IsFinite(direction) || std::isnan(distance)) return found;
    Vector2 way = direction.Normalized();
    // Without a direction there is no way to go, so the query tests the place itself, whatever
    // distance was asked for.
    float length = way == Vector2{} ? 0 : std::max(distance, 0.f);
    // The box around the probe at its start, without its round rim; that is added when the sweep
    // begins.
    FlatBox box{from + probe.points[0], from + probe.points[0]};
    for (int i = 1; i < probe.count; i++) box = box.With({from + probe.points[i], from + probe.points[i]});
    ColliderIndex::Update();
    ColliderIndex::Tree().Sweep(box.Grown(probe.radius), way, length, [&](int leaf) {
      Collider& collider = ColliderIndex::At(leaf);
      ShapeHit hit;
      if (!mask.Has(collider.object.Layer()) || (collider.IsTrigger() && !Physics::queriesHitTriggers) ||
          !collider.WorldShape().Cast(probe, from, way, length, hit) ||
          (hit.inside && !Physics::queriesStartInColliders)) {
        return;
      }
      RigidBody* body = collider.Body().Get();
      if (body && !body->IsSimulated()) return;
      // Shapes met later are cast no farther than this, but ties still get in. It has to come
      // after the checks above: a collider that is passed over must not hide what lies behind it.
      if (nearestOnly) length = hit.distance;
      found.push_back({&collider, hit, body});
    });
    return found;
  }

  RaycastHit Describe(const Found& found) const {
    RaycastHit hit{*found.collider, found.body};
    hit.object = hit.body ? static_cast<Component&>(*hit.body).object : found.collider->object;
    hit.point = found.hit.point;
    hit.normal = found.hit.normal;
    hit.distance = found.hit.distance;
    hit.centroid = from + direction.Normalized() * hit.distance;
    // A hit at the start gives 0 without dividing, as the distance may be 0 too. With an unlimited
    // distance the division also gives 0.
    hit.fraction = hit.distance > 0 ? hit.distance / distance : 0;
    return hit;
  }

  RaycastHit First() const {
    std::vector<Found> found = Find(true);
    // The list can still hold farther hits that were met before a nearer one shortened the way, so
    // the nearest is picked here.
    auto first = std::min_element(found.begin(), found.end(), [](auto& a, auto& b) { return a.IsBefore(b); });
    return first == found.end() ? RaycastHit{} : Describe(*first);
  }

  std::vector<RaycastHit> All() const {
    std::vector<Found> found = Find(false);
    std::sort(found.begin(), found.end(), [](auto& a, auto& b) { return a.IsBefore(b); });
    std::vector<RaycastHit> hits;
    for (const Found& each : found) hits.push_back(Describe(each));
    return hits;
  }
};
}

static Cast CastOfLine(Vector2 from, Vector2 to, LayerMask mask) {
  return {ConvexPiece::Disc(0), from, to - from, Distance(from, to), mask};
}

static Cast CastOfDisc(Vector2 from, float radius, Vector2 direction, float distance, LayerMask mask) {
  // A negative radius counts by its size; one that isn't finite shrinks the disc to a point.
  return {ConvexPiece::Disc(std::isfinite(radius) ? std::abs(radius) : 0), from, direction, distance, mask};
}

static Cast CastOfBox(Vector2 from, Vector2 size, float degrees, Vector2 direction, float distance, LayerMask mask) {
  bool isUsable = IsFinite(size) && std::isfinite(degrees);
  return {isUsable ? ConvexPiece::Box(size, degrees) : ConvexPiece::Disc(0), from, direction, distance, mask};
}

RaycastHit Physics::Raycast(Vector2 origin, Vector2 direction, float distance, LayerMask mask) {
  return CastOfDisc(origin, 0, direction, distance, mask).First();
}
std::vector<RaycastHit> Physics::RaycastAll(Vector2 origin, Vector2 direction, float distance, LayerMask mask) {
  return CastOfDisc(origin, 0, direction, distance, mask).All();
}

RaycastHit Physics::Linecast(Vector2 from, Vector2 to, LayerMask mask) { return CastOfLine(from, to, mask).First(); }
std::vector<RaycastHit> Physics::LinecastAll(Vector2 from, Vector2 to, LayerMask mask) {
  return CastOfLine(from, to, mask).All();
}

RaycastHit Physics::CircleCast(Vector2 origin, float radius, Vector2 direction, float distance, LayerMask mask) {
  return CastOfDisc(origin, radius, direction, distance, mask).First();
}
std::vector<RaycastHit> Physics::CircleCastAll(Vector2 origin, float radius, Vector2 direction, float distance,
                                               LayerMask mask) {
  return CastOfDisc(origin, radius, direction, distance, mask).All();
}

RaycastHit Physics::BoxCast(Vector2 origin, Vector2 size, float degrees, Vector2 direction, float distance,
                            LayerMask mask) {
  return CastOfBox(origin, size, degrees, direction, distance, mask).First();
}
std::vector<RaycastHit> Physics::BoxCastAll(Vector2 origin, Vector2 size, float degrees, Vector2 direction,
                                            float distance, LayerMask mask) {
  return CastOfBox(origin, size, degrees, direction, distance, mask).All();
}

Ref<Collider> Physics::OverlapPoint(Vector2 point, LayerMask mask) {
  auto all = OverlapPointAll(point, mask);
  return all.empty() ? nullptr : all[0];
}

std::vector<Ref<Collider>> Physics::OverlapPointAll(Vector2 point, LayerMask mask) {
  // A point test is about starting inside, so the switch is forced on for this one query and put
  // back after it.
  bool startInside = std::exchange(queriesStartInColliders, true);
  // Without a way to go the hits share distance 0, so drawing order decides which comes first.
  auto hits = CastOfDisc(point, 0, {}, 0, mask).All();
  queriesStartInColliders = startInside;
  std::vector<Ref<Collider>> found;
  for (auto& hit : hits) found.push_back(hit.collider);
  return found;
}

}
