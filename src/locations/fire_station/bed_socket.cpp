/*
 * Counts the sleepers as awake while a station alarm exists and is on.
 */
#include "locations/fire_station/bed_socket.h"

#include "locations/fire_station/station_alarm.h"

namespace Tillory::Custom {

bool TYCFireStationBlinkWhenSleep::AreAwake() const {
  auto alarm = TYCFireStationAllAlarmButton::Instance;
  return alarm && alarm->isOn;
}

}
