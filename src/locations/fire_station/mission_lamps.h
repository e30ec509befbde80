#pragma once
#include "extensions/behaviours/taps/breaking_lamp.h"

namespace Tillory::Custom {

// A street lamp that stays broken until the next mission.
class TYCFireStationStreetLights : public Extensions::BreakingLamp {
 protected:
  void OnStarted() override;
};

// The street lamps below it, which each mission finds whole.
class TYCMissionLamps : public TYBehaviour {
 public:
  void SetLamps();  // mends them
};

}
