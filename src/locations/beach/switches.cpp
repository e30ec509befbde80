/*
 * Gives three tap switches their own look: each turns isOn into running or resting blades,
 * effects, frames or a flame. Fan and radio first gather the parts that Show uses and then hand on
 * to the start of TapSwitch.
 */
#include "locations/beach/switches.h"

#include "core/optional_parts.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom {

using Extensions::TYEInstantiateParticleSystem;
using Extensions::TYEObjectAnimation;

void TYCBeachFan::OnStarted() {
  if (!Needs(Fill(anim), "its blades")) return;
  // The blades hold the state across a save, so it is read from them before the base starts.
  isOn = anim->isPlaying;
  TapSwitch::OnStarted();
}

void TYCBeachFan::Show() { PlayOrRewind(anim, isOn); }

namespace Beach {

void TYCIslandRadio::OnStarted() {
  particleSystems = GetComponentsBelow<TYEInstantiateParticleSystem>();
  animations = GetComponentsBelow<TYEObjectAnimation>();
  ac.SetVolume(0.5f);
  TapSwitch::OnStarted();
}

void TYCIslandRadio::PlayRadio(bool state) {
  for (auto& effect : particleSystems) PlayOrStop(effect, state);
  for (auto& frames : animations) PlayOrRewind(frames, state);
}

void TYCTorch::Show() {
  if (auto flame = GetComponentBelow<TYEInstantiateParticleSystem>(true)) {
    PlayOrStop(flame, isOn);
    // The glow is a picture of its own, which stopping the particles would leave visible.
    if (auto glow = flame->GetComponent<SpriteRenderer>()) glow->SetEnabled(isOn);
  }
  PlaySound(isOn ? onSound : offSound, {.is3D = true, .target = transform});  // or each start would hear it
}

}
}
