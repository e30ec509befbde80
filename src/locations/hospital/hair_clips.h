#pragma once
#include "core/response.h"

namespace Tillory::Custom {

// Clips fall out of the hair of who comes into the socket beside it, and whatever else sits on them like that.
class TYCRemoveShifter : public TYResponse {
 public:
  bool onlyHide = false;     // only stored
  bool removeHiden = false;  // also what they put away to sleep

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& toy) override;
};

}
