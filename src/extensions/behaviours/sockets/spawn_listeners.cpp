#include "extensions/behaviours/sockets/spawn_listeners.h"

#include "core/sockets/coming_and_going.h"
#include "core/toys/draggable.h"
#include "core/utilities.h"
#include "engine/physics/collider.h"
#include "extensions/stacking/stackable.h"

namespace Tillory::Custom {

template <class Listener, class Method>
static void HearSpawnerBeside(Listener& listener, Method method) {
  auto spawner = listener.template GetComponent<TYConstantSpawner>();
  if (listener.Needs(spawner, "the spawner beside it")) spawner->OnDraggableSpawned.Add(listener, method);
}

void TYCHomeOnSpawnRotation::OnStarted() {
  if (!mySpawner) return;
  mySpawner->OnDraggableSpawned.Add(*this, &TYCHomeOnSpawnRotation::Turn);
  if (resetterCliclable) resetterCliclable->OnPointerDown.Add(*this, &TYCHomeOnSpawnRotation::TurnBack);
  if (resetterSocket) {
    HearComingAndGoing(*resetterSocket, *this, &TYCHomeOnSpawnRotation::Turn, &TYCHomeOnSpawnRotation::TurnBack);
  }
}

void TYCHomeOnSpawnScale::OnStarted() { HearSpawnerBeside(*this, &TYCHomeOnSpawnScale::Resize); }

void TYCHomeOnSpawnScale::Resize(Sender, TYDraggableObject& toy) { toy.SetScale({scale, scale}); }

void TYCHomeOnSpawnSorting::OnStarted() { HearSpawnerBeside(*this, &TYCHomeOnSpawnSorting::Sort); }

void TYCHomeOnSpawnSorting::Sort(Sender, TYDraggableObject& toy) {
  auto box = toy.GetComponent<BoxCollider>();
  float bottom = box ? box->Bounds().Min().y : toy.WorldPositionY();
  toy.UpdateSorting(TYUtilities::GetOrderByY(bottom), SpriteLayer::S_INTERACTIVE);
}

void TYCHomeSpawnedStackable::OnStarted() {
  for (auto& spawner : spawners) {
    if (Needs(spawner, "one of spawners")) spawner->OnDraggableSpawned.Add(*this, &TYCHomeSpawnedStackable::Close);
  }
  for (auto& toy : std::exchange(draggables, {})) {
    if (toy) Close(*this, *toy);
  }
}

void TYCHomeSpawnedStackable::Close(Sender, TYDraggableObject& toy) {
  auto stackable = toy.GetComponent<Extensions::TYEStackable>();
  if (!stackable) return;
  stackable->canStackOnTopOfThis = false;
  if (std::ranges::count(draggables, Ref(toy))) return;
  draggables.push_back(toy);
  toy.OnPointerDown.Add(*this, &TYCHomeSpawnedStackable::Open);
}

void TYCHomeSpawnedStackable::Open(Sender sender, Vector2) {
  auto toy = sender.As<TYDraggableObject>();
  if (!toy) return;
  toy->OnPointerDown.Remove(*this, &TYCHomeSpawnedStackable::Open);
  OpenForStacking(draggables, *toy);
}

void OpenForStacking(std::vector<Ref<TYDraggableObject>>& waiting, TYDraggableObject& toy) {
  if (std::erase(waiting, toy) == 0) return;
  if (auto stackable = toy.GetComponent<Extensions::TYEStackable>()) stackable->canStackOnTopOfThis = true;
}

}
