/*
 * Turns values of the text format into the bytes of baked content, guided by the type of the
 * member they are meant for. PutValue starts a ValuePutter, whose Put chooses by the kind of the
 * type and calls itself for lists, optional values and records. Members are written by their place
 * in the class, as FindMember finds it. References, tags and rooms go through the ReferenceFinder,
 * and whether a value refers to objects is handed back to the caller. What doesn't fit its type
 * throws a ContentFault with its line.
 */
#include "tools/bake/check.h"

#include <charconv>
#include <vector>

#include "core/start/general_game_manager.h"
#include "core/toys/tags.h"
#include "engine/content/made_object.h"
#include "engine/physics/layers.h"
#include "tools/bake/effect_text.h"

namespace Tillory {

// The whole word has to be a number, so "12px" is refused. So is 1e39, which a double can hold but
// which would be infinite as a float. The plus is taken off because from_chars doesn't accept one.
// After a false, number may have been changed all the same.
bool ReadNumber(std::string_view word, double& number) {
  if (word.starts_with('+')) word.remove_prefix(1);
  auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
  bool isWhole = !word.empty() && error == std::errc() && end == word.data() + word.size();
  return isWhole && std::isfinite(static_cast<float>(number));
}

// The result counts all fields, also those that aren't stored: if the second of three isn't, the
// others are 0 and 2. The bytes carry this place instead of the name.
uint16_t FindMember(const ClassInfo& type, std::string_view name, int line) {
  std::vector<std::string_view> known;
  for (size_t i = 0; i < type.allFields.size(); ++i) {
    const FieldInfo& field = *type.allFields[i];
    if (!field.type->IsStored()) continue;
    if (field.name == name) return static_cast<uint16_t>(i);
    known.push_back(field.name);
  }
  throw ContentFault(line, Text(type.ShortName(), " has no member ", name, DidYouMean(name, known)));
}

namespace {
// The words of "A+B".
std::vector<std::string_view> Summands(std::string_view text) {
  // Views into the given text, so they last no longer than it does. There is always at least one
  // part: an empty text gives an empty word, and "A+" gives "A" and an empty one.
  std::vector<std::string_view> parts;
  for (;;) {
    size_t plus = text.find('+');
    parts.push_back(text.substr(0, plus));
    if (plus == std::string_view::npos) return parts;
    text.remove_prefix(plus + 1);
  }
}

class ValuePutter {
 public:
  ValuePutter(ReferenceFinder& finder, ByteWriter& out) : finder(finder), out(out) {}

  // Becomes true with the first such reference, however deep it is nested, and stays so.
  bool refersToObjects = false;

  void Put(const TypeInfo& type, const TextValue& value) {
    switch (type.kind) {
      case TypeKind::Bool:
        return PutBool(value);
      case TypeKind::Int8:
        return PutWhole<int8_t>(value);
      case TypeKind::UInt8:
        return PutWhole<uint8_t>(value);
      case TypeKind::Int16:
        return PutWhole<int16_t>(value);
      case TypeKind::UInt16:
        return PutWhole<uint16_t>(value);
      case TypeKind::Int32:
        return PutWhole<int32_t>(value);
      case TypeKind::UInt32:
        return PutWhole<uint32_t>(value);
      case TypeKind::Int64:
        return PutWhole<int64_t>(value);
      case TypeKind::UInt64:
        return PutWhole<uint64_t>(value);
      case TypeKind::Float:
        return out.Put(static_cast<float>(Number(value)));
      case TypeKind::Double:
        return out.Put(Number(value));
      case TypeKind::Text:
        if (value.kind != TextValue::Word && value.kind != TextValue::Quoted) Expect(value, "a text");
        return out.PutText(value.text);
      case TypeKind::Enum:
        return PutEnum(type, value);
      case TypeKind::Vector2:
        return PutNumbers(value, 2, 2, "a pair such as (1 2)");
      case TypeKind::Vector3:
        return PutNumbers(value, 2, 3, "a place such as (1 2) or (1 2 3)");
      case TypeKind::Vector4:
        return PutNumbers(value, 4, 4, "four numbers such as (1 2 3 4)");
      case TypeKind::Quaternion: {
        // A single number is a turn by that angle; three in brackets are Euler angles.
        if (value.kind == TextValue::Word) return out.Put(Quaternion::Angle(static_cast<float>(Number(value))));
        auto angles = Numbers(value, 3, 3, "an angle, or three such as (90 0 0)");
        return out.Put(Quaternion::Euler({angles[0], angles[1], angles[2]}));
      }
      case TypeKind::Color:
        return out.Put(ReadColor(value));
      case TypeKind::Color32:
        return out.Put(Color32(ReadColor(value)));
      case TypeKind::LayerMask:
        return PutLayers(value);
      case TypeKind::Reference:
        refersToObjects |= finder.PutReference(*type.target, value, out);
        return;
      case TypeKind::Record:
        return PutRecord(*type.target, value);
      case TypeKind::OptionalRecord: {
        // The flag goes first, and nothing follows it for "none".
        bool isThere = value.text != "none";
        out.Put(isThere);
        if (isThere) Put(*type.element, value);
        return;
      }
      case TypeKind::List:
        if (value.kind != TextValue::List) Expect(value, "a list such as [a b]");
        // The count stands before the items, in 32 bits.
        out.Put(static_cast<uint32_t>(value.items.size()));
        for (auto& item : value.items) Put(*type.element, item);
        return;
      case TypeKind::Event:
      case TypeKind::Unstored:
        throw ContentFault(value.line, "this member can't be set");
    }
  }

