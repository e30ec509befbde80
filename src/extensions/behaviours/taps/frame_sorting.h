#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom::Apartment {

// Beside the frames of a door: it is drawn in front of its shelves while it is shut, and behind them while it is open.
// Its object has no StandsInRoom.
class TYCApartmentSortingGroupChanger : public TYBehaviour {
 public:
  int32_t sortingClosed = 0, sortingOpen = 0;

 private:
  void OnFrame();
};

}
