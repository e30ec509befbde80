#pragma once
#include "core/interactive.h"

namespace Tillory::Custom {

// For what is made while the game runs: no save holds it, and it is gone after the next one.
class TYCDestroySceneObjectBeforeSave : public TYBehaviour {
 private:
  void OnCreated() { object.SetDoNotSave(neverSaved); }
  void OnBeforeSave() { Destroy(&object); }
};

}

namespace Tillory::Custom::Bakery {

// A toy that a spawner hands out, and that goes back by itself after a while.
class TYCDestroySpawnedItem : public TYInteractive {
 public:
  float destroyDelay = 0;  // seconds; under a finger they begin anew
  bool dontDestroyIfInSocket = true;

 protected:
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnEnabled() { CallLater("DestroyItem", destroyDelay); }
  void OnDisabled() { CancelCalls("DestroyItem"); }
  void DestroyItem();
};

}
