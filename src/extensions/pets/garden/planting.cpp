/*
 * Helpers that the plants and the things that sow them share: growth jolts, withering timers,
 * watering, sounds, particles, and the showing and gripping of toys. Jolts remembers the parts it
 * has started until Settle puts them all back to full size. The rest keep no state of their own.
 */
#include "extensions/pets/garden/planting.h"

#include "core/sockets/socket.h"
#include "core/toys/physics_link.h"
#include "core/toys/sprites.h"
#include "engine/time/tween.h"
#include "extensions/pets/garden/seed_hole.h"
#include "extensions/pets/garden/sprout.h"

namespace Tillory::Extensions {

void Jolts::Start(SceneObject& part, float seconds, Ref<SceneObject> plant, std::string_view method) {
  // A jolt that is still running is ended and its scale reset first, since a punch returns to the
  // size at which it began.
  Tween::Stop(part, {.kind = TweenKind::Punch});
  part.transform.SetLocalScale({1, 1, 1});
  Tween::PunchScale(
      part, {.x = 1.5f, .y = 1.5f, .time = seconds, .oncomplete = std::string(method), .oncompletetarget = plant});
  parts.push_back(part);
}

void Jolts::Settle() {
  // The list is emptied before the loop, and parts destroyed since their jolt are skipped.
  for (auto& part : std::exchange(parts, {})) {
    if (!part) continue;
    Tween::Stop(*part, {.kind = TweenKind::Punch});
    part->transform.SetLocalScale({1, 1, 1});
  }
}

void PutOffWithering(Component& plant, std::string_view method, float seconds) {
  // Without this the call from the last watering would still come, and the plant would wither too
  // early.
  plant.CancelCalls(method);
  plant.CallLater(method, seconds);
}

void WaterPlants(TYSocket& soil) {
  if (auto hole = soil.GetComponentBelow<TYESeedHole>()) hole->Grow();
  for (auto& sprout : soil.GetComponentsBelow<TYESprout>()) {
    if (sprout->IsEnabled()) sprout->Grow();
  }
}

void GrowBy(Transform& part, const Vector3& step) { part.SetLocalScale(part.LocalScale() + step); }

void PlaySoundAt(Component& place, const Ref<AudioClip>& clip) {
  PlaySound(clip, {.volume = 1.f, .is3D = true, .target = place.transform});
}

void ScatterSeeds(const Ref<TYEInstantiateParticleSystem>& seeds) {
  if (!seeds || !seeds->ParticleSystem()) return;
  seeds->ParticleSystem()->transform.SetLocalEulerAngles({320, -90, 270});
  seeds->Play();
}

float Burst(const Ref<TYEInstantiateParticleSystem>& effect) {
  if (!effect || !effect->ParticleSystem()) return 0;
  effect->Play();
  // The caller can wait this long before it removes the object that shows the effect.
  return effect->ParticleSystem()->main.duration;
}

void ShowPictures(TYDraggableObject& toy, bool areShown) {
  if (!toy.Sprites()) return;
  for (auto& picture : toy.Sprites()->GetComponentsBelow<SpriteRenderer>(true)) picture->SetEnabled(areShown);
}

void SetTouchable(TYDraggableObject& toy, bool isTouchable) {
  if (auto grip = toy.Physics()->DraggableCollider()) grip->SetEnabled(isTouchable);
}

}
