#include "locations/fire_station/mission_lamps.h"

namespace Tillory::Custom {

// No save knows that one is broken.
void TYCFireStationStreetLights::OnStarted() {
  clickCountOnStart = clickCount;
  if (lightBroke) lightBroke->SetEnabled(false);
  if (click) click->OnPointerDown.Add(*this, &TYCFireStationStreetLights::OnPointerDown);
}

void TYCFireStationStreetLights::OnPointerDown() {
  if (!isWorking) return;
  isWorking = --clickCount != 0;
  if (lightOn) lightOn->SetEnabled(isWorking);
  ac.Play();
  if (isWorking) return;
  brokeSound.Play();
  if (lightBroke) lightBroke->SetEnabled(true);
  if (particleInstantiate) particleInstantiate->Play();
}

void TYCFireStationStreetLights::WorkingAgain() {
  isWorking = true;
  clickCount = clickCountOnStart;
  if (lightOn) lightOn->SetEnabled(true);
  if (lightBroke) lightBroke->SetEnabled(false);
}

void TYCMissionLamps::SetLamps() {
  for (auto& lamp : GetComponentsBelow<TYCFireStationStreetLights>()) lamp->WorkingAgain();
}

}
