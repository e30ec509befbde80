#pragma once
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Tillory {

struct SoundFormat {
  int channels = 0;   // 1 or 2
  int frequency = 0;  // samples of one channel in a second
  int64_t count = 0;  // samples of one channel

  double Seconds() const { return frequency > 0 ? static_cast<double>(count) / frequency : 0; }
};

// A sound file in memory, OGG or 16-bit PCM WAV: small, and turned into samples only when somebody wants them.
// A damaged file is refused as a whole.
class SoundFile {
 public:
  // One without any sound.
  SoundFile() = default;
  // Nothing when the bytes are no sound.
  static std::optional<SoundFile> Open(std::vector<uint8_t> bytes);

  const SoundFormat& Format() const { return format; }
  // All samples, interleaved, -1 to 1. Empty when the file turns out to be damaged.
  std::vector<float> Samples() const;

 private:
  std::vector<uint8_t> bytes;
  SoundFormat format;
  size_t data = 0;  // where the samples of a WAV file begin; 0 for OGG
};

}
