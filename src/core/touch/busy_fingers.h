#pragma once
#include "core/behaviour.h"

namespace Tillory::Core {

// A game has ended by itself, and this has come up under fingers that are still busy with it: neither it nor anything
// below it answers them until they rest for a moment. Who goes on for long means it.
void IgnoreBusyFingers(SceneObject& screen);
bool IgnoresFingers(const SceneObject& thing);

// What this leaves on the screen.
class [[not_saved]] TYBusyFingers : public Behaviour {
 public:
  double until = 0, latest = 0;

 private:
  void OnCreated();
  void GoOn();
};

}
