#pragma once
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Extensions {
class TYEObjectAnimation;
}

namespace Tillory::Custom::Bakery {

// A tap switches it on and off.
class TYCBakeryFloorFan : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<SceneObject> fan;                                 // its blades at rest
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> psInt;  // what it blows
  [[needed]] Ref<Extensions::TYEObjectAnimation> anim;             // and while they turn
  Ref<AudioClip> fanLoop;
  float volume = 1;
  bool isOn = false;

 private:
  bool& IsOn() override { return isOn; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &ac; }

  OwnSound ac{*this, fanLoop, {.loop = true}};
};

}
