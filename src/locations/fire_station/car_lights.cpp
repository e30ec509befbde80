#include "locations/fire_station/car_lights.h"

namespace Tillory::Custom {

void TYCFireStationCarLights::StartLights() {
  ++clickCount;
  siren.Play();
}

void TYCFireStationCarLights::StopLights() {
  clickCount = 0;
  siren.Stop();
}

}
