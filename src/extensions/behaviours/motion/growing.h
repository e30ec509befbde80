#pragma once
#include "engine/time/tween.h"

namespace Tillory::Extensions {

// Puts an object to one scale at once and tweens it to another, also when it is on such a way or stood still on one
// while it was off.
void GrowAnew(SceneObject& object, const Vector3& from, const TweenSettings& to);

}
