#pragma once
#include "extensions/characters/wearables/cloth_item.h"

namespace Tillory::Extensions {

// A wig, or a hair extension.
class TYEWig : public TYEClothItem {
 public:
  Ref<Sprite> headSprite, holdSprite, idleSprite;
  bool actAsHairExtension = false;  // it stays under a hat
  bool goBehindHair = true;
  WigEffect effect = WigEffect::None;
};

}
