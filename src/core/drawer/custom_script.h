#pragma once
#include "core/behaviour.h"

namespace Tillory {
class Sprite;
}

namespace Tillory::Core {

// Writes to the log what a toy does over sockets. Whoever wants to know subscribes its handlers to the toy's events.
class CustomScript : public TYBehaviour {
 public:
  Ref<Sprite> sprite;  // only stored
  bool isIn = false;   // it was let go over a socket, and stays in its plane from then on

  void HandleDrag();
  void HandleSocketEnter(Sender, TYSocket& socket);
  void HandleSocketExit(Sender, TYSocket& socket);
  void HandleSocketUp(Sender, TYSocket& socket);
  void HandleSocketDrag(Sender, TYSocket& socket);
  void HandleGround(Sender, Collider&) {}

 private:
  void OnLateFrame();
};

}
