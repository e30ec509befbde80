#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"

namespace Tillory::Extensions {
class TYEObjectAnimation;
}

namespace Tillory::Custom::Street {

// On the button of a ticket machine: a press pushes a ticket out of the slot.
class TYCStreetTicketMachine : public TYInteractive {
 public:
  [[needed]] Ref<Extensions::TYEObjectAnimation> button, states;  // the last of states has a ticket in the slot
  RComponent ticketSpawner;                                       // the slot's box, which is off without a ticket

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// On the slot, with a spawner that puts the ticket into the finger: prints the next number on it. The number is the
// second child of the ticket's first one. A TYCMallCyclicSpawner beside it brings back the oldest.
class TYCStreetTicketMachineSpawner : public TYBehaviour {
 public:
  RComponent statesAnim, buttonAnim;                 // the machine's two
  std::vector<Ref<TYDraggableObject>> poolChildren;  // only stored

 private:
  void OnStarted();
  void PrintNumber(Sender spawner, TYDraggableObject& ticket);

  int index = 0;
};

}
