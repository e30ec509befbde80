/*
 * Runs four clocks, each by its own means: the alarm and the cuckoo by picture animations, the one
 * with the real time by a call that books itself again, the pendulum by a single routine. The
 * cuckoo and the pendulum switch their own collider off at a tap and on again when they are done,
 * so a tap can't start a second run over the first.
 */
#include "locations/grandparents/clocks.h"

#include <numbers>

#include "core/motions.h"
#include "core/reports/logging.h"
#include "core/rest.h"
#include "core/start/binary_date.h"
#include "core/touch/clickable.h"
#include "core/touch/tap_block.h"
#include "engine/physics/collider.h"
#include "engine/time/calendar.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom::Grandparents {

void TYCGrandparentsClock::Show() {
  auto anim = GetComponent<Extensions::TYEObjectAnimation>();
  if (!Needs(anim, "its pictures")) return;
  if (isOn) return anim->PlayTheAnimation();
  anim->StopAnimation(true);
  anim->ResetAnimation(true);
}

// ---- The cuckoo

void TYCGrandparentsCuckooClock::OnStarted() {
  if (!Needs(Fill(anim), "its pictures")) return;
  anim->StopAnimation(true);  // it was left while the bird was out
  anim->ResetAnimation(true);
  anim->onStartAnimReached.Add(*this, &TYCGrandparentsCuckooClock::HandleOnStartAnimReached);
  anim->onEndAnimReached.Add(*this, &TYCGrandparentsCuckooClock::HandleOnEndAnimReached);
}

void TYCGrandparentsCuckooClock::OnPointerUp(Sender, Vector2) {
  if (!anim) return;
  if (auto collider = Clickable()->EventCollider()) SwitchOff(*collider);
  PlaySound(startSound, {.is3D = true, .target = transform});
  anim->PlayTheAnimation();
}

void TYCGrandparentsCuckooClock::HandleOnEndAnimReached() {
  TYCDebugLogDisplayer::OwnPrinter("end");
  PlaySound(endSound, {.is3D = true, .target = transform});
}

void TYCGrandparentsCuckooClock::HandleOnStartAnimReached() {
  TYCDebugLogDisplayer::OwnPrinter("start");
  // From 3 the count goes 2, 1, 0 at the first three returns, and the bird sets out again after
  // each; the fourth makes it -1, which ends the run after four trips.
  if (--rounds >= 0) return PlaySound(startSound, {.is3D = true, .target = transform});
  anim->StopAnimation(true);
  rounds = roundsMore;
  if (auto collider = Clickable()->EventCollider()) SwitchOn(*collider);
}

// ---- The time

void TYCGrandparentsRealTimeClock::SetClock() {
  std::tm now = BinaryDate::Parts(BinaryDate::OfDevice(Calendar::Now()));
  // Clockwise is negative. At 15:40, with offsets 0 and 180, the hours give 30 * 3 = 90 and so
  // -90; the minutes give 240 + 180 = 420, which wraps to 60 and so -60.
  hourArm->transform.SetLocalAngle(static_cast<float>(-((30 * (now.tm_hour % 12) + startRot1) % 360)));
  minArm->transform.SetLocalAngle(static_cast<float>(-((6 * now.tm_min + startRot2) % 360)));
  CallLater("SetClock", 60);
}

// ---- The pendulum

void TYCGrandparentsPendulum::OnStarted() { RestsHere(rotateThis->transform); }

void TYCGrandparentsPendulum::OnPointerUp(Sender, Vector2) { StartRoutine(Swing()); }

// At an even pace to -10 degrees, to and fro between there and 10, and back to the middle.
Routine TYCGrandparentsPendulum::Swing() {
  constexpr int swings = 16;
  auto collider = Clickable()->EventCollider();
  if (collider) SwitchOff(*collider);
  ac.Play();
  int tick = 0;
  // Half a swing leads out, sixteen go from side to side and half a swing leads back, which makes
  // 17 times swingTime.
  co_await Over(rotateThis, (swings + 1) * swingTime, [&](float share) {
    float passed = share * (swings + 1);
    while (tick < swings && passed >= static_cast<float>(tick) + 1.5f)
      TYCDebugLogDisplayer::OwnPrinter("END: ", ++tick);
    // A triangle wave, 1 at passed 0.5 and -1 at 1.5: there the angle is -10 and 10, and at 17 it
    // is 0 again.
    float side = std::asin(std::sin(std::numbers::pi_v<float> * passed)) * 2 / std::numbers::pi_v<float>;
    rotateThis->transform.SetLocalAngle(-10 * side);
  });
  PutAtRest(rotateThis->transform);
  ac.Stop();
  if (collider) SwitchOn(*collider);
}

}
