#pragma once
#include "core/sound/audio_controller.h"

namespace Tillory::Custom {

// How the clips of an arcade machine are heard. Each machine adds its own clips.
struct MachineSounds {
  Ref<Transform> parent;
  float volume = 1;
  float maxDistance = 5;
  bool is3D = true;

  Ref<TYAudioController> Play(const Ref<AudioClip>& clip, bool loop = false) const;  // none without a clip
};

}
