#pragma once
#include "core/behaviour.h"

// What lies in a shut drawer, or in an oven that runs.
namespace Tillory::Core {

class TYSocket;

// Fingers pass through the place and through all that lies in it, and its sockets and boards take nothing more. What
// leaves it can be touched at once, and no save holds this: whoever keeps something shut says so again at the start.
void SetWithinReach(SceneObject& place, bool isWithinReach);
bool IsWithinReach(const SceneObject& thing);

// The same where nothing hides the toys by itself, such as below sand: their pictures are off, too. It is said again
// when a toy has come into the place. Whoever leaves it can be seen at once.
void SetConcealed(TYSocket& place, bool isConcealed);
bool IsConcealed(const SceneObject& thing);

// What these leave on the place.
class [[not_saved]] TYOutOfReach : public Behaviour {
 public:
  bool conceals = false;
};

}
