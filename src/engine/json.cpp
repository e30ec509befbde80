/*
 * Turns values into JSON and back, led by the type descriptions of the registry. ToJson and
 * FromJson share FloatsOf and VisitWhole for plain numbers, and call themselves for records,
 * optional records and lists. WriteRecord and ReadRecord build on them for plain records, reaching
 * members by their offsets. Whatever doesn't fit is refused by an exception, which ReadRecord
 * turns into false.
 */
#include "engine/json.h"

#include <charconv>
#include <limits>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/content/resources.h"
#include "engine/driving/record.h"
#include "engine/log.h"

namespace Tillory {

// 0.1f is written as 0.1 and not with all digits of the double nearest to it.
Json JsonNumber(float value) {
  if (!std::isfinite(value)) return nullptr;
  // Whole numbers lose their decimal point: 3.0f becomes 3. The bound keeps the cast well within
  // 64 bits.
  if (value == std::trunc(value) && std::abs(value) < 1e9f) return static_cast<int64_t>(value);
  char digits[32];
  auto end = std::to_chars(digits, digits + sizeof digits, value).ptr;
  double shortest = value;
  std::from_chars(digits, end, shortest);
  return shortest;
}

Json JsonNumbers(std::span<const float> numbers) {
  Json list = Json::array();
  for (float number : numbers) list.push_back(JsonNumber(number));
  return list;
}

// A filter for the parser would do the same, but looks through a whole list again for each of its items.
Json ParseJson(std::string_view text) {
  // Brackets are counted, and whatever opens at level 101 is cut out before the parser sees it.
  // Were the limit 1, "[1,[2]]" would be copied up to the inner bracket, get "null", and go on
  // after the inner end: "[1,null]".
  constexpr int deepest = 100;
  std::string shallow;  // when something lies deeper: "null" stands for it
  size_t rest = 0;
  int depth = 0;
  bool isInText = false;
  for (size_t i = 0; i < text.size(); ++i) {
    char c = text[i];
    if (isInText) {
      // The character after a backslash is skipped, so an escaped quote doesn't end the text.
      // Brackets within a text don't count.
      if (c == '\\') ++i;
      isInText = c != '"';
    } else if (c == '"') {
      isInText = true;
    } else if (c == '[' || c == '{') {
      if (++depth == deepest + 1) shallow.append(text.substr(rest, i - rest)) += "null";
    } else if (c == ']' || c == '}') {
      // The depth is compared before it falls, so only the end of the outermost part that was cut
      // sets where copying goes on.
      if (depth-- == deepest + 1) rest = i + 1;
    }
  }
  // The text ended within a part that was cut. Parsing what was copied so far would make no sense.
  if (depth > deepest) return Json::value_t::discarded;
  if (rest > 0) text = shallow.append(text.substr(rest));
  // Without exceptions: damaged text gives a discarded value, which is no object, so ReadRecord
  // returns false for it.
  return Json::parse(text, nullptr, false);
}

// What consists of decimal numbers alone.
static std::span<float> FloatsOf(const TypeInfo& type, void* value) {
  // These kinds are seen as a row of floats, as many as fit in their size: 12 bytes give three. An
  // empty span tells the caller to try other kinds.
  bool isMade = type.kind == TypeKind::Float || type.kind == TypeKind::Vector2 || type.kind == TypeKind::Vector3 ||
                type.kind == TypeKind::Vector4 || type.kind == TypeKind::Quaternion || type.kind == TypeKind::Color;
  return {static_cast<float*>(value), isMade ? type.size / sizeof(float) : 0};
}

// Hands a whole number or a switch to the visitor with its own type; false for anything else.
template <class Visitor>
static bool VisitWhole(const TypeInfo& type, void* value, Visitor&& visit) {
  // The argument only carries the type. The visitor gets a reference to the value itself, so
  // FromJson can write through it, and the comma makes the result true.
  auto as = [&]<class Number>(Number) { return visit(*static_cast<Number*>(value)), true; };
  switch (type.kind) {
    case TypeKind::Bool:
      return as(bool());
    case TypeKind::Int8:
      return as(int8_t());
    case TypeKind::UInt8:
      return as(uint8_t());
    case TypeKind::Int16:
      return as(int16_t());
    case TypeKind::UInt16:
      return as(uint16_t());
    case TypeKind::LayerMask:
    case TypeKind::Int32:
      return as(int32_t());
    case TypeKind::UInt32:
      return as(uint32_t());
    case TypeKind::Int64:
      return as(int64_t());
    case TypeKind::UInt64:
      return as(uint64_t());
    case TypeKind::Enum:
      // An enumeration is handled as a signed number of its own size, so that no neighbouring
      // bytes are read or written.
      return type.size == 1   ? as(int8_t())
             : type.size == 2 ? as(int16_t())
             : type.size == 4 ? as(int32_t())
                              : as(int64_t());
    default:
      return false;
  }
}

// A component is written as the path of its object, without its class. ToReference finds it again
// by the class that the member asks for.
static Json JsonReference(const Object* target) {
  if (!target) return nullptr;
  if (target->Class().kind == ClassInfo::ComponentClass) target = &static_cast<const Component*>(target)->object;
  return Resources::PathOf(*target);
}

Json ToJson(const TypeInfo& type, void* value) {
  if (auto floats = FloatsOf(type, value); !floats.empty())
    return type.kind == TypeKind::Float ? JsonNumber(floats[0]) : JsonNumbers(floats);
  Json json;
  if (VisitWhole(type, value, [&](auto number) { json = number; })) {
    if (type.kind != TypeKind::Enum) return json;
    std::string_view name = type.enumeration->NameOf(json);
    // A value without a name stays a number, which FromJson accepts as well.
    return name.empty() ? json : Json(name);
  }
  switch (type.kind) {
    case TypeKind::Double:
      return *static_cast<double*>(value);
    case TypeKind::Text:
      return *static_cast<std::string*>(value);
    case TypeKind::Color32: {
      auto& color = *static_cast<Color32*>(value);
      return {color.r, color.g, color.b, color.a};
    }
    case TypeKind::Reference:
      return JsonReference(static_cast<Reference*>(value)->Target());
    case TypeKind::Record:
      return ToJson(*type.target, value);
    case TypeKind::OptionalRecord:
      return type.count(value) ? ToJson(*type.element, type.item(value, 0)) : Json();
    case TypeKind::List:
      json = Json::array();
      for (size_t i = 0, count = type.count(value); i < count; i++)
        json.push_back(ToJson(*type.element, type.item(value, i)));
      return json;
    default:
      return nullptr;
  }
}

// Properties are included here, since FieldAccess reads each member; WriteRecord leaves them out.
Json ToJson(const ClassInfo& type, void* owner) {
  Json json = Json::object();
  for (const FieldInfo* field : type.allFields) {
    if (field->type->IsStored()) json[field->name] = ToJson(*field->type, FieldAccess(*field, owner).Get());
  }
  return json;
}

// The object itself if it is of the class asked for, or else its first component that is. Null
// comes back as null, so a failed search can be passed straight in.
static Object* FindPart(SceneObject* object, const ClassInfo& type) {
  if (!object || object->Class().IsA(type)) return object;
  for (auto& component : object->Components()) {
    if (component->Class().IsA(type)) return component.get();
  }
  return nullptr;
}

[[noreturn]] static void RefuseJson(const Json& json, const char* what) {
  throw std::runtime_error(json.dump() + " isn't " + what);
}

// Null clears the reference, but a name that leads nowhere is an error. Objects in the scene come
// before templates of the same name.
static Reference ToReference(const ClassInfo& type, const Json& json) {
  if (json.is_null()) return {};
  if (!json.is_string()) RefuseJson(json, "a name, a path or null");
  auto& name = json.get_ref<const std::string&>();
  if (type.kind == ClassInfo::AssetClass) {
    if (Object* asset = Resources::Find(name, type)) return Reference(asset);
  } else {
    if (Object* part = FindPart(FindNamed(name), type)) return Reference(part);
    Object* found = Resources::Find(name, ClassTable<SceneObject>::info);  // a template
    if (Object* part = FindPart(static_cast<SceneObject*>(found), type)) return Reference(part);
  }
  RefuseJson(json, ("known as a " + std::string(type.ShortName())).c_str());
}

// Values are written as they are read, so an error may leave the earlier items of a list or
// members of a record changed. The ReadRecord template therefore works on a copy and hands it over
// only on success.
void FromJson(const TypeInfo& type, void* value, const Json& json) {
  if (auto floats = FloatsOf(type, value); !floats.empty()) {
    // A lone number counts as a list of one, which fits a single float but no vector.
    Json list = json.is_array() ? json : Json::array({json});
    if (list.size() != floats.size()) RefuseJson(json, "a list of the right length");
    for (size_t i = 0; i < floats.size(); i++) {
      if (!list[i].is_number()) RefuseJson(list[i], "a number");
      // Checked as a double, since 1e39 has no place in a float.
      if (std::abs(list[i].get<double>()) > std::numeric_limits<float>::max()) RefuseJson(list[i], "small enough");
      floats[i] = list[i];
    }
    return;
  }
  if (type.kind == TypeKind::Enum && json.is_string()) {
    auto* entry = type.enumeration->Find(json.get_ref<const std::string&>());
    if (!entry) RefuseJson(json, "one of the names that it can have");
    // The name's number goes through this function again and is then stored as a whole number of
    // the right size.
    return FromJson(type, value, entry->value);
  }
  bool isWhole = VisitWhole(type, value, [&]<class Number>(Number& number) {
    if (std::is_same_v<Number, bool> ? !json.is_boolean() : !json.is_number_integer())
      RefuseJson(json, std::is_same_v<Number, bool> ? "true or false" : "a whole number");
    number = json;
    // Reading the number back shows whether it fitted: 300 in an unsigned byte becomes 44, which
    // differs, and is refused.
    if (Json(number) != json) RefuseJson(json, "small enough");
  });
  if (isWhole) return;

  switch (type.kind) {
    case TypeKind::Double:
      if (!json.is_number()) RefuseJson(json, "a number");
      *static_cast<double*>(value) = json;
      return;
    case TypeKind::Text:
      if (!json.is_string()) RefuseJson(json, "a text");
      *static_cast<std::string*>(value) = json;
      return;
    case TypeKind::Color32:
      if (!json.is_array() || json.size() != 4) RefuseJson(json, "four numbers");
      *static_cast<Color32*>(value) = {json[0], json[1], json[2], json[3]};
      return;
    case TypeKind::Reference:
      *static_cast<Reference*>(value) = ToReference(*type.target, json);
      return;
    case TypeKind::Record:
      if (!json.is_object()) RefuseJson(json, "a record");
      for (auto& [name, member] : json.items()) {
        const FieldInfo* field = type.target->FindField(name);
        // An unknown name is an error here, while ReadRecord passes over those at its top level.
        if (!field || !field->type->IsStored()) throw std::runtime_error("There is no member " + name);
        FieldAccess access(*field, value);
        FromJson(*field->type, access.Get(), member);
        // Reached only when the member was read without an error.
        access.Store();
      }
      return;
    case TypeKind::OptionalRecord:
      // Sized to one item or none first, so that there is an item to read into.
      type.resize(value, !json.is_null());
      if (!json.is_null()) FromJson(*type.element, type.item(value, 0), json);
      return;
    case TypeKind::List:
      if (!json.is_array()) RefuseJson(json, "a list");
      type.resize(value, json.size());
      for (size_t i = 0; i < json.size(); i++) FromJson(*type.element, type.item(value, i), json[i]);
      return;
    default:
      throw std::runtime_error("it can't be set");
  }
}

std::string WriteRecord(const ClassInfo& type, void* record) {
  Json json = Json::object();
  for (const FieldInfo* field : type.allFields) {
    // Members with a getter are skipped, as they are reached by a call and not at an offset.
    // ReadRecord skips the same ones.
    if (!field->type->IsStored() || field->get) continue;
    Json& member = json[field->name] = ToJson(*field->type, static_cast<char*>(record) + field->offset);
    if (member.is_null() && field->type->kind == TypeKind::Float) member = 0;  // every reader wants a number
  }
  // Broken UTF-8 is replaced; by default it would throw.
  return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

bool ReadRecord(const ClassInfo& type, void* record, std::string_view text) {
  try {
    Json json = ParseJson(text);
    if (!json.is_object()) return false;
    for (const FieldInfo* field : type.allFields) {
      // A member that is absent isn't touched, so it keeps the value it had before.
      if (!field->type->IsStored() || field->get || !json.contains(field->name)) continue;
      FromJson(*field->type, static_cast<char*>(record) + field->offset, json[field->name]);
    }
    return true;
  } catch (const std::exception&) {
    return false;
  }
}

}
