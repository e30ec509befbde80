/*
 * Animates a clock from a single on/off state. Each change of it ends the running routines and
 * starts either the endless Flap or the short Fold, and both set eyes and wings through Lean
 * alone, so these cannot get out of step.
 */
#include "locations/school/clock.h"

#include "core/motions.h"
#include "core/rest.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"

namespace Tillory::Custom {

constexpr float unfoldSeconds = 0.25f, flapSeconds = 0.5f, foldSeconds = 0.2f;
constexpr float leftEyeRest = -0.141f, rightEyeRest = 0.073f, glance = 0.041f;  // within the face
constexpr float wingAngle = 25;

void TYCSchoolClock::OnStarted() {
  for (auto& part : {leftWing, rightWing, leftEye, rightEye}) RestsHere(part->transform);
  TapSwitch::OnStarted();
}

void TYCSchoolClock::Switched() {
  // Taps are shut out for as long as the first movement takes, 0.25 seconds to unfold or 0.2 to
  // fold.
  if (auto collider = Clickable()->EventCollider()) SwitchOffFor(*collider, isOn ? unfoldSeconds : foldSeconds);
}

void TYCSchoolClock::Show() {
  StopAllRoutines();
  for (auto& [hand, seconds] : {std::pair{minuteIndicator, 2.5f}, {hourIndicator, 6.f}}) {
    Tween::Stop(*hand);
    if (isOn) Tween::RotateBy(*hand, {.z = -1, .time = seconds, .easetype = Ease::linear, .looptype = Loop::loop});
  }
  StartRoutine(isOn ? Flap() : Fold());
}

Routine TYCSchoolClock::Flap() {
  co_await Over(unfoldSeconds, [this](float share) { Lean(-share); });
  for (float from = -1;; from = -from) {
    // With from at -1 this runs from -1 to 1, the next round back again, so each begins where the
    // last one ended.
    co_await Over(flapSeconds, [this, from](float share) { Lean(from * (1 - 2 * share)); });
  }
}

// Eyes and wings go to and fro together, from -1 to 1.
void TYCSchoolClock::Lean(float side) {
  leftEye->transform.SetLocalPosition({leftEyeRest + side * glance, leftEye->transform.LocalPosition().y});
  rightEye->transform.SetLocalPosition({rightEyeRest + side * glance, rightEye->transform.LocalPosition().y});
  leftWing->transform.SetLocalAngle(-side * wingAngle);
  rightWing->transform.SetLocalAngle(side * wingAngle);
}

Routine TYCSchoolClock::Fold() {
  // Lean worked backwards, because Flap may be cut off anywhere: a left eye at -0.1205 gives
  // 0.0205 / 0.041 = 0.5, and folding goes on from there to 0.
  float side = (leftEye->transform.LocalPosition().x - leftEyeRest) / glance;
  co_await Over(foldSeconds, [this, side](float share) { Lean(side * (1 - share)); });
}

}
