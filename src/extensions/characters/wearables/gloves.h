#pragma once
#include "engine/sound/audio_clip.h"
#include "extensions/characters/wearables/cloth_item.h"

namespace Tillory::Extensions {

// A glove, or a pair.
class TYEGloves : public TYEClothItem {
 public:
  bool twoHanded = false;
  bool disableHandSocket = false;
  Ref<Sprite> inAirSprite, hangedSprite;  // only stored
  bool behindClothing = false;
  Ref<AudioClip> soundOnPlacementOnChar;
};

}
