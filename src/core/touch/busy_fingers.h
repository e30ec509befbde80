#pragma once
#include "core/behaviour.h"

namespace Tillory::Core {

// A game has ended by itself, and this has come up under fingers that are still busy with it: for a moment neither it
// nor anything below it answers them.
void IgnoreBusyFingers(SceneObject& screen);
bool IgnoresFingers(const SceneObject& thing);

// What this leaves on the screen.
class [[not_saved]] TYBusyFingers : public Behaviour {
 public:
  double until = 0;
};

}
