#pragma once
#include "engine/engine.h"

namespace Tillory::Extensions {
class TYEPetController;
}

namespace Tillory::Custom {

// A jet of water on a box around a place, from so many seconds on until it is stopped: again and again it makes the
// fires there smaller by their speed, and washes the pets.
Routine SprayWater(Ref<Transform> middle, Vector2 size, LayerMask layers, float after,
                   void (*wash)(Extensions::TYEPetController&));

}
