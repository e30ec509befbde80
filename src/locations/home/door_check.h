#pragma once
#include "core/behaviour.h"
#include "core/sockets/socket.h"

namespace Tillory::Custom {

// On the door of a cupboard: it can't be touched while something large is inside. Nothing is piled up in there.
class TYCHomeDoorCheck : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> socket;
  Vector2 limit;  // the largest width and height that are still small

 private:
  void OnStarted();
  void ReceivedObject(TYSocket&, TYDraggableObject& toy);
  Routine SpringOpen();
  void RemovedObject(TYSocket&, TYDraggableObject& toy);
  bool HoldsLarge() const;
  bool IsLarger(const TYDraggableObject& toy) const;
  void SetDoor(bool canBeTouched);
};

}
