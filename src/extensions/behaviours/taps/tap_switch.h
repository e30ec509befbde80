#pragma once
#include "core/interactive.h"

namespace Tillory::Extensions {

// The base of props that one tap switches on and the next one off: a lamp, a fan, a radio. Each keeps its own flag, as
// only some are saved.
class TapSwitch : public TYInteractive {
 protected:
  TapSwitch() = default;
  virtual bool& IsOn() = 0;
  virtual void Show() = 0;  // what the flag says: after each tap, at each start, and when it is taken out of a cupboard
  virtual void Switched() {}                            // a tap has done that: click!
  virtual OwnSound* SoundWhileOn() { return nullptr; }  // one that loops
  virtual bool SwitchesOnRelease() const { return false; }

  void Switch();  // as a tap does. Buttons elsewhere: knob->OnPointerDown.Add(*this, &TYCLamps::Switch)

  virtual void OnStarted();  // whoever overrides it calls this one last
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnEnabled();
  void ShowAndSound();

  bool hasStarted = false;
};

}
