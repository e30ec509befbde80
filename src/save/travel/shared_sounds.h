#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/sound/audio_clip.h"

namespace Tillory::Core {
class TempFileHolder;
}

namespace Tillory::FastSerializer {

// One sound in the family's folder "SharedSounds".
struct SoundData {
  uint32_t hash = 0;
  std::string soundPath;
};

// The sounds that characters take along when they travel to apps that don't know them.
class [[not_saved]] SoundList : public Object {
 public:
  std::vector<SoundData> sounds;

  static inline bool isExporting = false;  // while characters that travel are written

  static void LoadInstance(bool isSaving);  // before each save and each load
  static void SaveInstance(Core::TempFileHolder& files);

  static void AddSoundToList(uint32_t hash, const AudioClip& clip);  // nothing outside of a save
  static Ref<AudioClip> GetSoundFromHash(uint32_t hash);             // none when it isn't there, or is damaged

  // A WAV file of 16 bits; the samples lie between -1 and 1, those of all channels one after the other.
  static std::string Save(int channels, int frequency, const std::vector<float>& samples);
};

}
