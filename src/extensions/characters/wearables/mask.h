#pragma once
#include "extensions/characters/wearables/cloth_item.h"

namespace Tillory::Extensions {

// A mask.
class TYEMask : public TYEClothItem {
 public:
  using MaskState = ClothLooks;

  bool blockMouth = false;  // its wearer neither eats nor drinks
  MaskState maskStates;
  bool maskInFront = false;  // of a hat
  bool singleState = false;
  bool keepHairAndWig = true;
  bool discardGlasses = true;
  bool disabledGlassesSocket = false;
};

}
