#include "engine/driving/record.h"

#include <charconv>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/content/resources.h"
#include "engine/drawing/renderer.h"
#include "engine/drawing/sorting_group.h"
#include "engine/objects/scene.h"

namespace Tillory {

using Json = nlohmann::ordered_json;

namespace {

// 0.1f is written as 0.1 and not with all digits of the double nearest to it.
Json FromNumber(float value) {
  if (!std::isfinite(value)) return nullptr;
  if (value == std::trunc(value) && std::abs(value) < 1e9f) return static_cast<int64_t>(value);
  char digits[32];
  auto end = std::to_chars(digits, digits + sizeof digits, value).ptr;
  double shortest = value;
  std::from_chars(digits, end, shortest);
  return shortest;
}

Json FromNumbers(std::span<const float> numbers) {
  Json list = Json::array();
  for (float number : numbers) list.push_back(FromNumber(number));
  return list;
}
Json FromPoint(const Vector3& point) { return FromNumbers(std::array{point.x, point.y, point.z}); }

// What consists of decimal numbers alone.
std::span<float> FloatsOf(const TypeInfo& type, void* value) {
  bool isMade = type.kind == TypeKind::Float || type.kind == TypeKind::Vector2 || type.kind == TypeKind::Vector3 ||
                type.kind == TypeKind::Vector4 || type.kind == TypeKind::Quaternion || type.kind == TypeKind::Color;
  return {static_cast<float*>(value), isMade ? type.size / sizeof(float) : 0};
}

// Hands a whole number or a switch to the visitor with its own type; false for anything else.
template <class Visitor>
bool VisitWhole(const TypeInfo& type, void* value, Visitor&& visit) {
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
      return type.size == 1   ? as(int8_t())
             : type.size == 2 ? as(int16_t())
             : type.size == 4 ? as(int32_t())
                              : as(int64_t());
    default:
      return false;
  }
}

Json FromReference(const Object* target) {
  if (!target) return nullptr;
  switch (target->Class().kind) {
    case ClassInfo::SceneObjectClass:
      return static_cast<const SceneObject*>(target)->Path();
    case ClassInfo::ComponentClass:
      return static_cast<const Component*>(target)->object.Path();
    default:
      return static_cast<const Asset*>(target)->name;
  }
}

Json FromFields(const ClassInfo& type, void* owner);

Json FromValue(const TypeInfo& type, void* value) {
  if (auto floats = FloatsOf(type, value); !floats.empty())
    return type.kind == TypeKind::Float ? FromNumber(floats[0]) : FromNumbers(floats);
  Json json;
  if (VisitWhole(type, value, [&](auto number) { json = number; })) {
    if (type.kind != TypeKind::Enum) return json;
    std::string_view name = type.enumeration->NameOf(json);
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
      return FromReference(static_cast<Reference*>(value)->Target());
    case TypeKind::Record:
      return FromFields(*type.target, value);
    case TypeKind::OptionalRecord:
      return type.count(value) ? FromValue(*type.element, type.item(value, 0)) : Json();
    case TypeKind::List:
      json = Json::array();
      for (size_t i = 0, count = type.count(value); i < count; i++)
        json.push_back(FromValue(*type.element, type.item(value, i)));
      return json;
    default:
      return nullptr;
  }
}

Json FromFields(const ClassInfo& type, void* owner) {
  Json json = Json::object();
  for (const FieldInfo* field : type.allFields) {
    if (field->type->IsStored()) json[field->name] = FromValue(*field->type, FieldAccess(*field, owner).Get());
  }
  return json;
}

[[noreturn]] void RefuseJson(const Json& json, const char* what) {
  throw std::runtime_error(json.dump() + " isn't " + what);
}

Reference ToReference(const ClassInfo& type, const Json& json) {
  if (json.is_null()) return {};
  if (!json.is_string()) RefuseJson(json, "a name, a path or null");
  auto& name = json.get_ref<const std::string&>();
  if (type.kind == ClassInfo::AssetClass) {
    if (Object* asset = Resources::Find(name, type)) return Reference(asset);
  } else if (SceneObject* object = FindNamed(name)) {
    if (object->Class().IsA(type)) return Reference(object);
    for (auto& component : object->Components()) {
      if (component->Class().IsA(type)) return Reference(component.get());
    }
  }
  RefuseJson(json, ("known as a " + std::string(type.ShortName())).c_str());
}

void ToValue(const TypeInfo& type, void* value, const Json& json) {
  if (auto floats = FloatsOf(type, value); !floats.empty()) {
    Json list = json.is_array() ? json : Json::array({json});
    if (list.size() != floats.size()) RefuseJson(json, "a list of the right length");
    for (size_t i = 0; i < floats.size(); i++) {
      if (!list[i].is_number()) RefuseJson(list[i], "a number");
      floats[i] = list[i];
    }
    return;
  }
  if (type.kind == TypeKind::Enum && json.is_string()) {
    auto* entry = type.enumeration->Find(json.get_ref<const std::string&>());
    if (!entry) RefuseJson(json, "one of the names that it can have");
    return ToValue(type, value, entry->value);
  }
  bool isWhole = VisitWhole(type, value, [&]<class Number>(Number& number) {
    if (std::is_same_v<Number, bool> ? !json.is_boolean() : !json.is_number_integer())
      RefuseJson(json, std::is_same_v<Number, bool> ? "true or false" : "a whole number");
    number = json;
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
        if (!field || !field->type->IsStored()) throw std::runtime_error("There is no member " + name);
        FieldAccess access(*field, value);
        ToValue(*field->type, access.Get(), member);
        access.Store();
      }
      return;
    case TypeKind::OptionalRecord:
      type.resize(value, !json.is_null());
      if (!json.is_null()) ToValue(*type.element, type.item(value, 0), json);
      return;
    case TypeKind::List:
      if (!json.is_array()) RefuseJson(json, "a list");
      type.resize(value, json.size());
      for (size_t i = 0; i < json.size(); i++) ToValue(*type.element, type.item(value, i), json[i]);
      return;
    default:
      throw std::runtime_error("it can't be set");
  }
}

}

