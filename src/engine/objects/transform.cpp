/*
 * Keeps an object's place as local values and works out the world matrix only when it is read. A
 * setter stores its value and marks the transform and what lies below as dirty; the next World()
 * brings the parents up to date first, then keeps its result. The same marking puts watched
 * transforms on a shared list per watcher, which TakeMoved() hands over and empties. SetParent()
 * moves a transform between sibling lists and leaves the pointer to the scene with roots only.
 */
#include "engine/objects/transform.h"

#include "engine/interface/rect_transform.h"
#include "engine/objects/scene.h"
#include "engine/objects/scene_object.h"

namespace Tillory {

static std::vector<Ref<Transform>> movedTransforms[static_cast<int>(Transform::Watcher::Count)];

// An axis of scale 0 gives 0 instead of an infinity or NaN, which the setters would refuse.
static Vector3 Divided(const Vector3& value, const Vector3& by) {
  return {by.x == 0 ? 0 : value.x / by.x, by.y == 0 ? 0 : value.y / by.y, by.z == 0 ? 0 : value.z / by.z};
}

static bool IsFiniteRotation(const Quaternion& q) {
  return std::isfinite(q.x) && std::isfinite(q.y) && std::isfinite(q.z) && std::isfinite(q.w);
}

void Transform::SetLocalPosition(const Vector3& value) {
  if (value == position) return;
  if (!IsFinite(value)) return LogWarning(object, ": a position that is no number");
  position = value;
  Invalidate();
}

void Transform::SetLocalRotation(const Quaternion& value) {
  if (value == rotation) return;
  if (!IsFiniteRotation(value)) return LogWarning(object, ": a rotation that is no number");
  // UpdateWorld() takes sine and cosine straight from the components, which is right only at
  // length 1.
  rotation = value.Normalized();
  Invalidate();
}

void Transform::SetLocalScale(const Vector3& value) {
  if (value == scale) return;
  if (!IsFinite(value)) return LogWarning(object, ": a scale that is no number");
  scale = value;
  Invalidate();
}

void Transform::SetPosition(const Vector3& value) { SetLocalPosition(parent ? parent->ToLocal(value) : value); }

void Transform::SetRotation(const Quaternion& value) {
  SetLocalRotation(parent ? parent->Rotation().Inverse() * value : value);
}

Vector3 Transform::Scale() const {
  Vector3 product = scale;
  for (const Transform* at = parent; at; at = at->parent) product = product * at->scale;
  return product;
}

Vector3 Transform::ToWorld(const Vector3& local) const {
  const Matrix& m = World();
  return m.right * local.x + m.up * local.y + m.forward * local.z + m.origin;
}

Vector3 Transform::ToLocal(const Vector3& value) const {
  // Undoes the hierarchy from the root down: each level takes off its position, then its turn,
  // then its scale. At position 2 with scale 2 and no turn, 6 becomes (6 - 2) / 2 = 2.
  Vector3 above = parent ? parent->ToLocal(value) : value;
  return Divided(rotation.Inverse() * (above - position), scale);
}

void Transform::UpdateWorld() const {
  Matrix local;
  if (rotation.x == 0 && rotation.y == 0) {  // nearly everything only turns in the picture plane
    // At 90 degrees z and w are about 0.707, so the cosine is 0 and the sine 1: right becomes (0,
    // scale.x, 0) and up (-scale.y, 0, 0).
    float cosine = 1 - 2 * rotation.z * rotation.z, sine = 2 * rotation.z * rotation.w;
    local.right = {cosine * scale.x, sine * scale.x, 0};
    local.up = {-sine * scale.y, cosine * scale.y, 0};
    local.forward = {0, 0, scale.z};
  } else {
    local.right = rotation * Vector3{scale.x, 0, 0};
    local.up = rotation * Vector3{0, scale.y, 0};
    local.forward = rotation * Vector3{0, 0, scale.z};
  }
  local.origin = position;
  if (parent) {
    const Matrix& above = parent->World();
    auto turned = [&](const Vector3& v) { return above.right * v.x + above.up * v.y + above.forward * v.z; };
    world = {turned(local.right), turned(local.up), turned(local.forward), turned(local.origin) + above.origin};
    // The call of the parent's World() above has refreshed its worldRotation too, so the field is
    // current here.
    worldRotation = parent->worldRotation * rotation;
  } else {
    world = local;
    worldRotation = rotation;
  }
  dirty = false;
}

// What is dirty has only dirty transforms below it, and all of them are on their watchers' lists.
void Transform::Invalidate() {
  if (dirty) return;
  dirty = true;
  // What remains are watchers whose list lacks this transform: with watchers 3 and noted 1 that is
  // 2, the drawing list.
  if (watchers & ~noted) NoteMoved();
  for (Transform* child : children) child->Invalidate();
}

void Transform::NoteMoved() {
  for (int i = 0; i < static_cast<int>(Watcher::Count); ++i) {
    if (watchers & ~noted & (1 << i)) movedTransforms[i].push_back(*this);
  }
  noted |= watchers;
}

void Transform::Watch(Watcher watcher) {
  watchers |= 1 << static_cast<int>(watcher);
  // Listed at once, so that the watcher also learns of what never moves.
  NoteMoved();
}

void Transform::Touch(Watcher watcher) {
  if (watchers & ~noted & (1 << static_cast<int>(watcher))) NoteMoved();
}

void Transform::TakeMoved(Watcher watcher, std::vector<Ref<Transform>>& moved) {
  moved.clear();
  moved.swap(movedTransforms[static_cast<int>(watcher)]);
  // The destroyed ones must go before the loop reaches into each transform. Clearing the bit
  // allows a new entry, but Invalidate() stops at a dirty transform, so it has to be read first.
  std::erase_if(moved, [](auto& transform) { return !transform; });
  for (auto& transform : moved) transform->noted &= ~(1 << static_cast<int>(watcher));
}

std::vector<Transform*>& Transform::Siblings() {
  if (parent) return parent->children;
  if (!object.scene) throw NoneReference();  // it is destroyed
  return object.scene->roots;
}

// What goes has most often come last.
void Transform::LeaveSiblings() {
  auto& siblings = Siblings();
  // base() lies one behind the match, hence the - 1 below. Without a match it equals begin() and
  // nothing is erased.
  auto after = std::find(siblings.rbegin(), siblings.rend(), this).base();
  if (after != siblings.begin()) siblings.erase(after - 1);
}

void Transform::SetParent(Transform* to, bool keepWorld) {
  if (to == parent) return;
  if (!Exists() || (to && !to->Exists())) throw NoneReference();
  // A loop in the hierarchy would keep Root() and Scale() climbing for ever.
  if (to && to->IsBelow(*this)) return LogError(object, ": can't go below itself, to ", to->object);
  // All of this is read before the links change. Position() also refreshes worldRotation for the
  // next line, and the scene comes from the old root because an object below a parent holds none.
  Vector3 worldPosition = Position(), worldScale = Scale();
  Quaternion turn = worldRotation;
  Scene& scene = *Root().object.scene;

  // Finds its list through the old parent or scene, so it must run before either is replaced.
  LeaveSiblings();
  parent = to;
  object.scene = to ? nullptr : &scene;
  Siblings().push_back(this);
  Invalidate();
  NoteMoved();

  if (keepWorld) {
    Vector3 above = to ? to->Scale() : Vector3{1, 1, 1};
    Vector3 place = to ? to->ToLocal(worldPosition) : worldPosition;
    Vector3 size = Divided(worldScale, above);
    // Along a collapsed axis there is no way back from the world, so the old local values stay.
    SetLocalPosition({above.x == 0 ? position.x : place.x, above.y == 0 ? position.y : place.y,
                      above.z == 0 ? position.z : place.z});
    SetLocalScale({above.x == 0 ? scale.x : size.x, above.y == 0 ? scale.y : size.y,
                   above.z == 0 ? scale.z : size.z});
    SetRotation(turn);
  }
  if (auto rectangle = object.GetComponent<RectTransform>()) rectangle->TakeParent(keepWorld);
  object.UpdateActive();
}

Transform& Transform::Child(int index) const {
  if (index < 0 || index >= ChildCount()) throw NoneReference();
  return *children[static_cast<size_t>(index)];
}

Ref<Transform> Transform::Find(std::string_view name) const {
  for (Transform* child : children) {
    if (child->object.name == name) return child;
  }
  return nullptr;
}

bool Transform::IsBelow(const Transform& ancestor) const {
  for (const Transform* at = this; at; at = at->parent) {
    if (at == &ancestor) return true;
  }
  return false;
}

Transform& Transform::Root() {
  Transform* at = this;
  while (at->parent) at = at->parent;
  return *at;
}

int Transform::SiblingIndex() const {
  auto& siblings = const_cast<Transform*>(this)->Siblings();
  return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void Transform::SetSiblingIndex(int index) {
  auto& siblings = Siblings();
  auto from = std::find(siblings.begin(), siblings.end(), this);
  // The clamp lets SetLastSibling() pass INT32_MAX. Only what lies between the two places shifts:
  // in A B C D, moving B to 3 gives A C D B, and moving D to 1 gives A D B C.
  auto to = siblings.begin() + Clamp(index, 0, static_cast<int>(siblings.size()) - 1);
  if (from < to) {
    std::rotate(from, from + 1, to + 1);
  } else {
    std::rotate(to, from, from + 1);
  }
}

}
