/*
 * Keeps a stock of objects below one transform, finds items to hand out and takes them back.
 * SetupPooling gathers the children and, if no numbers were given, theirs, by which FindItems
 * searches the pool first and then the pool manager. What leaves play or is restored with one of
 * these numbers comes back through TakeBack. The methods share availItemsCount, and
 * SetAvailItemsCount tells when it falls to nothing or rises again.
 */
#include "core/pool/spawner.h"

#include "core/pool/pool_manager.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/touch/tap_block.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "core/utilities.h"
#include "save/sharing.h"
#include "save/travel/share_item.h"

namespace Tillory::Core {

void TYSpawnerBase::OnCreated() {
  TYSharing::Instance().StartListenLoadObjectFromRestore(*this, &TYSpawnerBase::HandleCreatedObject);
  if (TYPoolManager::Instance()) {
    TYPoolManager::Instance()->StartListenToDestroy(*this, &TYSpawnerBase::HandleDestroyObject);
  }
}

void TYSpawnerBase::OnDestroyed() {
  TYSharing::Instance().StopListenLoadObjectFromRestore(*this, &TYSpawnerBase::HandleCreatedObject);
  if (TYPoolManager::Instance()) {
    TYPoolManager::Instance()->StopListenToDestroy(*this, &TYSpawnerBase::HandleDestroyObject);
  }
}

// ---- The pool

bool TYSpawnerBase::SetupPooling() {
  if (!poolTransform && transform.ChildCount() == 0) {
    TYCDebugLogDisplayer::OwnPrinterError("prefabsTransform could not be auttomaticaly assigned ", *this);
    SetEnabled(false);
    return false;
  }
  if (!poolTransform) poolTransform = transform.Child(0);
  // Decided before the loop, which fills the list itself: asked inside, the answer would be no
  // after the first child.
  bool takesAll = prefabsToSpawn.empty();
  for (Transform* child : poolTransform->Children()) {
    poolChildrens.push_back(*child);
    auto identifier = takesAll ? TYUtilities::GetIdentifier(*child) : nullptr;
    // Children numbered 7, 7 and 9 give the list 7, 7, 9. The repetition matters, as
    // GetObjectsFromChild finds one child for each entry.
    if (identifier) prefabsToSpawn.push_back(identifier->ID);
  }
  return true;
}

void TYSpawnerBase::HidePool() {
  if (poolTransform) poolTransform->object.SetActive(false);
  // Each child is switched off itself, because GetObject passes over one whose own switch is on,
  // even in a hidden pool.
  for (auto& child : poolChildrens) {
    if (child) child->object.SetActive(false);
  }
}

std::vector<Ref<SceneObject>> TYSpawnerBase::ItemsInPool(int maxCount) const {
  return TYPoolManager::GetObjectsFromChild(prefabsToSpawn, poolTransform, maxCount);
}

std::vector<Ref<SceneObject>> TYSpawnerBase::FindItems(int maxCount) {
  auto find = [&] {
    auto items = ItemsInPool(maxCount);
    return items.empty() ? GetAvailItems() : items;
  };
  auto items = find();
  if (!items.empty()) return items;
  // Listeners have this one chance to refill the pool. The second search may still come back
  // empty, which callers must expect.
  OnFoundEmpty(*this);
  return find();
}

void TYSpawnerBase::PlaceItem(TYDraggableObject& item, const Ref<Transform>& place) {
  item.SetActive(true);
  item.transform.SetParent(place);
  // Set after the parent, so that zero means the new place. The item must have physics.
  item.transform.SetLocalPosition({});
  item.Physics()->SetKinematic(true);
}

void TYSpawnerBase::GiveToSocketOf(const Ref<Transform>& place, TYDraggableObject& item, bool playSound) {
  auto socket = place->GetComponent<TYSocket>();
  if (!socket) return;
  if (auto* tag = item.ContainsSocketTag(socket->socketTag)) {
    socket->Receive(item, {.tagData = tag, .playSound = playSound});
  } else {
    TYCDebugLogDisplayer::OwnPrinter(*place, " can not go in this socket because it dosen't have ",
                                     socket->socketTag.name);
  }
}

// ---- How many there are

std::vector<Ref<SceneObject>> TYSpawnerBase::GetAvailItems() const {
  auto pool = TYPoolManager::Instance();
  return pool ? pool->GetObjectsFromList(prefabsToSpawn) : TYPoolManager::Objects();
}

int32_t TYSpawnerBase::CountItems() const {
  size_t waiting = GetAvailItems().size();
  // Items that are switched on don't count as waiting. With none waiting and three in the pool the
  // result is 3, with two waiting it is 2.
  return static_cast<int32_t>(waiting ? waiting : ItemsInPool().size());
}

int32_t TYSpawnerBase::AvailItemsCount() {
  if (availItemsCount == -1) availItemsCount = CountItems();
  return availItemsCount;
}

void TYSpawnerBase::SetAvailItemsCount(int32_t value) {
  // Going from 0 to 2 announces items again, from 2 to 0 that they ran out, from 2 to 1 nothing.
  // Both calls come before the new value is stored.
  if (value >= 1 && availItemsCount == 0) CallOnHaveItemsAgain();
  if (value == 0 && availItemsCount != 0) CallOnRanOutOfItems();
  availItemsCount = value;
}

void TYSpawnerBase::ForceUpdateAvailItemsCount() { SetAvailItemsCount(static_cast<int32_t>(GetAvailItems().size())); }

// ---- Coming back

void TYSpawnerBase::TakeBack(TYBehaviour& item) {
  auto toy = item.GetComponent<TYDraggableObject>();
  if (auto physics = toy ? toy->Physics() : nullptr) {
    physics->SetSimulated(true);
    for (auto& collider : {physics->SupportCollider(), physics->DraggableCollider()}) {
      if (collider) SwitchOn(*collider);
    }
  }
  // If the count is still -1, it is taken here. With none waiting and two found in the pool this
  // gives 2 and then 3, but after SetParent the new one could be counted twice.
  int32_t count = AvailItemsCount();  // without it
  item.transform.SetParent(poolTransform);
  SetAvailItemsCount(count + 1);
}

bool TYSpawnerBase::HandleDestroyObject(TYBehaviour& leaving) {
  auto identifier = TYUtilities::GetIdentifier(leaving);
  if (!identifier) TYCDebugLogDisplayer::OwnPrinter("Could not find identifier on ", leaving);
  if (!identifier || !std::ranges::count(prefabsToSpawn, identifier->ID)) return true;
  TakeBack(leaving);
  OnDraggableAdded(*this, leaving);
  // Comes last, so listeners still meet it switched on. DestroySceneObject then finds the toy off
  // and leaves it in the pool, and the answer false keeps a guest from being sent home.
  leaving.SetActive(false);
  return false;
}

void TYSpawnerBase::HandleCreatedObject(TYShareItem& item) {
  if (!std::ranges::count(prefabsToSpawn, item.shareInformations.objectID)) return;
  TakeBack(item);
  // The reset needs a toy that is active. If it still isn't after this, the reset is left out.
  item.SetActive(true);
  auto toy = item.GetComponent<TYDraggableObject>();
  if (toy && toy->object.IsActive()) toy->ResetToInitialPosition(true);
  item.SetActive(false);
  // Now that it is off it can count as waiting, so the sum from TakeBack is replaced. Stored
  // directly, this announces nothing a second time.
  availItemsCount = CountItems();
  OnDraggableAdded(*this, item);
}

}
