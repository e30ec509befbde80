#pragma once

// All that a component needs of the engine. Precompiled: keep it small and settled.
#include "engine/log.h"
#include "engine/math.h"
#include "engine/objects/component.h"
#include "engine/objects/event.h"
#include "engine/objects/object.h"
#include "engine/objects/registry.h"
#include "engine/objects/routine.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/transform.h"
#include "engine/time/clock.h"

namespace Tillory {
// What these hold is known in every location without a prefix.
inline namespace Core {}
inline namespace Extensions {}
}
