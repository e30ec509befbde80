#pragma once
#include "core/pool/references.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Extensions {
class TYEObjectAnimation;
}

namespace Tillory::Custom {

// A siren, which sounds beside a lamp of the alarm. One without buttons of its own does what the alarm says.
class TYCFireStationAlarmSound : public Extensions::TapSwitch {
 public:
  RComponent alarmButton1, alarmButton2, alarmButton3, alarmButton4;
  Ref<AudioClip> sound;
  bool isOn = false;

  void SetSound(bool on);

 protected:
  void OnStarted() override;
  bool& IsOn() override { return isOn; }
  void Show() override {}
  OwnSound* SoundWhileOn() override { return &ac; }

 private:
  OwnSound ac{*this, sound, {.loop = true}};
};

// The station's loudspeaker. The alarm buttons switch it, too.
class TYCFireStationSpeakerSound : public Extensions::TapSwitch {
 public:
  RComponent alarmButton1, alarmButton2, alarmButton3, alarmButton4;
  RComponent RAnim;  // moves while it sounds
  Ref<Extensions::TYEObjectAnimation> anim;
  Ref<AudioClip> sound;
  bool isOn = false;

  void SetSpeaker(bool on);

 protected:
  void OnStarted() override;
  bool& IsOn() override { return isOn; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &ac; }

 private:
  OwnSound ac{*this, sound, {.loop = true}};
};

// The first picture on it or below it flickers between two while somebody speaks. A machine says when.
class TYCFireStationSpeakers : public TYBehaviour {
 public:
  [[needed]] Ref<Sprite> Sprite1, Sprite2;  // at rest it shows the first one

  void StartFlickering();
  void StopFlickering();

 private:
  void OnStarted() { StopFlickering(); }
  Routine BeginFlicker();
};

}
