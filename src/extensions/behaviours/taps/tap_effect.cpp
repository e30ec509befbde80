/*
 * Shows a copy of ps at spawnCoordinates when its toy or button is tapped. In the one-shot mode
 * each tap makes a copy and at once sets the time of its end; in the looping mode createdPs holds
 * the copy between the tap that starts it and the tap that ends it.
 */
#include "extensions/behaviours/taps/tap_effect.h"

#include "core/toys/draggable.h"
#include "engine/effects/particle_system.h"
#include "extensions/behaviours/pictures/effect_copy.h"

namespace Tillory::Custom {

void TYCPreschoolOnClickParticleSystem::OnTapped(TYDraggableObject&) { Act(); }

void TYCPreschoolOnClickParticleSystem::OnPointerDown(Sender, Vector2) {
  if (Clickable()) Act();
}

Ref<SceneObject> TYCPreschoolOnClickParticleSystem::Create() {
  if (!spawnCoordinates) return nullptr;
  auto effect = Extensions::CopyEffect(ps, spawnCoordinates->Position(),
                                       {.parent = spawnCoordinates, .keepsRotation = !setRotationZero});
  if (!effect) return nullptr;
  auto sorting = effect->GetComponent<SortingGroup>(), own = GetComponent<SortingGroup>();
  // The copy takes over layer and order only if both sides have a SortingGroup.
  if (sorting && own) {
    sorting->SetSortingLayerID(own->SortingLayerID());
    sorting->sortingOrder = own->sortingOrder;
  }
  if (setSpawnCoordinateRotation) effect->transform.SetRotation(spawnCoordinates->Rotation());
  if (setSpawnCoordinateScale) effect->transform.SetLocalScale(spawnCoordinates->LocalScale());
  return effect;
}

void TYCPreschoolOnClickParticleSystem::DestroyCreatedPs(const Ref<SceneObject>& effect) {
  if (effect) Destroy(effect, duration == -1 ? Extensions::EffectDuration(*effect) : duration);
}

void TYCPreschoolOnClickParticleSystem::CreateParticleSystem() { DestroyCreatedPs(Create()); }

void TYCPreschoolOnClickParticleSystem::CreateLoopingParticle() {
  bool begins = !createdPs;
  if (begins) createdPs = Create();
  if (!createdPs) return;
  // The first tap turns looping on; the second turns it off, then forgets the copy and lets
  // DestroyCreatedPs remove it, so a third tap begins anew.
  for (auto& system : createdPs->GetComponentsBelow<ParticleSystem>()) system->main.loop = begins;
  if (!begins) DestroyCreatedPs(std::exchange(createdPs, nullptr));
}

}
