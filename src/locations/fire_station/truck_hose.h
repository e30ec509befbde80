#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom {

// The nozzle of the fire truck's hose.
class TYCFireStationTruckHose : public TYBehaviour {
 public:
  void GoBack();  // into its holder
};

}
