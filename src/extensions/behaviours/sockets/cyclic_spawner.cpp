/*
 * Lists the toys that a spawner has handed out, oldest first, and destroys the oldest unused one
 * when the pool runs out or is found empty. Before it chooses, it looks for toys that the list has
 * lost. A toy that is destroyed elsewhere leaves the list through its own event.
 */
#include "extensions/behaviours/sockets/cyclic_spawner.h"

#include "core/reports/logging.h"
#include "core/toys/draggable.h"
#include "core/toys/in_use.h"

namespace Tillory::Custom {

void TYCMallCyclicSpawner::OnStarted() {
  if (!FillFromCildren(spawner))
    return TYCDebugLogDisplayer::OwnPrinter(object.name, " TYCMallCyclicSpawner has stoped (has no spawner).");
  spawner->OnDraggableSpawned.Add(*this, &TYCMallCyclicSpawner::HandleSpawned);
  spawner->OnFoundEmpty.Add(*this, &TYCMallCyclicSpawner::HandleFoundEmpty);
  // Adding them one by one gives each its handler. The list is emptied first, since AddItemToList
  // changes it and it can't be walked meanwhile.
  for (auto& item : std::exchange(itemsArray, {})) AddItemToList(item);
}

void TYCMallCyclicSpawner::HandleSpawned(Sender, TYDraggableObject& item) {
  AddItemToList(item);
  if (spawner->AvailItemsCount() >= 1) return;
  TYCDebugLogDisplayer::OwnPrinter("Spawner_OnRanOutOfItems");
  BringOneBack(item);
}

// While all others are in use, it is out of things. Then the next one who asks may find one free.
void TYCMallCyclicSpawner::BringOneBack(const Ref<TYDraggableObject>& newest) {
  ListStrays();
  auto older = itemsArray;
  // The toy just handed out must not be the one that vanishes.
  std::erase(older, newest);
  RemoveItemFromList(FindOldestUnused(older), true);
}

// A load loses sight of those that were carried into other rooms. They count as the oldest.
void TYCMallCyclicSpawner::ListStrays() {
  std::erase_if(itemsArray, [](auto& item) { return !item; });
  auto known = std::ssize(itemsArray);
  for (auto& toy : FindInPlay(spawner->prefabsToSpawn)) {
    if (!std::ranges::count(itemsArray, toy)) AddItemToList(toy);
  }
  // With A and B known and C found, A B C becomes C A B.
  std::ranges::rotate(itemsArray, itemsArray.begin() + known);
}

void TYCMallCyclicSpawner::AddItemToList(Ref<TYDraggableObject> item) {
  if (!item) return;
  // A toy that is already listed moves to the end, and has one handler, not two.
  RemoveItemFromList(item, false);
  itemsArray.push_back(item);
  item->OnDestroyEvent.Add(*this, &TYCMallCyclicSpawner::HandleSentBack);
}

void TYCMallCyclicSpawner::HandleSentBack(Sender item) { RemoveItemFromList(item.As<TYDraggableObject>(), false); }

void TYCMallCyclicSpawner::RemoveItemFromList(int index, bool destroyIt) {
  if (index >= 0 && index < std::ssize(itemsArray)) RemoveItemFromList(itemsArray[index], destroyIt);
}

// The item is taken by value: the index overload passes an element of itemsArray, which the erase
// below would otherwise change under it.
void TYCMallCyclicSpawner::RemoveItemFromList(Ref<TYDraggableObject> item, bool destroyIt) {
  if (!item) return;
  // Unhooked before DestroyMe, so that its event doesn't lead back here.
  item->OnDestroyEvent.Remove(*this, &TYCMallCyclicSpawner::HandleSentBack);
  std::erase(itemsArray, item);
  if (destroyIt) item->DestroyMe();
}

}
