#pragma once
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Extensions {
class TYEObjectAnimation;
}

namespace Tillory::Custom {

// A fan, whose blades are the animation beside it. Its button's picture says whether it runs, also after a restart.
class TYCFashionShowFan : public Extensions::TapSwitch {
 public:
  Ref<AudioClip> sound;
  Ref<Sprite> on, off;
  [[needed]] Ref<SpriteRenderer> button;
  Ref<Extensions::TYEInstantiateParticleSystem> particle;

 protected:
  bool& IsOn() override { return isOn; }
  OwnSound* SoundWhileOn() override { return &audioContr; }
  void Show() override;
  void OnStarted() override;

 private:
  bool isOn = false;
  OwnSound audioContr{*this, sound, {.loop = true}};
};

// A smoke machine. Which of its two buttons shows says whether it runs.
class TYCFashionShowSmokeMachine : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<SceneObject> buttonOn, buttonOff;
  Ref<Extensions::TYEInstantiateParticleSystem> psInstantiate;
  Ref<AudioClip> onSound, offSound;

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
  void Switched() override;
  void OnStarted() override;

 private:
  bool isOn = false;
  OwnSound _audioControllerOn{*this, onSound}, _audioControllerOff{*this, offSound};
};

}
