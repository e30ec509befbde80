/*
 * Counts the sponge's moves over a vehicle's side and hides the mud of the truck above it when
 * they suffice.
 */
#include "locations/fire_station/truck_washing.h"

#include "locations/fire_station/truck.h"

namespace Tillory::Custom {

Ref<TYCFireStationFireAmbulanceTruck> TYCFireStationPolygon::truck() const {
  return GetComponentAbove<TYCFireStationFireAmbulanceTruck>();
}

bool TYCFireStationPolygon::MoveWashParticle(Vector2 point) {
  if (!IsInArea(point)) return false;
  if (auto foam = Foam()) {
    foam->transform.SetPosition({point, 0});
    if (foam->object.IsActive()) foam->Emit(2);
  }
  // From 3, the third move inside the area cleans; isShowParticle keeps later ones from doing it
  // again.
  if (--_cleanTime <= 0 && !isShowParticle) ShowCleanParticle();
  // Asked after the cleaning, so the move that cleans already gives false.
  return truck() && truck()->HasMud();
}

void TYCFireStationPolygon::ShowCleanParticle() {
  isShowParticle = true;
  StopWashParticle();
  if (truck()) truck()->HideMud();
  if (cleanParticle) cleanParticle->Play();
}

}
