/*
 * Pops single particles under a finger and leaves a burst at each place. The camera manager
 * reports presses to HandlePointerDown, which compares them with particles converted to world
 * space, calls Burst for those hit and writes the rest back. Burst copies the first sub-emitter
 * and has the copy destroyed after its duration, through TYCHomeDestroyParticle where there is
 * one.
 */
#include "extensions/behaviours/taps/on_click_particle.h"

#include "core/pool/identifier.h"
#include "core/rooms/camera_manager.h"
#include "core/sound/sound_manager.h"
#include "core/touch/clickable.h"
#include "core/utilities.h"
#include "extensions/behaviours/pictures/effect_copy.h"

namespace Tillory::Custom {

// A particle as it is seen: its place and size in the world.
static Particle SeenInWorld(Particle particle, const ParticleSystem& system) {
  const Transform& emitter = system.transform;
  Vector3 scale{1, 1, 1};
  if (system.main.scalingMode == ParticleScaling::Hierarchy) scale = emitter.Scale();
  if (system.main.scalingMode == ParticleScaling::Local) scale = emitter.LocalScale();
  // Size is a single number, so it takes the mean of both axes: at a scale of 2 by 1, a size of
  // 0.5 becomes 0.75 and is hit within 0.375.
  particle.size *= (std::abs(scale.x) + std::abs(scale.y)) / 2;
  if (system.main.simulationSpace == ParticleSpace::Local) {
    particle.position = emitter.Position() + emitter.Rotation() * (particle.position * scale);
  }
  return particle;
}

void TYCHomeOnClickParticle::OnStarted() {
  ps = GetComponentBelow<ParticleSystem>();
  TYCameraManager::Instance()->onPointerDown.Add(*this, &TYCHomeOnClickParticle::HandlePointerDown);
}

void TYCHomeOnClickParticle::Switch(bool isOn, float delay) {
  StopAllRoutines();
  // An inactive object switches at once, without the delay, and the next line then finds nothing
  // left to do.
  if (!object.IsActive()) isEnabled = isOn;
  if (isEnabled != isOn) StartRoutine(SetListener(isOn, delay));
}

Routine TYCHomeOnClickParticle::SetListener(bool isOn, float delay) {
  co_await Seconds(delay);
  isEnabled = isOn;
}

void TYCHomeOnClickParticle::HandlePointerDown(Vector2 position) {
  if (!isEnabled || !ps) return;
  std::vector<Particle> spared;
  for (const Particle& particle : ps->Particles()) {
    Particle seen = SeenInWorld(particle, *ps);
    if (Distance(position, Vector2(seen.position)) <= seen.size / 2) {
      Burst(seen.position, seen.color);
    } else {
      // The particle is kept as it was read, not as converted, since SetParticles needs it in the
      // system's own space.
      spared.push_back(particle);
    }
  }
  ps->SetParticles(std::move(spared));
}

void TYCHomeOnClickParticle::Burst(const Vector3& place, const Color& color) {
  auto& [areOn, emitters] = ps->subEmitters;
  if (!areOn || emitters.empty() || !emitters[0].system) return;
  // Switched on before copying, so that the copy emits too.
  emitters[0].system->emission.enabled = true;
  Extensions::EffectSettings settings{.parent = transform};
  if (emitters[0].properties & 1) settings.color = color;
  auto burst = Extensions::CopyEffect(emitters[0].system->object, place, settings);
  DestroyNow(burst->GetComponent<TYIdentifier>());
  burst->GetComponent<ParticleSystem>()->Play();
  float seconds = Extensions::EffectDuration(*burst);
  auto pop = burst->GetComponent<TYCHomeDestroyParticle>();
  pop ? pop->DestroyMe(seconds) : Destroy(burst, seconds);
}

void TYCHomeDestroyParticle::DestroyMe(float delay) {
  if (sound && TYSoundManager::Instance()) {
    auto controller = TYSoundManager::Instance()->Play(sound, {.volume = 1, .is3D = true, .target = transform});
    if (auto prop = GetComponentAbove<TYClickableObject>()) TYUtilities::SetParent(*controller, prop);
  }
  Destroy(&object, delay);
}

}
