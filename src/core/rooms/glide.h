#pragma once
#include "core/motions.h"

namespace Tillory::Core {

// Takes the view along with what drives or runs off to that place of its room, as far as is needed to see it there.
// Only who watches it comes along, and a finger on the screen ends it.
//
//   StartRoutine(GlideAlong(*truck, gate.x, 1.5f));
Motion GlideAlong(const SceneObject& thing, float x, float seconds);

}
