#include "locations/street/reports.h"

#include "locations/street/ovens.h"

namespace Tillory::FB {

void FB_RoomsHomeOven::Subscribe() {
  if (!ovenReference.IsAssigned()) Resolve(ovenReference, first);
  ovens = ovenReference.IsAssigned() ? ovenReference.Target()->GetComponents<Custom::Street::TYCStreetOven>()
                                     : decltype(ovens)();
  for (auto& oven : ovens) Hear(oven, &Custom::Street::TYCStreetOven::OnOvenCooking, &FB_RoomsHomeOven::SendEvent);
}

}
