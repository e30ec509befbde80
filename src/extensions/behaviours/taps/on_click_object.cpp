/*
 * Switches sounds, particle effects and plain objects together at each press. OnStarted brings the
 * members in line with their stored state without flipping anything, and PointerDown flips it.
 * Plain members follow the shared isActive through Apply, while effects and the sound controller
 * each follow an isPlaying of their own.
 */
#include "extensions/behaviours/taps/on_click_object.h"

#include "engine/physics/collider.h"
#include "extensions/behaviours/taps/on_click_particle.h"

namespace Tillory::Custom {

void TYCHomeOnClickObject::OnStarted() {
  if (soundController) soundController->HandleSound(soundController->isPlaying);
  if (auto source = GetComponent<AudioSource>()) aud.SetClip(source->Clip());
  for (auto& member : sceneobjects) {
    if (!Needs(member, "one of sceneobjects")) continue;
    auto effect = member->GetComponent<Extensions::TYEInstantiateParticleSystem>();
    effect ? SwitchEmission(*effect, effect->isPlaying) : Apply(*member);
  }
}

void TYCHomeOnClickObject::PointerDown() {
  isActive = !isActive;
  isActive ? aud.Play() : aud.Stop();
  if (soundController) soundController->HandleSound(!soundController->isPlaying);
  for (auto& member : sceneobjects) {
    if (!member) continue;
    auto effect = member->GetComponent<Extensions::TYEInstantiateParticleSystem>();
    // Each effect flips its own flag, so of two effects, one playing and one not, each tap swaps
    // the roles.
    effect ? SwitchEmission(*effect, !effect->isPlaying) : Apply(*member);
  }
}

void TYCHomeOnClickObject::Apply(SceneObject& member) {
  if (mode == Mode::SetActive) return member.SetActive(isActive);
  for (auto& collider : member.GetComponentsBelow<Collider>(true)) {
    // The collider on this very object is left alone, or switching off would also stop the tap
    // that switches on again.
    if (&collider->object != &object) collider->SetEnabled(isActive);
  }
}

void SwitchEmission(Extensions::TYEInstantiateParticleSystem& effect, bool isOn) {
  effect.isPlaying = isOn;
  if (!effect.Needs(effect.particleTemplate, "particleTemplate") || !effect.particleSys) return;
  for (auto& system : effect.particleSys->GetComponentsBelow<ParticleSystem>(true)) {
    system->emission.enabled = isOn;
    if (auto popper = system->GetComponent<TYCHomeOnClickParticle>()) {
      isOn ? popper->EnableListener(0) : popper->DisableListener(system->main.duration);
    }
  }
  if (isOn) effect.Play();
}

}
