#pragma once
#include "core/behaviour.h"

namespace Tillory::Extensions {

// Beside something to eat: its last bite leaves a mask behind, which has waited below it, switched off.
class TYEMaskSpawn : public TYBehaviour {
 public:
  Ref<TYDraggableObject> maskToSpawn;  // none after it has been saved with another room

 private:
  void OnStarted();
  void NoticeEater(Sender, TYHovering& mouth);
  void HandleConsumed();

  Ref<TYDraggableObject> eater;
};

}
