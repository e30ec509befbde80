#pragma once
#include "core/interactive.h"

namespace Tillory::Custom {

// The base of props that one tap switches on and the next one off. Each keeps its own flag, as only some are saved.
class TapSwitch : public TYInteractive {
 protected:
  TapSwitch() = default;
  virtual bool& IsOn() = 0;
  virtual void Switched() = 0;  // by a tap; the flag is the new one

  void OnPointerDown(Sender, Vector2) override {
    IsOn() = !IsOn();
    Switched();
  }
};

}
