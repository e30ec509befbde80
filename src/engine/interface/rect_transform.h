#pragma once
#include "engine/engine.h"

namespace Tillory {

// Where an element hangs, in a word: its anchors and its pivot at once.
enum class PinnedTo { None, UpperLeft, Upper, UpperRight, Left, Center, Right, LowerLeft, Lower, LowerRight, Fill };

// The rectangle of an interface element. It hangs on the rectangle of its parent by two anchors, shares of that from
// its lower left corner: where they differ it grows with its parent. All ways to say where it lies tell the same, also
// when its transform is moved.
class RectTransform : public Component {
 public:
  RectTransform();

  [[property(anchorMin, AnchorMin, SetAnchorMin)]] Vector2 AnchorMin() const { return anchorMin; }
  [[property(anchorMax, AnchorMax, SetAnchorMax)]] Vector2 AnchorMax() const { return anchorMax; }
  // Of its pivot, from the same share of the rectangle between the anchors.
  [[property(anchoredPosition3D, AnchoredPosition3D, SetAnchoredPosition3D)]] Vector3 AnchoredPosition3D() const {
    return {AnchoredPosition(), transform.LocalPosition().z};
  }
  [[property(anchoredPosition, AnchoredPosition, SetAnchoredPosition)]] Vector2 AnchoredPosition() const;
  // How much larger it is than the rectangle between the anchors.
  [[property(sizeDelta, SizeDelta, SetSizeDelta)]] Vector2 SizeDelta() const { return sizeDelta; }
  [[property(pivot, Pivot, SetPivot)]] Vector2 Pivot() const { return pivot; }
  // Its corners, each from its own anchor.
  [[property(offsetMin, OffsetMin, SetOffsetMin)]] Vector2 OffsetMin() const;
  [[property(offsetMax, OffsetMax, SetOffsetMax)]] Vector2 OffsetMax() const;
  [[property(localPosition, LocalPosition, SetLocalPosition)]] Vector3 LocalPosition() const;
  [[property(localRotation, LocalRotation, SetLocalRotation)]] Quaternion LocalRotation() const;
  [[property(localScale, LocalScale, SetLocalScale)]] Vector3 LocalScale() const;

  // For content: pinned=UpperRight. Fill covers the parent; a negative sizeDelta then leaves a margin. The other is the
  // last word for copies, which may hang on another parent.
  [[not_saved, property(pinned, Pinned, PinTo),
    property(anchoredPlace, AnchoredPosition3D, SetAnchoredPosition3D)]] PinnedTo
  Pinned() const {
    return PinnedTo::None;
  }

  void SetAnchorMin(Vector2 share);
  void SetAnchorMax(Vector2 share);
  void SetAnchoredPosition3D(const Vector3& position);
  void SetAnchoredPosition(Vector2 position) { Place(position); }
  void SetSizeDelta(Vector2 size);
  void SetPivot(Vector2 share);
  void SetOffsetMin(Vector2 offset);
  void SetOffsetMax(Vector2 offset);
  void SetLocalPosition(const Vector3& position) { transform.SetLocalPosition(position); }
  void SetLocalRotation(const Quaternion& rotation) { transform.SetLocalRotation(rotation); }
  void SetLocalScale(const Vector3& scale) { transform.SetLocalScale(scale); }
  void PinTo(PinnedTo corner);

  Vector2 Size() const { return size; }
  void SetSize(Vector2 value) { SetSizeDelta(sizeDelta + value - size); }
  // From its pivot, before its own scale and turn.
  Tillory::Rect Rect() const { return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y}; }
  // In the world: lower left, upper left, upper right, lower right.
  std::vector<Vector3> WorldCorners() const;
  Vector3 WorldCenter() const { return transform.ToWorld(Vector3(Rect().Center())); }
  Bounds WorldBounds() const;
  // Whether a point of the world lies on it, give or take a margin in units of the world.
  bool Contains(Vector2 world, Vector2 margin = {}) const;

  // The transform's own business: it has another parent.
  void TakeParent(bool keepWorld);

 private:
  void OnCreated() { TellChildren(); }
  // The place between the anchors, from the parent's pivot.
  Tillory::Rect Frame() const;
  // With everything as it is set, and the pivot there.
  void Place(Vector2 anchoredPosition);
  void TellChildren();

  Vector2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, sizeDelta{100, 100}, pivot{0.5f, 0.5f};
  Vector2 anchored;          // its position when it was last worked out
  Vector2 placed;            // and where that put the transform
  Vector2 size, knownPivot;  // what the children know
};

}
