/*
 * Sounds, flashes and turns to the finger while held; Rest ends sound and flash, at the start too.
 */
#include "locations/fire_station/air_horn.h"

namespace Tillory::Custom {

void TYCFireStationAirHorn::OnPointerDown(Sender, Vector2) {
  ac.Play();
  if (flash) flash->SetEnabled(true);
}

void TYCFireStationAirHorn::OnPointerHold(Sender, Vector2 finger) {
  Vector2 way = finger - WorldPosition();
  // Too near the pivot the direction would jump about. The 90 is for the mouth pointing down: a
  // finger straight below gives -90 + 90 = 0.
  if (way.Length() > 0.1f) SetWorldRotation(std::atan2(way.y, way.x) * 57.29578f + 90);
}

void TYCFireStationAirHorn::Rest() {
  ac.Stop();
  if (flash) flash->SetEnabled(false);
}

}
