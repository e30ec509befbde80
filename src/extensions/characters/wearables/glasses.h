#pragma once
#include "extensions/characters/wearables/cloth_item.h"

namespace Tillory::Extensions {

// A pair of glasses, which can be taken off the nose again.
class TYEGlasses : public TYEClothItem {
 public:
  Ref<Sprite> normal;  // only stored

 protected:
  void OnCreated() override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
};

}
