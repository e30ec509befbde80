#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

class TYECharacterController;
class TYECharacterMannequin;

enum class ClothType : int32_t {
  NONE = 0,
  SHOE = 1,
  CLOTH = 2,
  WIG = 4,
  HAT = 8,
  NECK = 16,
  MASK = 32,
  GLOVE = 64,
  GLASSES = 128,
  ACCESORY = 256
};
enum class BaseClothState : int32_t { NORMAL, FOLDED, HANGED };

// How much of the wearer's own hair shows under a hat or a wig. Read as flags; without any, it is cut short in front.
enum class HairEffect : uint8_t { None = 0, HideMainHair = 2, HideAllHair = 4, HideNothing = 8 };
using HatEffect = HairEffect;
using WigEffect = HairEffect;
inline bool HasEffect(HairEffect effect, HairEffect flag) {
  return (static_cast<int>(effect) & static_cast<int>(flag)) != 0;
}

// The three pictures of a hat, a mask or a necklace.
struct ClothLooks {
  Ref<Sprite> normal, folded, hanged;
};

// The base of what goes into a slot of somebody, or of a mannequin.
class TYEClothItem : public TYInteractive {
 public:
  ClothType type = ClothType::NONE;
  BaseClothState dragState = BaseClothState::HANGED;

 protected:
  Ref<TYECharacterController> currentCharacter;  // who wears it
  Ref<TYECharacterMannequin> currentMannequin;
};

}
