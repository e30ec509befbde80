#pragma once
#include "extensions/behaviours/taps/click_object_animation.h"
#include "extensions/household/microwave.h"

namespace Tillory::Custom {

// When the food is hot its door springs open.
class TYCAirportMicrowave : public Extensions::Microwave {
 public:
  bool isOpen = false;  // only stored: the door's pictures tell

 private:
  void Ready() override { Frames()->PlayAnimation(); }
};

}
