/*
 * Gives the shared roll-up code the height that a raised blind keeps.
 */
#pragma once
#include "extensions/household/roll_up.h"

namespace Tillory::Custom {

// A window's blind.
class TYCFireStationJalousieScale : public Extensions::RollUp {
 private:
  float HeightWhenUp() const override { return 0.2f; }
};

}