static bool HasPath(const SceneObject& object, std::string_view path) {
  size_t slash = path.rfind('/');
  if (object.name != path.substr(slash + 1)) return false;
  const Transform* parent = object.transform.ParentPointer();
  return slash == std::string_view::npos || (parent && HasPath(parent->object, path.substr(0, slash)));
}

static SceneObject* FindNamedBelow(const std::vector<Transform*>& among, std::string_view path,
                                   SceneObject*& inactive) {
  for (Transform* each : among) {
    if (HasPath(each->object, path)) {
      if (each->object.IsActive()) return &each->object;
      if (!inactive) inactive = &each->object;
    }
    if (SceneObject* found = FindNamedBelow(each->Children(), path, inactive)) return found;
  }
  return nullptr;
}

SceneObject* FindNamed(std::string_view path) {
  SceneObject* inactive = nullptr;
  SceneObject* active = FindNamedBelow(Scene::Current().Roots(), path, inactive);
  return active ? active : inactive;
}

void CallWithText(Object& owner, std::string_view method, const std::string& argument) {
  Json json = Json::parse(argument, nullptr, false);
  auto call = [&](const Value& value) {
    if (!Call(owner, method, value)) throw std::runtime_error(std::string(method) + " could not be called");
  };
  if (argument.empty()) return call({});
  if (json.is_boolean()) return call(json.get<bool>());
  if (json.is_number_integer()) return call(json.get<int64_t>());
  if (json.is_number()) return call(json.get<double>());
  if (json.is_string()) return call(json.get<std::string>());
  if (SceneObject* object = FindNamed(argument)) return call(*object);
  call(argument);
}

void SetField(Object& owner, std::string_view name, const std::string& json) {
  const FieldInfo* field = owner.Class().FindField(name);
  if (!field || !field->type->IsStored())
    throw std::runtime_error(std::string(owner.Class().ShortName()) + " has no setting " + std::string(name));
  const TypeInfo& type = *field->type;
  // Made whole first, so that a refused value changes nothing.
  std::unique_ptr<char[]> space(new char[type.size]);
  std::unique_ptr<void, void (*)(void*)> value(space.get(), type.destroy);
  type.construct(value.get());
  ToValue(type, value.get(), Json::parse(json));
  FieldAccess access(*field, &owner);
  type.assign(access.Get(), value.get());
  access.Store();
}

Record::Record(const std::string& path) {
  if (path.empty()) return;
  file.open(path, std::ios::binary);
  if (!file) throw std::runtime_error("Can't write the record " + path);
}

static void WriteJsonLine(std::ofstream& file, const Json& line) {
  if (file.is_open()) file << line.dump(-1, ' ', false, Json::error_handler_t::replace) << std::endl;
}

void Record::Event(int frame, std::string_view object, std::string_view component, std::string_view event) {
  WriteJsonLine(file, {{"frame", frame}, {"object", object}, {"component", component}, {"event", event}});
}

void Record::Sound(int frame, std::string_view sound, std::string_view object, float volume) {
  WriteJsonLine(file, {{"frame", frame}, {"sound", sound}, {"object", object}, {"volume", FromNumber(volume)}});
}

void Record::Log(int frame, LogLevel level, std::string_view text) {
  const char* name = level == LogLevel::Error ? "error" : level == LogLevel::Warning ? "warning" : "info";
  WriteJsonLine(file, {{"frame", frame}, {"log", name}, {"text", text}});
}

void Record::Camera(int frame, Vector2 position, float size, std::string_view room) {
  WriteJsonLine(file, {{"frame", frame},
                       {"camera", FromNumbers(std::array{position.x, position.y})},
                       {"size", FromNumber(size)},
                       {"room", room}});
}

// Where an object lies in the order of drawing: its group's place, or else its own.
static std::pair<std::string, int32_t> DrawingPlace(const SceneObject& object) {
  auto group = object.GetComponent<SortingGroup>();
  if (group && group->IsEnabled()) return {group->SortingLayerName(), group->sortingOrder};
  if (auto renderer = object.GetComponent<Renderer>()) return {renderer->SortingLayerName(), renderer->sortingOrder};
  return {"Default", 0};
}

void Record::State(int frame, SceneObject& object) {
  if (!file.is_open()) return;
  Json components = Json::object();
  for (auto& component : object.Components()) {
    std::string name(component->Class().ShortName());
    for (int number = 2; components.contains(name); number++)
      name = std::string(component->Class().ShortName()) + ":" + std::to_string(number);
    components[name] = FromFields(component->Class(), component.get());
  }
  auto [layer, order] = DrawingPlace(object);
  const Transform& place = object.transform;
  const Transform* parent = place.ParentPointer();
  Json state = {{"path", object.Path()},
                {"active", object.IsActive()},
                {"position", FromPoint(place.Position())},
                {"angle", FromNumber(place.Angle())},
                {"scale", FromPoint(place.Scale())},
                {"parent", FromReference(parent ? &parent->object : nullptr)},
                {"layer", layer},
                {"order", order},
                {"components", std::move(components)}};
  WriteJsonLine(file, {{"frame", frame}, {"state", std::move(state)}});
}

}
