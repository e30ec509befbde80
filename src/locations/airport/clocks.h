#pragma once
#include "core/behaviour.h"

// Clocks that don't tell the time.
namespace Tillory::Custom::Airport {

// A tap spins its first two children, the hands.
class TYCAirportClocks : public TYBehaviour {
 private:
  void OnStarted();
  void TappedOnClock();
};

// A hand that spins by itself every now and then.
class TYCAirportMiniClock : public TYBehaviour {
 public:
  void RotateClock();

 private:
  void OnStarted() { CallRepeatedly("RotateClock", 0, 5); }
};

}
