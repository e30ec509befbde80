#pragma once
#include "core/behaviour.h"

namespace Tillory {
class RigidBody;
}

// The balls of the hoops, and the rack that they come back to.
namespace Tillory::Custom {

class TYCFrosk1BasketballGame;

// Is thrown by a flick: pressed here, let go there, it flies that way, the further the faster. Until then it hangs
// still, wherever it is.
class TYCFrosk1Basketball : public TYBehaviour {
 public:
  using OnThrowEvent = Event<TYCFrosk1Basketball&>;

  static inline Ref<TYCFrosk1BasketballGame> basketballGame;
  static inline OnThrowEvent onThrow;

  [[not_saved]] float forceMultiplier = 10;  // its impulse by a flick across the whole screen
  [[not_saved]] Vector2 defaultPosition;     // in the world: from where it is thrown
  [[not_saved]] Ref<AudioClip> throwSound;

  void SetCanThrow(bool value);
  // To where it is thrown from: at once, or from another place in so many seconds.
  void Reset();
  void Reset(Vector3 moveFrom, float time);
  void StartGame();

 private:
  void OnCreated();
  void OnStarted();
  void OnEnabled() { SetCanThrow(true); }
  void OnPointerPressed(Vector2 place);
  void OnPointerReleased(Vector2 place);

  static bool IsGamePlaying();

  Ref<RigidBody> this_rigidbody2D;
  Vector2 downPosition;  // shares of the screen
  bool isPressedInGame = false;
  bool canThrow = true;
};

// Holds the balls that fall into it, and hands one out at each throw.
class TYCFrosk1BasketballStack : public TYBehaviour {
 public:
  [[not_saved]] bool useMoveAnimation = false;
  [[not_saved]] Vector3 moveBallFrom;  // in the world
  [[not_saved]] float ballMoveTime = 0.5f;
  [[not_saved]] Ref<Transform> basketballResetParent;  // of what was handed out

 private:
  void OnStarted();
  void OnTriggerBegan(Collider& other);
  void OnThrowBall();

  bool isOwed = false;  // all were in the air: the next one that comes back is handed out
};

// Below a ball: what the hoops, their zones and the clock know it by.
class TYCFrosk1BasketballTrigger : public TYBehaviour {
 public:
  const Ref<Collider>& CollisionCollider() const { return collisionCollider; }
  const Ref<Collider>& TriggerCollider() const { return triggerCollider; }

 private:
  void OnCreated();

  Ref<Collider> collisionCollider, triggerCollider;
};

}
