/*
 * Turns taps on one or two handles into a jet, a sound and a changing water level. HandleTap flips
 * the open state, and Run passes it to the jet, the sound and, where scaleThis is set, to
 * StartFilling or StopFilling. Filling and Decreasing change the same scale, so one must be
 * stopped before the other starts.
 */
#include "extensions/household/sink.h"

#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {

void TYEGrandparentsSinkController::OnStarted() {
  for (auto& tap : {co1, co2}) {
    if (tap) tap->OnPointerDown.Add(*this, &TYEGrandparentsSinkController::HandleTap);
  }
  if (isPlaying || IsRunning()) Run(true);
}

void TYEGrandparentsSinkController::HandleTap(TYClickableObject& tap, Vector2) {
  if (co1) {
    // A reference, so the flip changes the very field that IsRunning reads. Shutting one of two
    // open taps keeps the water running.
    bool& isOpen = !co2 ? isPlaying : &tap == co1.Get() ? left : right;
    isOpen = !isOpen;
    Run(IsRunning());
  }
  if (!handleSprite) return;
  for (auto& picture : tap.GetComponentsBelow<SpriteRenderer>()) picture->SetEnabled(!picture->IsEnabled());
}

void TYEGrandparentsSinkController::Run(bool isOn) {
  SetParticle(isOn);
  if (isOn)
    PlaySound();
  else
    StopSound();
  if (!scaleThis) return;
  if (isOn)
    StartFilling();
  else
    StopFilling();
}

void TYEGrandparentsSinkController::SetParticle(bool isOn) {
  if (!psInst) return;
  if (isOn)
    psInst->Play();
  else
    psInst->Stop();
}

void TYEGrandparentsSinkController::StartFilling() {
  // Without this a drain put off by StopFilling would begin in the middle of the new filling. The
  // name must match the one used there.
  CancelCalls("StartDecreasing");
  StopAllRoutines();
  StartRoutine(Filling());
}

void TYEGrandparentsSinkController::StopFilling() {
  StopAllRoutines();
  CallLater("StartDecreasing", time);
}

Routine TYEGrandparentsSinkController::Filling() {
  // Ends when either scale reaches 1. From 0 with a speed of 0.25 that takes four frames, and
  // itsWater is set in the third, at 0.75.
  while (scaleThis && scaleThis->LocalScale().x < 1 && scaleThis->LocalScale().y < 1) {
    scaleThis->SetLocalScale(scaleThis->LocalScale() + speed);
    if (scaleThis->LocalScale().y > 0.5f) itsWater = true;
    co_await NextFrame();
  }
  if (!scaleThis) co_return;
  itsWater = true;
  onFull(*this);
}

Routine TYEGrandparentsSinkController::Decreasing() {
  while (scaleThis && scaleThis->LocalScale().x > 0 && scaleThis->LocalScale().y > 0) {
    scaleThis->SetLocalScale(scaleThis->LocalScale() - speed * 2);
    // Clearing itsWater lets onEmptyingTub come once in a drain, and not at all if the water
    // hadn't risen past half.
    if (itsWater && scaleThis->LocalScale().y < 0.9f) {
      itsWater = false;
      onEmptyingTub(*this);
    }
    co_await NextFrame();
  }
}

}
