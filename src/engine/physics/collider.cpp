/*
 * Keeps a collider's shape in the world current and live colliders findable by place. A changed
 * setting raises the version and touches the transform. WorldShape compares version and matrix at
 * each call and rebuilds if either differs, while the shared search tree follows only when
 * ColliderIndex::Update takes the touched transforms, so a search needs an Update first. Boxes and
 * polygons that were given no shape take one from sprites when first read.
 */
#include "engine/physics/collider.h"

#include "engine/drawing/sprite_renderer.h"
#include "engine/objects/scene_object.h"
#include "engine/physics/body.h"
#include "engine/physics/shape_tree.h"

namespace Tillory {

void (*Collider::whenDestroyed)(Collider& collider) = nullptr;

Collider::~Collider() = default;

void Collider::Changed() {
  version++;
  transform.Touch(Transform::Watcher::Physics);
}

bool Collider::IsUsable(bool isFinite, std::string_view what) const {
  if (!isFinite) LogWarning(object, ": the ", what, " of its collider can't be what is no number");
  return isFinite;
}

void Collider::ChangeLength(float& member, float value, std::string_view what) {
  if (IsUsable(std::isfinite(value), what)) Change(member, value);
}

void Collider::ChangeLength(Vector2& member, Vector2 value, std::string_view what) {
  if (IsUsable(IsFinite(value), what)) Change(member, value);
}

const Shape& Collider::WorldShape() const {
  Matrix2D place = transform.Flat();
  if (shapeVersion != version || !(place == shapePlace)) {
    // Noted before building, because BuildShape may take the sprite and raise the version; the
    // next call then builds once more.
    shapeVersion = version;
    shapePlace = place;
    BuildShape(place, shape);
  }
  return shape;
}

Bounds Collider::Bounds() const {
  const FlatBox& box = WorldShape().Box();
  return {{box.Center(), transform.Position().z}, box.Size()};
}

bool Collider::Contains(Vector2 point) const { return IsSeenByQueries() && WorldShape().Contains(point); }

Separation Collider::SeparationFrom(const Collider& other) const {
  return IsSeenByQueries() && other.IsSeenByQueries() ? Separate(WorldShape(), other.WorldShape()) : Separation{};
}

Ref<RigidBody> Collider::Body() const { return object.GetComponentAbove<RigidBody>(); }

bool Collider::IsSeenByQueries() const {
  if (!IsActiveAndEnabled()) return false;
  Ref<RigidBody> body = Body();
  return !body || body->IsSimulated();
}

// TakeShape runs while isShapeless is still set, so an override must use its members directly:
// Size(), Offset() or Paths() would come back here without end. Failure is final on an active
// object; on an inactive one the next reading tries again.
void Collider::TakeSpriteNow() {
  bool hasShape = TakeShape();
  isShapeless = !hasShape && !object.IsActive();  // it may still be on its way
  if (hasShape) version++;
}

static SpriteRenderer* FindPicture(const SceneObject& object) {
  auto picture = object.GetComponent<SpriteRenderer>();
  return picture && picture->sprite ? picture.Get() : nullptr;
}

namespace {
// Starts inside out, so the first point sets both ends, and min.x > max.x means that nothing was
// added.
struct BoxAround {
  Vector2 min{INFINITY, INFINITY}, max{-INFINITY, -INFINITY};

