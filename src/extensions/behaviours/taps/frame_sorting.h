#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom::Apartment {

// Beside the frames of a door: it is drawn behind its shelves when it has come open, and in front of them while it moves
// or is shut. Its object has no StandsInRoom.
class TYCApartmentSortingGroupChanger : public TYBehaviour {
 public:
  int32_t sortingClosed = 0, sortingOpen = 0;

 private:
  void OnFrame();
};

}
