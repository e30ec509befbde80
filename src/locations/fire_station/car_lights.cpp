/*
 * Blinks a vehicle's lights and loops its siren, with clickCount as the state: 0 is off, 1 is
 * lights and siren, 2 is lights alone, which neither branch of a tap handles.
 */
#include "locations/fire_station/car_lights.h"

#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

void TYCFireStationCarLights::OnStarted() {
  // Read before StopLights sets clickCount to 0. A 2 found here ends as off.
  bool wasOn = clickCount == 1;
  StopLights();
  if (wasOn) StartLights();
}

void TYCFireStationCarLights::OnPointerDown(Sender, Vector2) {
  if (clickCount == 0) {
    StartLights();
  } else if (clickCount == 1) {
    StopLights();
  }
}

void TYCFireStationCarLights::StartLights() {
  ++clickCount;
  Flash();
  siren.KeepPlaying();
}

void TYCFireStationCarLights::StopLights() {
  StopAllRoutines();
  clickCount = 0;
  Show(false);
  siren.Stop();
}

void TYCFireStationCarLights::GoOnMissionWithAlarm() {
  if (clickCount == 0) StartLights();
}

void TYCFireStationCarLights::GoHomeWithoutSirens() {
  clickCount = 2;
  Flash();
  siren.Stop();
}

void TYCFireStationCarLights::Flash() {
  // Ends a blink that still runs, or two routines would switch the same lights against each other.
  StopAllRoutines();
  StartRoutine(ToggleLights());
}

Routine TYCFireStationCarLights::ToggleLights() {
  for (bool isOn = true;; isOn = !isOn) {
    co_await Seconds(0.5f);
    Show(isOn);
  }
}

void TYCFireStationCarLights::Show(bool isOn) {
  for (auto& light : GetComponentsBelow<SpriteRenderer>()) light->SetEnabled(isOn);
}

}
