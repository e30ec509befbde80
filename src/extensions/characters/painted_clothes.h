#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sprite.h"

namespace Tillory::Extensions {

class TYECharacterController;

// What somebody has on while their outfit slot is empty. It stands on a picture below their body.
class TYEPaintedClothes : public TYBehaviour {
 public:
  Ref<Sprite> standing, sitting, baby;

 private:
  void OnStarted();
  void Show();

  Ref<TYECharacterController> character;
};

}
