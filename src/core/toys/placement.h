#pragma once
#include <vector>

#include "core/behaviour.h"

namespace Tillory {
class SortingGroup;
}

namespace Tillory::Core {

// A floor, a shelf, a seat: draggables come to rest on it, belong to it from then on, and are drawn in its order. A
// trigger lets what falls pass; things stay on it where they are put down. What isn't within reach catches nothing.
class TYPlacementCollider : public TYBehaviour {
 public:
  // All there are, in order of creation.
  static inline std::vector<Ref<TYPlacementCollider>> placements;

  DelegateCollision OnCollision;
  DelegateDraggable OnCollisionAddToSocket;
  Event<> OnLayerUpdate;

  // What bumps into it goes there; what doesn't fit there falls through.
  Ref<TYSocket> onCollisionGo;
  bool forceAddToSocket = false;  // also what has no tag for that socket
  bool dynamicOrder = false;      // the lower is in front, in place of the later

  // The last probe that chose this placement: from where, to where, and which collider it met.
  Vector2 RayOriginPoint, RayHitPoint;
  Ref<Tillory::Collider> RayColliderHit;

  Ref<Tillory::Collider> Collider() const;
  Ref<Tillory::SortingGroup> SortingGroup() const;
  void SetSortingGroup(const Ref<Tillory::SortingGroup>& group) { sortingGroup = group; }
  int Order() const;
  void SetOrder(int order);
  // The foot was within it, so what was let go there stays there.
  bool IsRayOriginPointOverlapedCollHit() const;

  // Draws the draggables on it in their order.
  void UpdateOrdering();
  // All that lies on it falls.
  void DisableCollider();
  void EnableCollider();

 protected:
  void OnCreated();
  void OnDestroyed();
  void OnContactBegan(const Contact& contact);

 private:
  mutable Ref<Tillory::Collider> eventCollider;
  mutable Ref<Tillory::SortingGroup> sortingGroup;
};

}
