#pragma once
#include "extensions/behaviours/motion/teleporter.h"

namespace Tillory::Custom {

// The museum's pod. Whoever is on the way when the game is saved arrives at once, and the camera stays here.
class TYCTeleporter : public Extensions::TYETeleporter {
 private:
  void OnBeforeSave();
};

}
