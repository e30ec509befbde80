/*
 * Grows the writer's memory and encodes letters and text lengths in as few bytes as they need.
 */
#include "save/stream/writer.h"

#include <bit>

namespace Tillory::FastSerializer {

static_assert(std::endian::native == std::endian::little, "Saves hold their numbers as this device does");

// A large block grows without being copied, unlike a text or a vector.
void SerializationWriter::Grow(size_t count) {
  space = std::max(used + count, 2 * space + 256);
  auto* larger = static_cast<char*>(std::realloc(bytes.get(), space));
  if (!larger) throw std::bad_alloc();
  // After a successful realloc the old block is no longer ours, so the pointer must let go of it
  // without freeing it.
  static_cast<void>(bytes.release());
  bytes.reset(larger);
}

void SerializationWriter::Write(char16_t letter) {
  if (letter < 0x80) {
    Write(static_cast<uint8_t>(letter));
  } else if (letter < 0x800) {
    Write(static_cast<uint8_t>(0xC0 | letter >> 6));
    Write(static_cast<uint8_t>(0x80 | (letter & 0x3F)));
  } else {
    Write(static_cast<uint8_t>(0xE0 | letter >> 12));
    Write(static_cast<uint8_t>(0x80 | (letter >> 6 & 0x3F)));
    Write(static_cast<uint8_t>(0x80 | (letter & 0x3F)));
  }
}

void SerializationWriter::Write(std::string_view text) {
  size_t length = text.size();
  // Seven bits at a time, lowest first, the high bit meaning that more follow: 300 becomes 0xAC,
  // 0x02.
  for (; length >= 0x80; length >>= 7) Write(static_cast<uint8_t>(length | 0x80));
  Write(static_cast<uint8_t>(length));
  WriteBytes(text);
}

}
