/*
 * Works out a rectangle from its anchors, sizeDelta and pivot, and puts its transform there. The
 * setters change a field and end in Place, which stores the result and has the children placed
 * anew when the size or pivot has changed. anchored and placed remember the last result, so a
 * transform that was moved directly shows up as a difference and is taken over by the next Place.
 */
#include "engine/interface/rect_transform.h"

namespace Tillory {

// Where the object was put counts from the middle of its parent.
RectTransform::RectTransform() { Place(transform.LocalPosition()); }

Rect RectTransform::Frame() const {
  const Transform* above = transform.ParentPointer();
  auto parent = above ? above->object.GetComponent<RectTransform>() : nullptr;
  // Without a rectangle above, the frame is an empty one at the origin: the anchors do nothing and
  // the size is sizeDelta.
  if (!parent) return {};
  Tillory::Rect whole = parent->Rect();
  // A parent of 200 by 100 with its pivot in the middle starts at (-100, -50). Anchors 0 and 1
  // across give a width of 200, equal ones a width of 0.
  Vector2 low = whole.Min() + parent->size * anchorMin, high = whole.Min() + parent->size * anchorMax;
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void RectTransform::Place(Vector2 position) {
  if (!IsFinite(position)) return LogWarning(object, ": a position that is no number");
  Tillory::Rect frame = Frame();
  Vector2 between{frame.width, frame.height};
  anchored = position;
  // In a frame of 200 by 100 from (-100, -50), a pivot of (0, 0) and a position of (10, 0) end at
  // (-90, -50), with the pivot in the middle at (10, 0).
  placed = frame.Min() + between * pivot + position;
  transform.SetLocalPosition({placed, transform.LocalPosition().z});
  Vector2 now = between + sizeDelta;
  // Children depend on the size and pivot alone and follow a mere move through their transforms.
  // Stopping here also ends the walk down the tree where nothing changes.
  if (now == size && pivot == knownPivot) return;
  size = now;
  knownPivot = pivot;
  TellChildren();
}

void RectTransform::TellChildren() {
  for (Transform* child : transform.Children()) {
    if (auto below = child->object.GetComponent<RectTransform>()) below->Place(below->AnchoredPosition());
  }
}

// With keepWorld the local position must already count from the new parent, and this solves the
// sum in Place backwards for the anchored position. Otherwise the old offset is kept and applied
// to the new frame.
void RectTransform::TakeParent(bool keepWorld) {
  if (!keepWorld) return Place(AnchoredPosition());
  Tillory::Rect frame = Frame();
  Place(Vector2(transform.LocalPosition()) - frame.Min() - Vector2{frame.width, frame.height} * pivot);
}

// Whoever moved the transform since has moved the rectangle.
Vector2 RectTransform::AnchoredPosition() const { return anchored + (Vector2(transform.LocalPosition()) - placed); }

// With a sizeDelta of (20, 10), a middle pivot and position 0, the offsets are (-10, -5) and (10,
// 5).
Vector2 RectTransform::OffsetMin() const { return AnchoredPosition() - sizeDelta * pivot; }
Vector2 RectTransform::OffsetMax() const { return AnchoredPosition() + sizeDelta * (Vector2{1, 1} - pivot); }
Vector3 RectTransform::LocalPosition() const { return transform.LocalPosition(); }
Quaternion RectTransform::LocalRotation() const { return transform.LocalRotation(); }
Vector3 RectTransform::LocalScale() const { return transform.LocalScale(); }

static bool IsUsable(Vector2 value, const SceneObject& object) {
  if (!IsFinite(value)) LogWarning(object, ": a rectangle that is no number");
  return IsFinite(value);
}

// The anchored position stays as it is, so the rectangle moves and grows with its anchor.
// SetAnchorMax does the same.
void RectTransform::SetAnchorMin(Vector2 share) {
  if (!IsUsable(share, object)) return;
  Vector2 position = AnchoredPosition();
  anchorMin = share;
  Place(position);
}

void RectTransform::SetAnchorMax(Vector2 share) {
  if (!IsUsable(share, object)) return;
  Vector2 position = AnchoredPosition();
  anchorMax = share;
  Place(position);
}

void RectTransform::SetAnchoredPosition3D(const Vector3& position) {
  // The depth goes first, since Place keeps the one it finds.
  transform.SetLocalPosition({Vector2(transform.LocalPosition()), position.z});
  Place(position);
}

void RectTransform::SetSizeDelta(Vector2 value) {
  if (!IsUsable(value, object)) return;
  Vector2 position = AnchoredPosition();
  sizeDelta = value;
  Place(position);
}

void RectTransform::SetPivot(Vector2 share) {
  if (!IsUsable(share, object)) return;
  Vector2 position = AnchoredPosition();
  // The pivot keeps its offset and the rectangle shifts around it: between equal anchors, one 100
  // wide moves 50 to the right when its pivot goes from the middle to the left edge.
  pivot = share;
  Place(position);
}

void RectTransform::SetOffsetMin(Vector2 offset) {
  if (!IsUsable(offset, object)) return;
  // The opposite corner must stay. With a middle pivot, moving the left offset from -50 to -30
  // shrinks a width of 100 to 80 and moves the pivot by 10, so the right offset is still 50.
  Vector2 change = offset - OffsetMin(), position = AnchoredPosition() + change * (Vector2{1, 1} - pivot);
  sizeDelta = sizeDelta - change;
  Place(position);
}

void RectTransform::SetOffsetMax(Vector2 offset) {
  if (!IsUsable(offset, object)) return;
  Vector2 change = offset - OffsetMax(), position = AnchoredPosition() + change * pivot;
  sizeDelta += change;
  Place(position);
}

void RectTransform::PinTo(PinnedTo corner) {
  // Pinned always reads as None, so writing back what was read changes nothing.
  if (corner == PinnedTo::None) return;
  Vector2 position = AnchoredPosition();
  if (corner == PinnedTo::Fill) {
    anchorMin = {0, 0};
    anchorMax = {1, 1};
    pivot = {0.5f, 0.5f};
    sizeDelta = {};
  } else {
    // The corners are numbered row by row from the top: UpperRight gives 2, thus (1, 1), and Lower
    // gives 7, thus (0.5, 0).
    int place = static_cast<int>(corner) - 1;
    pivot = anchorMin = anchorMax = {static_cast<float>(place % 3) / 2, 1 - static_cast<float>(place / 3) / 2};
  }
  Place(position);
}

std::vector<Vector3> RectTransform::WorldCorners() const {
  Tillory::Rect box = Rect();
  Vector2 low = box.Min(), high = box.Max();
  return {transform.ToWorld(Vector3(low)), transform.ToWorld({low.x, high.y}), transform.ToWorld(Vector3(high)),
          transform.ToWorld({high.x, low.y})};
}

Bounds RectTransform::WorldBounds() const {
  Tillory::Rect box = Rect();
  Matrix2D place = transform.Flat();
  Vector3 center = transform.ToWorld(Vector3(box.Center()));
  // The upright box around a turned rectangle: 100 by 50 after a quarter turn takes 50 by 100.
  return {center,
          {std::abs(place.right.x * box.width) + std::abs(place.up.x * box.height),
           std::abs(place.right.y * box.width) + std::abs(place.up.y * box.height), 0}};
}

bool RectTransform::Contains(Vector2 world, Vector2 margin) const {
  Matrix2D place = transform.Flat();
  // The cross products undo the transform's turn, scale and skew, which is impossible when its
  // axes span no area. The sign of a mirrored one cancels out in the division.
  float area = Cross(place.right, place.up);
  if (area == 0 || size.x <= 0 || size.y <= 0) return false;
  Vector2 from = world - place.origin;
  Vector2 local{Cross(from, place.up) / area, Cross(place.right, from) / area};
  // The margin is in units of the world and the test is local: at a scale of 2, 10 become 5.
  float across = margin.x / place.right.Length(), along = margin.y / place.up.Length();
  Tillory::Rect box = Rect();
  return local.x >= box.x - across && local.x <= box.x + box.width + across && local.y >= box.y - along &&
         local.y <= box.y + box.height + along;
}

}
