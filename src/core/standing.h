#pragma once
#include "engine/engine.h"

namespace Tillory::Core {

// Draws its object by where it is from the start: among the toys of the floor or shelf that it belongs to, or else what
// stands lower in the room in front.
class StandsInRoom : public Behaviour {
 private:
  void OnCreated();
};

}
