#pragma once
#include "extensions/characters/props/skateboard.h"

namespace Tillory::Extensions {

// A two-wheeler for one who stands. It rolls as a skateboard does.
class TYCAirportSegway : public TYESkateboard {
 public:
  Ref<SceneObject> wheelToRotate;

 private:
  void OnFrame() { TurnWheel(wheelToRotate); }
};

}
