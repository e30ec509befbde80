#include "extensions/characters/wearables/shoes.h"

#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

void TYEShoes::ShoesStates::NormalSetup() {
  for (auto& shoe : {LeftRenderer, RightRenderer}) {
    if (!shoe) continue;
    shoe->SetEnabled(true);
    shoe->flipX = shoe == LeftRenderer;
  }
}

void TYEShoes::ShoesStates::SleepSetup() {
  for (auto& shoe : {LeftRenderer, RightRenderer}) {
    if (shoe) shoe->flipX = false;
  }
}

}
