#pragma once
#include "core/behaviour.h"
#include "engine/time/tween.h"

// What comes and goes in the close-ups of the booths.
namespace Tillory::Custom {

// Sounds whenever its object is switched on, and falls silent with it.
class SoundWhileActive : public TYBehaviour {
 protected:
  SoundWhileActive() = default;
  void Begin(const Ref<AudioClip>& clip, bool loop, bool is3D, const Ref<Transform>& parent);

 private:
  void OnDisabled();

  std::optional<OwnSound> voice;
};

class TYCFrosk1OnActivateSound : public SoundWhileActive {
 public:
  Ref<AudioClip> sound;
  bool loop = false;
  bool is3D = false;
  Ref<Transform> parent;  // then it is heard from there, or else from here

 private:
  void OnEnabled() { Begin(sound, loop, is3D, parent); }
};

// The same with any one of several.
class TYCFrosk1OnActivateSounds : public SoundWhileActive {
 public:
  std::vector<Ref<AudioClip>> sounds;
  bool loop = false;
  bool is3D = false;
  Ref<Transform> parent;

 private:
  void OnEnabled();
};

// Grows from one scale to another, or shrinks back, and tells when it is done.
class TYCFrosk1SpawnAnimation : public TYBehaviour {
 public:
  [[not_saved]] Vector3 scalefrom, scaleto;
  [[not_saved]] float time = 0;  // seconds
  [[not_saved]] Ease easetype = Ease::linear;
  Delegate onScaled;

  void PlayAnimationScale() { PlayAnimationScale(scalefrom, scaleto, time, easetype); }
  void PlayAnimationScaleReverse() { PlayAnimationScale(scaleto, scalefrom, time, easetype); }
  void PlayAnimationScale(const Vector3& from, const Vector3& to, float seconds, Ease ease);
  void TriggerOnScaled() { onScaled(*this); }
};

}
