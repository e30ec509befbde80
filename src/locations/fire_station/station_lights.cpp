/*
 * Switches a room's lights by taps and runs patterns on a row of lamps. The buttons below
 * TYCFireStationLights call Switch, and Show brings pictures and lights in line with isOn;
 * TYCFireStationLightsColor sends each change of pattern through Play.
 */
#include "locations/fire_station/station_lights.h"

#include "core/optional_parts.h"
#include "core/touch/clickable.h"
#include "extensions/behaviours/pictures/light_patterns.h"

namespace Tillory::Custom {

void TYCFireStationLights::OnStarted() {
  switches = GetComponentsBelow<TYClickableObject>();
  for (auto& button : switches) {
    if (button != Clickable()) button->OnPointerDown.Add(*this, &TYCFireStationLights::Switch);
  }
  TapSwitch::OnStarted();
}

void TYCFireStationLights::Show() {
  if (onSprite) onSprite->SetEnabled(isOn);
  if (offSprite) offSprite->SetEnabled(!isOn);
  for (auto& light : lights) {
    ShowThing(light, isOn);
  }
}

void TYCFireStationLightsColor::LightsController() {
  Play(!playJustOneType ? (animationType + 1) % 4 : areOn ? 3 : typeToPlay);
}

void TYCFireStationLightsColor::Play(int32_t type) {
  // The old pattern has to end before the lamps go dark, or it would light them again.
  StopAllRoutines();
  ResetAnimation();
  areOn = type >= 0 && type <= 2;
  // Stepping through all stores 3 as well, so that (3 + 1) % 4 leads back to 0.
  if (areOn || !playJustOneType) animationType = type;
  if (type == 0) StartRoutine(Extensions::ChaseLights(lightsList, 0.3f, 0.3f));
  if (type == 1) StartRoutine(Extensions::AlternateLights(lightsList, 0.5f));
  if (type == 2) StartRoutine(Extensions::FillAndEmptyLights(lightsList, 0.3f, 0.5f));
}

void TYCFireStationLightsColor::ResetAnimation() { Extensions::SwitchLights(lightsList, false); }

}
