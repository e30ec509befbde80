#include "extensions/behaviours/sounds/sound_controller.h"

namespace Tillory::Custom {

void TYCHomeSoundController::OnStarted() {
  if (!sound) return;
  soundController.emplace(*this, sound, OwnSound::Kind{.loop = loopSound, .is3D = is3D});
  if (is3D && playOnAwaker) {
    if (auto controller = soundController->Controller()) controller->Source()->playOnAwake = true;
  }
  if (clickable) clickable->OnPointerDown.Add(*this, &TYCHomeSoundController::Clickable_OnPointerDown);
  HandleSound(isPlaying);
}

void TYCHomeSoundController::Clickable_OnPointerDown() { HandleSound(!soundController->IsPlaying()); }

void TYCHomeSoundController::HandleSound(bool playSound) {
  if (!soundController) return;
  if (loopSound) isPlaying = playSound;  // also of a loop that fell silent with its object
  if (soundController->IsPlaying() == playSound) return;
  playSound ? soundController->Play() : soundController->Stop();
  isPlaying = playSound;
}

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
