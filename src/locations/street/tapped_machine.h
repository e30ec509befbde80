#pragma once
#include "extensions/household/dial_machine.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom::Street {

// The base of ovens and washing machines whose door is frames: the tap that shuts it begins the work.
class TappedMachine : public Extensions::DialMachine {
 protected:
  TappedMachine() = default;
  bool IsOpen() const override;
  void OnStarted() override;

 private:
  void Clicked() { IsOpen() ? End() : Begin(); }

  Ref<Extensions::TYEClickObjectAnimation> frames;
};

}
