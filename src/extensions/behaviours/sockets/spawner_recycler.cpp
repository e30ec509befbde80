#include "extensions/behaviours/sockets/spawner_recycler.h"

#include "core/pool/spawner.h"
#include "core/toys/draggable.h"

namespace Tillory::Extensions {

Routine SpawnerRecycler::OnStarted() {
  if (!Fill(spawner)) co_return;
  if (Rotation().empty()) {
    while (spawner->poolTransform && spawner->poolTransform->object.IsActive()) co_await NextFrame();
    for (auto& item : spawner->GetAvailItems()) Rotation().emplace_back().SetTarget(item);
  }
  spawner->OnDraggableSpawned.Add(*this, &SpawnerRecycler::HandleDraggableSpawned);
}

void SpawnerRecycler::HandleDraggableSpawned() {
  if (!spawner->poolTransform || spawner->poolTransform->ChildCount() > 0) return;
  auto& rotation = Rotation();
  auto oldest = std::ranges::find_if(rotation, &RSceneObject::IsAssigned);
  if (oldest == rotation.end()) return;
  auto toy = oldest->Target()->GetComponent<TYDraggableObject>();
  std::rotate(oldest, oldest + 1, rotation.end());
  if (toy) toy->DestroyMe();
}

}
