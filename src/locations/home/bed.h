#pragma once
#include "extensions/characters/beds.h"

namespace Tillory::Custom {

// Beside a socket: who lies down gets the blanket, and whoever gets up takes it away.
class TYCHomeBed : public Extensions::SleepersBlanket {
 public:
  Ref<SceneObject> blanket;

 private:
  Ref<SceneObject> Blanket() const override { return blanket; }
};

}
