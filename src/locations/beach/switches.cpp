#include "locations/beach/switches.h"

#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/behaviours/sounds/room_music.h"

namespace Tillory::Custom {

using Extensions::TYEInstantiateParticleSystem;
using Extensions::TYEObjectAnimation;

static void PlayFrames(TYEObjectAnimation& frames, bool state) {
  if (state) return frames.PlayTheAnimation();
  frames.StopAnimation();
  frames.ResetAnimation();
}

void TYCBeachFan::OnStarted() {
  if (!Needs(Fill(anim), "its blades")) return;
  isOn = anim->isPlaying;
  TapSwitch::OnStarted();
}

void TYCBeachFan::Show() {
  if (anim) PlayFrames(*anim, isOn);
}

namespace Beach {

void TYCIslandRadio::OnStarted() {
  particleSystems = GetComponentsBelow<TYEInstantiateParticleSystem>();
  animations = GetComponentsBelow<TYEObjectAnimation>();
  ac.SetVolume(0.5f);
  TapSwitch::OnStarted();
}

void TYCIslandRadio::PlayRadio(bool state) {
  PlaysMusic(*this, state);
  for (auto& effect : particleSystems) {
    if (effect) state ? effect->Play() : effect->Stop();
  }
  for (auto& frames : animations) {
    if (frames) PlayFrames(*frames, state);
  }
}

void TYCTorch::Show() {
  if (auto flame = GetComponentBelow<TYEInstantiateParticleSystem>(true)) {
    isOn ? flame->Play() : flame->Stop();
    if (auto glow = flame->GetComponent<SpriteRenderer>()) glow->SetEnabled(isOn);
  }
  PlaySound(isOn ? onSound : offSound, {.is3D = true, .target = transform});  // or each start would hear it
}

}
}
