#pragma once
#include "extensions/behaviours/taps/sprite_cycle.h"

namespace Tillory::Custom {

// Each press shows its next picture.
class TYCHomeOnClickSprite : public Extensions::SpriteCycle {};

}
