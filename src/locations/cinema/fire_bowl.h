#pragma once
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Custom::Cinema {

// A fire bowl: a tap puts it out, the next one lights it. It burns when it is seen for the first time.
class TYCCinemaStartStopFire : public Extensions::TapSwitch {
 public:
  bool isOn = false;
  float soundVolume = 1;
  bool setColorForParticle = false;
  Color colorForParticle{0, 0, 0, 0};
  bool firstStartSettings = false;  // it was seen before
  Ref<AudioClip> sound;
  Ref<Extensions::TYEInstantiateParticleSystem> partInst;

 protected:
  bool& IsOn() override { return isOn; }
  OwnSound* SoundWhileOn() override { return &ac; }
  void OnStarted() override;
  void Show() override;

 private:
  OwnSound ac{*this, sound, {.loop = true}};
};

}
