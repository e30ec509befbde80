#include "save/stream/reader.h"

#include <algorithm>

#include "engine/drawing/text_letters.h"

namespace Tillory::FastSerializer {

int32_t SerializationReader::ReadCount(size_t leastSize) {
  int32_t count = ReadInt();
  if (count < 0 || static_cast<size_t>(count) > Left() / leastSize)
    throw DamagedSave("a save counts more than it holds");
  return count;
}

int32_t SerializationReader::StartArray(size_t leastItemSize) { return ReadBool() ? ReadCount(leastItemSize) : -1; }

bool SerializationReader::CheckEndValue() {
  int32_t marker = ReadInt();
  if (marker != endValue && marker != startObject) throw DamagedSave("a saved object has no start");
  return marker == endValue;
}

void SerializationReader::IgnorePattern(int32_t marker) {
  if (ReadInt() != marker) throw DamagedSave("a saved value has no end");
}

bool SerializationReader::HasMarker(size_t place, int32_t marker) const {
  return place <= bytes.size() && bytes.size() - place >= sizeof marker &&
         std::memcmp(bytes.data() + place, &marker, sizeof marker) == 0;
}

// Where a text begins, behind its length. False when there is no room for so long a one.
static bool FindText(std::string_view bytes, size_t& position, size_t& length) {
  length = 0;
  for (int shift = 0; shift < 35 && position < bytes.size(); shift += 7) {
    auto group = static_cast<uint8_t>(bytes[position++]);
    length |= static_cast<size_t>(group & 0x7F) << shift;
    if (group < 0x80) return length <= bytes.size() - position;
  }
  return false;
}

std::string SerializationReader::ReadText() {
  size_t length;
  if (!FindText(bytes, position, length)) throw DamagedSave("a saved text is cut off");
  std::string_view text = ReadBytes(length);
  if (std::all_of(text.begin(), text.end(), [](char c) { return c >= 0; })) return std::string(text);
  std::string whole;
  while (!text.empty()) {
    std::string_view rest = text;
    // What is broken becomes what stands for a broken letter.
    if (TakeLetter(rest) == brokenLetter) {
      whole += "\uFFFD";
    } else {
      whole += text.substr(0, text.size() - rest.size());
    }
    text = rest;
  }
  return whole;
}

char16_t SerializationReader::ReadLetter() {
  auto first = Read<uint8_t>();
  if (first < 0x80) return first;
  auto next = [&] { return Read<uint8_t>() & 0x3F; };
  if (first < 0xE0) return static_cast<char16_t>((first & 0x1F) << 6 | next());
  int high = next() << 6;
  return static_cast<char16_t>((first & 0x0F) << 12 | high | next());
}

template <class T>
std::optional<std::vector<T>> SerializationReader::GetArray() {
  constexpr bool isText = std::is_same_v<T, std::string>, isLetter = std::is_same_v<T, char16_t>;
  int32_t count = StartArray(isText || isLetter ? 1 : sizeof(T));
  if (count < 0) return std::nullopt;
  std::vector<T> items(count);
  if constexpr (isText || isLetter) {
    for (T& item : items) item = Read<T>();
  } else if constexpr (std::is_same_v<T, Flag>) {
    for (T& item : items) item = ReadBool();
  } else if (count > 0) {
    std::memcpy(items.data(), Take(count * sizeof(T)), count * sizeof(T));
  }
  IgnorePattern(endValue);
  return items;
}
template std::optional<std::vector<Flag>> SerializationReader::GetArray();
template std::optional<std::vector<uint8_t>> SerializationReader::GetArray();
template std::optional<std::vector<char16_t>> SerializationReader::GetArray();
template std::optional<std::vector<int16_t>> SerializationReader::GetArray();
template std::optional<std::vector<uint16_t>> SerializationReader::GetArray();
template std::optional<std::vector<int32_t>> SerializationReader::GetArray();
template std::optional<std::vector<uint32_t>> SerializationReader::GetArray();
template std::optional<std::vector<int64_t>> SerializationReader::GetArray();
template std::optional<std::vector<uint64_t>> SerializationReader::GetArray();
template std::optional<std::vector<float>> SerializationReader::GetArray();
template std::optional<std::vector<double>> SerializationReader::GetArray();
template std::optional<std::vector<Decimal>> SerializationReader::GetArray();
template std::optional<std::vector<std::string>> SerializationReader::GetArray();

void SerializationReader::IgnoreObject() {
  Level level(*this);
  IgnorePattern(startObject);
  // A fixed layout ends at one of a few places, unless a first member did before.
  for (size_t size = 0; size <= 16; ++size) {
    size_t place = position + size;
    if (HasMarker(place, endValue) || HasMarker(place, startObject)) break;
    bool isLayout = size == 5 || size % 4 == 0;
    if (!isLayout || !HasMarker(place, endObject)) continue;
    position = place;
    break;
  }
  while (!HasMarker(position, endObject)) {
    // Members have keys. The items of a list only follow each other, behind their count.
    if (!HasMarker(position, startObject) && !HasMarker(position, endValue)) ReadInt();
    IgnoreField();
  }
  IgnorePattern(endObject);
}

// The kind of an unknown value shows in where its end marker stands. The nearest end that fits one is the right one: no
// text holds the bytes of a marker, and hardly ever does a number.
void SerializationReader::IgnoreField(std::span<const int32_t> knownKeys) {
  size_t start = position;
  bool isMarker = HasMarker(start, endValue) || HasMarker(start, startObject);
  if (isMarker && !HasMarker(start + sizeof endValue, endValue)) {  // else it is a number that looks like one
    if (HasMarker(start, startObject)) return IgnoreObject();
    return IgnorePattern(endValue);
  }

  constexpr size_t sizes[] = {1, 2, 3, 4, 8, 16};
  size_t end = std::string_view::npos;
  if (!ReadBool()) {
    // A number or an empty text, or a list that is none: the next key follows that at once.
    if (HasMarker(position, endObject)) return;
    for (int32_t key : knownKeys) {
      if (HasMarker(position, key)) return;
    }
    size_t size = isMarker ? sizeof endValue : 1;
    while (size < 16 && !HasMarker(start + size, endValue)) ++size;
    if (std::find(std::begin(sizes), std::end(sizes), size) == std::end(sizes) || !HasMarker(start + size, endValue))
      return;
    end = start + size;
  } else {
    auto fits = [&](size_t place) {
      if (place < end && HasMarker(place, endValue)) end = place;
    };
    auto fitTexts = [&](size_t place, int32_t count) {
      for (; count > 0 && place < end; --count) {
        size_t length = 0;
        if (!FindText(bytes, place, length)) return;
        place += length;
      }
      fits(place);
    };
    for (size_t size : sizes) fits(start + size);
    fitTexts(start, 1);
    if (bytes[start] == 1 && Left() >= sizeof(int32_t)) {
      int32_t count = ReadInt();
      if (count >= 0 && static_cast<size_t>(count) <= Left()) {
        for (size_t size : sizes) fits(position + size * count);
        fitTexts(position, count);
      }
    }
    // Letters take one to three bytes each.
    if (end == std::string_view::npos) {
      end = start;
      while (end < bytes.size() && !HasMarker(end, endValue)) ++end;
    }
  }
  position = end;
  IgnorePattern(endValue);
}

}
