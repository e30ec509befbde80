#pragma once
#include "core/behaviour.h"

namespace Tillory::Test {

// Who is put on it slides down out of one room, and lands in another one.
class Pole : public TYBehaviour {
 public:
  std::string from, to;
  Vector2 foot, top, ground;  // in the world: the first one in the room where it stands

 private:
  void OnStarted();
  Routine Slide(TYSocket& socket, TYDraggableObject& toy);
};

}
