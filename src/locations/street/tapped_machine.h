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
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Ref<Extensions::TYEClickObjectAnimation> frames;
};

}
