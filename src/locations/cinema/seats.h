#pragma once
#include "extensions/characters/placement_helpers.h"

namespace Tillory::Custom::Cinema {

// A seat in the dark. Soon after they have sat down, people are in the shade, and their hands are closed.
class TYCCinemaShadeCharacters : public Extensions::TYEShadingCharacters {
 protected:
  float SecondsUntilShaded() const override { return 0.2f; }
  bool ClosesHands() const override { return true; }
};

}
