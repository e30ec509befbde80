#pragma once
#include "core/sockets/socket.h"

namespace Tillory::Core {
class TYRoomNavigator;
}

namespace Tillory::Custom {

// The pole from the control room down to the hallway: whoever is put on it slides down, and the camera with them. All
// of its marks are saved with the control room.
class TYCFireStationPole : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> socket;
  [[needed]] Ref<Transform> minYControlRoom;           // in its hole
  [[needed]] Ref<Transform> maxYHallway, minYHallway;  // below the ceiling, and on the ground
  [[needed]] Ref<TYRoomNavigator> downButton;

 private:
  void OnStarted();
  void SocketOnReceivedObject(TYSocket& pole, TYDraggableObject& slider);
  Routine GoToYControlRoom(Ref<TYDraggableObject> character);
};

}
