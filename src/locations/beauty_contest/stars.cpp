/*
 * Each press counts up and twinkles with a note, and the seventh reports to the manager above
 * instead, which then lets its stars shine in turn.
 */
#include "locations/beauty_contest/stars.h"

namespace Tillory::Custom::BeautyContest {

void TYCBeautyContestClickableStar::OnPointerDown(Sender, Vector2) {
  if (++clickCounter < 7) return PlayParticleSystem();
  OnCounterReached(*this);
  clickCounter = 0;
  PlaySound();
}

void TYCBeautyContestClickableStar::PlayParticleSystem() {
  if (!psInst) return;
  PlaySound();
  psInst->Play();
}

void TYCBeautyContestClickableStar::PlaySound() {
  if (sounds.empty()) return;
  // The count is one ahead of the index: the first press plays sound 0, the sixth sound 5. A count
  // of 0, as after the seventh, takes the last sound.
  size_t last = sounds.size() - 1, note = clickCounter > 0 ? static_cast<size_t>(clickCounter - 1) : last;
  Core::PlaySound(sounds[std::min(note, last)]);
}

void TYCBeautyContestStageStarsManager::OnStarted() {
  stars = GetComponentsBelow<TYCBeautyContestClickableStar>(true);
  for (auto& star : stars)
    star->OnCounterReached.Add(*this, &TYCBeautyContestStageStarsManager::PlayAllParticleSystems);
}

// All at once they would be eight times as loud as one.
Routine TYCBeautyContestStageStarsManager::PlayAllParticleSystems() {
  for (size_t i = 0; i < stars.size(); ++i) {
    co_await Seconds(0.1f);
    if (stars[i]) stars[i]->PlayParticleSystem();
  }
}

}
