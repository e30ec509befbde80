#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom::Hotel {

// Beside the socket of a bottle bin: a bottle that is still turning upright after it has poured stops that.
class TYCBottleTrash : public TYBehaviour {
 private:
  void OnStarted();
  void HandleRecevie(Sender, TYDraggableObject& bottle);
};

}
