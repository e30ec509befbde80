#pragma once
#include "core/interactive.h"
#include "engine/sound/audio_source.h"

namespace Tillory::Custom {

// One sound of a prop, which others start and stop, now or later. Of a play and a stop that wait, the last one counts.
class TYCMallSoundManager : public TYInteractive {
 public:
  Ref<AudioClip> sound;
  Ref<Transform> target;  // where it is heard from
  bool setSelfTarget = false;
  bool handleClickable = false;  // a press on its object starts and stops it
  float volume = 1;
  RolloffMode volumeRoloff = RolloffMode::Linear;
  float minDistance = 1, maxDistance = 7;
  bool lockController = true;  // only stored: nobody else ever gets its controller
  bool is3D = true;
  bool loop = false;
  bool interuptable = false;  // a play while it sounds begins anew
  bool playOnStart = false;

  // Without a delay both act in the next frame. False when it sounds and may not be interrupted.
  bool Play(float delay);
  void Stop(float delay);
  bool IsPlaying() const { return own.IsPlaying(); }

  void Mute() { own.SetVolume(0); }
  void UnMute(bool playSound);
  void Pause();
  void UnPause(bool playSound);

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine Switch(bool on, float delay);

  OwnSound own{*this, sound};
};

}
