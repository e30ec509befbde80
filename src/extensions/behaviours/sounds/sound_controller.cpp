/*
 * Switches one sound of a prop on and off, and starts the sound of a place. Own() hands out
 * references to the child class's fields, so a write to own.isPlaying changes the field itself.
 * OnStarted makes the controller and then passes the stored state through HandleSound, which does
 * nothing before that or without a sound.
 */
#include "extensions/behaviours/sounds/sound_controller.h"

namespace Tillory::Extensions {

void SwitchedSound::OnStarted() {
  auto own = Own();
  if (!own.sound) return;
  soundController.emplace(*this, own.sound, OwnSound::Kind{.loop = own.loops, .is3D = own.is3D});
  if (own.is3D && own.beginsWithObject) {
    if (auto controller = soundController->Controller()) controller->Source()->playOnAwake = true;
  }
  // Hooked up only once the controller exists, since the handler uses it unchecked.
  if (own.button) own.button->OnPointerDown.Add(*this, &SwitchedSound::Clickable_OnPointerDown);
  HandleSound(own.isPlaying);
}

void SwitchedSound::Clickable_OnPointerDown() { HandleSound(!soundController->IsPlaying()); }

void SwitchedSound::HandleSound(bool playSound) {
  if (!soundController) return;
  auto own = Own();
  if (own.loops) own.isPlaying = playSound;  // also of a loop that fell silent with its object
  // A sound that is already as wanted is left alone, so a second call to play does not begin it
  // anew.
  if (soundController->IsPlaying() == playSound) return;
  playSound ? soundController->Play() : soundController->Stop();
  own.isPlaying = playSound;
}

}

namespace Tillory::Custom {

void TYCHomeBackgroundSound::OnStarted() {
  soundController = ambience.emplace(*this, sound, OwnSound::Kind{.loop = loop, .is3D = is3D}).Controller();
  if (!soundController) return;
  if (is3D) soundController->SetParent(target);
  soundController->SetVolume(volume);
  soundController->SetDistance(minDistance);
  soundController->SetMaxDistance(maxDistance);
  soundController->Play(delay);
}

}
