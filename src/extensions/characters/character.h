#pragma once
#include "engine/engine.h"

namespace Tillory::Extensions {

// Whether it is somebody. There is nobody yet.
inline bool IsCharacter(const SceneObject&) { return false; }

}
