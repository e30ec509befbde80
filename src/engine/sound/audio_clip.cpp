#include "engine/sound/audio_clip.h"

#include <filesystem>
#include <fstream>

#include "engine/sound/samples.h"

namespace Tillory {

static std::shared_ptr<const SoundFile> ReadSound(const std::string& path, int64_t offset, int64_t size) {
  std::ifstream stream(path, std::ios::binary | std::ios::ate);
  if (!stream || std::filesystem::is_directory(path)) {
    LogWarning("No sound at ", path);
    return nullptr;
  }
  if (size < 0) size = static_cast<int64_t>(stream.tellg()) - offset;
  std::vector<uint8_t> bytes(std::max<int64_t>(size, 0));
  stream.seekg(offset);
  stream.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
  auto file = stream ? SoundFile::Open(std::move(bytes)) : std::nullopt;
  if (file) return std::make_shared<SoundFile>(std::move(*file));
  LogWarning("No sound that can be played: ", path);
  return nullptr;
}

std::unique_ptr<AudioClip> AudioClip::Load(const std::string& path) {
  auto file = ReadSound(path, 0, -1);
  if (!file) return nullptr;
  auto clip = New<AudioClip>();
  clip->name = std::filesystem::path(path).stem();
  clip->file = std::move(file);
  return clip;
}

std::unique_ptr<AudioClip> AudioClip::Read(std::string_view file, std::string_view name) {
  auto sound = SoundFile::Open({file.begin(), file.end()});
  if (!sound) return nullptr;
  auto clip = New<AudioClip>();
  clip->name = name;
  clip->file = std::make_shared<SoundFile>(std::move(*sound));
  return clip;
}

void AudioClip::SetFile(std::string path, int64_t offset, int64_t size) {
  this->path = std::move(path);
  this->offset = offset;
  this->size = size;
  file = nullptr;
}

const std::shared_ptr<const SoundFile>& AudioClip::File() const {
  if (!file) file = path.empty() ? nullptr : ReadSound(path, offset, size);
  if (!file) file = std::make_shared<SoundFile>();
  return file;
}

float AudioClip::Length() const { return static_cast<float>(File()->Format().Seconds()); }
int AudioClip::Channels() const { return File()->Format().channels; }
int AudioClip::Frequency() const { return File()->Format().frequency; }
int AudioClip::SampleCount() const { return static_cast<int>(File()->Format().count); }
std::vector<float> AudioClip::Samples() const { return File()->Samples(); }

}
