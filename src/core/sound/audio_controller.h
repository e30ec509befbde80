#pragma once
#include "core/behaviour.h"
#include "engine/sound/audio_source.h"

namespace Tillory::Core {

// Plays, delays, fades and stops one sound. Props get theirs from the sound manager.
class TYAudioController : public TYBehaviour {
 public:
  bool DestroyWhenFinished = false;  // its object goes one clip length after each play
  mutable Ref<AudioSource> source;
  mutable bool _canBeUsed = true;
  bool _loop = false;

  [[property(Loop, Loop, SetLoop)]] bool Loop() const;
  [[property(Rolloff, Rolloff, SetRolloff)]] int Rolloff() const;  // 1 logarithmic, 2 linear, 0 a curve of its own
  [[property(Parent, Parent, SetParent)]] Ref<Transform> Parent() const { return transform.Parent(); }
  [[property(Distance, Distance, SetDistance)]] float Distance() const;  // full volume up to here
  [[property(Spread, Spread, SetSpread)]] float Spread() const;          // read in degrees, set as a share of 360
  [[property(MaxDistance, MaxDistance, SetMaxDistance)]] float MaxDistance() const;
  [[property(is3D, Is3D, SetIs3D)]] bool Is3D() const;
  [[property(Pitch, Pitch, SetPitch)]] float Pitch() const;
  // Stays false once it was asked during a sound, until someone sets it.
  [[property(CanBeUsed, CanBeUsed, SetCanBeUsed)]] bool CanBeUsed() const;
  [[property(Volume, Volume, SetVolume)]] float Volume() const { return volume; }
  // Its object stays as deep in the picture as the camera.
  [[property(LockZToCamera, LockZToCamera, SetLockZToCamera)]] bool LockZToCamera() const;

  // From the beginning, now or after some seconds. Switches its object on.
  void Play(float delay = 0);
  // Also what has yet to begin. A fade that it breaks off leaves no trace in the volume.
  void Stop();
  // From the volume that it has to the full one. Begins to play if need be.
  void FadeIn(float duration = 1);
  // Down to silence; then it has its old volume again.
  void FadeOut(float duration = 1);
  // For a component of the caller's own: StartRoutine(sound->FadeOutWithDelay(2)).
  Routine FadeOutWithDelay(float delay, float duration = 1);

  bool IsPlaying() const;
  bool IsWaiting() const;  // for the delay of a play
  // Names the last play: each one in the game has another number.
  int32_t PlayID() const { return playID; }
  void SetPlayID(int32_t id) { playID = id; }
  // Its object's, if that has one.
  Ref<AudioSource> Source() const;

  void SetVolume(float value);
  void SetLoop(bool value);
  void SetPitch(float value);
  void SetIs3D(bool value) { Set3D(value ? 1 : 0); }
  void Set3D(float share = 1);  // 0 from everywhere to 1 from its place
  void SetDistance(float value);
  void SetMaxDistance(float value);
  void SetSpread(float shareOfCircle);
  void SetRolloff(int mode);
  void SetParent(const Ref<Transform>& parent);  // and to the middle of it
  void SetCanBeUsed(bool value) { _canBeUsed = value; }
  void SetLockZToCamera(bool value);

 private:
  void OnCreated();
  void OnDisabled();
  void OnDestroyed();
  Routine PlayLater(float delay);
  Routine RaiseVolume(float duration);
  Routine LowerVolume(float duration);
  void Begin();

  static inline int32_t cID = INT32_MIN + 1;
  int32_t playID = INT32_MIN;  // never played
  float volume = 1;
  float volumeBeforeFade = 1;
  RoutineHandle fade;
  bool isFadingOut = false;
  std::vector<RoutineHandle> delayedPlays;
};

}
