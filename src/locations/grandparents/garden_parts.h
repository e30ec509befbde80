#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom::Grandparents {

// Gives the tiled picture beside it a size, again whenever the camera enters a room.
class TYCGrandparentSpriteTiler : public Behaviour {
 public:
  float newHeight = 0, newWidth = 0;

 private:
  void OnStarted();
  void ResetRenderer();
};

// Beside a socket, which then takes no watering cans and no seed bags.
class TYCGrandparentsIgnoreWateringCan : public TYBehaviour {
 private:
  void OnStarted();
  bool IgnoreDraggable(TYDraggableObject& draggable, Vector2);
};

}
