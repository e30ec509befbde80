#include "locations/fire_station/car_doors.h"

#include "core/motions.h"

namespace Tillory::Custom {

void TYCFireStationCarScaleDoors::CloseDoor() {
  StopAllRoutines();
  StartRoutine(ScaleTo(*this, {1, 1}, 0.2f));
}

}
