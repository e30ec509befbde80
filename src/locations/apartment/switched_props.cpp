/*
 * Makes three switched props look the way their stored flag says: the effect of an air
 * conditioner, the digits of a clock and the lights of a lamp. Show can run at any time and sets
 * the whole picture from the flag; the clock also repeats this on a timer, and the lamp finishes
 * its own in a delayed routine.
 */
#include "locations/apartment/switched_props.h"

#include "core/optional_parts.h"
#include "core/start/binary_date.h"
#include "engine/drawing/world_text.h"
#include "engine/effects/particle_system.h"
#include "engine/time/calendar.h"

namespace Tillory::Custom::Apartment {

void TYCApartmentAirConditioning::Show() {
  auto part = NumOfChilds() > 2 ? transform.Child(2).GetComponentBelow<ParticleSystem>() : nullptr;
  if (Needs(part, "an effect below its third child")) PlayOrStop(part, isPlaying);
}

// ---- The clock

void TYCApartmentDigitalClock::OnStarted() {
  TapSwitch::OnStarted();
  CallRepeatedly("UpdateTime", 1, 1);  // so that it turns with the minute, and is right after a pause
}

void TYCApartmentDigitalClock::UpdateTime() {
  auto textLabel = GetComponentBelow<WorldText>(true);
  if (!Needs(textLabel, "a text")) return;
  std::tm now = BinaryDate::Parts(BinaryDate::OfDevice(Calendar::Now()));
  char digits[16] = "";
  // Switched off, the buffer stays empty and the text goes blank, though the timer keeps running.
  if (isOn) std::strftime(digits, sizeof digits, "%H : %M", &now);
  textLabel->text = digits;
}

// ---- The lamp

void TYCApartmentSpaceshipLamp::Switched() {
  if (isOn) PlaySound(onSound, {.volume = 1, .is3D = true, .target = transform});
}

void TYCApartmentSpaceshipLamp::Show() {
  // A lamp switched off within the three seconds would otherwise still get its blinking lights,
  // from the routine of the last time.
  StopAllRoutines();
  LightUp(bodyLights, isOn);
  LightUp(blinkingLights, false);
  if (isOn) StartRoutine(StartBlinking());
}

Routine TYCApartmentSpaceshipLamp::StartBlinking() {
  co_await Seconds(3);
  LightUp(blinkingLights, true);
}

void TYCApartmentSpaceshipLamp::LightUp(Lights lights, bool isLit) {
  // The enum's values are child indexes, so their order must match the order of the children: 0
  // blinks, 1 is the body.
  if (lights < NumOfChilds()) transform.Child(lights).object.SetActive(isLit);
}

}
