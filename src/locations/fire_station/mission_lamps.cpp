#include "locations/fire_station/mission_lamps.h"

namespace Tillory::Custom {

// No save knows that one is broken.
void TYCFireStationStreetLights::OnStarted() {
  BreakingLamp::OnStarted();
  if (lightBroke) lightBroke->SetEnabled(false);
}

void TYCMissionLamps::SetLamps() {
  for (auto& lamp : GetComponentsBelow<TYCFireStationStreetLights>()) lamp->WorkingAgain();
}

}
