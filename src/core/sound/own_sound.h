#pragma once
#include <optional>

#include "engine/engine.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {

class TYAudioController;

// How a sound is played: PlaySound(bark, {.volume = 0.5f, .is3D = true, .target = transform}).
struct PlaySettings {
  std::optional<float> volume;  // or else its own, or else full
  float delay = 0;
  bool loop = false;
  bool is3D = false;                     // heard from the target
  Ref<Transform> target;                 // the sound goes where it goes
  bool fadeIn = false, fadeOut = false;  // over a second, at once; both together are none
  float distance = 1;                    // full volume up to here
};

// Plays a clip and forgets it. Silent without a clip, or in an app without sounds. A class that has a method of this
// name says Core::PlaySound.
void PlaySound(const Ref<AudioClip>& clip, const PlaySettings& settings = {});
void PlaySound(const Ref<AudioClip>& clip, float volume);

// A sound that a prop starts and stops itself. It is the prop's alone, is heard from its place, stops when its object
// is switched off and goes with it. Without a clip every call does nothing. A private member:
//
//   OwnSound motor{*this, motorSound, {.loop = true}};  // plays whatever that setting holds
//   OwnSound voice{*this};                              // is told each time: voice.Play(barks[i])
//
// From its first play on the prop has one more child, which is never saved.
class OwnSound {
 public:
  struct Kind {
    bool loop = false;
    bool is3D = true;        // or else it is as loud everywhere
    bool fillsRoom = false;  // heard up to its far end: the room has no other music meanwhile
  };

  explicit OwnSound(Component& owner) : OwnSound(owner, Kind()) {}
  OwnSound(Component& owner, Kind kind) : owner(owner), kind(kind) {}
  OwnSound(Component& owner, const Ref<AudioClip>& setting) : OwnSound(owner, setting, Kind()) {}
  OwnSound(Component& owner, const Ref<AudioClip>& setting, Kind kind) : owner(owner), clip(&setting), kind(kind) {}
  OwnSound(const OwnSound&) = delete;
  ~OwnSound();

  void Play(float delay = 0);  // from the beginning
  void Play(const Ref<AudioClip>& other);
  void KeepPlaying();  // begins unless it plays
  void Stop();
  void FadeIn(float seconds = 1);   // from the volume that it has to the full one; begins if need be
  void FadeOut(float seconds = 1);  // then it stops, and has its old volume again
  bool IsPlaying() const;

  Ref<AudioClip> Clip() const { return *clip; }
  void SetClip(const Ref<AudioClip>& other);  // in place of its setting, from the next play on
  float Length() const;                       // seconds; 0 without a clip
  float Volume() const;
  void SetVolume(float value);
  void SetPitch(float value);
  void SetLoop(bool value);
  // For all else, such as how far it is heard. None without a clip.
  Ref<TYAudioController> Controller();

 private:
  Component& owner;
  Ref<AudioClip> given;
  const Ref<AudioClip>* clip = &given;
  Kind kind;
  float volume = 1, pitch = 1;
  Ref<TYAudioController> controller;
};

}
