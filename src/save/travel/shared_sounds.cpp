#include "save/travel/shared_sounds.h"

#include <cstring>

#include "save/sharing.h"
#include "save/travel/shared_media.h"

namespace Tillory::FastSerializer {

namespace {

constexpr int64_t mostSamples = 32 << 20;  // of all that are there, or other apps could fill the memory

struct SharedSounds {
  SharedMedia<&SoundList::sounds, &SoundData::soundPath> media{"SharedSounds", "SoundList.json"};
  std::unordered_map<uint32_t, std::unique_ptr<AudioClip>> cache;  // for as long as the game runs
  int64_t samples = 0;
};

SharedSounds& GetSharedSounds() {
  static auto* shared = std::make_unique<SharedSounds>().release();
  return *shared;
}

[[maybe_unused]] const bool soundsInitialized = [] {
  auto& sharing = Core::TYSharing::Instance();
  sharing.onBeforeLoad.Add(+[] { SoundList::LoadInstance(false); });
  sharing.onBeforeSave.Add(+[] { SoundList::LoadInstance(true); });
  sharing.onAfterSave.Add(&SoundList::SaveInstance);
  return true;
}();

}

void SoundList::LoadInstance(bool isSaving) { GetSharedSounds().media.Load(isSaving); }
void SoundList::SaveInstance(Core::TempFileHolder& files) { GetSharedSounds().media.Save(files); }

void SoundList::AddSoundToList(uint32_t hash, const AudioClip& clip) {
  auto& media = GetSharedSounds().media;
  if (!media.IsSaving() || media.IsThere(hash)) return;
  std::vector<float> samples = clip.Samples();
  if (samples.empty()) LogError(clip.name, " has invalid inport settings! ");
  media.Add({hash, {}}, Text(hash, ".wav"), Save(clip.Channels(), clip.Frequency(), samples));
}

Ref<AudioClip> SoundList::GetSoundFromHash(uint32_t hash) {
  SharedSounds& shared = GetSharedSounds();
  auto cached = shared.cache.find(hash);
  if (cached != shared.cache.end()) return cached->second.get();
  const SoundData* data = shared.media.Find(hash);
  if (!data) return nullptr;
  auto file = shared.media.ReadFile(*data);
  if (!file) return nullptr;
  auto clip = AudioClip::Read(*file, std::to_string(hash));
  int64_t samples = clip ? int64_t{clip->SampleCount()} * clip->Channels() : 0;
  if (!clip || shared.samples + samples > mostSamples) {
    LogWarning("No sound that can be played: ", shared.media.PathOf(*data));
    return nullptr;
  }
  shared.samples += samples;
  return (shared.cache[hash] = std::move(clip)).get();
}

std::string SoundList::Save(int channels, int frequency, const std::vector<float>& samples) {
  struct Header {
    char riff[4] = {'R', 'I', 'F', 'F'};
    uint32_t length;
    char wave[8] = {'W', 'A', 'V', 'E', 'f', 'm', 't', ' '};
    uint32_t formatSize = 16;
    uint16_t format = 1, channels;
    uint32_t frequency, byteRate;
    uint16_t blockSize, bits = 16;
    char data[4] = {'d', 'a', 't', 'a'};
    uint32_t dataSize;
  } header;
  static_assert(sizeof header == 44);
  auto size = static_cast<uint32_t>(samples.size() * sizeof(int16_t));
  header.length = size + sizeof header - 8;
  header.channels = static_cast<uint16_t>(channels);
  header.frequency = static_cast<uint32_t>(frequency);
  header.blockSize = static_cast<uint16_t>(channels * sizeof(int16_t));
  header.byteRate = header.frequency * header.blockSize;
  header.dataSize = size;
  std::string file(sizeof header + size, '\0');
  std::memcpy(file.data(), &header, sizeof header);
  char* to = file.data() + sizeof header;
  for (float sample : samples) {
    auto value = static_cast<int16_t>(Clamp(sample, -1.f, 1.f) * 32767);
    std::memcpy(to, &value, sizeof value);
    to += sizeof value;
  }
  return file;
}

}
