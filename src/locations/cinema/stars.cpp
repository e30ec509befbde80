/*
 * Plays the particle effects of stars, by chance or by touch. One class keeps calling itself every
 * four seconds to pick a star, and its taps send all the counted ones through the same delayed
 * routine; the others answer the finger directly.
 */
#include "locations/cinema/stars.h"

namespace Tillory::Custom::Cinema {

Routine TYCCinemaStartStartsRandomly::OnStarted() {
  co_await Seconds(2);
  RandomFix();
}

void TYCCinemaStartStartsRandomly::RandomFix() {
  constexpr int mostStars = 11;
  constexpr float pause = 4;
  // An empty list gives a Count() of -1 and is passed over. With 15 entries Count() is 14 and the
  // bound 11, so the stars at 12 and 13 twinkle only at a tap.
  if (Count() > 0) StartRoutine(Aniamtion(psInstList[Random::Range(0, std::min(Count(), mostStars))]));
  CallLater("RandomFix", pause);
}

void TYCCinemaStartStartsRandomly::HandlePointerDown() {
  PlaySound(sound, {.is3D = true, .target = transform, .distance = 0.5f});
  for (int i = 0; i < Count(); ++i) StartRoutine(Aniamtion(psInstList[i]));
}

Routine TYCCinemaStartStartsRandomly::Aniamtion(Ref<Extensions::TYEInstantiateParticleSystem> star) {
  // Each star draws its own delay, so a tap lights them scattered over a second. It may be gone
  // after the wait, hence the check.
  co_await Seconds(Random::Range(0.2f, 1.f));
  if (star) star->Play();
}

void TYCCinemaStar::OnPointerDown(Sender, Vector2) {
  PlaySound(sound);
  if (psInst) psInst->Play();
  if (psInst2) psInst2->Play();
}

void TYCCinemaStar::OnPointerUp(Sender, Vector2) {
  ac.Stop();
  if (psInst) psInst->Stop();
  if (psInst2) psInst2->Stop();
}

void TYCCinemaTapStars::OnPointerDown(Sender, Vector2) {
  if (auto part = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>()) part->Play();
  ac.Play();
}

}
