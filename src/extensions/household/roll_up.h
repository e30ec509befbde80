#pragma once
#include "core/interactive.h"

namespace Tillory::Extensions {

// The base of what a tap rolls up, and the next one lets down again: a blind, a shutter. It hangs from its pivot. How
// high it is says how it is, also after a restart.
class RollUp : public TYInteractive {
 public:
  Ref<AudioClip> sound;

  bool IsUp() const { return isUp; }

 protected:
  RollUp() = default;
  virtual float HeightWhenUp() const = 0;  // as a share of the whole
  virtual void HandleChange() {}           // it is up, or begins to come down; also at each start

  virtual void OnStarted();
  void OnPointerDown(Sender sender, Vector2 position) override;
  void Roll(bool up, float seconds);  // also from the middle of its way

 private:
  Routine YRoll(bool up, float seconds);
  void SetUp(bool value);

  bool isUp = false;
  RoutineHandle rolling;
  OwnSound ac{*this, sound};
};

}
