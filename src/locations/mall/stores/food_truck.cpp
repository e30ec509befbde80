/*
 * Serves food from a paged menu and opens the hatch before it. A menu button finds a free place
 * first, then lets its own spawner make the food and hands it to the place's socket, if there is
 * one. The hatch follows the end events of its frame animation and moves its groups in and out of
 * reach instead of switching them off.
 */
#include "locations/mall/stores/food_truck.h"

#include "core/pool/click_spawner.h"
#include "core/reports/logging.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/in_use.h"
#include "extensions/behaviours/taps/click_object_animation.h"
#include "save/sharing.h"

namespace Tillory::Custom {

// ---- The menu

void TYCStoresFoodTruckSpawners::OnStarted() {
  for (auto& button : clickables) {
    if (button) button->OnPointerDown.Add(*this, &TYCStoresFoodTruckSpawners::Serve);
  }
  if (leftArrow) leftArrow->OnPointerDown.Add(*this, &TYCStoresFoodTruckSpawners::PageBack);
  if (rightArrow) rightArrow->OnPointerDown.Add(*this, &TYCStoresFoodTruckSpawners::PageOn);
}

void TYCStoresFoodTruckSpawners::Serve(TYClickableObject& button, Vector2) {
  auto place = GetSpawnTarget();
  auto spawner = button.GetComponentBelow<TYClickSpawner>();
  // The place is settled before anything is spawned, so a full counter makes no stray food.
  if (!place || !Needs(spawner, "a spawner at each button")) return;
  if (!spawner->GenerateNewItem()) return;
  if (auto socket = place->GetComponent<TYSocket>()) socket->Receive(spawner->SpawnedDraggable());
}

Ref<Transform> TYCStoresFoodTruckSpawners::GetSpawnTarget() {
  // The member itself is the counter, so it stays at the place found; with three places and none
  // free it ends at 3.
  for (lastSpawnIndex = 0; lastSpawnIndex < std::ssize(spawnTargets); ++lastSpawnIndex) {
    auto& place = spawnTargets[static_cast<size_t>(lastSpawnIndex)];
    if (!place) continue;
    auto socket = place->GetComponent<TYSocket>();
    // A socket is free below its own limit, while a place without one must hold no toy at all.
    if (socket ? socket->Count() < socket->maxAcceptedItems : CountToysOn(*place) == 0) return place;
  }
  return nullptr;
}

void TYCStoresFoodTruckSpawners::ShowPage(int page) {
  int pages = transform.ChildCount();
  if (pages == 0) return ComplainOnce("it has no pages");
  // Adding the count keeps the remainder from going negative: of four pages, -1 gives 3 and 4
  // gives 0.
  index = (page + pages) % pages;
  for (int each = 0; Transform * child : transform.Children()) {
    child->SetLocalPosition({0, each++ == index ? 0.f : 10000.f, 0});
  }
}

// ---- The hatch

void TYCStoresHatchColliders::OnStarted() {
  auto frames = GetComponent<Extensions::TYEClickObjectAnimation>();
  if (!Needs(frames, "TYEClickObjectAnimation")) return;
  frames->onEndAnimReached.Add(*this, &TYCStoresHatchColliders::Opened);
  frames->onStartAnimReached.Add(*this, &TYCStoresHatchColliders::Closed);
  TYSharing::Instance().onAfterLoad.Add(*this, &TYCStoresHatchColliders::HandleAfterLoad);
  // Set at once, because a tap may come before the delayed DoAfterLoad has run.
  isOpen = ShowsOpen();
  HandleAfterLoad();
}

void TYCStoresHatchColliders::HandleAfterLoad() { CallLater("DoAfterLoad", 1); }

void TYCStoresHatchColliders::DoAfterLoad() { SetOpen(ShowsOpen()); }

bool TYCStoresHatchColliders::ShowsOpen() const {
  auto frames = GetComponent<Extensions::TYEClickObjectAnimation>();
  return frames && frames->IsOpen();
}

// A tap only prepares the move. Shutting hides the spawners at once and leaves the colliders until
// the last frame; opening brings the colliders at once and the spawners when it is wide open.
void TYCStoresHatchColliders::OnPointerDown(Sender, Vector2) { isOpen ? PlaceSpawners(false) : PlaceColliders(true); }

void TYCStoresHatchColliders::SetOpen(bool open) {
  isOpen = open;
  PlaceColliders(open);
  PlaceSpawners(open);
  open ? sizzle.KeepPlaying() : sizzle.Stop();
}

void TYCStoresHatchColliders::PlaceColliders(bool inView) {
  if (auto group = colliders.Target()) group->transform.SetLocalPosition({0, inView ? 0.f : 5000.f, 0});
}

void TYCStoresHatchColliders::PlaceSpawners(bool inView) {
  if (auto group = spawners.Target()) group->transform.SetLocalPosition({6.5f, inView ? 6.f : 5000.f, 0});
}

}
