#include "locations/preschool/tap_props.h"

#include "core/pool/constant_spawner.h"
#include "core/sockets/socket.h"
#include "core/toys/draggable.h"
#include "core/toys/sprites.h"
#include "engine/effects/particle_system.h"
#include "extensions/behaviours/pictures/effect_copy.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom {

// ---- The telephone

void TYCPreschoolPickUpPhone::OnRemovedObject(TYSocket&, TYDraggableObject&) { voice.Play(); }

void TYCPreschoolPickUpPhone::OnReceivedObject(TYSocket& sender, TYDraggableObject&) {
  voice.Stop();
  for (auto& receiver : sender.Toys()) receiver->transform.SetLocalPosition({0, 0.16f, 0});
}

// ---- An effect at a tap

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
  for (auto& system : createdPs->GetComponentsBelow<ParticleSystem>()) system->main.loop = begins;
  if (!begins) DestroyCreatedPs(std::exchange(createdPs, nullptr));
}

// ---- Spawners

void TYCPreschoolSetRotationOnSpawn::OnStarted() {
  for (auto& spawner : GetComponentsBelow<TYConstantSpawner>())
    spawner->OnDraggableSpawned.Add(*this, &TYCPreschoolSetRotationOnSpawn::HandleOnSpawn);
}

void TYCPreschoolSetRotationOnSpawn::HandleOnSpawn(Sender, TYDraggableObject& toy) {
  auto sprites = toy.Sprites();
  if (!sprites) return;
  Vector3 angles = sprites->transform.EulerAngles();
  sprites->transform.SetEulerAngles({angles.x, angles.y, angle});
}

void TYCPreschoolSpawnOnlyWhenDoorClosed::OnStarted() {
  if (Needs(Fill(anim), "the door's pictures")) Switch(!anim->IsOpen());
}

void TYCPreschoolSpawnOnlyWhenDoorClosed::OnPointerDown(Sender, Vector2) { StartRoutine(FollowDoor()); }

// The door may hear of the press before or after this.
Routine TYCPreschoolSpawnOnlyWhenDoorClosed::FollowDoor() {
  co_await EndOfFrame();
  if (!anim) co_return;
  CancelCalls("Enable");
  if (anim->IsOpen()) co_return Disable();
  CallLater("Enable", anim->frameSpeed * static_cast<float>(anim->objects.size()));
}

void TYCPreschoolSpawnOnlyWhenDoorClosed::Switch(bool enabled) {
  for (auto& each : spawners) {
    if (auto spawner = each.GetTarget<TYSpawnerBase>()) spawner->SetEnabled(enabled);
  }
}

}
