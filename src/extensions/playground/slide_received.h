#pragma once
#include "extensions/behaviours/sockets/slide_ride.h"

namespace Tillory::Custom {

// Beside a socket: what it takes slides to the destination, and can be touched again there. It stays in the socket.
class TYCHomeSlideReceived : public Extensions::SlideRide {
 public:
  [[needed]] Ref<Transform> destination;
  float speed = 0.1f;  // the share of the way in a frame

 private:
  void OnStarted() { TakeRiders(); }
  std::optional<Way> WayOf(TYDraggableObject& rider) override;
};

}
