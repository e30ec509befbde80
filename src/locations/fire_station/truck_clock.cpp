/*
 * Turns the hands in one endless routine each, and at a tap blinks the lights while the siren
 * sounds. tempCor tells OnPointerDown whether a blinking is still under way.
 */
#include "locations/fire_station/truck_clock.h"

#include "core/motions.h"

namespace Tillory::Custom::FireStation {

void TYCFireStationFireTruckClock::OnStarted() {
  ShowLights(false);  // it may have been left as they blinked
  if (!Needs(rotatingtime > 0, "rotatingtime")) return;
  float seconds = rotatingtime;
  for (auto& hand : {clockhour, clockminute, clocksecond}) {
    if (hand) StartRoutine(NormalRotatingClockHands(seconds, hand));
    // This also counts for a missing hand, so the others keep their pace: a rotatingtime of 3600
    // gives 3600, 60 and 1 seconds.
    seconds /= 60;
  }
}

Routine TYCFireStationFireTruckClock::NormalRotatingClockHands(float delay, Ref<Transform> clockhand) {
  constexpr float end = -359;
  float start = std::remainder(clockhand->LocalAngle(), 360.f);
  // A hand left at 90 starts from -270, so it goes on down to -359 instead of turning backwards
  // through 0.
  if (start > 0) start -= 360;  // left past the half hour
  for (;;) {
    co_await Over(delay, [=](float share) { clockhand->SetLocalAngle(Lerp(start, end, share)); });
    start = 0;
  }
}

void TYCFireStationFireTruckClock::OnPointerDown(Sender, Vector2) {
  // Only the sound ends here. The lights blink on to their end, and until then further taps start
  // nothing.
  if (tempCor.IsRunning()) return ac.Stop();
  tempCor = StartRoutine(Firetruckanimation());
  ac.Play();
}

Routine TYCFireStationFireTruckClock::Firetruckanimation() {
  // Four rounds of half a second lit and half a second dark, four seconds in all, ending dark.
  for (int i = 0; i < 4; ++i) {
    for (bool areOn : {true, false}) {
      ShowLights(areOn);
      co_await Seconds(0.5f);
    }
  }
}

void TYCFireStationFireTruckClock::ShowLights(bool areOn) {
  for (auto& light : {light1, light2}) {
    if (light) light->SetEnabled(areOn);
  }
}

}
