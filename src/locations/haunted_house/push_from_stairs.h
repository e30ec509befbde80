#pragma once
#include "core/behaviour.h"
#include "engine/physics/contact.h"

namespace Tillory::Custom {

// Beside the surface of a stair: what lands there last slides to the right, the faster the more often it bumps.
class TYCHauntedHousePushFromStairs : public TYBehaviour {
 public:
  float xLimit = 0;  // in the world

 private:
  void OnStarted();
  void HandleCollision(Sender, const Contact& contact);
  Routine Push();

  Ref<TYDraggableObject> draggable;
};

}
