#include "extensions/behaviours/pictures/instantiate_particle_system.h"

#include "core/pool/identifier.h"
#include "engine/effects/trail_renderer.h"

namespace Tillory::Extensions {

void TYEInstantiateParticleSystem::OnCreated() {
  if (!particleSys) Instantiate();  // the copy of a prop in play brings its effect along
  if (playOnCreated) Play();
}

void TYEInstantiateParticleSystem::Instantiate() {
  if (!particleTemplate) return;
  if (!particleTemplate->GetComponent<Tillory::ParticleSystem>()) return ComplainOnce("its template is no effect");
  SceneObject& effect = Copy(*particleTemplate, &transform);
  effect.transform.SetLocalPosition({});
  if (zeroRotation) effect.transform.SetLocalAngle(0);
  if (auto scaler = effect.GetComponent<ParticleScaler>()) scaler->Scale(particleScale);
  effect.SetDoNotSave(neverSaved);
  particleSys = effect.GetComponent<Tillory::ParticleSystem>();
  Recolor();
  if (!effect.GetComponent<TYIdentifier>()) effect.AddComponent<TYIdentifier>();
}

void TYEInstantiateParticleSystem::Recolor() {
  constexpr Color unset{0, 0, 0, 0};
  if (color == unset) return;
  auto systems = GetComponentsBelow<Tillory::ParticleSystem>(true);
  for (size_t i = 0; i < (applyToChildren ? systems.size() : 1); ++i) {
    bool hasOwn = i > 0 && i <= childrenColors.size() && childrenColors[i - 1] != unset;
    systems[i]->main.startColor = hasOwn ? childrenColors[i - 1] : color;
  }
}

void TYEInstantiateParticleSystem::Play() {
  if (particleSys) particleSys->Play();
}

void TYEInstantiateParticleSystem::Stop() {
  if (particleSys) particleSys->Stop();
}

void ParticleScaler::Scale(float scale) {
  particleScale = scale;
  if (scale <= 0 || scale == prevScale) return;
  if (alsoScaleSceneobject) transform.SetLocalScale({scale, scale, scale});
  for (auto& system : GetComponentsBelow<ParticleSystem>()) {
    auto& main = system->main;
    auto& velocity = system->velocityOverLifetime;
    for (MinMaxCurve* value : {&main.startSpeed, &main.startSize, &main.gravityModifier, &velocity.x, &velocity.y})
      value->constantMax *= scale;
    velocity.z.constantMax = 0;
  }
  for (auto& trail : GetComponentsBelow<TrailRenderer>())
    trail->SetWidths(trail->StartWidth() * scale, trail->EndWidth() * scale);
  prevScale = scale;
}

void CustomizableParticleSystem::OnStarted() {
  auto effect = Effect();
  if (!effect) return ComplainOnce("it has no effect to adjust");
  if (modifyHeight) {
    effect->main.startLifetime =
        isRandom ? MinMaxCurve(startLifeTimeMinMax.x, startLifeTimeMinMax.y) : MinMaxCurve(startLifeTimeConstant);
  }
  if (modifyWidth) effect->shape.radius = radius;
}

void CustomizableParticleSystem::PlayParticleEffect() {
  auto effect = Effect();
  if (!effect) return;
  effect->transform.SetPosition(transform.Position());
  effect->transform.SetParent(transform.Parent());
  effect->Play();
}

Ref<ParticleSystem> CustomizableParticleSystem::Effect() const {
  auto ps = GetComponent<TYEInstantiateParticleSystem>();
  return ps ? ps->ParticleSystem() : nullptr;
}

}
