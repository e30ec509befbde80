/*
 * Drives two looping sounds: each tap flips the clock between ringing and rest, and the radio
 * follows the start and end events of its frames.
 */
#include "locations/hospital/clock_and_radio.h"

#include "core/optional_parts.h"
#include "extensions/behaviours/taps/click_object_animation.h"

namespace Tillory::Custom::Hospital {

void TYCHospitalClock::Show(bool isShown) { ShowThing(p1, isShown); }

void TYCHospitalClock::OnPointerDown(Sender, Vector2) {
  isOn = !isOn;
  StopRoutine(ringing);
  Show(false);
  aud.Stop();
  if (isOn) ringing = StartRoutine(YRunClock());
}

Routine TYCHospitalClock::YRunClock() {
  constexpr int blinks = 15;
  constexpr float blinkSeconds = 0.35f;
  aud.Play();
  for (int i = 0; i < blinks; ++i) {
    // Even steps show p1 and odd ones hide it: 15 steps of 0.35 s make 8 flashes in 5.25 s.
    Show(i % 2 == 0);
    co_await Seconds(blinkSeconds);
  }
  Show(false);
  aud.Stop();
}

void TYCHospitalRadio::OnStarted() {
  auto frames = GetComponent<Extensions::TYEClickObjectAnimation>();
  if (!Needs(frames, "its frames")) return;
  frames->onStartAnimReached.Add(*this, &TYCHospitalRadio::HandleStart);
  frames->onEndAnimReached.Add(*this, &TYCHospitalRadio::HandleEnd);
  if (frames->IsOpen()) HandleEnd();
}

}
