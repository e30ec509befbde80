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
  auto oldest = std::ranges::find_if(rotation, [&](auto& item) {
    auto toy = toyOf(item);
    return toy && toy != newest && !IsInUse(*toy);
  });
  if (oldest == rotation.end()) return;
  auto toy = toyOf(*oldest);
  std::rotate(oldest, oldest + 1, rotation.end());
  toy->DestroyMe();
}

}
