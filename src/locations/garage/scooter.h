#pragma once
#include "extensions/characters/props/skateboard.h"

namespace Tillory::Extensions {

// A scooter with a bar to hold on to. It rolls as a skateboard does.
class TYCGarageSchooter : public TYESkateboard {
 public:
  Ref<SceneObject> wheelToRotate1, wheelToRotate2;

 private:
  void OnFrame() {
    TurnWheel(wheelToRotate1);
    TurnWheel(wheelToRotate2);
  }
};

}
