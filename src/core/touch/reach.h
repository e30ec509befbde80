#pragma once
#include "core/behaviour.h"

// What lies in a shut drawer, or in an oven that runs.
namespace Tillory::Core {

// Fingers pass through the place and through all that lies in it, and its sockets and boards take nothing more. What
// leaves it can be touched at once, and no save holds this: whoever keeps something shut says so again at the start.
void SetWithinReach(SceneObject& place, bool isWithinReach);
bool IsWithinReach(const SceneObject& thing);

// What SetWithinReach leaves on the place.
class [[not_saved]] TYOutOfReach : public Behaviour {};

}
