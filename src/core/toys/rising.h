#pragma once
#include "core/toys/physics_link.h"

namespace Tillory::Core {

// What is lighter than air rests on nothing, and floats away when it is let go.
inline bool Rises(const TYPhysics& toy) { return toy.Rigidbody2D()->GravityScale() < 0; }

}
