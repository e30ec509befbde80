#pragma once
#include "engine/objects/component.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/playback.h"

namespace Tillory {

class SoundOutput;

enum class RolloffMode { Logarithmic, Linear, Custom };
enum class VelocityUpdateMode { Automatic, Fixed, Dynamic };

// Plays one sound at a time, from everywhere or from where its object stands.
class AudioSource : public Behaviour {
 public:
  float volume = 1;
  float pitch = 1;  // 0 holds the sound where it is
  // Where the sound stands.
  [[property(time, Time, SetTime)]] float Time() const;
  [[property(timeSamples, TimeSamples, SetTimeSamples)]] int TimeSamples() const;
  // Another clip stops the one that plays.
  [[property(clip, Clip, SetClip)]] Ref<AudioClip> Clip() const { return clip; }
  bool loop = false;
  bool ignoreListenerVolume = false;
  bool playOnAwake = true;
  bool ignoreListenerPause = false;
  VelocityUpdateMode velocityUpdateMode = VelocityUpdateMode::Automatic;
  float panStereo = 0;     // -1 left to 1 right
  float spatialBlend = 0;  // 0 from everywhere to 1 from its place
  bool spatialize = false;
  bool spatializePostEffects = false;
  float reverbZoneMix = 1;
  bool bypassEffects = false;
  bool bypassListenerEffects = false;
  bool bypassReverbZones = false;
  float dopplerLevel = 0;
  float spread = 0;  // degrees; at 180 the place no longer shifts the sound to a side
  int priority = 128;
  bool mute = false;
  float minDistance = 1;    // full volume up to here
  float maxDistance = 500;  // no further change from here on
  RolloffMode rolloffMode = RolloffMode::Logarithmic;
  // For the custom mode: volume (y) over distance as a share of maxDistance (x). Without points it falls evenly.
  [[not_saved]] std::vector<Vector2> customRolloff;

  ~AudioSource() override;

  // From the beginning, also when it is playing. Without a clip, inactive or disabled it does nothing.
  void Play();
  void Stop();
  void Pause();
  void Resume();
  bool IsPlaying() const;

  void SetTime(float seconds);
  void SetTimeSamples(int samples);
  void SetClip(const Ref<AudioClip>& clip);

 private:
  friend void AdvanceSound();
  void OnEnabled();
  void OnDisabled() { Stop(); }
  void CatchUp() const;
  void Join();
  // How loud and how far to the side it is heard, by its place as seen from the ear.
  float Gain(const Vector3& offset) const;
  float Pan(const Vector3& offset) const;

  Ref<AudioClip> clip;
  mutable Playback playback;
  mutable double caughtUp = 0;
  float share = 1;        // of its volume: less while another one is heard in its place
  bool isListed = false;  // among those that sound
};

// The ear: what sounds from a place is heard from here. The newest one counts.
class AudioListener : public Behaviour {
 private:
  void OnEnabled();
  void OnDisabled();
};

// Once a frame, when everything stands where it will be seen.
void AdvanceSound();
// While the app is in the background.
void PauseSound(bool paused);
// Where the sound goes; nowhere at first. Sounds take their time all the same.
void SetSoundOutput(std::unique_ptr<SoundOutput> output);

// Called for each sound that starts; returns the one that was there before.
using SoundObserver = void (*)(const AudioSource& source);
SoundObserver ObserveSound(SoundObserver observer);

}
