/*
 * Copies an effect to a place in the world, sets it up before it is switched on, and on request
 * has it destroyed after a time.
 */
#include "extensions/behaviours/pictures/effect_copy.h"

#include "engine/effects/particle_system.h"

namespace Tillory::Extensions {

Ref<SceneObject> ShowEffect(const Ref<SceneObject>& effect, const Vector3& position, const EffectSettings& settings) {
  auto copy = CopyEffect(effect, position, settings);
  // Given seconds win over the duration. A root without a system counts as 0, so such an effect
  // needs them to last.
  if (copy) Destroy(copy, settings.seconds.value_or(EffectDuration(*copy)));
  return copy;
}

Ref<SceneObject> CopyEffect(const Ref<SceneObject>& effect, const Vector3& position, const EffectSettings& settings) {
  if (!effect) return nullptr;
  Quaternion rotation = settings.keepsRotation ? effect->transform.Rotation() : Quaternion();
  Ref<SceneObject> copy = Copy(*effect, position, rotation, settings.parent.Get());
  copy->SetDoNotSave(neverSaved);
  if (settings.color) {
    // Done before the copy is switched on, so that a template that is off already gives its first
    // particles this colour.
    for (auto& system : copy->GetComponentsBelow<ParticleSystem>(true)) system->main.startColor = *settings.color;
  }
  copy->SetActive(true);
  return copy;
}

float EffectDuration(const SceneObject& effect) {
  auto system = effect.GetComponent<ParticleSystem>();
  return system ? system->main.duration : 0;
}

}
