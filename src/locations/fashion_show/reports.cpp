#include "locations/fashion_show/reports.h"

#include "locations/fashion_show/backdrops.h"

namespace Tillory::FB {

void FB_RoomsPhotoBackground::Subscribe() {
  Hear(Resolve(photoBackgroundReference, photoBackground), &Custom::TYCFashionShowChangeBackground::OnBackgroundChanged,
       &FB_RoomsPhotoBackground::SendEvent);
}

}
