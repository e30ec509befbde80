/*
 * Rebuilds the list of ovens below the referenced object, and sends an event when one begins to
 * cook.
 */
#include "locations/street/reports.h"

#include "locations/street/ovens.h"

namespace Tillory::FB {

void FB_RoomsHomeOven::Subscribe() {
  ovens.clear();
  if (IsFound(ovenReference)) ovens = ovenReference.Target()->GetComponentsBelow<Custom::Street::TYCStreetOven>();
  for (auto& oven : ovens) Hear(oven, &Custom::Street::TYCStreetOven::OnOvenCooking, &FB_RoomsHomeOven::SendEvent);
}

}
