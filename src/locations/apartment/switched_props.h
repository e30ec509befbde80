#pragma once
#include "locations/mall/stores/tap_switch.h"

// What one tap switches on and the next one off. After a restart each runs as it was left.
namespace Tillory::Custom::Apartment {

// Hums, and blows the effect that lies on or below its third child.
class TYCApartmentAirConditioning : public TapSwitch {
 public:
  Ref<AudioClip> sound;
  bool isPlaying = false;

 protected:
  bool& IsOn() override { return isPlaying; }
  void Switched() override;

 private:
  void OnStarted() { Switched(); }

  OwnSound aud{*this, sound, {.loop = true}};
};

// Shows the device's time in the text on or below it: "07 : 05".
class TYCApartmentDigitalClock : public TapSwitch {
 public:
  bool isOn = false;

 protected:
  bool& IsOn() override { return isOn; }
  void Switched() override { UpdateTime(); }

 private:
  void OnStarted();
  void UpdateTime();
};

// A spaceship whose body lights up, which is its second child, and a little later the blinking lights, its first.
class TYCApartmentSpaceshipLamp : public TapSwitch {
 public:
  Ref<AudioClip> onSound;
  bool isOn = false;

 protected:
  bool& IsOn() override { return isOn; }
  void Switched() override;

 private:
  enum Lights { blinkingLights, bodyLights };
  void OnStarted() { LightUp(); }
  void LightUp();
  Routine StartBlinking();
  void Show(Lights lights, bool shown);
};

}
