#pragma once
#include "core/sound/sound_types.h"
#include "extensions/behaviours/pictures/light_patterns.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Core {

// A switch for a row of lamps: one time they light up one after another, the next time they blink together.
class TYCPetstoreLightOnOrToggle : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<Transform> lights;  // all pictures below it
  Ref<AudioClip> onSound, offSound;

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
  void Switched() override;
  bool SwitchesOnRelease() const override { return true; }

 private:
  Extensions::LightRow Lamps() const;
  Routine Blinking();   // one after another
  Routine Blinkings();  // all at once

  bool isOn = false;
  bool invokeBlink = false;  // the next time they blink together
};

// Beside a spawner: a while after each thing that it hands out, something is heard to fall.
class TYCPetstorePlayDropSound : public TYBehaviour {
 public:
  GeneralDropSoundClipsType dropSound = GeneralDropSoundClipsType::Default;
  float dropPitch = 1;  // only stored
  float waitTime = 0;   // seconds

 private:
  void OnStarted();
  Routine PlayDropSound();
};

}
