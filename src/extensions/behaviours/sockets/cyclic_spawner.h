#pragma once
#include "core/pool/spawner.h"

namespace Tillory::Custom {

// Beside or above a spawner, which then never runs out: with the last thing that it hands out, the oldest comes back.
// It leaves alone what is in use. Its pool holds four or more, or a child sees things vanish.
class TYCMallCyclicSpawner : public TYBehaviour {
 public:
  std::vector<Ref<TYDraggableObject>> itemsArray;  // those that are out, oldest first

  std::vector<Ref<TYDraggableObject>> getItems() const { return itemsArray; }
  void AddItemToList(Ref<TYDraggableObject> item);
  void RemoveItemFromList(int index, bool destroyIt);
  void RemoveItemFromList(Ref<TYDraggableObject> item, bool destroyIt);

 private:
  void OnStarted();
  void HandleSpawned(Sender sender, TYDraggableObject& item);
  void HandleSentBack(Sender item);
  void ListStrays();
  void BringOneBack(const Ref<TYDraggableObject>& newest);
  void HandleFoundEmpty() { BringOneBack(nullptr); }

  Ref<TYSpawnerBase> spawner;
};

}
