#include "locations/grandparents/water.h"

#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom::Grandparents {

void ShowWater(bool isOn, const Ref<Extensions::TYEInstantiateParticleSystem>& jet, OwnSound& sound,
               TYClickableObject& tap) {
  if (jet) isOn ? jet->Play() : jet->Stop();
  isOn ? sound.KeepPlaying() : sound.Stop();
  auto pictures = tap.GetComponentsBelow<SpriteRenderer>();
  for (size_t i = 0; i < pictures.size(); ++i) pictures[i]->SetEnabled((i == 1) == isOn);
}

}
