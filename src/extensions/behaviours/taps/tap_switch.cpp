/*
 * Flips the derived class's flag on press or on release, and brings sound and looks into line with
 * it through ShowAndSound.
 */
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Extensions {

void TapSwitch::OnStarted() {
  hasStarted = true;
  ShowAndSound();
}

void TapSwitch::OnEnabled() {
  // Before OnStarted there is nothing to do, as that shows the flag itself.
  if (hasStarted) ShowAndSound();
}

void TapSwitch::OnPointerDown(Sender, Vector2) {
  if (!SwitchesOnRelease()) Switch();
}

void TapSwitch::OnPointerUp(Sender, Vector2) {
  if (SwitchesOnRelease()) Switch();
}

void TapSwitch::Switch() {
  IsOn() = !IsOn();
  ShowAndSound();
  Switched();
}

void TapSwitch::ShowAndSound() {
  if (auto* sound = SoundWhileOn()) IsOn() ? sound->KeepPlaying() : sound->Stop();
  Show();
}

}