 private:
  [[noreturn]] static void Expect(const TextValue& value, std::string_view what) {
    throw ContentFault(value.line, Text(value.text.empty() ? "this" : "\"" + value.text + "\"", " should be ", what));
  }

  static double Number(const TextValue& value) {
    double number = 0;
    if (value.kind != TextValue::Word || !ReadNumber(value.text, number)) Expect(value, "a number");
    return number;
  }

  static std::vector<float> Numbers(const TextValue& value, size_t least, size_t most, std::string_view what) {
    if (value.kind != TextValue::Numbers || value.items.size() < least || value.items.size() > most)
      Expect(value, what);
    std::vector<float> numbers;
    for (auto& item : value.items) numbers.push_back(static_cast<float>(Number(item)));
    // Fills up with zeros what was left out: (1 2) for a Vector3 is written as 1, 2, 0.
    numbers.resize(most);
    return numbers;
  }
  void PutNumbers(const TextValue& value, size_t least, size_t most, std::string_view what) {
    for (float number : Numbers(value, least, most, what)) out.Put(number);
  }

  void PutBool(const TextValue& value) {
    if (value.text != "true" && value.text != "false") Expect(value, "true or false");
    out.Put(value.text == "true");
  }

  // from_chars keeps to the range of T, so 300 is refused for a uint8_t, and so are -1 and "+5".
  // The plus signs in the message turn the limits of 8-bit types into ints, which are printed as
  // numbers and not as characters.
  template <class T>
  void PutWhole(const TextValue& value) {
    T number{};
    const char* end = value.text.data() + value.text.size();
    auto [stop, error] = std::from_chars(value.text.data(), end, number);
    if (value.kind != TextValue::Word || error != std::errc() || stop != end || value.text.empty()) {
      Expect(value,
             Text("a whole number from ", +std::numeric_limits<T>::min(), " to ", +std::numeric_limits<T>::max()));
    }
    out.Put(number);
  }

  void PutEnum(const TypeInfo& type, const TextValue& value) {
    // Names joined by a plus are combined bit by bit: entries with the values 1 and 4 give 5.
    int64_t sum = 0;
    for (std::string_view name : Summands(value.text)) {
      const EnumInfo::Entry* entry = type.enumeration->Find(name);
      if (!entry) {
        std::string known;
        for (auto& each : type.enumeration->entries) known += Text(known.empty() ? "" : ", ", each.name);
        Expect(value, "one of " + known);
      }
      sum |= entry->value;
    }
    // Takes as many bytes as the enum has in memory, from the front of the 64-bit sum. On a
    // little-endian machine that is its low end.
    out.bytes.append(reinterpret_cast<const char*>(&sum), type.size);
  }

  static Color ReadColor(const TextValue& value) {
    constexpr std::string_view what = "a colour such as #FF8800, #FF8800CC or white";
    if (value.text == "white") return {};
    if (value.text == "clear") return {1, 1, 1, 0};
    if (value.kind == TextValue::Numbers) {
      auto parts = Numbers(value, 4, 4, "four shares such as (1 0.5 0 1)");
      return {parts[0], parts[1], parts[2], parts[3]};
    }
    uint32_t bits = 0;
    const char* end = value.text.data() + value.text.size();
    // A # and eight digits, the last two for the opacity.
    bool isLong = value.text.size() == 9;
    if (!value.text.starts_with('#') || (value.text.size() != 7 && !isLong)) Expect(value, what);
    auto [stop, error] = std::from_chars(value.text.data() + 1, end, bits, 16);
    if (error != std::errc() || stop != end) Expect(value, what);
    // Without an opacity the colour is opaque: #FF8800 becomes FF8800FF. Now the four channels sit
    // at the same shifts in both forms, and 88, which is 136, gives 136 / 255, about 0.53.
    if (!isLong) bits = bits << 8 | 255;
    auto channel = [&](int shift) { return static_cast<float>(bits >> shift & 255) / 255; };
    return {channel(24), channel(16), channel(8), channel(0)};
  }

