#pragma once
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Custom {

// A clock that wants to fly: a tap makes it tick, flap its wings and look about, and the next one ends that. It also
// goes on after a restart, and never tells the time.
class TYCSchoolClock : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<SceneObject> leftWing, rightWing;
  [[needed]] Ref<SceneObject> leftEye, rightEye;
  [[needed]] Ref<SceneObject> minuteIndicator, hourIndicator;
  Ref<AudioClip> clockLoop;
  bool isOn = false;

 protected:
  void OnStarted() override;
  bool& IsOn() override { return isOn; }
  void Show() override;
  void Switched() override;
  OwnSound* SoundWhileOn() override { return &_audio; }

 private:
  Routine Flap();
  Routine Fold();
  void Lean(float side);

  OwnSound _audio{*this, clockLoop, {.loop = true}};
};

}
