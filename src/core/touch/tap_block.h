#pragma once
#include "core/behaviour.h"

// No taps for a while. No save holds that, so nothing is dead after a restart.
//
//   SwitchOff(*lever);                  // until it is switched on again, or after a restart
//   co_await Seconds(3);
//   if (lever) SwitchOn(*lever);
//   SwitchOffFor(*bell, 0.5f);          // for a time, or until the game is left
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

// Touches and toys pass through it until SwitchOn. Every save holds it on, and the game goes on with it off.
void SwitchOff(Collider& collider);
void SwitchOn(Collider& collider);  // also what SwitchOffFor has switched off
void SwitchOnOrOff(const Ref<Collider>& collider, bool isOn);  // either of them; there may be none

// Touches and toys pass through it for so long, or until the next save. Called again, the time begins anew.
void SwitchOffFor(Collider& collider, float seconds);

// What SwitchOff leaves beside the collider.
class [[not_saved]] TYColliderLock : public Behaviour {
 private:
  friend void SwitchOff(Collider& collider);
  friend void SwitchOn(Collider& collider);
  friend class TYColliderPause;
  void OpenForSave();
  void CloseAgain();

  Ref<Collider> locked;
};

// What SwitchOffFor leaves beside the collider.
class [[not_saved]] TYColliderPause : public Behaviour {
 private:
  friend void SwitchOffFor(Collider& collider, float seconds);
  friend void SwitchOn(Collider& collider);
  void EndPause();

  Ref<Collider> paused;
};

}
