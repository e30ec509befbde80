#include "extensions/food/juice_machine.h"

namespace Tillory::Custom::Bakery {

void TYCBakeryJuiceMachine::ShowPouring(bool pours) {
  if (leverOn) leverOn->SetActive(pours);
  if (leverOff) leverOff->SetActive(!pours);
}

}
