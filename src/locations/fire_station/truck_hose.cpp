#include "locations/fire_station/truck_hose.h"

namespace Tillory::Custom {

// It doesn't leave its holder yet.
void TYCFireStationTruckHose::GoBack() {}

}
