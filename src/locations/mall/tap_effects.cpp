/*
 * Handles what tapped props do beyond their base classes. A press outside the cooldown ends
 * earlier effects if asked to, then lets the base class make a new one, which PlaceEffect moves
 * and scales when the creation event arrives. Grouped props share one counter of plays, and a
 * picture prop can have its collider follow what a socket holds.
 */
#include "locations/mall/tap_effects.h"

#include "core/sockets/coming_and_going.h"
#include "core/touch/clickable.h"
#include "engine/physics/collider.h"
#include "engine/time/timed.h"

namespace Tillory::Custom {

void TYCMallOnClickStaticParticleSystem::OnStarted() {
  TYEOnClickParticleSystem::OnStarted();
  OnCreateParticleSystem.Add(*this, &TYCMallOnClickStaticParticleSystem::PlaceEffect);
}

void TYCMallOnClickStaticParticleSystem::OnPointerDown(Sender sender, Vector2 position) {
  if (cooling.IsOn()) return;
  cooling.For(cooldown);
  // This runs before the base class makes the new effect, so the loop can only meet earlier ones.
  // They get a delay of 0 and then stopDuration seconds for their last particles.
  for (Transform* child : transform.Children()) {
    if (destroyOtherParticles && child->GetComponent<ParticleSystem>())
      Timed::Start(DestroyCreatedPs(child->object, 0));
  }
  TYEOnClickParticleSystem::OnPointerDown(sender, position);
  if (!setCollider || cooldown <= 0) return;
  for (auto& collider : GetComponents<Collider>()) SwitchOffFor(*collider, cooldown);
}

void TYCMallOnClickStaticParticleSystem::PlaceEffect(SceneObject& effect, Vector2) {
  effect.transform.SetLocalPosition(psLocalPosition);
  if (auto system = effect.GetComponent<ParticleSystem>())
    system->main.startSize.SetMultiplier(system->main.startSize.Multiplier() * scale);
}

static Routine LetEffectDieAway(Ref<SceneObject> effect, float delay, float secondsToDie) {
  co_await Seconds(delay);
  // The effect may have been destroyed during the wait, so the handle is tested before use.
  if (!effect) co_return;
  if (auto system = effect->GetComponent<ParticleSystem>()) system->Stop();
  co_await Seconds(secondsToDie);
  Destroy(effect);
}

Routine TYCMallOnClickStaticParticleSystem::DestroyCreatedPs(Ref<SceneObject> createdPs, float delay) {
  return LetEffectDieAway(createdPs, delay, stopDuration);
}

// ---- Together

void TYCMallOnClickParticleSystems::OnStarted() {
  for (auto& item : items) {
    if (Needs(item, "one of its items"))
      item->OnPlayParticleSystem.Add(*this, &TYCMallOnClickParticleSystems::Item_OnPlayParticleSystem);
  }
}

void TYCMallOnClickParticleSystems::Item_OnPlayParticleSystem(Sender sender) {
  // With clickCountToPlay at 3, two plays only count; the third clears the counter and starts the
  // others.
  if (++clickCount < clickCountToPlay) return;
  clickCount = 0;
  for (auto& item : items) {
    // The sender has already played, so it is left out.
    if (item && item != sender.As<Extensions::TYEOnClickParticleSystem>()) item->PlayParticleSystem(false, 0, 0);
  }
}

// ---- Pictures in turn

Ref<TYClickableObject> TYCMallOnClickSprite::Button() {
  if (!clickable) Fill(clickable);
  return clickable;
}

void TYCMallOnRemoveResetSprite::OnStarted() {
  if (!rOnClickSprite.GetTarget(onClickSprite)) return;
  onClickSprite->SetCollider(!!socket->FirstToy());
  HearComingAndGoing(*socket, *this, &TYCMallOnRemoveResetSprite::Socket_OnReceivedObject,
                     &TYCMallOnRemoveResetSprite::Socket_OnRemovedObject);
}

void TYCMallOnRemoveResetSprite::Socket_OnReceivedObject() {
  if (onClickSprite) onClickSprite->SetCollider(true);
}

void TYCMallOnRemoveResetSprite::Socket_OnRemovedObject() {
  if (!onClickSprite) return;
  onClickSprite->SetSprite(0);
  onClickSprite->SetCollider(false);
}

}
