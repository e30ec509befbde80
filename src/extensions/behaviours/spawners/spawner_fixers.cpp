/*
 * Listens to the constant spawner on its own object and starts a routine for each toy handed out,
 * which turns kinematic off once the toy's scale is exactly 1, 1.
 */
#include "extensions/behaviours/spawners/spawner_fixers.h"

#include "core/pool/constant_spawner.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"

namespace Tillory::Custom {

void TYCSetSpawnedDraggableDynamic::OnStarted() {
  if (auto spawner = GetComponent<TYConstantSpawner>())
    spawner->OnDraggableSpawned.Add(*this, &TYCSetSpawnedDraggableDynamic::HandleSpawned);
}

void TYCSetSpawnedDraggableDynamic::HandleSpawned(Sender, TYDraggableObject& item) { StartRoutine(YSetDynamic(item)); }

Routine TYCSetSpawnedDraggableDynamic::YSetDynamic(Ref<TYDraggableObject> item) {
  // The count is taken as the toy comes out. If it changes or the toy is gone, the wait ends and
  // the physics stay as they are.
  auto isLeftAlone = [item, handovers = item->Handovers()] { return item && item->Handovers() == handovers; };
  co_await EndOfFrame();
  while (isLeftAlone() && item->Scale() != Vector2{1, 1}) co_await NextFrame();
  co_await EndOfFrame();
  if (isLeftAlone()) item->Physics()->SetKinematic(false);
}

}
