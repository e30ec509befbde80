#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/motion/animated_opening.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Custom::Cinema {

// Lamps that a tap makes flicker: their animator's state "Start". The next one brings back "Default".
class TYCCinemaFlickerLights : public TYInteractive {
 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnEnabled() { lamps.Stand(!isOn); }

  bool isOn = true;  // the next tap starts them
  Extensions::AnimatedOpening lamps;
};

// The lights at the entrance, its first two children. Its animator plays "Gate" while they are on.
class TYCCinemaGateLights : public Extensions::TapSwitch {
 public:
  bool isOn = false;

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
};

// A switch on the wall, for the light that is the first picture on or below its object.
class TYCCinemaLightSwitch : public Extensions::TapSwitch {
 public:
  bool isOn = false;

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
  void Switched() override;
};

// A lamp. The picture on its own object is its light, which a tap switches on or off.
class TYCCinemaLightTap : public TYInteractive {
 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// A sign that blinks in two colours.
class TYCCinemaSign : public TYInteractive {
 public:
  Color color1, color2;
  bool firstColorActive = false;
  float time = 1;  // seconds from one to the next

 private:
  void OnStarted();
  void ChangeColor();
};

}
