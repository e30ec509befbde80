#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/content/asset.h"

namespace Tillory {

class SoundFile;

// A sound that can be played. Its file is read when it is first needed; a missing or damaged one is warned about once
// and is a sound without length.
class AudioClip : public Asset {
 public:
  // A clip of a file on disk, OGG or 16-bit WAV, named after it. Nothing when it can't be read.
  static std::unique_ptr<AudioClip> Load(const std::string& path);
  // The same of what such a file holds.
  static std::unique_ptr<AudioClip> Read(std::string_view file, std::string_view name);

  // Where the sound is: a whole file, or a part of one.
  void SetFile(std::string path, int64_t offset = 0, int64_t size = -1);

  float Length() const;  // seconds
  int Channels() const;
  int Frequency() const;
  int SampleCount() const;  // of one channel
  // All samples, interleaved, -1 to 1.
  std::vector<float> Samples() const;

  const std::shared_ptr<const SoundFile>& File() const;

 private:
  std::string path;
  int64_t offset = 0, size = -1;
  mutable std::shared_ptr<const SoundFile> file;
};

}
