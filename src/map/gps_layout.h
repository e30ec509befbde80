#pragma once
#include "core/behaviour.h"
#include "core/start/game_information.h"

namespace Tillory::Core {

// The layout of the world map.
class GPSLayout : public TYBehaviour, public IMapLayout {
 public:
  int32_t version = 0;

  int32_t MapVersion() const override { return version; }
};

}
