#include "extensions/behaviours/sockets/spawner_recycler.h"

#include "core/pool/spawner.h"
#include "core/toys/draggable.h"
#include "core/toys/in_use.h"

namespace Tillory::Extensions {

Routine SpawnerRecycler::OnStarted() {
  if (!Fill(spawner)) co_return;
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
  auto toyOf = [](const RSceneObject& item) {
    return item.IsAssigned() ? item.Target()->GetComponent<TYDraggableObject>() : nullptr;
  };
  auto& rotation = Rotation();
  std::vector<Ref<TYDraggableObject>> older;
  for (auto& item : rotation) {
    if (auto toy = toyOf(item); toy != newest) older.push_back(toy);
  }
  auto toy = FindOldestUnused(older);
  if (!toy) return;
  auto oldest = std::ranges::find_if(rotation, [&](auto& item) { return toyOf(item) == toy; });
  std::rotate(oldest, oldest + 1, rotation.end());
  toy->DestroyMe();
}

}
