#pragma once
#include "extensions/behaviours/frames/sprite_cycle.h"

namespace Tillory::Custom {

// Each press shows its next picture.
class TYCHomeOnClickSprite : public Extensions::SpriteCycle {};

}
