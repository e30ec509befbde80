#pragma once
#include <string_view>
#include <vector>

#include "engine/objects/component.h"

namespace Tillory {

class Scene;

// The children of an object, or the roots of a scene, in order. They may go while a loop meets them: it goes on with
// the next, and leaves out those that come.
class TransformList {
 public:
  class Iterator {
   public:
    using iterator_category = std::input_iterator_tag;
    using value_type = Transform*;
    using difference_type = std::ptrdiff_t;
    using pointer = Transform* const*;
    using reference = Transform*;

    Iterator(const std::vector<Transform*>& all, size_t left) : all(&all), left(left) { Read(); }
    Transform* operator*() const { return current; }
    Iterator& operator++() {
      if (place < all->size() && (*all)[place] == current) ++place;
      --left;
      Read();
      return *this;
    }
    bool operator==(const Iterator& other) const { return current == other.current; }

   private:
    void Read() { current = left > 0 && place < all->size() ? (*all)[place] : nullptr; }
    const std::vector<Transform*>* all;
    size_t place = 0, left;
    Transform* current;
  };

  TransformList(const std::vector<Transform*>& all) : all(all) {}
  Iterator begin() const { return {all, all.size()}; }
  Iterator end() const { return {all, 0}; }
  size_t size() const { return all.size(); }
  bool empty() const { return all.empty(); }
  Transform* operator[](size_t place) const { return all[place]; }
  Transform* back() const { return all.back(); }

 private:
  const std::vector<Transform*>& all;
};

// Where an object stands, and its place in the hierarchy. The local values are the truth; world values are worked out
// when read and always current.
class Transform : public Component {
 public:
  [[property(localPosition, LocalPosition, SetLocalPosition)]] const Vector3& LocalPosition() const { return position; }
  [[property(localRotation, LocalRotation, SetLocalRotation)]] const Quaternion& LocalRotation() const { return rotation; }
  [[property(localScale, LocalScale, SetLocalScale)]] const Vector3& LocalScale() const { return scale; }
  void SetLocalPosition(const Vector3& value);
  void SetLocalRotation(const Quaternion& value);
  void SetLocalScale(const Vector3& value);

  Vector3 Position() const { return World().origin; }
  void SetPosition(const Vector3& value);
  Quaternion Rotation() const { World(); return worldRotation; }
  void SetRotation(const Quaternion& value);
  Vector3 Scale() const;  // the product per axis, with its signs

  // Degrees. Angle is the turn in the picture plane; writing it sets the other two to 0.
  Vector3 EulerAngles() const { return Rotation().EulerAngles(); }
  void SetEulerAngles(const Vector3& degrees) { SetRotation(Quaternion::Euler(degrees)); }
  Vector3 LocalEulerAngles() const { return rotation.EulerAngles(); }
  void SetLocalEulerAngles(const Vector3& degrees) { SetLocalRotation(Quaternion::Euler(degrees)); }
  float Angle() const { return EulerAngles().z; }
  void SetAngle(float degrees) { SetRotation(Quaternion::Angle(degrees)); }
  float LocalAngle() const { return LocalEulerAngles().z; }
  void SetLocalAngle(float degrees) { SetLocalRotation(Quaternion::Angle(degrees)); }

  Vector3 Right() const { return Rotation() * Vector3{1, 0, 0}; }
  Vector3 Up() const { return Rotation() * Vector3{0, 1, 0}; }
  Vector3 Forward() const { return Rotation() * Vector3{0, 0, 1}; }

  Vector3 ToWorld(const Vector3& local) const;
  Vector3 ToLocal(const Vector3& world) const;  // a collapsed axis reads as 0
  Vector3 DirectionToLocal(const Vector3& world) const { return Rotation().Inverse() * world; }

  // What a sprite or a collider needs: the columns of the world matrix in the picture plane, and its origin.
  Matrix2D Flat() const {
    const Matrix& m = World();
    return {{m.right.x, m.right.y}, {m.up.x, m.up.y}, {m.origin.x, m.origin.y}};
  }

  Ref<Transform> Parent() const { return parent; }
  Transform* ParentPointer() const { return parent; }
  // None puts the object at the root of its scene. Keeps the place in the world, or else the local values.
  void SetParent(Transform* parent, bool keepWorld = true);
  void SetParent(Ref<Transform> parent, bool keepWorld = true) { SetParent(parent.Get(), keepWorld); }
  int ChildCount() const { return static_cast<int>(children.size()); }
  Transform& Child(int index) const;  // raises an error when there is none
  TransformList Children() const { return children; }
  // A direct child by its exact name, inactive ones included.
  Ref<Transform> Find(std::string_view name) const;
  bool IsBelow(const Transform& ancestor) const;  // or the ancestor itself
  Transform& Root();
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  void SetFirstSibling() { SetSiblingIndex(0); }
  void SetLastSibling() { SetSiblingIndex(INT32_MAX); }
  void SetHierarchyCapacity(int) {}  // a hint

  // Whoever must know what moved asks for it once and then takes the list when it needs it: also objects whose
  // ancestor moved, that changed parent or layer. Each taken transform's place must be read (Flat() or Position()),
  // or its next move goes unnoticed.
  enum class Watcher : uint8_t { Physics, Drawing, Count };
  void Watch(Watcher watcher);
  // Puts it on the list as if it had moved.
  void Touch(Watcher watcher);
  static void TakeMoved(Watcher watcher, std::vector<Ref<Transform>>& moved);

 private:
  friend class SceneObject;
  friend class Destruction;
  friend class Scene;
  struct Matrix {
    Vector3 right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1}, origin;
  };
  const Matrix& World() const {
    if (dirty) UpdateWorld();
    return world;
  }
  void UpdateWorld() const;
  void Invalidate();
  void NoteMoved();
  std::vector<Transform*>& Siblings();
  void LeaveSiblings();

  Vector3 position;
  Quaternion rotation;
  Vector3 scale{1, 1, 1};
  mutable Matrix world;
  mutable Quaternion worldRotation;
  Transform* parent = nullptr;
  std::vector<Transform*> children;
  mutable bool dirty = true;
  uint8_t watchers = 0, noted = 0;
};

}
