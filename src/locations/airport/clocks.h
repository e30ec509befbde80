#pragma once
#include "core/interactive.h"

// Clocks that don't tell the time.
namespace Tillory::Custom::Airport {

// A tap spins its first two children, the hands.
class TYCAirportClocks : public TYInteractive {
 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
};

// A hand that spins by itself every now and then.
class TYCAirportMiniClock : public TYBehaviour {
 public:
  void RotateClock();

 private:
  void OnStarted() { CallRepeatedly("RotateClock", 0, 5); }
};

}
