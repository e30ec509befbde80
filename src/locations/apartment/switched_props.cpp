#include "locations/apartment/switched_props.h"

#include "core/start/binary_date.h"
#include "engine/drawing/world_text.h"
#include "engine/effects/particle_system.h"
#include "engine/time/calendar.h"

namespace Tillory::Custom::Apartment {

void TYCApartmentAirConditioning::Switched() {
  isPlaying ? aud.KeepPlaying() : aud.Stop();
  auto part = NumOfChilds() > 2 ? transform.Child(2).GetComponentBelow<ParticleSystem>() : nullptr;
  if (Needs(part, "an effect below its third child")) isPlaying ? part->Play() : part->Stop();
}

// ---- The clock

void TYCApartmentDigitalClock::OnStarted() {
  UpdateTime();
  CallRepeatedly("UpdateTime", 1, 1);  // so that it turns with the minute, and is right after a pause
}

void TYCApartmentDigitalClock::UpdateTime() {
  auto textLabel = GetComponentBelow<WorldText>(true);
  if (!Needs(textLabel, "a text")) return;
  std::tm now = BinaryDate::Parts(BinaryDate::OfDevice(Calendar::Now()));
  char digits[16] = "";
  if (isOn) std::strftime(digits, sizeof digits, "%H : %M", &now);
  textLabel->text = digits;
}

// ---- The lamp

void TYCApartmentSpaceshipLamp::Switched() {
  if (isOn) PlaySound(onSound, {.volume = 1, .is3D = true, .target = transform});
  LightUp();
}

void TYCApartmentSpaceshipLamp::LightUp() {
  StopAllRoutines();
  Show(bodyLights, isOn);
  Show(blinkingLights, false);
  if (isOn) StartRoutine(StartBlinking());
}

Routine TYCApartmentSpaceshipLamp::StartBlinking() {
  co_await Seconds(3);
  Show(blinkingLights, true);
}

void TYCApartmentSpaceshipLamp::Show(Lights lights, bool shown) {
  if (lights < NumOfChilds()) transform.Child(lights).object.SetActive(shown);
}

}
