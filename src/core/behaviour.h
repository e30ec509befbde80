#pragma once
#include "core/sound/own_sound.h"
#include "engine/engine.h"

namespace Tillory {
class Collider;
struct Contact;
}

namespace Tillory::Core {

class TYDraggableObject;
class TYHovering;
class TYIdentifier;
class TYSocket;

// Who raises an event. A handler takes it as the class that it is: void HandleTap(TYDraggableObject& sender).
class Sender {
 public:
  template <class T>
  requires std::is_base_of_v<Object, T> Sender(T& object) : object(object) {}
  template <class T>
  requires std::is_base_of_v<Object, T>
  operator T&() const { return *FromObject<T>(&object); }
  // Or none, when it is something else.
  template <class T>
  Ref<T> As() const {
    return FromObject<T>(&object);
  }

 private:
  Object& object;
};

// The base of most of the game's components: short ways to its own place, and the usual way out of play.
class [[not_saved]] TYBehaviour : public Behaviour {
 public:
  using Delegate = Event<Sender>;
  using DelegatePosition = Event<Sender, Vector2>;
  using DelegateSocket = Event<Sender, TYSocket&>;
  using DelegateHovering = Event<Sender, TYHovering&>;
  using DelegateDraggable = Event<Sender, TYDraggableObject&>;
  using DelegateObject = Event<Sender, TYBehaviour&>;
  using DelegateCollision = Event<Sender, const Contact&>;
  using DelegateCollider = Event<Sender, Collider&>;
  using DelegatePositionedDraggable = Event<Sender, TYDraggableObject&, Vector2>;

  // It leaves play through DestroyMe.
  Delegate OnDestroyEvent;
  // Takes its object out of play: out of its socket and out of the hand. A toy comes back to where it began; other
  // things wait until a spawner hands them out again.
  void DestroyMe();

  bool Active() const { return object.IsActiveSelf(); }
  void SetActive(bool active) { object.SetActive(active); }

  Vector2 LocalPosition() const { return transform.LocalPosition(); }
  const Vector3& LocalPosition3() const { return transform.LocalPosition(); }
  float LocalPositionX() const { return transform.LocalPosition().x; }
  float LocalPositionY() const { return transform.LocalPosition().y; }
  float LocalPositionZ() const { return transform.LocalPosition().z; }
  void SetLocalPosition(Vector2 position) { transform.SetLocalPosition({position, LocalPositionZ()}); }
  void SetLocalPositionX(float x) { transform.SetLocalPosition({x, LocalPositionY(), LocalPositionZ()}); }
  void SetLocalPositionY(float y) { transform.SetLocalPosition({LocalPositionX(), y, LocalPositionZ()}); }
  void SetLocalPositionZ(float z) { transform.SetLocalPosition({LocalPositionX(), LocalPositionY(), z}); }

  Vector2 WorldPosition() const { return transform.Position(); }
  Vector3 WorldPosition3() const { return transform.Position(); }
  float WorldPositionX() const { return transform.Position().x; }
  float WorldPositionY() const { return transform.Position().y; }
  float WorldPositionZ() const { return transform.Position().z; }
  void SetWorldPosition(Vector2 position);  // unless x or y is no number
  void SetWorldPositionX(float x) { transform.SetPosition({x, WorldPositionY(), WorldPositionZ()}); }
  void SetWorldPositionY(float y) { transform.SetPosition({WorldPositionX(), y, WorldPositionZ()}); }
  void SetWorldPositionZ(float z) { transform.SetPosition({WorldPositionX(), WorldPositionY(), z}); }

  // Degrees about z. Writing the local one keeps a tilt about x and y, writing the world's clears it.
  float LocalRotation() const { return transform.LocalEulerAngles().z; }
  void SetLocalRotation(float degrees);
  float WorldRotation() const { return transform.EulerAngles().z; }
  void SetWorldRotation(float degrees) { transform.SetEulerAngles({0, 0, degrees}); }
  float MirrorAngle() const { return transform.LocalEulerAngles().y; }
  void SetMirrorAngle(float degrees);
  Vector2 Scale() const { return transform.LocalScale(); }
  void SetScale(Vector2 scale) { transform.SetLocalScale({scale, transform.LocalScale().z}); }
  int NumOfChilds() const { return transform.ChildCount(); }

  // Swings about a point until its own rotation is the given one.
  void RotateAround(Vector2 pivot, float degrees);
  Vector2 WorldToLocal(Vector2 position) const { return transform.ToLocal(position); }

  void SetCollider(bool enabled);   // the first on its own object
  void SetColliders(bool enabled);  // all on its own object
  template <class Predicate>
  void SetColliders(bool enabled, Predicate shouldSet) {
    for (auto& collider : GetComponents<Collider>()) {
      if (shouldSet(*collider)) SwitchCollider(*collider, enabled);
    }
  }

  // Fetch a component of its object, of it or below, of it or above; the reference reads as none when there isn't one.
  template <class T>
  bool Fill(Ref<T>& reference) const {
    return static_cast<bool>(reference = GetComponent<T>());
  }
  template <class T>
  bool FillFromCildren(Ref<T>& reference) const {
    return static_cast<bool>(reference = GetComponentBelow<T>(true));
  }
  template <class T>
  bool FillFromParent(Ref<T>& reference) const {
    return static_cast<bool>(reference = GetComponentAbove<T>());
  }

  Ref<TYIdentifier> Identifier() const;  // logs when there is none
  int32_t IdentifierID() const;          // 0 when there is none

 protected:
  TYBehaviour() = default;

 private:
  static void SwitchCollider(Collider& collider, bool enabled);
};

// Data that other components keep beside an object: how far the player has moved a part of a face.
class TYOffset : public Behaviour {
 public:
  Vector3 offset;
};

}
