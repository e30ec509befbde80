#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom {

// The street lamps below it, which each mission finds whole.
class TYCMissionLamps : public TYBehaviour {
 public:
  void SetLamps() {}  // mends them
};

}
