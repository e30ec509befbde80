/*
 * Counts down the taps on a lamp and swaps its pictures when none is left; from then on taps do
 * nothing until WorkingAgain restores the count noted at the start.
 */
#include "extensions/behaviours/taps/breaking_lamp.h"

namespace Tillory::Extensions {

void BreakingLamp::OnStarted() {
  clickCountOnStart = clickCount;
  if (click) click->OnPointerDown.Add(*this, &BreakingLamp::OnPointerDown);
}

void BreakingLamp::OnPointerDown() {
  if (!isWorking) return;
  // From 5, four taps leave 4, 3, 2 and 1 and the lamp works on; the fifth leaves 0 and breaks it.
  isWorking = --clickCount != 0;
  if (lightOn) lightOn->SetEnabled(isWorking);
  ac.Play();
  if (isWorking) return;
  brokeSound.Play();
  if (lightBroke) lightBroke->SetEnabled(true);
  if (particleInstantiate) particleInstantiate->Play();
  Broke();
}

void BreakingLamp::WorkingAgain() {
  isWorking = true;
  clickCount = clickCountOnStart;
  if (lightOn) lightOn->SetEnabled(true);
  if (lightBroke) lightBroke->SetEnabled(false);
}

}
