/*
 * Lets street posters answer a tap in three ways: a fresh mix of parts, another picture for a
 * while, or a shake from the resting pose.
 */
#include "locations/street/posters.h"

#include "core/rest.h"
#include "engine/time/clock.h"
#include "engine/time/tween.h"

namespace Tillory::Custom::Street {

void TYCStreetEntrancePosters::OnStarted() { ChangePosters(); }

void TYCStreetEntrancePosters::ChangePosters() {
  auto draw = [](SpriteRenderer& part, const std::vector<Ref<Sprite>>& pictures) {
    auto last = static_cast<int>(pictures.size()) - 1;
    // With four pictures last is 3 and the draw gives 0, 1 or 2; with one, index 0 is taken
    // without a draw.
    part.sprite = pictures[static_cast<size_t>(last > 0 ? Random::Range(0, last) : 0)];
  };
  draw(*topSR, topSprites);
  draw(*midSR, midSprites);
  draw(*botSR, botSprites);
}

void TYCStreetPosterChangeSprite::OnStarted() {
  if (!Needs(sR = GetComponent<SpriteRenderer>(), "its picture")) return;
  origSprite = sR->sprite;
}

void TYCStreetPosterChangeSprite::OnPointerDown(Sender, Vector2) {
  if (sR) StartRoutine(Wait());
}

Routine TYCStreetPosterChangeSprite::Wait() {
  // Taps may overlap, each with its own waits. They still end on the right picture, as origSprite
  // was read at the start and not at the tap.
  co_await Seconds(waitBefore);
  sR->sprite = sprite;
  co_await Seconds(timeToWait);
  sR->sprite = origSprite;
}

// Or the next start would take the wrong picture for its own.
void TYCStreetPosterChangeSprite::OnBeforeSave() {
  if (!sR) return;
  StopAllRoutines();
  sR->sprite = origSprite;
}

void TYCStreetPosterShaker::OnStarted() { RestsHere(transform); }

void TYCStreetPosterShaker::OnPointerDown(Sender, Vector2) {
  // A tap during a shake starts again from rest, not from a tilted pose.
  PutAtRest(transform);
  Tween::ShakeRotation(object, {.z = shakeAmount, .time = 1});
}

}
