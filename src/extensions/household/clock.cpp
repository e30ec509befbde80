/*
 * Keeps a clock's time in minutes since midnight and turns its hands to match. It starts from the
 * device's time, and repeating calls then add a minute each second. A tap cancels those calls,
 * spins the hands for as long as the sound lasts, moves the time on by four hours and starts the
 * calls again.
 */
#include "extensions/household/clock.h"

#include "core/reports/logging.h"
#include "core/start/binary_date.h"
#include "engine/time/calendar.h"
#include "engine/time/tween.h"

namespace Tillory::Extensions {

static constexpr int minutesOfDay = 24 * 60;

static void TurnHand(const Ref<Transform>& hand, float degreesClockwise) {
  if (hand) hand->SetLocalEulerAngles({0, 0, -degreesClockwise});
}

void TYEClock::OnStarted() {
  // The offset may be a fraction: 1.5 hours become 5400 seconds.
  auto now = BinaryDate::Parts(BinaryDate::OfDevice(Calendar::Now() + std::lround(hourOffset * 3600)));
  time = now.tm_hour * 60 + now.tm_min;
  second = 6 * now.tm_sec;
  SetClock(0);
  StartTime();
}

void TYEClock::SetClock(int minutes) {
  // Wraps at midnight: 1439 and one more minute give 0. With 0 minutes the time stays and the
  // hands are just set to it.
  time = (time + minutes) % minutesOfDay;
  int hour = time / 60, minute = time % 60;
  // At 15:30 with no start rotation this is 90 degrees for the hour and 15 for the half hour,
  // together 105.
  TurnHand(arm1, static_cast<float>((30 * hour % 360 + startRot1) % 360) + 0.5f * static_cast<float>(minute));
  TurnHand(arm2, static_cast<float>((startRot2 + 6 * minute) % 360 + minutes));
}

void TYEClock::StartTime() {
  if (!updateTime) return;
  CallRepeatedly("SetClockMinute", 1, 1);
  if (!armSec) return;
  if (linearSecond)
    Tween::RotateBy(armSec->object, {.z = -6, .time = 60, .easetype = Ease::linear, .looptype = Loop::loop});
  else
    CallRepeatedly("SetSeconds", 1, 1);
}

void TYEClock::SetSeconds() {
  TurnHand(armSec, static_cast<float>(second));
  second = (second + 6) % 360;
}

void TYEClock::OnPointerDown(Sender, Vector2) {
  if (!isPlay && sound) StartRoutine(YMoveClock());
}

Routine TYEClock::YMoveClock() {
  isPlay = true;
  float length = sound->Length();
  // Degrees for each step of 0.01 seconds: a sound of 2 seconds makes 200 steps, of 0.9 and 10.8
  // degrees.
  float hourStep = 180 / (length / 0.01f), minuteStep = 2160 / (length / 0.01f);
  aud.Play();
  for (double start = Clock::RealNow(), elapsed = 0; elapsed < length;) {
    elapsed = Clock::RealNow() - start;
    // Otherwise the next tick would set the hands back to the time in the middle of the spin.
    CancelCalls();
    if (arm1) arm1->SetLocalAngle(arm1->LocalAngle() - hourStep);
    if (arm2) arm2->SetLocalAngle(arm2->LocalAngle() - minuteStep);
    co_await Seconds(0.01f);
  }
  TYCDebugLogDisplayer::OwnPrinter("time1=", time / 60, ":", time % 60);
  time = (time + 4 * 60) % minutesOfDay;
  TYCDebugLogDisplayer::OwnPrinter("time2=", time / 60, ":", time % 60);
  // The spin only approximates an angle, so the hands are now set from the time itself.
  SetClock(0);
  StartTime();
  isPlay = false;
}

}
