#pragma once
#include "core/behaviour.h"
#include "core/sockets/socket.h"

namespace Tillory::Extensions {

// Beside a socket: shows a blanket, say, while that holds anything.
class TYEShownWhileOccupied : public TYBehaviour {
 public:
  Ref<SceneObject> shown;

 private:
  Routine OnStarted();
  void Show();

  Ref<TYSocket> socket;
};

}
