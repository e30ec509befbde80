/*
 * Puts a head of three numbers before baked content and checks it on reading: the format's magic,
 * the mark of the registered classes and the mark of the content. PackBaked() and ReadBaked() must
 * keep the same order.
 */
#include "engine/content/baked.h"

#include <fstream>

namespace Tillory {

static constexpr uint64_t bakedMagic = 0x3130'594c'4c49'54u;

static uint64_t MixBytes(uint64_t hash, std::string_view bytes) {
  constexpr uint64_t prime = 1099511628211u;
  for (; bytes.size() >= 8; bytes.remove_prefix(8)) {
    uint64_t word;
    std::memcpy(&word, bytes.data(), 8);
    hash = (hash ^ word) * prime;
    // Multiplying carries bits only upwards; this brings the high ones back down.
    hash ^= hash >> 32;
  }
  for (char c : bytes) hash = (hash ^ static_cast<unsigned char>(c)) * prime;
  return hash ^ hash >> 29;
}

uint64_t MarkOf(std::string_view bytes) { return MixBytes(bakedMagic, bytes); }

static uint64_t MixType(uint64_t hash, const TypeInfo& type) {
  hash = MixBytes(hash, {reinterpret_cast<const char*>(&type.kind), 1});
  if (type.element) hash = MixType(hash, *type.element);
  // Only the name, since following the members might never end where classes refer to each other.
  if (type.target) hash = MixBytes(hash, type.target->name);
  if (type.enumeration) hash = MixBytes(hash, type.enumeration->name);
  return hash;
}

uint64_t RegistryMark() {
  // Worked out at the first call and kept, so all classes must be registered before that.
  static const uint64_t mark = [] {
    uint64_t hash = bakedMagic;
    for (const ClassInfo* info : ClassInfo::All()) {
      hash = MixBytes(hash, info->name);
      for (auto& field : info->fields) hash = MixType(MixBytes(hash, field.name), *field.type);
    }
    return hash;
  }();
  return mark;
}

std::string PackBaked(std::string_view content) {
  ByteWriter writer;
  writer.Put(bakedMagic);
  writer.Put(RegistryMark());
  writer.Put(MarkOf(content));
  writer.bytes += content;
  return std::move(writer.bytes);
}

std::string ReadBaked(const std::string& path) {
  std::ifstream stream(path, std::ios::binary | std::ios::ate);
  uint64_t head[3] = {};
  // The stream opens at its end, so tellg() gives the size. For a missing file it gives -1, and
  // the size falls below 0.
  auto size = static_cast<int64_t>(stream.tellg()) - static_cast<int64_t>(sizeof head);
  if (!stream || size < 0 || size > INT32_MAX) {
    LogError("Nothing baked at ", path);
    return {};
  }
  stream.seekg(0);
  stream.read(reinterpret_cast<char*>(head), sizeof head);
  std::string content(static_cast<size_t>(size), '\0');
  stream.read(content.data(), size);
  if (!stream || head[0] != bakedMagic || head[2] != MarkOf(content)) {
    LogError("Damaged: ", path);
    return {};
  }
  // Asked after the content's mark, so a damaged file isn't taken for one of another build.
  if (head[1] != RegistryMark()) {
    LogError("Baked for another build of the game: ", path);
    return {};
  }
  return content;
}

}
