#pragma once
#include "engine/engine.h"

namespace Tillory::Extensions {

// Whether it is somebody.
bool IsCharacter(const SceneObject& object);

}
