/*
 * Steps a held tool through its sprites while a wanted collider lies under its point. Each hold
 * event looks for a target and keeps one delayed ChangeSprite waiting; losing the target or
 * letting go cancels it. The counter outlasts letting go, so the next hold carries on from there,
 * until the draggable's OnDestroyEvent sets it to 0.
 */
#include "extensions/behaviours/sockets/object_detector.h"

#include "core/toys/draggable.h"
#include "core/toys/person.h"
#include "core/toys/physics_link.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/sockets/data_holder.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Extensions {

void TYESceneObjectDetector::OnStarted() {
  if (!Needs(Draggable(), "a TYDraggableObject")) return SetEnabled(false);
  Draggable()->OnDestroyEvent.Add(*this, &TYESceneObjectDetector::Draggable_OnDestroyEvent);
  _mainSpriteRenderer = GetComponentBelow<SpriteRenderer>();
  ShowState();
}

void TYESceneObjectDetector::OnPointerDown(Sender, Vector2) {
  UpdateColliders();
  if (auto effect = GetComponentBelow<TYEInstantiateParticleSystem>()) effect->Play();
}

void TYESceneObjectDetector::OnPointerHold(Sender, Vector2) {
  auto target = FindTarget();
  if (!target) return Reset();
  // A target at x = 5 with the tool at 3 gives -1, which mirrors the tool; one at 3 or less gives
  // 1.
  transform.SetLocalScale({target->transform.Position().x > WorldPositionX() ? -1.f : 1.f, 1, 1});
  // Hold events keep coming, so without this check each would add a step of its own.
  if (!HasCalls("ChangeSprite")) CallLater("ChangeSprite", changeSpritesInterval);
}

Ref<Collider> TYESceneObjectDetector::FindTarget() const {
  // Everything at the point is searched, since other colliders may lie there beside the wanted
  // one.
  auto found = Physics::OverlapPointAll(WorldPosition() + offset, layerName);
  auto target = std::ranges::find_if(found, [&](auto& each) { return ObjectDetected(*each); });
  return target == found.end() ? nullptr : *target;
}

bool TYESceneObjectDetector::ObjectDetected(const Collider& hitCollider) const {
  if (detectCharacters && hitCollider.GetComponentAbove<TYECharacterController>()) return true;
  if (detectPets && hitCollider.GetComponentAbove<IPet>()) return true;
  // The empty name is ruled out first, because find would succeed with it in any name.
  return !detectObjectPartialName.empty() && hitCollider.object.name.find(detectObjectPartialName) != std::string::npos;
}

void TYESceneObjectDetector::ChangeSprite() {
  ++state;
  // With three looks, states 1 and 2 are shown with sound; at 3 ShowState returns false, so the
  // last look stays and the sound isn't asked for.
  if (ShowState()) _audio.KeepPlaying();
}

void TYESceneObjectDetector::OnPointerUp(Sender, Vector2) {
  transform.SetLocalScale({1, 1, 1});
  // The scale is already back at 1 here, so the colliders are fitted to the tool unmirrored.
  UpdateColliders();
  Reset();
}

void TYESceneObjectDetector::Reset() {
  CancelCalls("ChangeSprite");
  _audio.Stop();
}

void TYESceneObjectDetector::UpdateColliders() {
  auto physics = Draggable() ? Draggable()->Physics() : nullptr;
  if (!physics) return;
  auto dataHold = GetComponent<TYEDataHolder>();
  if (!dataHold || !dataHold->bools) physics->UpdateSupportCollider();
  physics->UpdateDragCollider();
}

void TYESceneObjectDetector::Draggable_OnDestroyEvent() {
  state = 0;
  ShowState();
}

bool TYESceneObjectDetector::ShowState() {
  if (!_mainSpriteRenderer || state < 0 || state >= std::ssize(states)) return false;
  _mainSpriteRenderer->sprite = states[static_cast<size_t>(state)];
  return true;
}

}
