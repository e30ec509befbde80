#include "locations/fashion_show/studio_machines.h"

#include "extensions/behaviours/pictures/object_animation.h"

namespace Tillory::Custom {

void TYCFashionShowFan::OnStarted() {
  isOn = button->sprite && button->sprite == on;
  TapSwitch::OnStarted();
}

void TYCFashionShowFan::Show() {
  button->sprite = isOn ? on : off;
  if (particle) isOn ? particle->Play() : particle->Stop();
  auto blades = GetComponent<Extensions::TYEObjectAnimation>();
  if (!blades) return;
  if (isOn) return blades->PlayTheAnimation();
  blades->StopAnimation();
  blades->ResetAnimation();
}

void TYCFashionShowSmokeMachine::OnStarted() {
  isOn = !buttonOff->IsActiveSelf();
  TapSwitch::OnStarted();
}

void TYCFashionShowSmokeMachine::Show() {
  buttonOn->SetActive(isOn);
  buttonOff->SetActive(!isOn);
  if (psInstantiate) isOn ? psInstantiate->Play() : psInstantiate->Stop();
}

void TYCFashionShowSmokeMachine::Switched() {
  (isOn ? _audioControllerOff : _audioControllerOn).Stop();
  (isOn ? _audioControllerOn : _audioControllerOff).Play();
}

}
