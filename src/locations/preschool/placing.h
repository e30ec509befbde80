#pragma once
#include "core/response.h"
#include "extensions/behaviours/sockets/detect_socket_positions.h"

namespace Tillory::Custom {

// A table with a place for each plate.
class TYCPreschoolSocketPoints : public TYCHomeDetectSocketPositions {};

// What lies in the socket on its object is drawn by its height, and all of it in front of the dishes.
class TYCPreschoolSortingInSocket : public TYResponse {
 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& toy) override;
  void OnRemovedObject(TYSocket& sender, TYDraggableObject& toy) override;

 private:
  void Sort(TYSocket& socket);
  Routine YSetOrder(Ref<TYDraggableObject> toy, int sorting);
};

}
