#pragma once
#include "core/toys/draggable.h"

namespace Tillory::Core {
class TYSocket;
}

namespace Tillory::Custom {

// Which place of the row a cube is meant for.
class TYCPreschoolCube : public TYBehaviour {
 public:
  int32_t place = -1;
};

// A cube on which others are put: it sends them on to the first free place of a row that is near, and goes there itself
// when one is free again while it carries something.
class TYCPreschoolPlaceCube : public TYBehaviour {
 public:
  [[needed]] std::vector<Ref<TYSocket>> sockets;

 private:
  void OnStarted();
  void HandleOnRecieved(TYSocket& own, TYDraggableObject& toy);
  void HandleOnRemove();
  Ref<TYSocket> FirstFreePlace() const;
};

}