  void Add(const SpriteRenderer& picture, const Matrix2D& place) {
    const Rect& box = picture.sprite->Box();
    // All four corners, since under a turned matrix any of them can be the outermost.
    for (Vector2 corner : {box.Min(), box.Max(), Vector2{box.x, box.Max().y}, Vector2{box.Max().x, box.y}}) {
      Vector2 point = place.Point({picture.flipX ? -corner.x : corner.x, picture.flipY ? -corner.y : corner.y});
      min = {std::min(min.x, point.x), std::min(min.y, point.y)};
      max = {std::max(max.x, point.x), std::max(max.y, point.y)};
    }
  }
  void AddBelow(const Transform& parent, const Matrix2D& place) {
    for (const Transform* child : parent.Children()) {
      if (!child->object.IsActiveSelf()) continue;
      Vector3 scale = child->LocalScale();
      // The child's axes and origin in the space of the collider's object. An unturned child at x
      // = 3 with scale 2, directly below it, puts its own x = 1 at 5.
      Matrix2D there{place.Direction(child->LocalRotation() * Vector3{scale.x, 0}),
                     place.Direction(child->LocalRotation() * Vector3{0, scale.y}),
                     place.Point(child->LocalPosition())};
      if (auto* picture = FindPicture(child->object)) Add(*picture, there);
      AddBelow(*child, there);
    }
  }
};
}

bool BoxCollider::TakeShape() {
  BoxAround box;
  if (auto* picture = FindPicture(object)) {
    box.Add(*picture, {});
  } else {
    box.AddBelow(transform, {});
  }
  if (box.min.x > box.max.x) return false;
  size = box.max - box.min;
  // Corners (-1, 0) and (3, 2) give size (4, 2) and offset (1, 1). An offset that isn't zero is
  // kept, and the box then lies around that.
  if (offset == Vector2{}) offset = (box.min + box.max) / 2;
  return true;
}

bool PolygonCollider::TakeShape() {
  auto* picture = FindPicture(object);
  if (!picture) return false;
  paths = picture->sprite->outlines;
  for (auto& path : paths) {
    for (Vector2& p : path) p = {picture->flipX ? -p.x : p.x, picture->flipY ? -p.y : p.y};
  }
  return true;
}

static bool AreFinite(const std::vector<Vector2>& points) {
  return std::all_of(points.begin(), points.end(), [](Vector2 p) { return IsFinite(p); });
}

void EdgeCollider::SetPoints(const std::vector<Vector2>& value) {
  if (IsUsable(AreFinite(value), "points")) Change(points, value);
}

const std::vector<Vector2>& PolygonCollider::Path(int index) const {
  static const std::vector<Vector2> none;
  return index >= 0 && index < PathCount() ? Paths()[static_cast<size_t>(index)] : none;
}

void PolygonCollider::SetPath(int index, const std::vector<Vector2>& value) {
  if (index < 0 || index > 1000) return LogWarning(object, ": its collider can't have a path ", index);
  if (!IsUsable(AreFinite(value), "points")) return;
  // Cleared before PathCount, which would otherwise take the sprite's outline and leave its other
  // paths beside the new one. Refused points return earlier and leave the sprite still to be
  // taken.
  isShapeless = false;
  if (index >= PathCount()) paths.resize(static_cast<size_t>(index) + 1);
  Change(paths[static_cast<size_t>(index)], value);
}

void PolygonCollider::SetPathCount(int count) {
  if (count < 0 || count > 1000) return LogWarning(object, ": its collider can't have ", count, " paths");
  if (count == PathCount()) return;
  paths.resize(static_cast<size_t>(count));
  Changed();
}

void PolygonCollider::SetPaths(const std::vector<std::vector<Vector2>>& value) {
  if (!IsUsable(std::all_of(value.begin(), value.end(), AreFinite), "points")) return;
  isShapeless = false;
  Change(paths, value);
}

// ---- Where they are

namespace {
// byLeaf leads from a leaf of the tree to its collider by plain pointer, so the leaf must go
// before the collider does. Changed transforms gather here until TakeChanged.
struct LiveColliders {
  ShapeTree tree;
  std::vector<Collider*> byLeaf;
  std::vector<Ref<Transform>> taken, changed;
  size_t mostChanged = 1000;
};
}

static LiveColliders& GetLiveColliders() {
  static LiveColliders& all = *std::make_unique<LiveColliders>().release();  // colliders may go after it at exit
  return all;
}

void Collider::OnEnabled() {
  isLive = true;
  TakeSprite();
  transform.Watch(Transform::Watcher::Physics);
}

// Leaves the tree at once, not at the next Update, so that no search reaches it any more. isLive
// must be false first, or Place would keep it.
void Collider::OnDisabled() {
  isLive = false;
  ColliderIndex::Place(*this);
  transform.Touch(Transform::Watcher::Physics);
}

void Collider::OnDestroyed() {
  if (whenDestroyed) whenDestroyed(*this);
}

// Adds, moves or removes as needed, so repeated calls do no harm. leaf is -1 while the collider
// isn't in the tree.
void ColliderIndex::Place(Collider& collider) {
  LiveColliders& all = GetLiveColliders();
  if (!collider.isLive || collider.WorldShape().IsNothing()) {
    if (collider.leaf >= 0) all.tree.Remove(collider.leaf);
    collider.leaf = -1;
  } else if (collider.leaf >= 0) {
    all.tree.Move(collider.leaf, collider.WorldShape().Box());
  } else {
    collider.leaf = all.tree.Add(collider.WorldShape().Box());
    auto place = static_cast<size_t>(collider.leaf);
    if (place >= all.byLeaf.size()) all.byLeaf.resize(place + 1);
    all.byLeaf[place] = &collider;
  }
}

void ColliderIndex::Update() {
  LiveColliders& all = GetLiveColliders();
  Transform::TakeMoved(Transform::Watcher::Physics, all.taken);
  for (auto& taken : all.taken) {
    Transform* moved = taken.Get();
    if (!moved) continue;
    moved->Flat();
    for (auto& component : moved->object.Components()) {
      if (component->Class().IsA(ClassTable<Collider>::info)) Place(static_cast<Collider&>(*component));
    }
    all.changed.push_back(taken);
  }
  // While the game stands still nobody takes them.
  if (all.changed.size() < all.mostChanged) return;
  auto isOlder = [](auto& a, auto& b) { return a.InstanceId() < b.InstanceId(); };
  std::sort(all.changed.begin(), all.changed.end(), isOlder);
  all.changed.erase(std::unique(all.changed.begin(), all.changed.end()), all.changed.end());
  // Twice what is left, so that many different transforms aren't sorted again at each call: 1500
  // raise the bound to 3000, 200 leave it at 1000.
  all.mostChanged = std::max<size_t>(1000, all.changed.size() * 2);
}

void ColliderIndex::TakeChanged(std::vector<Ref<Transform>>& changed) {
  Update();
  changed.clear();
  changed.swap(GetLiveColliders().changed);
}

const ShapeTree& ColliderIndex::Tree() { return GetLiveColliders().tree; }
// Only for leaves now in the tree; the entry of a removed one stays behind until its number is
// used again.
Collider& ColliderIndex::At(int leaf) { return *GetLiveColliders().byLeaf[static_cast<size_t>(leaf)]; }

}
