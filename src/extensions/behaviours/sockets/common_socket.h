#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom {

// Of all sockets that have one, in whatever room, only one is in use: a sofa's seat, or its mattress.
class TYCHomeCommonSocket : public TYBehaviour {
 public:
  bool discardAll = false;  // or else it is emptied by the others, but never empties them

 private:
  void OnStarted();
  void Socket_OnReceivedObject(TYSocket& socket, TYDraggableObject& toy);

  static inline std::vector<Ref<TYSocket>> sockets;
};

bool HoldsSomebody(const TYSocket& socket);  // a person or a pet

}
