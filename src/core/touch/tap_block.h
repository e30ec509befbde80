#pragma once
#include "core/behaviour.h"

// No taps for a while. No save holds that, so nothing is dead after a restart.
namespace Tillory::Core {

// A private member of a prop that ignores taps:
//   if (block.IsOn()) return;
//   block.For(2);
class TapBlock {
 public:
  void For(float seconds) { until = Clock::Now() + seconds; }
  void Lift() { until = 0; }
  bool IsOn() const { return Clock::Now() < until; }

 private:
  double until = 0;
};

// Touches and toys pass through it for so long, or until the next save. Called again, the time begins anew.
void SwitchOffFor(Collider& collider, float seconds);

// What SwitchOffFor leaves beside the collider.
class [[not_saved]] TYColliderPause : public Behaviour {
 private:
  friend void SwitchOffFor(Collider& collider, float seconds);
  void EndPause();

  Ref<Collider> paused;
};

}
