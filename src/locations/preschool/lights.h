#pragma once
#include "engine/drawing/sprite.h"
#include "extensions/behaviours/taps/tap_switch.h"

// Lamps and fans. Each begins as its light shows it.
namespace Tillory::Custom {

class TYCPreschoolLampController : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<Transform> light;
  Ref<AudioClip> audio, audioOff;

 protected:
  void OnStarted() override;
  bool& IsOn() override { return isOn; }
  void Show() override;
  void Switched() override;
  bool SwitchesOnRelease() const override { return true; }

 private:
  bool isOn = false;
  OwnSound ac{*this, audio, {.is3D = false}};
};

// A switch on the wall.
class TYCPreschoolSwitch : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<Sprite> onSprite, offSprite;
  Ref<Transform> lightSprites;
  bool isOn = true;

 protected:
  void OnStarted() override;
  bool& IsOn() override { return isOn; }
  void Show() override;
};

// Its first child is shown while it blows.
class TYCPreschoolAirConditioner : public Extensions::TapSwitch {
 protected:
  void OnStarted() override;
  bool& IsOn() override { return isOn; }
  void Show() override;

 private:
  Ref<SceneObject> onLight;
  bool isOn = false;
};

}
