#pragma once
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
class TYEObjectAnimation;
}

namespace Tillory::Custom {

// Its blades turn from one tap to the next.
class TYCBeachFan : public Extensions::TapSwitch {
 public:
  Ref<AudioClip> turnOnOffSound, spinningSound;

 private:
  void OnStarted() override;
  bool& IsOn() override { return isOn; }
  void Show() override;
  void Switched() override { PlaySound(turnOnOffSound); }
  OwnSound* SoundWhileOn() override { return &spinning; }
  bool SwitchesOnRelease() const override { return true; }

  bool isOn = false;  // saved as that of its blades
  Ref<Extensions::TYEObjectAnimation> anim;
  OwnSound spinning{*this, spinningSound, {.loop = true}};
};

namespace Beach {

// A radio. While it plays, all effects and frames below it do, too.
class TYCIslandRadio : public Extensions::TapSwitch {
 public:
  bool isOn = false;
  Ref<AudioClip> music;
  std::vector<Ref<SceneObject>> speakers;  // only stored

 private:
  void OnStarted() override;
  bool& IsOn() override { return isOn; }
  void Show() override { PlayRadio(isOn); }
  OwnSound* SoundWhileOn() override { return &ac; }
  void PlayRadio(bool state);

  std::vector<Ref<Extensions::TYEInstantiateParticleSystem>> particleSystems;
  std::vector<Ref<Extensions::TYEObjectAnimation>> animations;
  OwnSound ac{*this, music, {.loop = true}};
};

// A torch that a tap blows out and lights again. It burns after each start. Its flame may have a picture that glows.
class TYCTorch : public Extensions::TapSwitch {
 public:
  Ref<AudioClip> onSound, offSound;

 private:
  bool& IsOn() override { return isOn; }
  void Show() override;

  bool isOn = true;
};

}
}
