#pragma once
#include "core/pool/references.h"
#include "extensions/behaviours/sounds/sound_controller.h"
#include "extensions/behaviours/taps/sprite_cycle.h"
#include "extensions/behaviours/taps/tap_answers.h"

namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::Custom {

// The bedroom's radio: while it plays, all in its beds are awake, and when it falls silent they go to sleep.
class TYCPreschoolClickRadio : public Extensions::Radio {
 public:
  [[needed]] std::vector<Ref<AudioClip>> audios;
  int32_t currentSound = 0;
  bool loop = true, playOnStart = true;
  float volume = 1;
  float minDistance = 1, maxDistance = 500;
  RolloffMode volumeRoloff = RolloffMode::Logarithmic;
  Ref<Extensions::TYEInstantiateParticleSystem> ps;
  std::vector<RComponent> bedSockets;

  void PlayParticleSystem() override;
  void StopParticleSystem() override;

 protected:
  Settings Own() override {
    return {audios, currentSound, loop, playOnStart, volume, minDistance, maxDistance, volumeRoloff, ps};
  }
  void OnStarted() override;

 private:
  void OnFrame();
  void HandleGotUp(TYSocket& bed, TYDraggableObject& toy);
  std::vector<Ref<Extensions::TYECharacterController>> Sleepers() const;

  bool isPlaying = false;
};

// Shows another picture at each tap.
class TYCPreschoolRadio : public Extensions::SpriteCycle {};

class TYCPreschoolSoundManager : public Extensions::SwitchedSound {
 public:
  Ref<AudioClip> sound;
  bool loopSound = false, is3D = false;
  bool playOnStart = false;  // with is3D: it begins whenever its object is switched on again
  bool isPlaying = false;
  Ref<TYClickableObject> clickable;

 protected:
  Settings Own() override { return {sound, loopSound, is3D, playOnStart, isPlaying, clickable}; }
};

}
