#pragma once
#include <cstring>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/registry.h"
#include "save/stream/stream.h"

namespace Tillory::FastSerializer {

// Reads a save out of memory. Nothing in it is trusted: what is cut off, out of step or larger than the file raises
// DamagedSave.
class SerializationReader : public Markers {
 public:
  explicit SerializationReader(std::string_view bytes) : bytes(bytes) {}

  // The value behind a key that was just read, by ReadInt().
  bool GetBool() { return Get<uint8_t>() != 0; }
  uint8_t GetByte() { return Get<uint8_t>(); }
  char16_t GetChar() { return Get<char16_t>(); }
  int16_t GetShort() { return Get<int16_t>(); }
  uint16_t GetUShort() { return Get<uint16_t>(); }
  int32_t GetInt() { return Get<int32_t>(); }
  uint32_t GetUInt() { return Get<uint32_t>(); }
  int64_t GetLong() { return Get<int64_t>(); }
  uint64_t GetULong() { return Get<uint64_t>(); }
  float GetFloat() { return Get<float>(); }
  double GetDouble() { return Get<double>(); }
  Decimal GetDecimal() { return Get<Decimal>(); }
  std::string GetString() { return Get<std::string>(); }

  // The list behind a key. None when none was saved, which is not the same as an empty one.
  std::optional<std::vector<Flag>> GetBoolArray() { return GetArray<Flag>(); }
  std::optional<std::vector<uint8_t>> GetByteArray() { return GetArray<uint8_t>(); }
  std::optional<std::vector<char16_t>> GetCharArray() { return GetArray<char16_t>(); }
  std::optional<std::vector<int16_t>> GetShortArray() { return GetArray<int16_t>(); }
  std::optional<std::vector<uint16_t>> GetUShortArray() { return GetArray<uint16_t>(); }
  std::optional<std::vector<int32_t>> GetIntArray() { return GetArray<int32_t>(); }
  std::optional<std::vector<uint32_t>> GetUIntArray() { return GetArray<uint32_t>(); }
  std::optional<std::vector<int64_t>> GetLongArray() { return GetArray<int64_t>(); }
  std::optional<std::vector<uint64_t>> GetULongArray() { return GetArray<uint64_t>(); }
  std::optional<std::vector<float>> GetFloatArray() { return GetArray<float>(); }
  std::optional<std::vector<double>> GetDoubleArray() { return GetArray<double>(); }
  std::optional<std::vector<Decimal>> GetDecimalArray() { return GetArray<Decimal>(); }
  std::optional<std::vector<std::string>> GetStringArray() { return GetArray<std::string>(); }
  // For lists that are taken item by item: how many follow, then IgnorePattern(endValue). -1 when there is none.
  int32_t StartArray(size_t leastItemSize);

  // Behind the key of an object or a list of objects: true when there is none, else it has begun.
  bool CheckEndValue();
  // Steps over a marker, which must be there.
  void IgnorePattern(int32_t marker);
  // Skips what belongs to a key that nobody here knows. The other keys of the same object help to tell where it ends.
  void IgnoreField(std::span<const int32_t> knownKeys = {});
  // Reads the members of an object up to its end marker: readField(key) reads what follows and answers true, or answers
  // false to a key that it doesn't know.
  template <class F>
  void ReadFields(F readField, std::span<const int32_t> knownKeys = {}) {
    for (int32_t key; (key = ReadInt()) != endObject;) {
      if (!readField(key)) IgnoreField(knownKeys);
    }
    position -= sizeof endObject;
  }
  // Skips an object from its start to its end.
  void IgnoreObject();

  // Bare values of fixed layouts.
  template <class T>
  T Read() {
    if constexpr (std::is_same_v<T, std::string>) {
      return ReadText();
    } else if constexpr (std::is_same_v<T, char16_t>) {
      return ReadLetter();
    } else {
      T value;
      std::memcpy(&value, Take(sizeof value), sizeof value);
      return value;
    }
  }
  int32_t ReadInt() { return Read<int32_t>(); }
  bool ReadBool() { return Read<uint8_t>() != 0; }
  std::string_view ReadBytes(size_t count) { return {Take(count), count}; }
  // A number of things that take so many bytes each at least: there must be room for them.
  int32_t ReadCount(size_t leastSize);

  // One more object inside of another. Too many are refused, before there is no room for them on the stack.
  class Level {
   public:
    explicit Level(SerializationReader& reader) : reader(reader) {
      if (reader.depth >= 500) throw DamagedSave("a save is nested too deeply");
      ++reader.depth;
    }
    ~Level() { --reader.depth; }
    Level(const Level&) = delete;

   private:
    SerializationReader& reader;
  };

  size_t Position() const { return position; }
  void SetPosition(size_t place) { position = place; }
  size_t Left() const { return bytes.size() - position; }

 private:
  template <class T>
  T Get() {
    T value = Read<T>();
    IgnorePattern(endValue);
    return value;
  }
  template <class T>
  std::optional<std::vector<T>> GetArray();
  const char* Take(size_t count) {
    if (count > Left()) throw DamagedSave("a save is cut off");
    position += count;
    return bytes.data() + position - count;
  }
  std::string ReadText();
  char16_t ReadLetter();
  bool HasMarker(size_t place, int32_t marker) const;

  std::string_view bytes;
  size_t position = 0;
  int depth = 0;
};

}
