#pragma once
#include <vector>

#include "engine/engine.h"

namespace Tillory::Core {

class TYDraggableObject;

// Machines that never run out bring back the oldest thing that nobody uses. When no such thing is in this app any more,
// one comes back that lies about in another app.
struct Supplies {
  // Of the rooms that are about to be replaced by what was saved, this keeps such things as they were built.
  static void Keep(const std::vector<Ref<SceneObject>>& builtRooms);
  static bool IsKept(const TYDraggableObject& toy);
  // Once all rooms are here. The other app loses its own as soon as this one has been saved.
  static void GiveBack();
};

}
