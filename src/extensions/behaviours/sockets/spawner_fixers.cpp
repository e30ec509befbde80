#include "extensions/behaviours/sockets/spawner_fixers.h"

#include "core/pool/click_spawner.h"
#include "core/pool/constant_spawner.h"
#include "core/toys/draggable.h"
#include "core/toys/physics_link.h"
#include "engine/machines/state_machine.h"
#include "extensions/food/food_item.h"
#include "extensions/pets/garden/seeds.h"

namespace Tillory::Custom {

void TYCSetSpawnedDraggableDynamic::OnStarted() {
  if (auto spawner = GetComponent<TYConstantSpawner>())
    spawner->OnDraggableSpawned.Add(*this, &TYCSetSpawnedDraggableDynamic::HandleSpawned);
}

void TYCSetSpawnedDraggableDynamic::HandleSpawned(Sender, TYDraggableObject& item) { StartRoutine(YSetDynamic(item)); }

Routine TYCSetSpawnedDraggableDynamic::YSetDynamic(Ref<TYDraggableObject> item) {
  auto isLeftAlone = [item, handovers = item->Handovers()] { return item && item->Handovers() == handovers; };
  co_await EndOfFrame();
  while (isLeftAlone() && item->Scale() != Vector2{1, 1}) co_await NextFrame();
  co_await EndOfFrame();
  if (isLeftAlone()) item->Physics()->SetKinematic(false);
}

// The constant one, where there are both.
static Ref<TYSpawnerBase> SpawnerBeside(const Component& fixer) {
  if (auto constant = fixer.GetComponent<TYConstantSpawner>()) return constant;
  return fixer.GetComponent<TYClickSpawner>();
}

void TYCSeedRespawnFixer::OnStarted() {
  if (auto spawner = SpawnerBeside(*this)) spawner->OnDraggableSpawned.Add(*this, &TYCSeedRespawnFixer::HandleSpawned);
}

void TYCSeedRespawnFixer::HandleSpawned(Sender, TYDraggableObject& item) {
  if (auto box = item.GetComponent<Extensions::TYESeeds>()) box->numberOfSeeds = originalNumberOfSeeds;
}

void TYCSpawnEggGood::OnStarted() {
  if (auto spawner = SpawnerBeside(*this)) spawner->OnDraggableSpawned.Add(*this, &TYCSpawnEggGood::HandleSpawned);
}

void TYCSpawnEggGood::HandleSpawned(Sender, TYDraggableObject& item) {
  constexpr int32_t opened = 2;
  if (auto machine = item.GetComponent<StateMachine>()) machine->Send("Open");
  if (auto food = item.GetComponent<Extensions::TYEFoodItem>()) {
    food->currentState = opened;
    food->UpdateSprite();
  }
}

}
