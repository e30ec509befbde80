#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Custom {

// Flies once round the station with whoever sits in it.
class TYCFireStationHelicopterMovement : public TYBehaviour {
 public:
  RComponent particleCR, particleInstantiate;  // its smoke

  Delegate OnFinished;  // it has landed
  Event<> OnHelicopterTakeOff;

  void StartFlying() { OnHelicopterTakeOff(); }
  void ResetSmoke() {}
};

}
