#pragma once
#include "engine/drawing/sprite_renderer.h"
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Custom {

// Each press shows its next child.
class TYCMuseumChangeSpaceBackground : public TYInteractive {
 public:
  int32_t curr = 0;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// A press switches it on. It takes several more for each further picture, and after the last one it is off.
class TYCMuseumMonitor : public TYInteractive {
 public:
  [[needed]] std::vector<Ref<Sprite>> monitorStates;
  [[needed]] Ref<SpriteRenderer> monitor;
  int32_t startIndex = 0;  // of the picture that comes next; 0 while it is off
  Ref<AudioClip> clickSound;
  [[not_saved]] int32_t clickTimes = 3;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  int numberClicked = 0;
};

// Its siren sounds until the next press, also after a restart.
class TYCMuseumAlarm : public Extensions::TapSwitch {
 public:
  Ref<AudioClip> alarmSound;
  bool isOn = false;

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override {}
  OwnSound* SoundWhileOn() override { return &ac; }

 private:
  OwnSound ac{*this, alarmSound, {.loop = true}};
};

}
