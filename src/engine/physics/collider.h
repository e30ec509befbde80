#pragma once
#include <memory>
#include <vector>

#include "engine/content/asset.h"
#include "engine/objects/component.h"
#include "engine/physics/layers.h"
#include "engine/physics/shape.h"

namespace Tillory {

class RigidBody;
class ShapeTree;

// How a surface slides and bounces.
class PhysicsMaterial : public Asset {
 public:
  float friction = 0.4f;
  float bounce = 0;
};

// The shape by which an object is touched, found, stood on and measured. It belongs to the nearest rigid body on its
// object or above; without one it is scenery. All that is read is as of this very moment: transforms, parents,
// settings, switches.
class Collider : public Behaviour {
 public:
  ~Collider() override;

  // A trigger notices what touches it and stops nothing.
  bool IsTrigger() const { return isTrigger; }
  void SetTrigger(bool value) { Change(isTrigger, value); }
  Vector2 Offset() const { return TakeSprite(), offset; }
  void SetOffset(Vector2 value) { ChangeLength(offset, value, "offset"); }
  // None means friction 0.4 and no bounce.
  Ref<PhysicsMaterial> Material() const { return material; }
  void SetMaterial(Ref<PhysicsMaterial> value) { Change(material, value); }
  // Only stored.
  bool IsUsedByEffector() const { return isUsedByEffector; }
  void SetUsedByEffector(bool value) { isUsedByEffector = value; }
  bool IsUsedByComposite() const { return isUsedByComposite; }
  void SetUsedByComposite(bool value) { isUsedByComposite = value; }

  // The exact upright box around it, at its object's depth. Right also when the collider or its object is off.
  Tillory::Bounds Bounds() const;
  // Inside or on the outline; never for an edge, nor for what queries don't see.
  bool Contains(Vector2 point) const;
  // How far it is from another, or how deep they overlap. Not valid when queries don't see one of them.
  Separation SeparationFrom(const Collider& other) const;

  Ref<RigidBody> Body() const;
  // Enabled, active, and its body, if it has one, is simulated.
  bool IsSeenByQueries() const;

  // For the physics step. Its shape in the world, the same under any other matrix, and a number that grows whenever a
  // setting changes.
  const Shape& WorldShape() const;
  virtual void BuildShape(const Matrix2D& place, Shape& shape) const = 0;
  uint32_t Version() const { return version; }
  // What the step remembers of it; goes with the collider.
  std::shared_ptr<void>& Contacts() { return contacts; }
  // Called when a collider is destroyed, while everything can still be read.
  static void (*whenDestroyed)(Collider& collider);

 protected:
  template <class T>
  void Change(T& member, const T& value) {
    if (member == value) return;
    member = value;
    Changed();
  }
  // The same for numbers, which must be finite.
  void ChangeLength(float& member, float value, std::string_view what);
  void ChangeLength(Vector2& member, Vector2 value, std::string_view what);
  bool IsUsable(bool isFinite, std::string_view what) const;
  void Changed();

  // A box or polygon that nobody has given a shape takes that of its object's sprite when it is first asked for it. A
  // box on an object without one fits around those below.
  void TakeSprite() const {
    if (isShapeless) const_cast<Collider*>(this)->TakeSpriteNow();
  }
  virtual bool TakeShape() { return false; }

  Vector2 offset;
  bool isShapeless = false;

 private:
  friend class ColliderIndex;
  void TakeSpriteNow();
  void OnEnabled();
  void OnDisabled();
  void OnDestroyed();

  mutable Shape shape;
  mutable Matrix2D shapePlace;
  mutable uint32_t shapeVersion = 0;
  uint32_t version = 1;
  int leaf = -1;  // its place among what queries search
  bool isLive = false;
  Ref<PhysicsMaterial> material;
  std::shared_ptr<void> contacts;
  bool isTrigger = false, isUsedByEffector = false, isUsedByComposite = false;
};

// Stored files name the settings of each kind in a fixed order, and only some kinds know "usedByComposite".
class [[property(isTrigger, IsTrigger, SetTrigger), property(usedByEffector, IsUsedByEffector, SetUsedByEffector),
        property(usedByComposite, IsUsedByComposite, SetUsedByComposite), property(offset, Offset, SetOffset),
        property(sharedMaterial, Material, SetMaterial)]] CompositeCollider : public Collider{};

class [[property(isTrigger, IsTrigger, SetTrigger), property(usedByEffector, IsUsedByEffector, SetUsedByEffector),
        property(offset, Offset, SetOffset), property(sharedMaterial, Material, SetMaterial)]] SingleCollider
    : public Collider{};

// A new one takes the size of its object's sprite, or of all that is shown below it.
class BoxCollider : public CompositeCollider {
 public:
  BoxCollider() { isShapeless = true; }
  [[property(size, Size, SetSize)]] Vector2 Size() const { return TakeSprite(), size; }
  void SetSize(Vector2 value) {
    isShapeless = false;
    ChangeLength(size, value, "size");
  }
  [[property(edgeRadius, EdgeRadius, SetEdgeRadius)]] float EdgeRadius() const { return edgeRadius; }
  void SetEdgeRadius(float value) { ChangeLength(edgeRadius, value, "edge radius"); }
  [[property(autoTiling, IsAutoTiling, SetAutoTiling)]] bool IsAutoTiling() const { return isAutoTiling; }
  void SetAutoTiling(bool value) { isAutoTiling = value; }
  void BuildShape(const Matrix2D& place, Shape& shape) const override {
    shape.SetBox(place, Offset(), Size(), edgeRadius);
  }

