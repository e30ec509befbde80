#include "locations/fire_station/water_tank.h"

namespace Tillory::Custom {

void TYCFireStationTruckWaterLevel::SetWater1(bool on) {
  water1 = on;
  if (!water1 && !water2) StopDraining();
}

void TYCFireStationTruckWaterLevel::SetWater2(bool on) {
  water2 = on;
  if (!water1 && !water2) StopDraining();
}

// It never runs dry yet.
void TYCFireStationTruckWaterLevel::DrainingWater() {}

void TYCFireStationTruckWaterLevel::StopDraining() {
  if (!waterCannonOn && !waterPipeOn && isThereWater) StopAllRoutines();
}

void TYCFireStationTruckWaterLevel::FillTank() { isThereWater = true; }

}
