/*
 * Surfaces that toys rest on: each enters itself in the shared list placements when it is created
 * and leaves it when it is destroyed. A contact may hand the toy over to the socket in
 * onCollisionGo, and is then reported through OnCollision. What hangs below a surface gets its
 * drawing order from UpdateOrdering, whose rule depends on whether the collider is a trigger and
 * on dynamicOrder. DisableCollider switches the surface off first and then drops its toys.
 */
#include "core/toys/placement.h"

#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/free_place.h"
#include "core/toys/person.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "engine/drawing/sorting_group.h"
#include "engine/physics/collider.h"

namespace Tillory::Core {

void TYPlacementCollider::OnCreated() {
  // A polygon becomes a trigger, so Order returns 0 for it and UpdateOrdering takes the trigger
  // branch.
  if (auto polygon = Collider().As<PolygonCollider>()) polygon->SetTrigger(true);
  if (dynamicOrder && SortingGroup()) SortingGroup()->SetEnabled(false);
  placements.push_back(*this);
}

void TYPlacementCollider::OnDestroyed() { std::erase(placements, *this); }

Ref<Collider> TYPlacementCollider::Collider() const {
  // Looked up on first use and kept; while none is found, each call looks again.
  if (!eventCollider) Fill(eventCollider);
  return eventCollider;
}

Ref<SortingGroup> TYPlacementCollider::SortingGroup() const {
  if (!sortingGroup) Fill(sortingGroup);
  return sortingGroup;
}

int TYPlacementCollider::Order() const {
  if (dynamicOrder || !SortingGroup() || (Collider() && Collider()->IsTrigger())) return 0;
  return SortingGroup()->sortingOrder;
}

void TYPlacementCollider::SetOrder(int order) {
  // Ignored in the same cases in which Order answers 0.
  if (dynamicOrder || !SortingGroup() || (Collider() && Collider()->IsTrigger())) return;
  SortingGroup()->sortingOrder = order;
}

bool TYPlacementCollider::IsRayOriginPointOverlapedCollHit() const {
  // An edge has no inside that could hold the foot, and a probe from below height 0 doesn't count
  // either.
  if (!RayColliderHit || RayColliderHit.As<EdgeCollider>() || RayOriginPoint.y < 0) return false;
  return RayColliderHit->Contains(RayOriginPoint);
}

void TYPlacementCollider::OnContactBegan(const Contact& contact) {
  auto toy = contact.otherObject ? contact.otherObject->GetComponent<TYDraggableObject>() : nullptr;
  if (onCollisionGo && toy) {
    const TYSocketTag* tag = toy->ContainsSocketTag(onCollisionGo->socketTag);
    // tag may point at this local entry, so it has to live until Receive has returned.
    TYSocketTag fresh{.socketTag = onCollisionGo->socketTag};
    if (!tag && forceAddToSocket) tag = &fresh;
    if (tag && onCollisionGo->IsFitting(*toy->Physics())) {
      // Whoever falls into a pool comes up beside the others.
      const float place = toy->WorldPositionX();
      // Moved before it is received, so that the socket takes it at the free place. With
      // GoToAnchorX the anchor decides x instead.
      if (onCollisionGo->Collider() && !onCollisionGo->GoToAnchorX)
        toy->SetWorldPositionX(FindFreePlace(*toy, *onCollisionGo->Collider()));
      if (onCollisionGo->Receive(toy, {.tagData = tag})) {
        OnCollisionAddToSocket(*this, *toy);
      } else if (toy) {
        // Refused, so it gets back the x it had before the search.
        toy->SetWorldPositionX(place);
      }
    }
  }
  OnCollision(*this, contact);
}

void TYPlacementCollider::UpdateOrdering() {
  bool isTrigger = Collider() && Collider()->IsTrigger();
  for (int i = 0; i < transform.ChildCount(); ++i) {
    auto toy = transform.Child(i).GetComponentBelow<TYDraggableObject>();
    if (!toy) continue;
    auto physics = toy->Physics();
    float bottom = physics ? physics->Bottom() : toy->WorldPositionY();
    if (isTrigger) {
      if (physics) {
        toy->SetSortingOrder(TYUtilities::GetOrderByY(toy->IgnoreDropOverDragables() ? toy->ExpectedHeight() : bottom));
      }
      toy->SortingGroup().SetSortingLayerName("S_INTERACTIVE");
      // Smaller z is nearer, so among equal orders the later child is in front: the child at index
      // 3 lies at -0.03.
      toy->SetLocalPositionZ(static_cast<float>(i) * -0.01f);
    } else {
      // Without dynamicOrder the first child gets 1 and the third 3; a child without a toy still
      // uses up its number.
      toy->SetSortingOrder(dynamicOrder ? TYUtilities::GetOrderByY(bottom) : i + 1);
      toy->SetSortingLayerID(SortingGroup() ? SortingGroup()->SortingLayerID() : SortingLayers::Find("S_INTERACTIVE"));
    }
  }
  OnLayerUpdate();
}

void TYPlacementCollider::DisableCollider() {
  if (Collider()) Collider()->SetEnabled(false);
  // Who is parked from here falls, too, and then looks anew whether anybody sees it.
  auto parked = Scene::Current().FindAll<IPerson>();
  std::erase_if(parked, [&](auto& person) {
    auto standIn = person->StandIn();
    return !standIn || standIn->transform.Parent() != transform;
  });
  // Comes before the toys are gathered, so that a person who returns to this surface is dropped
  // with them.
  for (auto& person : parked) person->PullOutFromMenu();
  // They leave for what lies below while they are called.
  std::vector<Ref<TYDraggableObject>> toys;
  for (Transform* child : transform.Children()) {
    if (auto toy = child->GetComponent<TYDraggableObject>()) toys.push_back(toy);
  }
  for (auto& toy : toys) {
    if (toy) toy->BeginDrop();
  }
  for (auto& person : parked) {
    if (person) person->ResetMarker();
  }
}

void TYPlacementCollider::EnableCollider() {
  if (Collider()) Collider()->SetEnabled(true);
}

}
