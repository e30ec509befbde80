/*
 * Answers a press with a run of pictures, a rocking turn or both, and keeps the colliders off
 * meanwhile. Each routine clears its own flag at its end and calls FreeAtRest, which gives the
 * colliders back only when neither flag is set.
 */
#include "extensions/behaviours/taps/button.h"

#include "core/motions.h"

namespace Tillory::Custom {

void TYCMallButton::OnPointerDown(Sender, Vector2) {
  SetColliders(false);
  if (angle != 0 && !isRocking) StartRoutine(Rotation());
  PlayAnimation();
  // With neither pictures nor an angle no routine would free the colliders, so the press does it.
  FreeAtRest();
}

void TYCMallButton::PlayAnimation() {
  if (!HasPictures()) return;
  // Other code can call this in the middle of a run; two runs at once would fight over the same
  // picture.
  StopRoutine(pictures);
  pictures = StartRoutine(Anim());
}

Routine TYCMallButton::Anim() {
  isShowingPictures = true;
  for (size_t i = 1; i < sprites.size() && spriteRenderer; ++i) {
    spriteRenderer->sprite = sprites[i];
    co_await Seconds(delay);
  }
  if (HasPictures()) spriteRenderer->sprite = sprites[0];
  isShowingPictures = false;
  FreeAtRest();
}

Routine TYCMallButton::Rotation() {
  isRocking = true;
  co_await Over(duration, [&](float share) { SetWorldRotation(LerpAngle(0, angle, share)); });
  co_await Over(duration, [&](float share) { SetWorldRotation(LerpAngle(angle, 0, share)); });
  isRocking = false;
  FreeAtRest();
}

void TYCMallButton::FreeAtRest() {
  if (!isShowingPictures && !isRocking) SetColliders(true);
}

void TYCMallButton::OnDisabled() {
  if (isShowingPictures || isRocking) OnBeforeSave();
}

void TYCMallButton::OnBeforeSave() {
  StopAllRoutines();
  // Only a prop caught while rocking is set to 0; otherwise its turn is left alone.
  if (isRocking) SetWorldRotation(0);
  if (HasPictures()) spriteRenderer->sprite = sprites[0];
  isShowingPictures = isRocking = false;
  FreeAtRest();
}

}