  void PutLayers(const TextValue& value) {
    LayerMask mask;
    for (std::string_view name : Summands(value.text)) {
      // Adds nothing to the mask, so "none" needs no layer of that name.
      if (name == "none") continue;
      mask.bits |= name == "all" ? -1 : Layers::Mask(FindLayer(name, value.line)).bits;
    }
    out.Put(mask);
  }

  void PutRecord(const ClassInfo& type, const TextValue& value) {
    // Comes before the check of the kind, because a short form needn't be a record. What it stands
    // for goes through here again.
    if (auto whole = ExpandShortValue(type, value)) return PutRecord(type, *whole);
    if (value.kind != TextValue::Record) Expect(value, "a record such as {name=value}");
    if (&type == &ClassInfo::Of<MadeObject>()) return PutMadeObject(value);
    // First how many fields there are, then the place and the value of each. Members that the text
    // doesn't name aren't written.
    out.Put(static_cast<uint16_t>(value.fields.size()));
    for (auto& field : value.fields) {
      uint16_t place = FindMember(type, field.name, field.value.line);
      out.Put(place);
      Put(*type.allFields[place]->type, field.value);
      // These texts are written like others, but they also have to name something that exists, so
      // the finder gets to see them.
      if (&type == &ClassInfo::Of<Core::TYTagsDefinitions::SensitiveType>()) finder.CheckTag(field.value);
      if (&type == &ClassInfo::Of<Core::TYGeneralGameManager::RoomInformations>() && field.name == "RoomName") {
        finder.CheckRoom(field.value);
      }
    }
  }

  // Its members are baked by themselves, for whoever makes it.
  void PutMadeObject(const TextValue& value) {
    const ClassInfo* made = nullptr;
    ByteWriter members;
    // The class must be known before the members can be read, and the text may have them in either
    // order, hence two walks over the fields.
    for (auto& field : value.fields) {
      if (field.name == "type") made = ClassInfo::Find(field.value.text);
    }
    if (!made || !made->make || made->kind != ClassInfo::AssetClass) Expect(value, "{type=CLASS members={name=value}}");
    // A putter of its own, with its own bytes and its own refersToObjects, so that a reference in
    // these members is noticed apart from the record around them.
    ValuePutter putter(finder, members);
    for (auto& field : value.fields) {
      if (field.name == "members") putter.PutRecord(*made, field.value);
    }
    if (putter.refersToObjects) throw ContentFault(value.line, "settings can't refer to objects of a scene");
    // The same layout that PutRecord writes, made by hand: two fields, each with its place and
    // value. The baked members go in as if they were a text.
    out.Put(uint16_t{2});
    out.Put(FindMember(ClassInfo::Of<MadeObject>(), "type", value.line));
    out.PutText(made->name);
    out.Put(FindMember(ClassInfo::Of<MadeObject>(), "members", value.line));
    out.PutText(members.bytes);
  }

  ReferenceFinder& finder;
  ByteWriter& out;
};
}

int FindLayer(std::string_view name, int line) {
  double number = -1;
  if (ReadNumber(name, number) && number >= 0 && number <= 31 && number == std::floor(number)) {
    return static_cast<int>(number);
  }
  std::vector<std::string_view> known;
  for (int i = 0; i < 32; ++i) {
    if (Layers::Name(i).empty()) continue;
    if (Layers::Name(i) == name) return i;
    known.push_back(Layers::Name(i));
  }
  throw ContentFault(line, Text("no layer is called ", name, DidYouMean(name, known)));
}

// Appends the value to out and tells whether it refers to objects of a scene. If it throws, part
// of the value may already be in out.
bool PutValue(const TypeInfo& type, const TextValue& value, ReferenceFinder& finder, ByteWriter& out) {
  ValuePutter putter(finder, out);
  putter.Put(type, value);
  return putter.refersToObjects;
}

}