 private:
  bool TakeShape() override;

  Vector2 size{1, 1};
  float edgeRadius = 0;
  bool isAutoTiling = false;
};

class CircleCollider : public SingleCollider {
 public:
  [[property(radius, Radius, SetRadius)]] float Radius() const { return radius; }
  void SetRadius(float value) { ChangeLength(radius, value, "radius"); }
  void BuildShape(const Matrix2D& place, Shape& shape) const override { shape.SetCircle(place, offset, radius); }

 private:
  float radius = 0.5f;
};

enum class CapsuleDirection { Vertical, Horizontal };

// A box with half discs at its ends.
class CapsuleCollider : public CompositeCollider {
 public:
  [[property(size, Size, SetSize)]] Vector2 Size() const { return size; }
  void SetSize(Vector2 value) { ChangeLength(size, value, "size"); }
  [[property(direction, Direction, SetDirection)]] CapsuleDirection Direction() const { return direction; }
  void SetDirection(CapsuleDirection value) { Change(direction, value); }
  void BuildShape(const Matrix2D& place, Shape& shape) const override {
    shape.SetCapsule(place, offset, size, direction == CapsuleDirection::Horizontal);
  }

 private:
  Vector2 size{1, 1};
  CapsuleDirection direction = CapsuleDirection::Vertical;
};

// An open line, solid from both sides: floors, ramps, rims.
class EdgeCollider : public SingleCollider {
 public:
  [[property(edgeRadius, EdgeRadius, SetEdgeRadius)]] float EdgeRadius() const { return edgeRadius; }
  void SetEdgeRadius(float value) { ChangeLength(edgeRadius, value, "edge radius"); }
  [[property(points, Points, SetPoints)]] const std::vector<Vector2>& Points() const { return points; }
  void SetPoints(const std::vector<Vector2>& value);
  void BuildShape(const Matrix2D& place, Shape& shape) const override {
    shape.SetEdge(place, offset, points, edgeRadius);
  }

 private:
  std::vector<Vector2> points{{-0.5f, 0}, {0.5f, 0}};
  float edgeRadius = 0;
};

// Any outline; a path within another cuts a hole. A new one takes the outline of its object's sprite.
class PolygonCollider : public CompositeCollider {
 public:
  PolygonCollider() { isShapeless = true; }
  // The first path.
  [[property(points, Points, SetPoints)]] const std::vector<Vector2>& Points() const { return Path(0); }
  void SetPoints(const std::vector<Vector2>& value) { SetPath(0, value); }
  [[property(pathCount, PathCount, SetPathCount)]] int PathCount() const { return static_cast<int>(Paths().size()); }
  void SetPathCount(int count);
  [[not_saved, property(paths, Paths, SetPaths)]] const std::vector<std::vector<Vector2>>& Paths() const {
    return TakeSprite(), paths;
  }
  void SetPaths(const std::vector<std::vector<Vector2>>& value);
  [[property(autoTiling, IsAutoTiling, SetAutoTiling)]] bool IsAutoTiling() const { return isAutoTiling; }
  void SetAutoTiling(bool value) { isAutoTiling = value; }

  const std::vector<Vector2>& Path(int index) const;  // empty when there is none
  void SetPath(int index, const std::vector<Vector2>& value);
  void BuildShape(const Matrix2D& place, Shape& shape) const override { shape.SetPolygon(place, Offset(), Paths()); }

 private:
  bool TakeShape() override;

  std::vector<std::vector<Vector2>> paths{1};
  bool isAutoTiling = false;
};

// Finds live colliders by place. It costs nothing while nothing moves.
class ColliderIndex {
 public:
  // Takes over what moved or changed since the last call; everything that searches calls it first.
  static void Update();
  static const ShapeTree& Tree();
  static Collider& At(int leaf);

  // For the physics step, the only one that may call it: every transform whose place, ancestors, layer, colliders or
  // their settings or switches changed since the last call, some of them twice. (A body's transform is named if
  // somebody watches it: call transform.Watch(Transform::Watcher::Physics) in OnEnabled.) Don't call
  // Transform::TakeMoved for physics yourself: this does.
  static void TakeChanged(std::vector<Ref<Transform>>& changed);

 private:
  friend class Collider;
  static void Place(Collider& collider);
};

}
