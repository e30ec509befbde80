#pragma once
#include "core/behaviour.h"
#include "core/sound/audio_controller.h"
#include "core/touch/clickable.h"

namespace Tillory::Extensions {

// The base of sounds that taps or other props switch on and off: a humming hood. One that was left on plays again after
// a restart.
class SwitchedSound : public TYBehaviour {
 public:
  void HandleSound(bool playSound);

 protected:
  SwitchedSound() = default;

  struct Settings {
    const Ref<AudioClip>& sound;
    bool loops, is3D, beginsWithObject;
    bool& isPlaying;
    const Ref<TYClickableObject>& button;
  };
  virtual Settings Own() = 0;

 private:
  void OnStarted();
  void Clickable_OnPointerDown();

  std::optional<OwnSound> soundController;  // from its start on, if it has a sound
};

}

namespace Tillory::Custom {

class TYCHomeSoundController : public Extensions::SwitchedSound {
 public:
  Ref<AudioClip> sound;
  bool loopSound = false;
  bool is3D = false;
  bool playOnAwaker = false;  // with is3D: it begins whenever its object is switched on again
  bool isPlaying = false;     // stays so when a sound ends by itself
  Ref<TYClickableObject> clickable;

 protected:
  Settings Own() override { return {sound, loopSound, is3D, playOnAwaker, isPlaying, clickable}; }
};

// The sound of a place, which begins by itself: birds, wind.
class TYCHomeBackgroundSound : public TYBehaviour {
 public:
  Ref<AudioClip> sound;
  Ref<Transform> target;  // from where it is heard
  float volume = 1;
  float delay = 0;
  float minDistance = 1, maxDistance = 7;
  bool loop = true;
  bool is3D = true;
  Ref<TYAudioController> soundController;

 private:
  void OnStarted();

  std::optional<OwnSound> ambience;
};

}
