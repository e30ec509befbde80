#pragma once
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

// What one tap switches on at the farm, and the next one off. All go on after a restart.
namespace Tillory::Custom {

// The sails of a windmill. The effects below them play while they turn.
class TYCFarmHouseWindMill : public Extensions::TapSwitch {
 public:
  bool isOn = false;
  Ref<AudioClip> loopSound;

  void ParticleManager(bool turnOn);

 private:
  bool& IsOn() override { return isOn; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &ac; }
  Routine RotateWindMill();

  OwnSound ac{*this, loopSound, {.loop = true}};
};

namespace FarmHouse {

// A holder with five candles.
class TYCCandles : public Extensions::TapSwitch {
 public:
  Ref<AudioClip> onSound, offSound;
  bool isOn = false;
  Ref<Extensions::TYEInstantiateParticleSystem> part1, part2, part3, part4, part5;

 private:
  bool& IsOn() override { return isOn; }
  void Show() override;
  void Switched() override;
};

// Switches lamps. Whatever answers taps below it does the same: a cord at each lamp.
class TYCFarmHouseLightSwitch : public Extensions::TapSwitch {
 public:
  std::vector<Ref<SceneObject>> lights;  // shown while it is on
  Ref<AudioClip> onSound, offSound;
  [[needed]] Ref<SpriteRenderer> onSprite;
  bool isOn = false;

 private:
  void OnStarted() override;
  bool& IsOn() override { return isOn; }
  void Show() override;
  void Switched() override { PlaySound(isOn ? onSound : offSound); }
};

}
}
