/*
 * Keeps a spawner from running dry by calling back a toy that is in play whenever the pool has no
 * child left. The list that a child class supplies holds the order of return: it is filled once
 * from the pool's items, and each toy that is called back moves to its end.
 */
#include "extensions/behaviours/sockets/spawner_recycler.h"

#include "core/pool/spawner.h"
#include "core/toys/draggable.h"
#include "core/toys/in_use.h"

namespace Tillory::Extensions {

Routine SpawnerRecycler::OnStarted() {
  if (!Fill(spawner)) co_return;
  // A list that already has entries keeps its order; only an empty one is filled.
  if (Rotation().empty()) {
    while (spawner->poolTransform && spawner->poolTransform->object.IsActive()) co_await NextFrame();
    for (auto& item : spawner->GetAvailItems()) Rotation().emplace_back().SetTarget(item);
  }
  spawner->OnDraggableSpawned.Add(*this, &SpawnerRecycler::HandleDraggableSpawned);
  spawner->OnFoundEmpty.Add(*this, &SpawnerRecycler::HandleFoundEmpty);
}

void SpawnerRecycler::HandleDraggableSpawned(Sender, TYDraggableObject& newest) {
  if (spawner->poolTransform && spawner->poolTransform->ChildCount() == 0) BringOneBack(newest);
}

void SpawnerRecycler::BringOneBack(const Ref<TYDraggableObject>& newest) {
  auto& rotation = Rotation();
  auto placeOf = [&](const Ref<TYDraggableObject>& toy) {
    return std::ranges::find_if(rotation, [&](auto& item) { return item.Target() == toy->object; });
  };
  auto older = FindInPlay(spawner->prefabsToSpawn);
  // The toy that has just gone out must not be the one that vanishes.
  std::erase(older, newest);
  std::ranges::stable_sort(older, {}, placeOf);  // what came later than the list was made goes last
  auto toy = FindOldestUnused(older);
  if (!toy) return;
  // With A, B, C in the list and B called back, it becomes A, C, B.
  if (auto oldest = placeOf(toy); oldest != rotation.end()) std::rotate(oldest, oldest + 1, rotation.end());
  toy->DestroyMe();
}

}
