/*
 * Motions that run for as long as a switch is on. Show brings the picture in line with isOn: in
 * the moving ones it first stops all routines, so that two never turn or scale the same thing, and
 * then starts an endless one if needed. Those loops end only through StopAllRoutines.
 */
#include "locations/school/tap_loops.h"

#include "core/motions.h"
#include "core/optional_parts.h"
#include "core/rest.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom {

void TYCSchoolHandDryer::Show() {
  auto air = GetComponentBelow<Extensions::TYEInstantiateParticleSystem>();
  if (Needs(air, "its effect")) PlayOrStop(air, isOn);
}

// ---- Metronome

constexpr float firstSwing = -34.99f, wholeSwing = 69.84f;
constexpr float firstSwingSeconds = 0.4f, swingSeconds = 1.3f;

void TYCSchoolMetronome::OnStarted() {
  RestsHere(movingThing->transform);
  MovedWhileOn::OnStarted();
}

void TYCSchoolMetronome::Show() {
  StopAllRoutines();
  if (isOn) StartRoutine(Swing());
}

// Must run after Show, whose StopAllRoutines would otherwise end the turn back to rest. Taps are
// held off for 0.4 seconds, as long as the first swing or the way back takes.
void TYCSchoolMetronome::Switched() {
  if (auto collider = GetComponent<Collider>()) SwitchOffFor(*collider, firstSwingSeconds);
  if (!isOn) StartRoutine(TurnTo(movingThing, 0, firstSwingSeconds));
}

Routine TYCSchoolMetronome::Swing() {
  co_await TurnTo(movingThing, firstSwing, firstSwingSeconds);
  // From -34.99 degrees it goes by 69.84 to 34.85, then back by the same amount, so the ends don't
  // drift.
  for (float swing = wholeSwing;; swing = -swing) co_await TurnBy(movingThing, swing, swingSeconds);
}

// ---- Solar system

constexpr float degreesPerSecond = 35;

void TYCSchoolSolarSystem::OnStarted() {
  for (auto& planet : planets) {
    if (!planet) continue;
    RestsHere(*planet);
    if (planet->ChildCount() > 0) RestsHere(planet->Child(0));
  }
  MovedWhileOn::OnStarted();
}

void TYCSchoolSolarSystem::Show() {
  StopAllRoutines();
  if (isOn) StartRoutine(RotatePlanets());
}

Routine TYCSchoolSolarSystem::RotatePlanets() {
  while (true) {
    for (auto& planet : planets) {
      if (!planet) continue;
      // Scaled by the frame's time, so a round takes 360 / 35, about 10.3 seconds, at any frame
      // rate.
      planet->SetLocalRotation(planet->LocalRotation() *
                               Quaternion::Euler({0, degreesPerSecond * Clock::FrameSeconds(), 0}));
      // The planet's turn has just carried its child along, so this has to follow it in each
      // frame.
      if (planet->ChildCount() > 0) planet->Child(0).SetRotation({});
    }
    co_await NextFrame();
  }
}

// ---- Speakers

constexpr float throbSize = 1.3f, throbSeconds = 0.3f;

void TYCSchoolSpeakers::OnStarted() {
  for (int side = 0; side < std::min(2, NumOfChilds()); ++side) RestsHere(transform.Child(side));
  MovedWhileOn::OnStarted();
}

void TYCSchoolSpeakers::Show() {
  StopAllRoutines();
  // A stopped throb may have left them at a size between 1 and 1.3.
  SetScales(1);
  if (isOn) StartRoutine(DoScale());
}

Routine TYCSchoolSpeakers::DoScale() {
  while (true) {
    co_await Over(throbSeconds, [this](float share) { SetScales(Lerp(1, throbSize, share)); });
    co_await Over(throbSeconds, [this](float share) { SetScales(Lerp(throbSize, 1, share)); });
  }
}

void TYCSchoolSpeakers::SetScales(float size) {
  for (int side = 0; side < std::min(2, NumOfChilds()); ++side) transform.Child(side).SetLocalScale({size, size, 1});
}

}
