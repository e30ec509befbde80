/*
 * Keeps some things out of a socket, shows how much a spawner still holds, and resets presents as
 * they are handed out. The display listens to its spawners or to the socket that one of them
 * fills, and every such event ends in Refresh, which counts afresh and keeps no tally of its own.
 * The spawners are looked up at the start, and each part copes with not finding one.
 */
#include "locations/hotel/supplies.h"

#include "core/lower_case.h"
#include "core/optional_parts.h"
#include "core/pool/click_spawner.h"
#include "core/pool/constant_spawner.h"
#include "core/reports/logging.h"
#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/machines/state_machine.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/sockets/bag.h"
#include "extensions/stacking/gift_box.h"
#include "extensions/stacking/scanned_suitcase.h"

namespace Tillory::Custom::Hotel {

// ---- No bags

void TYCIgnoreBag::OnStarted() { Guard(GetComponent<TYSocket>()); }

bool TYCIgnoreBag::IgnoreThis(TYDraggableObject& toy, Vector2) {
  // One match is enough to keep the toy out; the cake is known by its tag, the others by their
  // components.
  return HasWord(toy.object.tag, "bigcake") || toy.GetComponent<Extensions::TYEBag>() ||
         toy.GetComponent<Extensions::TYEScannedSuitcase>() || toy.GetComponent<Extensions::TYEMallGiftBox>();
}

// ---- What is left

static int32_t CountInPool(const Ref<TYSpawnerBase>& spawner) {
  // -1 tells a missing spawner from an empty one; a spawner without a pool counts as empty.
  if (!spawner) return -1;
  auto& pool = spawner->poolTransform;
  return pool ? static_cast<int32_t>(pool->GetComponentsBelow<TYDraggableObject>(true).size()) : 0;
}

int32_t TYCSpawnerContent::spawnerCount() const { return CountInPool(spawner); }
int32_t TYCSpawnerContent::spawner2Count() const { return CountInPool(spawner2); }

void TYCSpawnerContent::OnStarted() {
  if (Fill(spawner)) {
    // Only the first target is watched. Without one, or without a socket on it, there is nothing
    // to count on this side.
    auto place = spawner->spawnTargets.empty() ? nullptr : spawner->spawnTargets.front();
    socket = place ? place->GetComponent<TYSocket>() : nullptr;
    if (socket)
      HearComingAndGoing(*socket, *this, &TYCSpawnerContent::HandleRefresh1, &TYCSpawnerContent::HandleRefresh2);
  }
  if (Fill(spawner2)) {
    // Both events matter, since the pool gains a thing with one and loses one with the other.
    spawner2->OnDraggableAdded.Add(*this, &TYCSpawnerContent::Refresh);
    spawner2->OnDraggableSpawned.Add(*this, &TYCSpawnerContent::Refresh);
  }
  Refresh();
}

// Small enough for a finger to find each of those that lie side by side.
void TYCSpawnerContent::HandleRefresh1(TYSocket&, TYDraggableObject& toy) {
  if (auto grip = toy.Physics()->DraggableCollider().As<BoxCollider>()) grip->SetSize({0.37f, 0.25f});
  Refresh();
}

void TYCSpawnerContent::HandleRefresh2(TYSocket&, TYDraggableObject& toy) {
  // The small box from HandleRefresh1 was meant for the row only, so a thing that leaves has its
  // drag collider updated.
  toy.Physics()->UpdateDragCollider();
  Refresh();
}

void TYCSpawnerContent::Refresh() {
  auto full = states.Target();
  if (socket && full) {
    int count = static_cast<int>(socket->Toys().size());
    // Three things and five pictures leave pictures 0 to 2 on and 3 and 4 off. Things beyond the
    // last picture add nothing to see.
    for (int i = 0; i < full->transform.ChildCount(); ++i) full->transform.Child(i).object.SetActive(i < count);
  }
  // From here on it is all or nothing, which needs the second spawner; without one, neither states
  // nor empty is switched as a whole.
  if (!spawner2) return;
  bool hasItem = spawner2Count() > 0;
  ShowThing(full, hasItem);
  if (auto rest = empty.Target()) rest->SetActive(!hasItem);
}

// ---- Presents

void TYCRevertGiftBox::OnStarted() {
  Ref<TYConstantSpawner> spawner;
  if (!Fill(spawner)) return TYCDebugLogDisplayer::OwnPrinter(object.name, " no spawner");
  spawner->OnDraggableSpawned.Add(*this, &TYCRevertGiftBox::HandleSpawn);
}

void TYCRevertGiftBox::HandleSpawn(Sender, TYDraggableObject& present) {
  // A present without a state machine goes out just as it is.
  if (auto machine = present.GetComponent<StateMachine>()) machine->Send("OnReset");
}

}
