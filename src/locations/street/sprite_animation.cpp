/*
 * Swaps the sprite of a renderer, either by a timed routine or by one picture per tap. In the
 * timed animation a tap leads to Play, which picks the endless or the counted routine, and both
 * draw through Show. The handle of that routine is the only record of whether it plays.
 */
#include "locations/street/sprite_animation.h"

#include "core/pick.h"
#include "engine/time/clock.h"

namespace Tillory::Custom::Street {

void TYCStreetSpriteAnimation::OnStarted() {
  // Without loop any count becomes 1, even -1, so only a looping animation can be endless.
  if (!loop || loopCount == 0) loopCount = 1;
}

void TYCStreetSpriteAnimation::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  IsPlaying() && loopCount == -1 ? Stop() : Play();
}

void TYCStreetSpriteAnimation::Play() {
  if (!IsPlaying()) playing = StartRoutine(loopCount == -1 ? PlayAnimInf() : PlayAnim());
}

void TYCStreetSpriteAnimation::Stop() { StopRoutine(playing); }

void TYCStreetSpriteAnimation::Show(size_t step) {
  // The second half of a pingPong pass is mirrored: with 4 frames there are 8 steps, and step 5
  // shows frame 8 - 1 - 5 = 2. The frames at both ends show twice running.
  sprRenderer->sprite = frames[step < frames.size() ? step : Steps() - 1 - step];
}

Routine TYCStreetSpriteAnimation::PlayAnim() {
  for (int pass = 0; pass < loopCount; ++pass) {
    for (size_t step = 0; step < Steps(); ++step) {
      Show(step);
      co_await Seconds(frameTime);
    }
  }
}

Routine TYCStreetSpriteAnimation::PlayAnimInf() {
  for (size_t step = 0;; step = (step + 1) % Steps()) {
    Show(step);
    co_await Seconds(frameTime);
  }
}

// What would have come to an end by itself is there.
void TYCStreetSpriteAnimation::OnBeforeSave() {
  if (!IsPlaying() || loopCount == -1) return;
  Stop();
  // With pingPong the last step is frame 0, otherwise it is the last frame.
  Show(Steps() - 1);
}

void TYCStreetSpriteSequencer::OnStarted() {
  auto shown = std::ranges::find(states, spriteRenderer->sprite);
  // Goes on from the picture already shown; one that isn't in states gives way to the current
  // index.
  if (shown != states.end()) stateIndex = static_cast<size_t>(shown - states.begin());
  spriteRenderer->sprite = states[stateIndex];
}

void TYCStreetSpriteSequencer::OnPointerDown(Sender sender, Vector2 position) {
  TYInteractive::OnPointerDown(sender, position);
  stateIndex = (stateIndex + 1) % states.size();
  spriteRenderer->sprite = states[stateIndex];
  PlaySound(Pick(sounds));
}

}
