/*
 * Sets up one sound of a prop at the start, then plays and stops it through a single routine,
 * Switch, which waits out the delay. Volume and pause act on the sound at once.
 */
#include "extensions/behaviours/sounds/sound_player.h"

#include "core/sound/audio_controller.h"

namespace Tillory::Custom {

void TYCMallSoundManager::OnStarted() {
  // The near distance may not exceed the far one: 9 and 7 become 7 and 7.
  minDistance = std::min(minDistance, maxDistance);
  if (!target && setSelfTarget) target = transform;
  own.SetVolume(volume);
  own.SetLoop(loop);
  if (auto controller = own.Controller()) {
    if (target) controller->SetParent(target);
    controller->SetIs3D(is3D);
    controller->SetDistance(minDistance);
    controller->SetMaxDistance(maxDistance);
    controller->Source()->rolloffMode = volumeRoloff;
  }
  if (playOnStart) Play(0);
}

void TYCMallSoundManager::OnPointerDown(Sender, Vector2) {
  // Play refuses only while the sound is heard and may not be interrupted, so that press stops it.
  // An interruptible one begins anew instead.
  if (handleClickable && !Play(0)) Stop(0);
}

bool TYCMallSoundManager::Play(float delay) {
  // A play that still waits is not heard yet, so a new one replaces it even without interuptable.
  if (IsPlaying() && !interuptable) return false;
  StopAllRoutines();
  StartRoutine(Switch(true, delay));
  return true;
}

void TYCMallSoundManager::Stop(float delay) {
  StopAllRoutines();
  StartRoutine(Switch(false, delay));
}

Routine TYCMallSoundManager::Switch(bool on, float delay) {
  co_await Seconds(delay);
  on ? own.Play() : own.Stop();
}

void TYCMallSoundManager::UnMute(bool playSound) {
  // Mute leaves the volume field alone, so the old loudness can be taken from it.
  own.SetVolume(volume);
  if (playSound) Play(0);
}

void TYCMallSoundManager::Pause() {
  StopAllRoutines();  // a play that waits would sound on through the pause
  if (auto controller = own.Controller()) controller->Source()->Pause();
}

void TYCMallSoundManager::UnPause(bool playSound) {
  if (auto controller = own.Controller()) controller->Source()->Resume();
  if (playSound) Play(0);
}

}
