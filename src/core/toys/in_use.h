#pragma once

namespace Tillory {
class Transform;
}

namespace Tillory::Core {

class TYDraggableObject;

// A finger has it, somebody holds, wears or eats it, or something that a child put there lies in it. Nothing takes such
// a toy away by itself.
bool IsInUse(const TYDraggableObject& toy);

// Toys alone, right below a place without a socket. What else is there may be a sound that was heard at it.
int CountToysOn(const Transform& place);

}
