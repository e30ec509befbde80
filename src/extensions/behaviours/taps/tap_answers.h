#pragma once
#include <list>

#include "core/interactive.h"
#include "core/touch/tap_block.h"
#include "engine/sound/audio_source.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {

// The base of radios: all their stations play all the time, and a tap makes the next one heard.
class Radio : public TYInteractive {
 public:
  virtual void PlayParticleSystem();
  virtual void StopParticleSystem();

 protected:
  Radio() = default;

  struct Settings {
    const std::vector<Ref<AudioClip>>& stations;  // none is silence
    int32_t& current;
    bool loop, playOnStart;
    float volume, minDistance, maxDistance;
    RolloffMode rolloff;
    const Ref<TYEInstantiateParticleSystem>& notes;
  };
  virtual Settings Own() = 0;
  virtual void OnStarted();
  void OnPointerDown(Sender, Vector2) override { TuneOn(); }

 private:
  void TuneOn();

  std::list<OwnSound> sounds;
  bool isTunedIn = false;
};

}

// Small answers to a tap on the button of the same object.
namespace Tillory::Custom {

class TYCHomeOnClickAudios : public Extensions::Radio {
 public:
  [[needed]] std::vector<Ref<AudioClip>> audios;  // none is silence
  int32_t currentSound = 0;
  bool loop = true;
  bool playOnStart = true;  // or else the first tap makes the current one heard
  float volume = 1;
  float minDistance = 1, maxDistance = 500;
  RolloffMode volumeRoloff = RolloffMode::Logarithmic;
  Ref<Extensions::TYEInstantiateParticleSystem> ps;  // plays while one is heard

 protected:
  Settings Own() override {
    return {audios, currentSound, loop, playOnStart, volume, minDistance, maxDistance, volumeRoloff, ps};
  }
};

// A bell, which can't be touched while it sounds.
class TYCHomeOnClickAudio : public TYInteractive {
 public:
  [[needed]] Ref<AudioClip> sound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// Makes one of its sounds.
class TYCHomeClickSound : public TYInteractive {
 public:
  enum class Style { sequence, random };

  [[needed]] std::vector<Ref<AudioClip>> sounds;
  Style sequence = Style::sequence;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  size_t clickCount = 0;
};

// Plays an effect, and no more until the button's pointerDownSound is over. Without such a sound it never does.
class TYCHomeClickableParticleSystem : public TYInteractive {
 public:
  Ref<Extensions::TYEInstantiateParticleSystem> psInstantiater;  // or else the first one on or below its object

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();

  TapBlock cooldown;
};

// A flush: all that lies in a socket goes back to where it came from.
class TYCHomeClickTrash : public TYInteractive {
 public:
  Ref<TYSocket> socket;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
};

}
