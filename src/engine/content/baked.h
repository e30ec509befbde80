#pragma once
#include <cstring>
#include <string>
#include <string_view>
#include <type_traits>

// The form in which rooms, prefabs and settings are baked: written by the baker, read by the game. Classes and members
// are numbers, so both must be built from the same headers; a file that is damaged or from another build is refused.
namespace Tillory {

class ByteWriter {
 public:
  std::string bytes;

  template <class T>
  requires std::is_trivially_copyable_v<T>
  void Put(const T& value) { bytes.append(reinterpret_cast<const char*>(&value), sizeof value); }
  void PutText(std::string_view text) {
    Put(static_cast<uint32_t>(text.size()));
    bytes += text;
  }
};

// Reads past the end give zeros, and say so.
class ByteReader {
 public:
  explicit ByteReader(std::string_view bytes) : bytes(bytes) {}

  template <class T>
  requires std::is_trivially_copyable_v<T> T Take() {
    T value{};
    Take(&value, sizeof value);
    return value;
  }
  void Take(void* to, size_t size) {
    std::string_view part = TakeBytes(size);
    if (!part.empty()) std::memcpy(to, part.data(), part.size());
  }
  std::string_view TakeText() { return TakeBytes(Take<uint32_t>()); }
  std::string_view TakeBytes(size_t size) {
    if (size > bytes.size()) {
      isBroken = true;
      bytes = {};
      return {};
    }
    std::string_view part = bytes.substr(0, size);
    bytes.remove_prefix(size);
    return part;
  }
  // A count of things that take up at least a byte each.
  uint32_t TakeCount() {
    auto count = Take<uint32_t>();
    if (count <= bytes.size()) return count;
    isBroken = true;
    return 0;
  }
  size_t Left() const { return bytes.size(); }
  bool IsBroken() const { return isBroken; }

 private:
  std::string_view bytes;
  bool isBroken = false;
};

enum class AssetKind : uint8_t { Picture, Sound, Settings, Prefab };

// What a baked reference points at.
enum class ReferenceKind : uint8_t {
  None,
  Object,             // its place in the file
  Component,          // its object's place, its own place there
  Asset,              // its number
  Template,           // a prefab's number, an object's place in it
  TemplateComponent,  // and the component's place there
};

// An object's record begins with these.
struct BakedObject {
  int32_t parent = -1;  // the place of an earlier object in the file
  int32_t contentId = 0;
  float position[3] = {}, rotation[4] = {0, 0, 0, 1}, scale[3] = {1, 1, 1};
  uint16_t componentCount = 0;  // the transform left out
  uint8_t layer = 0;
  bool isActive = true;
  uint8_t doNotSave = 0;
  uint8_t unused[3] = {};
};

// Changes with any class or member.
uint64_t RegistryMark();
// Changes with any byte.
uint64_t MarkOf(std::string_view bytes);

std::string PackBaked(std::string_view content);
// The content of such a file; nothing, and one error in the log, when it is missing or can't be used.
std::string ReadBaked(const std::string& path);

}
