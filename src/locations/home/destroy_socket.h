#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom {

// Makes the socket on its object a bin: what comes in leaves play at the end of that frame.
class TYCHomeDestroySocket : public TYBehaviour {
 private:
  void OnStarted();
  void MySocket_OnReceivedObject(Sender, TYDraggableObject& toy);
  Routine MyReceive(Ref<TYDraggableObject> toy);

  Ref<TYSocket> mySocket;
};

}
