#pragma once
#include <span>

#include "engine/sound/audio_source.h"

namespace Tillory {

struct HeardSound {
  Ref<AudioSource> source;
  float volume = 0;          // where the ear is, as a share of its recording
  bool isOutplayed = false;  // another one is heard in its place
};

// All that sounded in the last frame.
std::span<const HeardSound> HeardSounds();
// These fade and go on unheard, and all others are heard again.
void Outplay(std::vector<Ref<AudioSource>> sources);

}
