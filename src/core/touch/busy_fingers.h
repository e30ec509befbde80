#pragma once
#include "core/behaviour.h"

namespace Tillory::Core {

// A game has ended by itself, and this has come up under fingers that are still busy with it: neither it nor anything
// below it answers them for 1.5 seconds. What would take something from the child waits until they rest for a moment,
// or so many seconds at most: who goes on for long means it.
void IgnoreBusyFingers(SceneObject& screen, double mostSeconds = 1.5);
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
