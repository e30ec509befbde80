#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom {

// The ladder between the control room and the helipad.
class TYCFireStationOpenLadder : public TYBehaviour {
 public:
  bool isanim = false;
  bool isgoingdown = false;  // it is down, or on the way there

  void Lace() { isgoingdown = !isgoingdown; }  // pulls its cord
};

}
