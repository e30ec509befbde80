/*
 * Reads the format of OGG and WAV files and turns them into float samples on demand. Open() walks
 * through pages or chunks without decoding, refuses what is cut off and keeps the bytes packed.
 * Samples() decodes them anew in each call and finds the damage that the walk can't see.
 */
#include "engine/sound/samples.h"

#include <vorbis/vorbisfile.h>

#include <bit>
#include <cstring>

namespace Tillory {

// ReadNumber() takes the bytes as they lie, and both formats store the lowest byte first.
static_assert(std::endian::native == std::endian::little);

template <class T>
static T ReadNumber(std::span<const uint8_t> bytes, size_t at) {
  T number;
  // Copied, since the offset need not be aligned for T. The caller has checked the range.
  std::memcpy(&number, &bytes[at], sizeof(T));
  return number;
}

static bool HasTag(std::span<const uint8_t> bytes, size_t at, const char* tag) {
  return bytes.size() >= at + 4 && std::memcmp(&bytes[at], tag, 4) == 0;
}

static bool IsPlayable(const SoundFormat& format) {
  return (format.channels == 1 || format.channels == 2) && format.frequency > 0 && format.count >= 0 &&
         format.count <= INT32_MAX;
}

// Steps from page to page: a file that was cut off doesn't end with its last page.
static std::optional<SoundFormat> ReadOggFormat(std::span<const uint8_t> bytes) {
  const size_t header = 27, identification = 28;
  SoundFormat format;
  bool isLast = false;
  for (size_t page = 0; page < bytes.size();) {
    // Refuses whatever follows the page marked as last, even a second stream.
    if (isLast || !HasTag(bytes, page, "OggS") || bytes.size() < page + header) return {};
    size_t segments = bytes[page + 26], body = page + header + segments, end = body;
    if (bytes.size() < body) return {};
    // The body is as long as its segments together: 255, 255 and 40 make 550 bytes.
    for (size_t i = 0; i < segments; ++i) end += bytes[page + header + i];
    if (bytes.size() < end) return {};
    if (page == 0) {
      if (end < body + identification || std::memcmp(&bytes[body], "\1vorbis", 7) != 0) return {};
      format.channels = bytes[body + 11];
      format.frequency = ReadNumber<int32_t>(bytes, body + 12);
    }
    // -1 marks a page on which no packet ends. The last other value is the length of the whole
    // sound.
    if (auto count = ReadNumber<int64_t>(bytes, page + 6); count != -1) format.count = count;
    isLast = bytes[page + 5] & 4;
    page = end;
  }
  if (!isLast || !IsPlayable(format)) return {};
  return format;
}

static std::optional<SoundFormat> ReadWavFormat(std::span<const uint8_t> bytes, size_t& data) {
  SoundFormat format;
  for (size_t chunk = 12; bytes.size() >= chunk + 8;) {
    size_t size = ReadNumber<uint32_t>(bytes, chunk + 4), body = chunk + 8;
    // The loop's condition keeps this difference from falling below 0.
    if (size > bytes.size() - body) return {};
    if (HasTag(bytes, chunk, "fmt ")) {
      if (size < 16 || ReadNumber<uint16_t>(bytes, body) != 1 || ReadNumber<uint16_t>(bytes, body + 14) != 16)
        return {};
      format.channels = ReadNumber<uint16_t>(bytes, body + 2);
      format.frequency = ReadNumber<int32_t>(bytes, body + 4);
    } else if (HasTag(bytes, chunk, "data")) {
      // A data chunk before the format leaves channels at 0, and IsPlayable() refuses it before
      // the division. 4000 bytes of stereo are 1000 samples per channel.
      if (!IsPlayable(format) || size % (format.channels * 2) != 0) return {};
      format.count = size / (format.channels * 2);
      // Never 0, as the headers lie before it, so Samples() can take 0 for OGG.
      data = body;
      return format;
    }
    // Chunks begin at even places: one of 5 bytes is followed by 1 byte of padding.
    chunk = body + size + size % 2;
  }
  return {};
}

std::optional<SoundFile> SoundFile::Open(std::vector<uint8_t> bytes) {
  SoundFile file;
  auto format =
      HasTag(bytes, 0, "RIFF") && HasTag(bytes, 8, "WAVE") ? ReadWavFormat(bytes, file.data) : ReadOggFormat(bytes);
  if (!format) return {};
  file.format = *format;
  file.bytes = std::move(bytes);
  return file;
}

static std::vector<float> DecodeOgg(std::span<const uint8_t> bytes, const SoundFormat& format) {
  struct Reader {
    std::span<const uint8_t> rest;
  } reader{bytes};
  // Without a way to seek the library reads straight through and reports every gap.
  ov_callbacks callbacks{.read_func = [](void* to, size_t size, size_t count, void* from) {
    auto& rest = static_cast<Reader*>(from)->rest;
    // At the end this is 0, which the library takes for the end of the file.
    size_t length = std::min(size * count, rest.size());
    if (length) std::memcpy(to, rest.data(), length);
    rest = rest.subspan(length);
    return length / size;
  }};
  OggVorbis_File file;
  if (ov_open_callbacks(&reader, &file, nullptr, 0, callbacks) != 0) return {};
  std::vector<float> samples;
  // The count comes from the file and may be far too high, so the room is limited by the size of
  // the bytes as well.
  samples.reserve(std::min<size_t>(format.count, bytes.size() * 64) * format.channels);
  const auto whole = static_cast<size_t>(format.count * format.channels);  // a damaged file may hold hours more
  float** channels;
  int section;
  long count;
  while (samples.size() <= whole && (count = ov_read_float(&file, &channels, 4096, &section)) > 0 && section == 0) {
    for (long i = 0; i < count; ++i) {
      for (int channel = 0; channel < format.channels; ++channel) samples.push_back(channels[channel][i]);
    }
  }
  ov_clear(&file);
  // Only a proper end leaves count at 0: a gap or an error leaves it below, a second stream or too
  // many samples above.
  if (count != 0 || samples.size() != whole) return {};
  return samples;
}

std::vector<float> SoundFile::Samples() const {
  if (format.count == 0) return {};
  if (!data) return DecodeOgg(bytes, format);
  std::vector<float> samples(format.count * format.channels);
  // -32768 becomes -1 and 16384 becomes 0.5; 32767 stays just below 1.
  for (size_t i = 0; i < samples.size(); ++i) samples[i] = ReadNumber<int16_t>(bytes, data + i * 2) / 32768.f;
  return samples;
}

}
