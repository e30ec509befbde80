/*
 * These tap switches take their first state from whether their light is active in the scene, and
 * Show carries later changes back to it. The state is read before TapSwitch::OnStarted runs, and
 * IsOn lends it to the base by reference.
 */
#include "locations/preschool/lights.h"

#include "core/optional_parts.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

void TYCPreschoolLampController::OnStarted() {
  isOn = light && light->object.IsActiveSelf();
  TapSwitch::OnStarted();
}

void TYCPreschoolLampController::Show() {
  if (light) light->object.SetActive(isOn);
}

void TYCPreschoolLampController::Switched() { isOn ? ac.KeepPlaying() : PlaySound(audioOff, 1); }

void TYCPreschoolSwitch::OnStarted() {
  // Without lightSprites the value already in isOn stands, which is true by default.
  if (lightSprites) isOn = lightSprites->object.IsActiveSelf();
  TapSwitch::OnStarted();
}

void TYCPreschoolSwitch::Show() {
  if (auto picture = GetComponent<SpriteRenderer>()) picture->sprite = isOn ? onSprite : offSprite;
  if (lightSprites) lightSprites->object.SetActive(isOn);
}

void TYCPreschoolAirConditioner::OnStarted() {
  if (Needs(NumOfChilds(), "a light below it")) onLight = transform.Child(0).object;
  isOn = onLight && onLight->IsActiveSelf();
  TapSwitch::OnStarted();
}

void TYCPreschoolAirConditioner::Show() { ShowThing(onLight, isOn); }

}
