#pragma once
#include "engine/sound/audio_clip.h"
#include "extensions/behaviours/taps/tap_switch.h"

// What one tap sets going and the next one ends.
namespace Tillory::Custom {

// Blows the effect on or below it, also after a restart.
class TYCSchoolHandDryer : public Extensions::TapSwitch {
 public:
  Ref<AudioClip> onLoop;
  bool isOn = false;

 protected:
  bool& IsOn() override { return isOn; }
  void Show() override;
  OwnSound* SoundWhileOn() override { return &_audio; }

 private:
  OwnSound _audio{*this, onLoop, {.loop = true}};
};

// The base of those that a restart finds at rest.
class MovedWhileOn : public Extensions::TapSwitch {
 protected:
  MovedWhileOn() = default;
  bool& IsOn() override { return isOn; }

  bool isOn = false;
};

class TYCSchoolMetronome : public MovedWhileOn {
 public:
  [[needed]] Ref<SceneObject> movingThing;  // its arm
  Ref<AudioClip> soundLoop;

 protected:
  void OnStarted() override;
  void Show() override;
  void Switched() override;
  OwnSound* SoundWhileOn() override { return &_audio; }

 private:
  Routine Swing();

  OwnSound _audio{*this, soundLoop, {.loop = true}};
};

// Planets go round the sun. The first child of each is its picture, which stays upright.
class TYCSchoolSolarSystem : public MovedWhileOn {
 public:
  Ref<AudioClip> loopSound;
  [[needed]] std::vector<Ref<Transform>> planets;

 protected:
  void OnStarted() override;
  void Show() override;
  OwnSound* SoundWhileOn() override { return &_audio; }

 private:
  Routine RotatePlanets();

  OwnSound _audio{*this, loopSound, {.loop = true}};
};

// Its first two children are loudspeakers, which throb.
class TYCSchoolSpeakers : public MovedWhileOn {
 public:
  [[needed]] Ref<AudioClip> speakerSound;

 protected:
  void OnStarted() override;
  void Show() override;
  OwnSound* SoundWhileOn() override { return &audContr; }

 private:
  Routine DoScale();
  void SetScales(float size);

  OwnSound audContr{*this, speakerSound, {.loop = true}};
};

}
