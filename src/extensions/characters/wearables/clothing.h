#pragma once
#include "extensions/characters/wearables/cloth_item.h"

namespace Tillory::Extensions {

enum class ClothStateType : int32_t { Standing = 0, Sitting = 1, Folded = 4 };

// An outfit.
class TYEClothing : public TYEClothItem {
 public:
  struct StateObjects {
    Ref<SceneObject> standing, sitting;
  };

  bool babySize = false;  // for babies alone, or else for all others
  StateObjects adultSet, childSet, babySet;
  Ref<SceneObject> folded;
  bool forceGlovesBack = false, forceShoesBack = false;  // they are drawn behind it
};

}
