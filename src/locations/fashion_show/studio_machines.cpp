/*
 * Reads at the start from the scene whether each machine runs, before the base class takes over,
 * and writes it back in Show.
 */
#include "locations/fashion_show/studio_machines.h"

#include "core/optional_parts.h"
#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom {

void TYCFashionShowFan::OnStarted() {
  // A button without a picture means off, even if the picture for on is missing as well.
  isOn = button->sprite && button->sprite == on;
  TapSwitch::OnStarted();
}

void TYCFashionShowFan::Show() {
  button->sprite = isOn ? on : off;
  PlayOrStop(particle, isOn);
  PlayOrRewind(GetComponent<Extensions::TYEObjectAnimation>(), isOn);
}

void TYCFashionShowSmokeMachine::OnStarted() {
  isOn = !buttonOff->IsActiveSelf();
  TapSwitch::OnStarted();
}

void TYCFashionShowSmokeMachine::Show() {
  buttonOn->SetActive(isOn);
  buttonOff->SetActive(!isOn);
  PlayOrStop(psInstantiate, isOn);
}

// The opposite sound stops first, so that quick taps don't mix the two.
void TYCFashionShowSmokeMachine::Switched() {
  (isOn ? _audioControllerOff : _audioControllerOn).Stop();
  (isOn ? _audioControllerOn : _audioControllerOff).Play();
}

}
