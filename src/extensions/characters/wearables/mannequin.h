#pragma once
#include "extensions/characters/character_kinds.h"
#include "extensions/characters/character_parts.h"
#include "extensions/characters/wearables/clothing.h"

namespace Tillory::Extensions {

// A figure that is dressed like somebody. It may lack any of the slots: a hanger has only that of the outfit.
class TYECharacterMannequin : public TYBehaviour {
 public:
  CharacterBodyType bodyType = CharacterBodyType::Adult;
  ClothStateType outfitState = ClothStateType::Standing;
  CharacterSocketData socketData;
  CharacterVisualData visualData;
  // Where shoes put their two pictures, inside the shoe slot.
  [[not_saved]] Vector2 rightShoePos;
  [[not_saved]] Vector2 leftShoePos;
  [[not_saved]] float rightShoeRot = 0;
  [[not_saved]] float leftShoeRot = 0;

  // Sorts the slots, chooses the hair and shows or hides the wig. For none, what the slot holds counts.
  void SortHatAndMask(Ref<TYEHat> hat = {}, Ref<TYEMask> mask = {}, Ref<TYEWig> wig = {});
  void HideWig();
  void ShowWig();

 private:
  void OnCreated();
  void SetupShoes();
  void RemoveItem(TYSocket& slot, TYDraggableObject& item);
};

// Says for which body a figure is made, and does nothing.
class TYEMannequin : public TYBehaviour {
 public:
  CharacterBodyType bodyType = CharacterBodyType::Adult;
};

}
