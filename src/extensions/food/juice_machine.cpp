/*
 * Shows one lever while the machine pours and the other while it doesn't.
 */
#include "extensions/food/juice_machine.h"

#include "core/optional_parts.h"

namespace Tillory::Custom::Bakery {

void TYCBakeryJuiceMachine::ShowPouring(bool pours) {
  ShowThing(leverOn, pours);
  ShowThing(leverOff, !pours);
}

}
