#include "extensions/household/tools.h"

#include "engine/physics/queries.h"

namespace Tillory::Extensions {

Ref<Collider> ColliderUnderTip(Vector2 tip) { return Physics::OverlapPoint(tip, Layers::Mask("L_INTERACTIVE")); }

bool IsFloorAt(Vector2 point) { return static_cast<bool>(Physics::OverlapPoint(point, Layers::Mask("L_FLOOR"))); }

}
