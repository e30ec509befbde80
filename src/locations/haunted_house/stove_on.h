#pragma once
#include "core/interactive.h"

namespace Tillory::Custom {

// Beside the button of a stove: each press mirrors its picture.
class TYCHauntedHouseStoveOn : public TYInteractive {
 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

}
