#pragma once
#include "extensions/characters/character_kinds.h"
#include "extensions/characters/character_parts.h"
#include "extensions/characters/wearables/clothing.h"

namespace Tillory::Extensions {

// A figure that is dressed like somebody.
class TYECharacterMannequin : public TYBehaviour {
 public:
  CharacterBodyType bodyType = CharacterBodyType::Adult;
  ClothStateType outfitState = ClothStateType::Standing;
  CharacterSocketData socketData;
  CharacterVisualData visualData;
};

}
