/*
 * Toys on the sea bed answer touches and landings with effects, sounds and animations. Each
 * behaviour hooks its handlers as it starts or overrides a pointer event, and keeps a second touch
 * from disturbing what still runs. The anemone and the starfish do so by a flag of their own,
 * others by asking the particle effect or the animator whether it is busy. Longer motions, the
 * glow and the wobble, run as routines.
 */
#include "locations/beach/underwater.h"

#include "core/motions.h"
#include "core/pick.h"
#include "core/rest.h"
#include "core/sockets/hovering.h"
#include "core/touch/clickable.h"
#include "core/toys/placement.h"
#include "engine/animation/animator.h"
#include "engine/effects/particle_system.h"
#include "engine/physics/contact.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/pictures/object_animation.h"
#include "extensions/characters/character_controller.h"

namespace Tillory::Custom::Beach {

static void PlayOneOf(const std::vector<Ref<AudioClip>>& sounds, const Ref<Transform>& place) {
  PlaySound(Pick(sounds), {.is3D = true, .target = place});
}

// False while its effect still plays.
static bool PlayAnew(const Component& prop) {
  // A prop without an effect gets true as well, so its sound is still heard.
  auto effect = prop.GetComponentBelow<Extensions::TYEInstantiateParticleSystem>();
  auto particles = effect ? effect->ParticleSystem() : nullptr;
  if (particles && particles->IsPlaying()) return false;
  if (effect) effect->Play();
  return true;
}

// ---- Bubbles

void TYCUnderwaterBubblesForCharacters::OnStarted() {
  if (auto floor = GetComponent<TYPlacementCollider>(); Needs(floor, "its placement"))
    floor->OnCollision.Add(*this, &TYCUnderwaterBubblesForCharacters::GetCharacter);
}

void TYCUnderwaterBubblesForCharacters::GetCharacter(Sender, const Contact& contact) {
  auto person = contact.otherObject ? contact.otherObject->GetComponent<Extensions::TYECharacterController>() : nullptr;
  auto effect = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>();
  if (!person || !effect || !person->socketData.mouth) return;
  effect->transform.SetPosition(person->socketData.mouth->transform.Position());
  effect->Play();
  PlayOneOf(bubbleSounds, person->transform);
}

// ---- Totems

void TYCUnderwaterTotems::OnStarted() {
  if (!Needs(NumOfChilds() > 0, "its totems")) return;
  totems = transform.Child(0).GetComponentsBelow<SpriteRenderer>();
  if (auto button = GetComponentBelow<TYClickableObject>())
    button->OnPointerUp.Add(*this, &TYCUnderwaterTotems::HandleOnPointerUp);
  // The list of totems is filled only just above. A call of OnEnabled before that finds none and
  // starts no glow, so it is repeated here.
  OnEnabled();
}

void TYCUnderwaterTotems::OnEnabled() {
  // Two glows at once would fight over the same colours. The old one may also have stopped
  // halfway, so all totems go dark before the next begins.
  StopAllRoutines();
  for (auto& totem : totems) totem->color = {1, 1, 1, 0};
  // Glow counts modulo the number of totems, which must not be zero.
  if (!totems.empty() && Needs(time > 0, "time")) StartRoutine(Glow());
}

Routine TYCUnderwaterTotems::Glow() {
  co_await Seconds(time);
  // With three totems and a time of 7, nothing glows for 7 seconds. Then each brightens for 3.5
  // and fades for 3.5, so a round takes 21. A totem beyond the end of the sounds glows in silence.
  for (size_t index = 0;; index = (index + 1) % totems.size()) {
    if (index < totemsSounds.size()) PlaySound(totemsSounds[index], {.is3D = true, .target = transform});
    co_await FadeTo(totems[index], 1, time / 2);
    co_await FadeTo(totems[index], 0, time / 2);
  }
}

void TYCUnderwaterTotems::HandleOnPointerUp() {
  if (PlayAnew(*this)) PlaySound(clickSound, {.is3D = true, .target = transform});
}

// ---- Anemone

void TYCBeachAnemone::OnStarted() {
  auto petals = GetComponent<Extensions::TYEObjectAnimation>();
  if (!Needs(petals, "its petals")) return;
  petals->onEndAnimReached.Add(*this, &TYCBeachAnemone::HandleEndAnimationReached);
  petals->onStartAnimReached.Add(*this, &TYCBeachAnemone::HandleStartAnimationReached);
  // The end of the animation is the closed anemone, so IsOpen here means that it is shut. It opens
  // at once, without the wait of 3 seconds.
  if (petals->IsOpen()) Reverse();  // left while it was closed
}

void TYCBeachAnemone::OnPointerDown(Sender, Vector2) {
  auto petals = GetComponent<Extensions::TYEObjectAnimation>();
  // The flag stays set until the animation is back at its start, so touches on the way and during
  // the wait do nothing.
  if (!petals || std::exchange(isClosed, true)) return;
  PlaySound(closeSound, {.is3D = true, .target = transform});
  petals->PlayTheAnimation();
}

void TYCBeachAnemone::Reverse() {
  // After a touch this is set already, but not when OnStarted calls.
  isClosed = true;
  PlaySound(openSound, {.is3D = true, .target = transform});
  GetComponent<Extensions::TYEObjectAnimation>()->PlayTheAnimation();
}

// ---- Starfish

void TYCBeachStarfish::OnStarted() { RestsHere(transform); }

void TYCBeachStarfish::OnPointerDown(Sender, Vector2) {
  // A second wobble would take a half-swollen size for the true one, and leave the starfish with
  // it.
  if (std::exchange(isAnimating, true)) return;
  if (auto effect = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>()) effect->Play();
  StartRoutine(Wobble());
}

Routine TYCBeachStarfish::Wobble() {
  constexpr Vector2 swing{0.5f, 0.2f};
  Vector2 size = Scale();
  // Two full swings that die away. At an eighth of the second the sine is 1 and 0.875 of the swing
  // is left: 0.4375 wider and 0.175 higher. At three eighths it is 0.3125 narrower.
  co_await Over(1, [=, this](float share) { SetScale(size + swing * (std::sin(share * 4 * pi) * (1 - share))); });
  SetScale(size);
  isAnimating = false;
}

// ---- One animation at a time

static bool PlayClick(const Component& prop) {
  auto animator = prop.GetComponent<Animator>();
  if (!prop.Needs(animator, "its animator")) return false;
  // The animator may stay in this state after its end, so the time counts too: from 1 on the
  // animation has played through.
  if (animator->IsIn("click") && animator->NormalizedTime() < 1) return false;
  animator->Play("click", 0);
  return true;
}

void TYCCrabArmy::OnPointerUp(Sender, Vector2) {
  if (PlayClick(*this)) PlaySound(startSound, {.is3D = true, .target = transform});
}

void TYCCrabArmy::PlayReturnSound() { PlaySound(returnSound, {.is3D = true, .target = transform}); }

void TYCClickAnimateOnce::OnPointerUp(Sender, Vector2) {
  if (PlayClick(*this))
    PlaySound(onSound, {.volume = onSoundVolume, .loop = isLoop, .is3D = isLoop, .target = transform});
}

void TYCPlayParticleEffectAndRandomSound::OnStarted() {
  if (auto button = GetComponentBelow<TYClickableObject>(); Needs(button, "its button"))
    button->OnPointerUp.Add(*this, &TYCPlayParticleEffectAndRandomSound::HandleOnPointerUp);
}

void TYCPlayParticleEffectAndRandomSound::HandleOnPointerUp() {
  if (PlayAnew(*this)) PlayOneOf(bubbleSounds, transform);
}

}
