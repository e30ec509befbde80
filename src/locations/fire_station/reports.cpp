/*
 * Resolves the helicopter from its reference and has SendEvent answer its OnHelicopterTakeOff.
 */
#include "locations/fire_station/reports.h"

#include "locations/fire_station/helicopter.h"

namespace Tillory::FB {

void FB_RoomsPoliceHelicopter::Subscribe() {
  Hear(Resolve(helicopterReference, helicopter), &Custom::TYCFireStationHelicopterMovement::OnHelicopterTakeOff,
       &FB_RoomsPoliceHelicopter::SendEvent);
}

}
