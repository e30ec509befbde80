#pragma once
#include <cstdlib>
#include <cstring>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/objects/registry.h"
#include "save/stream/stream.h"

namespace Tillory::FastSerializer {

// Writes a save into memory. Keys are the hashes of names: NameHash("enabled").
class SerializationWriter : public Markers {
 public:
  SerializationWriter() = default;
  SerializationWriter(SerializationWriter&& other) { *this = std::move(other); }
  SerializationWriter& operator=(SerializationWriter&& other) {
    std::swap(bytes, other.bytes);
    std::swap(used, other.used);
    std::swap(space, other.space);
    return *this;
  }

  std::string_view Bytes() const { return {bytes.get(), used}; }
  size_t Size() const { return used; }
  // A copy, for small things. Whoever wants a large save keeps the writer.
  std::string Take() { return std::string(Bytes().substr(0, std::exchange(used, 0))); }

  // A keyed value.
  void SetBool(int32_t name, bool value) { Set(name, value); }
  void SetByte(int32_t name, uint8_t value) { Set(name, value); }
  void SetChar(int32_t name, char16_t value) { Set(name, value); }
  void SetShort(int32_t name, int16_t value) { Set(name, value); }
  void SetUshort(int32_t name, uint16_t value) { Set(name, value); }
  void SetInt(int32_t name, int32_t value) { Set(name, value); }
  void SetUint(int32_t name, uint32_t value) { Set(name, value); }
  void SetLong(int32_t name, int64_t value) { Set(name, value); }
  void SetUlong(int32_t name, uint64_t value) { Set(name, value); }
  void SetFloat(int32_t name, float value) { Set(name, value); }
  void SetDouble(int32_t name, double value) { Set(name, value); }
  void SetDecimal(int32_t name, const Decimal& value) { Set(name, value); }
  void SetString(int32_t name, std::string_view value) { Set(name, value); }

  // A keyed list of values.
  void SetBoolArray(int32_t name, std::span<const Flag> items) { SetArray(name, items); }
  void SetByteArray(int32_t name, std::span<const uint8_t> items) { SetArray(name, items); }
  void SetCharArray(int32_t name, std::span<const char16_t> items) { SetArray(name, items); }
  void SetShortArray(int32_t name, std::span<const int16_t> items) { SetArray(name, items); }
  void SetUshortArray(int32_t name, std::span<const uint16_t> items) { SetArray(name, items); }
  void SetIntArray(int32_t name, std::span<const int32_t> items) { SetArray(name, items); }
  void SetUintArray(int32_t name, std::span<const uint32_t> items) { SetArray(name, items); }
  void SetLongArray(int32_t name, std::span<const int64_t> items) { SetArray(name, items); }
  void SetUlongArray(int32_t name, std::span<const uint64_t> items) { SetArray(name, items); }
  void SetFloatArray(int32_t name, std::span<const float> items) { SetArray(name, items); }
  void SetDoubleArray(int32_t name, std::span<const double> items) { SetArray(name, items); }
  void SetDecimalArray(int32_t name, std::span<const Decimal> items) { SetArray(name, items); }
  void SetStringArray(int32_t name, std::span<const std::string> items) { SetArray(name, items); }
  void SetNullArray(int32_t name) { Write(name), Write(false); }
  // For lists that are worked out item by item: write so many, then EndValue().
  void StartArray(int32_t name, size_t count) { Write(name), Write(true), Write(static_cast<int32_t>(count)); }

  // A keyed object is its key, StartObject(), what it holds, EndObject(). So is a list of objects: its count comes
  // first, and each has its own start and end.
  void StartObject() { Write(startObject); }
  void StartObject(int32_t name) { Write(name), Write(startObject); }
  void EndObject() { Write(endObject); }
  void EndValue() { Write(endValue); }
  void EndValue(int32_t name) { Write(name), Write(endValue); }  // no object

  // Bare values, for layouts that are fixed: a number, a record of numbers, a text with its length.
  template <class T>
  requires std::is_trivially_copyable_v<T> &&(!std::is_convertible_v<T, std::string_view>)void Write(const T& value) {
    std::memcpy(Add(sizeof value), &value, sizeof value);
  }
  void Write(char16_t letter);
  void Write(std::string_view text);
  void Write(const std::string& text) { Write(std::string_view(text)); }
  void WriteBytes(std::string_view block) {
    if (!block.empty()) std::memcpy(Add(block.size()), block.data(), block.size());
  }
  // Takes back what was written since.
  void Cut(size_t size) { used = size; }
  // Fills in a number that was not known yet when its place was written.
  void Replace(size_t place, int32_t value) { std::memcpy(bytes.get() + place, &value, sizeof value); }

 private:
  template <class T>
  void Set(int32_t name, const T& value) {
    Write(name), Write(value), Write(endValue);
  }
  template <class T>
  void SetArray(int32_t name, std::span<const T> items) {
    StartArray(name, items.size());
    if constexpr (std::is_same_v<T, std::string> || std::is_same_v<T, char16_t>) {
      for (auto& item : items) Write(item);
    } else if (!items.empty()) {
      WriteBytes({reinterpret_cast<const char*>(items.data()), items.size_bytes()});
    }
    EndValue();
  }
  char* Add(size_t count) {
    if (space - used < count) Grow(count);
    used += count;
    return bytes.get() + used - count;
  }
  void Grow(size_t count);

  struct Free {
    void operator()(char* block) const { std::free(block); }
  };
  std::unique_ptr<char, Free> bytes;
  size_t used = 0, space = 0;
};

}
