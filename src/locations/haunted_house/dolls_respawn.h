#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom {

// Above a sewing machine's fabrics: a doll that is thrown away comes back where its fabric lay, and not in the machine.
// It does its work once, and goes.
class TYCHaunteHouseDollsCorrectRespawnPos : public TYBehaviour {
 private:
  Routine OnStarted();
};

}
