#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Core {

class TYShareItem;

// Hands out things that wait, switched off, below its pool, and takes them back when they leave play.
class [[not_saved]] TYSpawnerBase : public TYBehaviour {
 public:
  DelegateDraggable OnDraggableSpawned;
  DelegateObject OnDraggableAdded;  // it came back
  Delegate OnRanOutOfItems;         // while its listeners run, AvailItemsCount() is still what it was
  Delegate OnHaveItemsAgain;
  Delegate OnFoundEmpty;  // it is asked for one and has none: who brings one back now has it handed out

  Ref<Transform> poolTransform;         // or else its first child
  std::vector<int32_t> prefabsToSpawn;  // the IDs of what it hands out, or else of all that lies in the pool

  // How many are left, as last counted.
  int32_t AvailItemsCount();
  void SetAvailItemsCount(int32_t value);
  void ForceUpdateAvailItemsCount();
  // One of each ID that waits switched off, wherever that is.
  std::vector<Ref<SceneObject>> GetAvailItems() const;

  // Takes one out of the pool and puts it in its place. False when there is none.
  virtual bool GeneratePrefab(Vector2 position) = 0;

  void CallOnDraggableSpawned(TYDraggableObject& draggable) { OnDraggableSpawned(*this, draggable); }
  void CallOnRanOutOfItems() { OnRanOutOfItems(*this); }
  void CallOnHaveItemsAgain() { OnHaveItemsAgain(*this); }

 protected:
  virtual void OnCreated();
  virtual void OnDestroyed();

  // Fills in what content left out, and lists what lies in the pool. False when there is no pool: it never spawns then.
  bool SetupPooling();
  void HidePool();
  std::vector<Ref<SceneObject>> ItemsInPool(int maxCount = 0) const;
  // What can be handed out now: from its pool, or else from wherever it waits.
  std::vector<Ref<SceneObject>> FindItems(int maxCount = 0);
  // Takes an item out and puts it below a place.
  static void PlaceItem(TYDraggableObject& item, const Ref<Transform>& place);
  // Into the socket of that place, if it has one that it fits. Otherwise it stays where it is.
  static void GiveToSocketOf(const Ref<Transform>& place, TYDraggableObject& item, bool playSound);

  std::vector<Ref<Transform>> poolChildrens;  // as they were at the beginning

 private:
  // What leaves play; no when it was one of its own.
  bool HandleDestroyObject(TYBehaviour& leaving);
  // What another app has sent home.
  void HandleCreatedObject(TYShareItem& item);
  void TakeBack(TYBehaviour& item);
  int32_t CountItems() const;

  int32_t availItemsCount = -1;  // not counted yet
};

// Fills in a reference that a load has lost.
inline void FindAgain(Ref<Transform>& lost, const RSceneObject& reference) {
  if (!lost && reference.IsAssigned()) lost = reference.Target()->transform;
}

}
