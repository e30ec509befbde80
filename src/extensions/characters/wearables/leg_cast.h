#pragma once
#include "core/interactive.h"

namespace Tillory::Extensions {

// A cast for one leg.
class TYELegCast : public TYInteractive {
 public:
  float leftRotationStanding = 0, rightRotationStanding = 0, leftRotationSitting = 0, rightRotationSitting = 0;
  bool left = false;
};

}
