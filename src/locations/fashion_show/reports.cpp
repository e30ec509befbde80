/*
 * Connects each report's SendEvent to the event of its object. The backdrop reports once it is
 * down, the hood as soon as it starts to go down.
 */
#include "locations/fashion_show/reports.h"

#include "locations/fashion_show/backdrops.h"
#include "locations/fashion_show/hair_conditioner.h"

namespace Tillory::FB {

void FB_RoomsPhotoBackground::Subscribe() {
  Hear(Resolve(photoBackgroundReference, photoBackground), &Custom::TYCFashionShowChangeBackground::OnBackgroundChanged,
       &FB_RoomsPhotoBackground::SendEvent);
}

void FB_RoomsHairConditioner::Subscribe() {
  Hear(Resolve(hairConditionerReference, hairConditioner),
       &Custom::TYCFashionShowHairConditionerMachine::OnConditionerStart, &FB_RoomsHairConditioner::SendEvent);
}

}
