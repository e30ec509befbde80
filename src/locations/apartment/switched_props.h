#pragma once
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Custom::Apartment {

// Hums, and blows the effect that lies on or below its third child.
class TYCApartmentAirConditioning : public Extensions::TapSwitch {
 public:
  Ref<AudioClip> sound;
  bool isPlaying = false;

 protected:
  bool& IsOn() override { return isPlaying; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &aud; }

 private:
  OwnSound aud{*this, sound, {.loop = true}};
};

// Shows the device's time in the text on or below it: "07 : 05".
class TYCApartmentDigitalClock : public Extensions::TapSwitch {
 public:
  bool isOn = false;

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override { UpdateTime(); }
  void OnStarted() override;

 private:
  void UpdateTime();
};

// A spaceship whose body lights up, which is its second child, and a little later the blinking lights, its first.
class TYCApartmentSpaceshipLamp : public Extensions::TapSwitch {
 public:
  Ref<AudioClip> onSound;
  bool isOn = false;

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
  void Switched() override;

 private:
  enum Lights { blinkingLights, bodyLights };
  Routine StartBlinking();
  void LightUp(Lights lights, bool isLit);
};

}
