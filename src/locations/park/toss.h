#pragma once
#include "core/response.h"

namespace Tillory::Core {
class TYPlacementCollider;
}

// Beanbags are thrown into a basket.
namespace Tillory::Custom {

// What is let go here flies on as fast as it was moved.
class TYCFrosk1BasketArea : public TYResponse {
 public:
  float forceMultiplier = 100;
  Vector2 minForce{-10, -10};  // comes to each push
  Vector2 maxForce{10, 10};    // no push is stronger, to the right and upwards

 protected:
  void OnDraggableEnterOverMe(TYSocket& sender, TYDraggableObject& draggable, Vector2 position) override;
  void OnDraggableDropOverMe(TYSocket& sender, TYDraggableObject& draggable, Vector2 position) override;

 private:
  void OnStarted();
  Routine CalculateSpeed(Ref<TYDraggableObject> draggable);

  Vector2 velocity;  // units a second
};

// What lands in it goes to its first free place, and something rises with each.
class TYCFrosk1BasketHolder : public TYBehaviour {
 public:
  [[needed]] Ref<Transform> moveTarget;
  [[needed]] Ref<TYPlacementCollider> placement;
  [[needed]] std::vector<Ref<TYSocket>> sockets;
  [[needed]] std::vector<Vector2> targetLevels;  // in the world: for none, for one...

 private:
  void OnStarted();
  void OnPlacementCollision(Sender sender, const Contact& contact);
  void ReceiveDraggable(const Ref<TYDraggableObject>& draggable);
  void Socket_OnRemovedObject();
  void ShowLevel();
};

}
