#pragma once
#include "core/behaviour.h"

namespace Tillory::Core {

// The layout of the world map.
class GPSLayout : public TYBehaviour {
 public:
  int32_t version = 0;
};

}
