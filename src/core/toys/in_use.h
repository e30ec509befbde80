#pragma once
#include <vector>

#include "engine/engine.h"

namespace Tillory {
class Transform;
}

namespace Tillory::Core {

class TYDraggableObject;

// A finger has it, somebody holds, wears or eats it, it is packed in a present or the like, or something that a child
// put there lies in it. Nothing takes such a toy away by itself.
bool IsInUse(const TYDraggableObject& toy);

// Of these, the oldest first, the one that a machine takes back: what lies in an open bag or in its place goes last.
// There may be none.
Ref<TYDraggableObject> FindOldestUnused(const std::vector<Ref<TYDraggableObject>>& toys);

// All that have one of these numbers and don't wait in a pool, wherever a child has carried them.
std::vector<Ref<TYDraggableObject>> FindInPlay(const std::vector<int32_t>& numbers);

// Toys alone, right below a place without a socket. What else is there may be a sound that was heard at it.
int CountToysOn(const Transform& place);

}
