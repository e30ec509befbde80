/*
 * Brings a hose's jet, sound and tap pictures into the same state in one call.
 */
#include "locations/grandparents/water.h"

#include "core/optional_parts.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom::Grandparents {

void ShowWater(bool isOn, const Ref<Extensions::TYEInstantiateParticleSystem>& jet, OwnSound& sound,
               TYClickableObject& tap) {
  PlayOrStop(jet, isOn);
  isOn ? sound.KeepPlaying() : sound.Stop();
  auto pictures = tap.GetComponentsBelow<SpriteRenderer>();
  // On shows the second picture alone; off shows the others.
  for (size_t i = 0; i < pictures.size(); ++i) pictures[i]->SetEnabled((i == 1) == isOn);
}

}
