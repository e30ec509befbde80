/*
 * Three things that a tap switches on or off. The switching lies in TapSwitch, which gets at the
 * state through IsOn; each Show here brings pictures and effects in line with isOn.
 */
#include "locations/farm/switches.h"

#include "core/optional_parts.h"
#include "core/touch/clickable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom {

using Extensions::TYEInstantiateParticleSystem;

static void SetPlaying(const Ref<TYEInstantiateParticleSystem>& effect, bool isPlaying) {
  PlayOrStop(effect, isPlaying);
}

// ---- The windmill

void TYCFarmHouseWindMill::Show() {
  // Without this, a second Show while it is on would leave two routines turning the same sails.
  StopAllRoutines();
  ParticleManager(isOn);
  if (isOn) StartRoutine(RotateWindMill());
}

void TYCFarmHouseWindMill::ParticleManager(bool turnOn) {
  for (auto& effect : GetComponentsBelow<TYEInstantiateParticleSystem>()) SetPlaying(effect, turnOn);
}

Routine TYCFarmHouseWindMill::RotateWindMill() {
  for (double end = Clock::Now() + 1;; co_await NextFrame()) {
    if (Clock::Now() >= end) end = Clock::Now() + 1;
    SetLocalRotation(Lerp(0, 359, Clamp01(static_cast<float>(1 - (end - Clock::Now())))));
  }
}

namespace FarmHouse {

// ---- Candles

void TYCCandles::Show() {
  for (auto& flame : {part1, part2, part3, part4, part5}) SetPlaying(flame, isOn);
}

void TYCCandles::Switched() { PlaySound(isOn ? onSound : offSound, {.volume = 1, .is3D = true, .target = transform}); }

// ---- The light switch

void TYCFarmHouseLightSwitch::OnStarted() {
  for (auto& part : GetComponentsBelow<TYClickableObject>()) {
    // Its own clickable is left out; the others below it get this handler.
    if (part != Clickable()) part->OnPointerDown.Add(*this, &TYCFarmHouseLightSwitch::Switch);
  }
  TapSwitch::OnStarted();
}

void TYCFarmHouseLightSwitch::Show() {
  onSprite->SetEnabled(isOn);
  for (auto& light : lights) {
    ShowThing(light, isOn);
  }
}

}
}
