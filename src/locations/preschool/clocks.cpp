#include "locations/preschool/clocks.h"

namespace Tillory::Custom {

// The game may have been left in the middle of a run.
static void ShowFirst(const Component& prop, const std::vector<Ref<Sprite>>& frames) {
  auto picture = prop.GetComponent<SpriteRenderer>();
  if (picture && !frames.empty()) picture->sprite = frames.front();
}

// ---- The parrot

void TYCPreschoolParrot::OnStarted() {
  ShowFirst(*this, frames);
  eye.StartOfFirstChild();
}

void TYCPreschoolParrot::OnPointerDown(Sender, Vector2) {
  if (!std::exchange(isPlaying, true)) StartRoutine(FlapWings());
}

Routine TYCPreschoolParrot::FlapWings() {
  if (!sounds.empty()) PlaySound(sounds[Random::Range(0, static_cast<int>(sounds.size()))], 1);
  co_await ShowToAndFro(GetComponent<SpriteRenderer>(), frames, animationSpeed);
  isPlaying = false;
}

// ---- The clock with bees

void TYCPreschoolBeeClock::OnStarted() { ShowFirst(*this, frames); }

void TYCPreschoolBeeClock::OnPointerDown(Sender, Vector2) {
  if (!std::exchange(isPlaying, true)) StartRoutine(Clock());
}

Routine TYCPreschoolBeeClock::Clock() {
  for (int i = 0; i < timesToPlay; ++i) {
    co_await ShowRow(GetComponent<SpriteRenderer>(), frames, 0, static_cast<int>(frames.size()) - 1, animationSpeed);
  }
  ShowFirst(*this, frames);
  isPlaying = false;
}

// ---- The cuckoo clock

void TYCPreschoolClock::OnStarted() {
  isPlaying = false;
  ShowFirst(*this, frames);
}

void TYCPreschoolClock::OnPointerDown(Sender, Vector2) {
  if (std::exchange(isPlaying, true)) return;
  PlaySound(cuckooSound, 1);
  StartRoutine(PlayAnimation());
}

Routine TYCPreschoolClock::PlayAnimation() {
  for (int i = 0; i < timesToLoop; ++i) {
    co_await ShowToAndFro(GetComponent<SpriteRenderer>(), frames, animationSpeed);
  }
  isPlaying = false;
}

}
