/*
 * Writes what the engine plays into a WAV file by putting an output that mixes into memory in the
 * place of the card. The constructor installs it, each Hear() renders the next stretch, and the
 * destructor removes it and writes the header again, now with the final size.
 */
#include "engine/sound/recording.h"

#include <cmath>
#include <stdexcept>

#include "engine/sound/audio_source.h"
#include "engine/sound/output.h"

namespace Tillory {

static constexpr uint32_t frequency = 44100;

SoundRecording::SoundRecording(const std::string& path) : file(path, std::ios::binary) {
  if (!file) throw std::runtime_error("can't write " + path);
  SetSoundOutput(nullptr);  // there is one at a time
  auto opened = SoundOutput::OpenMemory(frequency, 64, true);
  // A plain pointer, since the ownership goes to SetSoundOutput() in the next line.
  output = opened.get();
  SetSoundOutput(std::move(opened));
  WriteHeader();
}

SoundRecording::~SoundRecording() {
  SetSoundOutput(nullptr);
  file.seekp(0);
  WriteHeader();
}

void SoundRecording::Hear(double seconds, bool isKept) {
  const auto samples = output->Render(static_cast<int>(std::lround(seconds * frequency)));
  // Rendered in any case, as this is what moves the mix on.
  if (!isKept) return;
  const auto size = static_cast<uint32_t>(samples.size() * sizeof(float));
  file.write(reinterpret_cast<const char*>(samples.data()), size);
  bytes += size;
}

void SoundRecording::WriteHeader() {
  auto write = [this](auto number) { file.write(reinterpret_cast<const char*>(&number), sizeof number); };
  constexpr uint16_t channels = 2, floats = 3, sampleSize = sizeof(float), nothingMore = 0;
  // 38 bytes follow besides the samples: 4 for WAVE, 26 for the format chunk and 8 for the head of
  // the data chunk.
  file << "RIFF", write(38 + bytes), file << "WAVEfmt ", write(uint32_t{18});
  write(floats), write(channels), write(frequency), write(frequency * channels * sampleSize);
  write(static_cast<uint16_t>(channels * sampleSize)), write(static_cast<uint16_t>(sampleSize * 8));
  write(nothingMore);
  file << "data", write(bytes);
}

}
