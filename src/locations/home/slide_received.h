#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom {

// Beside a socket: what it takes slides to the destination, and can be touched again there. It stays in the socket.
class TYCHomeSlideReceived : public TYBehaviour {
 public:
  [[needed]] Ref<Transform> destination;
  float speed = 0.1f;  // the share of the way in a frame

 private:
  struct Ride {
    Ref<TYDraggableObject> rider;
    std::vector<Ref<Collider>> switchedOff;
    RoutineHandle motion;
  };

  void OnStarted();
  void Socket_OnReceivedObject(TYSocket& socket, TYDraggableObject& toy);
  Routine Slide(Ref<TYDraggableObject> toy);
  void Put(TYDraggableObject& toy, float share);
  void EndRide(Sender, TYDraggableObject& toy);
  void OnBeforeSave();

  std::vector<Ride> rides;
};

}
