/*
 * Ties the mask in the car's body to the door's pictures: off at their start, on at their end.
 */
#include "locations/garage/car_door.h"

#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

void TYCGarageCarDoor::OnStarted() {
  auto pictures = GetComponent<Extensions::TYEClickObjectAnimation>();
  if (!Needs(pictures, "its pictures")) return;
  pictures->onStartAnimReached.Add(*this, &TYCGarageCarDoor::HandleShut);
  pictures->onEndAnimReached.Add(*this, &TYCGarageCarDoor::HandleOpen);
  // No event has come yet, so the first state is asked for.
  opening->SetEnabled(pictures->IsOpen());
}

}
