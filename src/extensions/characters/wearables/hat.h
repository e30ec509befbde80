#pragma once
#include "extensions/characters/wearables/cloth_item.h"

namespace Tillory::Extensions {

// A hat.
class TYEHat : public TYEClothItem {
 public:
  using HatState = ClothLooks;

  HatState hatStates;
  HatEffect effect = HatEffect::None;
  bool forceMaskBack = false;  // it lies over a mask that wants to be in front
  bool discardWhenSleeping = true;
};

}
