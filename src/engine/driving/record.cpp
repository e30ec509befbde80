/*
 * Finds scene objects by name or path, calls their methods and sets their fields from script text,
 * and writes what happens in a run as lines of JSON. The lookups walk the current scene anew at
 * each call, so they hold no state of their own. Text arguments and field values are read as JSON
 * first. The record's methods each build one JSON object and hand it to a shared line writer,
 * which does nothing while the file is closed.
 */
#include "engine/driving/record.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/did_you_mean.h"
#include "engine/drawing/renderer.h"
#include "engine/drawing/sorting_group.h"
#include "engine/json.h"
#include "engine/objects/scene.h"

namespace Tillory {

// Compares from the right: for "Shelf/Ball" the object must be called "Ball" and its parent must
// match "Shelf". Without a slash, rfind gives npos, and npos + 1 wraps to 0, so that the whole
// path is taken as the name.
static bool HasPath(const SceneObject& object, std::string_view path) {
  size_t slash = path.rfind('/');
  if (object.name != path.substr(slash + 1)) return false;
  const Transform* parent = object.transform.ParentPointer();
  return slash == std::string_view::npos || (parent && HasPath(parent->object, path.substr(0, slash)));
}

// With everything preferred, the rank is 3 for an active object and 1 for an inactive one, so the
// first active match wins and an inactive one is the fallback.
SceneObject* FindNamed(std::string_view path) {
  return FindNamed(path, [](const SceneObject&) { return true; });
}

// Level by level, so that a whole path means its own object and none further in.
SceneObject* FindNamed(std::string_view path, const std::function<bool(const SceneObject&)>& isPreferred) {
  SceneObject* best = nullptr;
  int bestRank = -1;
  std::vector<Transform*> all;
  for (Transform* root : Scene::Current().Roots()) all.push_back(root);
  // The list grows while it is walked, so it needs an index; iterators would be invalidated by
  // push_back.
  for (size_t i = 0; i < all.size(); i++) {
    SceneObject& object = all[i]->object;
    if (HasPath(object, path)) {
      // Being active weighs more than being preferred: 3 is both, 2 only active, 1 only preferred,
      // 0 neither. Nothing can beat 3, so the search ends there.
      int rank = 2 * object.IsActive() + isPreferred(object);
      if (rank == 3) return &object;
      // Only a higher rank replaces the best, so among equals the one found first stays.
      if (rank > bestRank) best = &object, bestRank = rank;
    }
    for (Transform* child : all[i]->Children()) all.push_back(child);
  }
  return best;
}

// Looks for the last part of the path alone, so that a right name under a wrong parent is answered
// with the place where it is. If that fails too, similar names are suggested.
std::string TellMissing(std::string_view path) {
  const std::string_view name = path.substr(path.rfind('/') + 1);
  if (SceneObject* elsewhere = FindNamed(name)) return Text("there is no object ", path, "; is it ", *elsewhere, "?");
  std::vector<std::string_view> names;
  for (auto& each : Scene::Current().FindAll<Transform>(true)) names.push_back(each->object.name);
  return Text("there is no object ", path, DidYouMean(name, names));
}

void CallWithText(Object& owner, std::string_view method, const std::string& argument) {
  // Parsing without exceptions gives a discarded value for text that isn't JSON, such as Ball. All
  // the type checks below answer false for it, so it goes on to be tried as an object's name.
  Json json = Json::parse(argument, nullptr, false);
  auto call = [&](const Value& value) {
    if (!Call(owner, method, value)) throw std::runtime_error(std::string(method) + " could not be called");
  };
  if (argument.empty()) return call({});
  if (json.is_boolean()) return call(json.get<bool>());
  // Integers must be asked for before numbers in general, because is_number is true for them too:
  // 5 is passed as an integer, 5.0 as a double.
  if (json.is_number_integer()) return call(json.get<int64_t>());
  if (json.is_number()) return call(json.get<double>());
  if (json.is_string()) return call(json.get<std::string>());
  // A quoted "Ball" has already been passed as text above; an unquoted one means the object, if
  // there is one, and otherwise the text as it stands.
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
  // Declared after the space, so it is destroyed before it: the value's destructor runs while its
  // memory still exists.
  std::unique_ptr<void, void (*)(void*)> value(space.get(), type.destroy);
  type.construct(value.get());
  FromJson(type, value.get(), Json::parse(json));
  // Reached only if the JSON could be parsed and converted, since both steps throw. The assignment
  // goes to what the access hands out, and Store then completes the change.
  FieldAccess access(*field, &owner);
  type.assign(access.Get(), value.get());
  access.Store();
}

Record::Record(const std::string& path) {
  // The file stays closed, which the writing methods take as the sign to write nothing.
  if (path.empty()) return;
  file.open(path, std::ios::binary);
  if (!file) throw std::runtime_error("Can't write the record " + path);
}

static void WriteJsonLine(std::ofstream& file, const Json& line) {
  // Bytes that aren't valid UTF-8 are replaced, where dump would otherwise throw. Flushing after
  // each line keeps what was recorded so far if the program ends abruptly.
  if (file.is_open()) file << line.dump(-1, ' ', false, Json::error_handler_t::replace) << std::endl;
}

void Record::Event(int frame, std::string_view object, std::string_view component, std::string_view event) {
  WriteJsonLine(file, {{"frame", frame}, {"object", object}, {"component", component}, {"event", event}});
}

void Record::Sound(int frame, std::string_view sound, std::string_view object, float volume) {
  WriteJsonLine(file, {{"frame", frame}, {"sound", sound}, {"object", object}, {"volume", JsonNumber(volume)}});
}

void Record::Log(int frame, LogLevel level, std::string_view text) {
  const char* name = level == LogLevel::Error ? "error" : level == LogLevel::Warning ? "warning" : "info";
  WriteJsonLine(file, {{"frame", frame}, {"log", name}, {"text", text}});
}

void Record::Camera(int frame, Vector2 position, float size, std::string_view room) {
  WriteJsonLine(file, {{"frame", frame},
                       {"camera", JsonNumbers(std::array{position.x, position.y})},
                       {"size", JsonNumber(size)},
                       {"room", room}});
}

static Json JsonPoint(const Vector3& point) { return JsonNumbers(std::array{point.x, point.y, point.z}); }

// Where an object lies in the order of drawing: its group's place, or else its own.
static std::pair<std::string, int32_t> DrawingPlace(const SceneObject& object) {
  // An enabled group overrides the renderer's own layer and order; a disabled one is passed over.
  auto group = object.GetComponent<SortingGroup>();
  if (group && group->IsEnabled()) return {group->SortingLayerName(), group->sortingOrder};
  if (auto renderer = object.GetComponent<Renderer>()) return {renderer->SortingLayerName(), renderer->sortingOrder};
  return {"Default", 0};
}

void Record::State(int frame, SceneObject& object) {
  // Spares the work of turning all components into JSON when no line would be written.
  if (!file.is_open()) return;
  Json components = Json::object();
  for (auto& component : object.Components()) {
    std::string name(component->Class().ShortName());
    // JSON keys must be unique, so further components of the same class are numbered from 2:
    // "Light", "Light:2", "Light:3".
    for (int number = 2; components.contains(name); number++)
      name = std::string(component->Class().ShortName()) + ":" + std::to_string(number);
    components[name] = ToJson(component->Class(), component.get());
  }
  auto [layer, order] = DrawingPlace(object);
  const Transform& place = object.transform;
  const Transform* parent = place.ParentPointer();
  Json state = {{"path", object.Path()},
                {"active", object.IsActive()},
                {"position", JsonPoint(place.Position())},
                {"angle", JsonNumber(place.Angle())},
                {"scale", JsonPoint(place.Scale())},
                {"parent", parent ? Json(parent->object.Path()) : Json()},
                {"layer", layer},
                {"order", order},
                {"components", std::move(components)}};
  WriteJsonLine(file, {{"frame", frame}, {"state", std::move(state)}});
}

// Has the same keys as an object's state, with neutral values for place, scale and order, so that
// a reader can treat both alike. The manager itself is the single component, under its own class
// name.
void Record::State(int frame, Object& manager) {
  std::string name(manager.Class().ShortName());
  Json state = {{"path", name},
                {"active", true},
                {"position", JsonPoint({})},
                {"angle", 0},
                {"scale", JsonPoint({1, 1, 1})},
                {"parent", nullptr},
                {"layer", "Default"},
                {"order", 0},
                {"components", {{name, ToJson(manager.Class(), &manager)}}}};
  WriteJsonLine(file, {{"frame", frame}, {"state", std::move(state)}});
}

}
