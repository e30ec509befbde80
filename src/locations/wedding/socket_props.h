#pragma once
#include "core/response.h"

namespace Tillory::Custom {

// On a socket for one thing, a vase: while it holds that, all others pass it by.
class TYCWeddingDisableBxclIfFull : public TYResponse {
 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& draggable) override;
  void OnRemovedObject(TYSocket& socket, TYDraggableObject& draggable) override;
};

}
