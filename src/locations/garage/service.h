#pragma once
#include "core/behaviour.h"

// What a car lacks, and what its repair gives it.
namespace Tillory::Custom {

// On the battery, where the tester finds it.
class TYCGarageCharged : public TYBehaviour {
 public:
  bool charged = false;
};

// On the socket of the fuel filler.
class TYCGarageGasFillUp : public TYBehaviour {
 public:
  float gasLvl = 0;  // percent
};

// On the socket of the oil filler.
class TYCGarageOilFunellSocket : public TYBehaviour {
 public:
  bool oil = false;
};

}
