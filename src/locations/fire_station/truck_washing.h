#pragma once
#include "extensions/household/washable.h"

namespace Tillory::Custom {

class TYCFireStationFireAmbulanceTruck;

// The side of a vehicle, which a sponge washes: its mud comes off all at once.
class TYCFireStationPolygon : public Extensions::TYEPolygon {  // its cleanTime counts the moves of the sponge
 public:
  Ref<TYCFireStationFireAmbulanceTruck> truck() const;
  bool MoveWashParticle(Vector2 point) override;  // true when it is still muddy
  void ShowCleanParticle() override;
  bool IsInArea(Vector2 point) const { return Contains(polyDefault, point); }
};

// For scenes that have it: it does nothing.
class TYCFireStationCarCleaner : public TYBehaviour {};

}
