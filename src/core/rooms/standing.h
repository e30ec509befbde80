#pragma once
#include "engine/engine.h"

namespace Tillory::Core {

// Draws its object by where it is from the start: what stands lower in the room lies in front. On a table or shelf toys
// are drawn in their order, and what can't be moved lies behind them.
class StandsInRoom : public Behaviour {
 private:
  void OnCreated();
};

}
