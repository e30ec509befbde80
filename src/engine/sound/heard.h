#pragma once
#include <span>

#include "engine/sound/audio_source.h"

namespace Tillory {

struct HeardSound {
  Ref<AudioSource> source;
  float volume = 0;  // where the ear is, as a share of its recording
};

// All that sounded in the last frame.
std::span<const HeardSound> HeardSounds();

}
