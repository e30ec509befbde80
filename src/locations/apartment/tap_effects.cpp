/*
 * Answers taps with a particle effect and a sound. The simple props share a base that finds the
 * effect at the start and releases it, either anew at each tap or at the finger once the last one
 * is over. The pink machine stands apart: it takes the colour from a bottle held over it, blows at
 * a tap, and shows its state by switching between pictures.
 */
#include "locations/apartment/tap_effects.h"

#include "core/toys/draggable.h"
#include "extensions/behaviours/pictures/frame_steps.h"
#include "extensions/behaviours/sockets/data_holder.h"

namespace Tillory::Custom::Apartment {

// One that is under way would ignore Play. What is in the air stays there.
static void PuffAnew(ParticleSystem& effect) {
  effect.Stop();
  effect.Play();
}

void TapEffect::OnStarted() {
  // A particle maker on the object or below it takes precedence over an effect that was set
  // before.
  if (auto inst = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>(true)) effect = inst->ParticleSystem();
  Needs(effect, "an effect");
}

void TapEffect::Release() {
  if (!effect) return;
  PuffAnew(*effect);
  aud.Play();
}

void TapEffect::ReleaseAt(Vector2 position) {
  if (!effect || effect->IsPlaying()) return;
  effect->transform.SetPosition({position, 0});
  Release();
}

void TYCStreetParticlePlayAndStopOnPointer::OnStarted() {
  TapEffect::OnStarted();
  aud.SetLoop(true);
  // One that is on from the start has no finger to follow, so its effect plays where it lies.
  if (isOn) Release();
}

void TYCStreetParticlePlayAndStopOnPointer::OnPointerDown(Sender, Vector2 position) {
  isOn = !isOn;
  // The flag has already been turned here, so true means that this tap switches it on.
  if (isOn) return ReleaseAt(position);
  if (effect) effect->Stop();
  aud.Stop();
}

// ---- The pink machine

void TYCApartmentPinkMachine::OnStarted() {
  isOn = false;
  LeaveHovering();
  Extensions::FrameSteps::Show(leds, 0, false);
  auto hover = GetComponent<TYHovering>();
  if (!Needs(hover, "a hover region")) return;
  hover->OnDraggableHoldHover.Add(*this, &TYCApartmentPinkMachine::HandleHovering);
  hover->OnDraggableLeaveRegion.Add(*this, &TYCApartmentPinkMachine::LeaveHovering);
}

void TYCApartmentPinkMachine::HandleHovering(Sender, TYDraggableObject& bottle, Vector2) {
  // Any toy held over the machine changes its picture, but only one with a data holder changes the
  // colour.
  Extensions::FrameSteps::Show(states, 1, false);
  auto data = bottle.GetComponent<Extensions::TYEDataHolder>();
  if (!data || !inst->ParticleSystem()) return;
  inst->color = data->colors;  // for the effect that is made after a restart
  // The effect that exists already doesn't look at inst->color again, so it gets the colour
  // directly.
  inst->ParticleSystem()->main.startColor = data->colors;
}

// Only the picture goes back. The colour stays, so a later tap still blows in that of the last
// bottle.
void TYCApartmentPinkMachine::LeaveHovering() { Extensions::FrameSteps::Show(states, 0, false); }

void TYCApartmentPinkMachine::OnPointerDown(Sender, Vector2) {
  if (inst->ParticleSystem()) PuffAnew(*inst->ParticleSystem());
  PlaySound(sound, {.volume = 1, .is3D = true, .target = transform});
  Extensions::FrameSteps::Show(leds, 1, false);
  StartRoutine(WaitForStuff());
}

Routine TYCApartmentPinkMachine::WaitForStuff() {
  co_await Seconds(0.5f);
  Extensions::FrameSteps::Show(leds, 0, false);
}

}
