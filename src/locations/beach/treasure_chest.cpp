/*
 * Lets a tap work a chest's lid and hides the loot while the chest is shut. UpdateColliders
 * records the state, refits the colliders and conceals or shows the contents. The helper
 * separately raises the sorting order for an open lid and restores it for a shut one.
 */
#include "locations/beach/treasure_chest.h"

#include "core/sockets/socket.h"
#include "core/touch/reach.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/drawing/sorting_group.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "save/sharing.h"

namespace Tillory::Custom {

void TYCTreasureChest::OnStarted() {
  auto draggable = GetComponent<TYDraggableObject>();
  auto lid = GetComponent<Extensions::TYEObjectAnimation>();
  auto socket = GetComponentBelow<TYSocket>(true);
  if (!Needs(draggable, "its toy") || !Needs(lid, "its lid") || !Needs(socket, "a socket for its loot")) return;
  draggable->OnTapped.Add(*this, &TYCTreasureChest::HandleTap);
  lid->onEndAnimReached.Add(*this, &TYCTreasureChest::HandleOnEndAnimationReached);
  lid->onStartAnimReached.Add(*this, &TYCTreasureChest::HandleOnStartAnimationReached);
  socket->OnReceivedObject.Add(*this, &TYCTreasureChest::HandleLootIn);
  // The lid may start open, so the state is taken from it.
  UpdateColliders(lid->IsOpen());
}

void TYCTreasureChest::HandleTap() { GetComponent<Extensions::TYEObjectAnimation>()->PlayTheAnimation(); }

void TYCTreasureChest::UpdateColliders(bool state) {
  // HandleLootIn reads isClosed, so it must be set first. Loot that arrives later is concealed by
  // the same flag.
  isClosed = !state;
  auto physics = GetComponent<TYPhysics>();
  physics->UpdateDragCollider();
  physics->UpdateSupportCollider();
  HandleLootIn();
}

void TYCTreasureChest::HandleLootIn() { SetConcealed(*GetComponentBelow<TYSocket>(true), isClosed); }

void TYCTreasureChest::ForceCloseTreasureChest() {
  auto lid = GetComponent<Extensions::TYEObjectAnimation>();
  if (!lid || !lid->IsOpen()) return;
  // An open lid at rest can play its way shut. One in motion is put back to its first frame at
  // once, and the state is then set by hand.
  if (!lid->isPlaying) return lid->PlayTheAnimation();
  lid->StopAnimation();  // it was just opening
  lid->ResetAnimation();
  UpdateColliders(false);
}

// ---- TYCBeachTreasureChestHelper

void TYCBeachTreasureChestHelper::OnStarted() {
  auto group = GetComponent<SortingGroup>();
  auto lid = GetComponent<Extensions::TYEClickObjectAnimation>();
  if (!Needs(group, "its sorting group") || !Needs(lid, "its lid")) return;
  // The order is remembered before GoOn can raise it, or the reset would bring back the raised
  // one.
  defaultSortingOrder = group->sortingOrder;
  lid->onEndAnimReached.Add(*this, &TYCBeachTreasureChestHelper::ChangeSortingOrder);
  lid->onStartAnimReached.Add(*this, &TYCBeachTreasureChestHelper::ResetSortingOrder);
  TYSharing::Instance().onSaved.Add(*this, &TYCBeachTreasureChestHelper::GoOn);
  GoOn();
}

void TYCBeachTreasureChestHelper::GoOn() {
  // Runs at the start and after each save, and raises the order again if the lid is open.
  if (GetComponent<Extensions::TYEClickObjectAnimation>()->IsOpen()) ChangeSortingOrder();
}

void TYCBeachTreasureChestHelper::ChangeSortingOrder() {
  GetComponent<SortingGroup>()->sortingOrder = targetSortingOrder;
}

void TYCBeachTreasureChestHelper::ResetSortingOrder() {
  GetComponent<SortingGroup>()->sortingOrder = defaultSortingOrder;
}

}
