#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom {

// Beside the button of a stove: each press mirrors its picture.
class TYCHauntedHouseStoveOn : public TYBehaviour {
 private:
  void OnStarted();
  void Mirror();
};

}
