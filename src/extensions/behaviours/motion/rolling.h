#pragma once
#include "core/motions.h"

namespace Tillory {
class Collider;
}

// For toys that roll along what they were put on.
namespace Tillory::Extensions {

// The x at which a floor ends to the right of a place; of a polygon, the first quarter unit beyond it.
float RightEndOfFloor(const Collider& floor, Vector2 from);
// At an even speed, in units a second. It breaks off when the toy is taken; one that is nearly there stays.
Motion RollTo(TYDraggableObject& toy, float x, float speed);

}
