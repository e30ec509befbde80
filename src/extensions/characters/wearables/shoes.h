#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

class TYECharacterController;

// A pair of shoes.
class TYEShoes : public TYInteractive {
 public:
  // Both pictures have their toe to the left. The data asset places them on the feet.
  struct ShoesStates {
    Ref<SpriteRenderer> LeftRenderer, RightRenderer;

    void NormalSetup();  // worn by somebody who is awake
    void SleepSetup();
  };

  ShoesStates shoesStates;
  bool behindClothing = false;

  Ref<TYECharacterController> Character() const { return character; }  // who wears them

 protected:
  Ref<TYECharacterController> character;
};

}
