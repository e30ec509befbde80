/*
 * Turns the generated class tables into one registry, and looks up classes, members, methods and
 * events by name through it. The registry is built once, base classes before those derived from
 * them, so that each class can take over notices and priority from a finished base. The same walk
 * numbers the classes, which makes IsA a comparison of ranges. FieldAccess and MapReferences then
 * reach into values by way of their type tables.
 */
#include "engine/objects/registry.h"

#include <cassert>
#include <unordered_map>

#include "engine/objects/scene_object.h"

namespace Tillory {

std::string_view EnumInfo::NameOf(int64_t value) const {
  for (auto& entry : entries) {
    if (entry.value == value) return entry.name;
  }
  return {};
}

const EnumInfo::Entry* EnumInfo::Find(std::string_view name) const {
  for (auto& entry : entries) {
    if (entry.name == name) return &entry;
  }
  return nullptr;
}

namespace {

// The position of a name is the number of its Notice, so both must keep the same order. The
// assertion below notices only a difference in count.
constexpr std::string_view noticeNames[] = {
    "OnCreated",      "OnEnabled",         "OnStarted",      "OnPhysicsStep",     "OnFrame",        "OnLateFrame",
    "OnDisabled",     "OnDestroyed",       "OnAppPause",     "OnAppFocus",     "OnSeen",
    "OnUnseen",       "OnContactBegan",    "OnContactPersists", "OnContactEnded", "OnTriggerBegan",
    "OnTriggerPersists", "OnTriggerEnded", "OnPointerPressed", "OnPointerReleased", "OnBeforeSave"};
static_assert(std::size(noticeNames) == static_cast<size_t>(Notice::Count));

struct Registry {
  std::unordered_map<std::string_view, ClassInfo*> byName;
  std::unordered_map<int32_t, ClassInfo*> byId;
  std::vector<ClassInfo*> classes;
  std::vector<const FieldInfo*> fields;

  Registry() {
    auto generated = GeneratedClasses();
    std::unordered_map<ClassInfo*, std::vector<ClassInfo*>> derived;
    for (ClassInfo* info : generated) derived[info->base].push_back(info);
    size_t fieldCount = 0;
    int number = 0;
    classes.reserve(generated.size());
    auto visit = [&](auto& self, ClassInfo* info) -> void {
      classes.push_back(info);
      // Depth first, so a class and all below it get consecutive numbers. If A has B and C below
      // it, and B has D, then A spans 0 to 3, B 1 to 2, D 2 to 2 and C 3 to 3. D is a B because 2
      // lies within 1 to 2.
      info->first = number++;
      Inherit(*info);
      for (const ClassInfo* at = info; at; at = at->base) fieldCount += at->fields.size();
      // The lookup may insert an empty list and rehash the map. References to its elements survive
      // that, so the loops further up can go on.
      for (ClassInfo* below : derived[info]) self(self, below);
      info->last = number - 1;
    };
    for (ClassInfo* top : derived[nullptr]) visit(visit, top);
    assert(classes.size() == generated.size());

    // The exact size matters: allFields points into this vector, and growing it later would leave
    // the spans of earlier classes dangling.
    fields.reserve(fieldCount);
    for (ClassInfo* info : classes) {
      size_t begin = fields.size();
      for (const ClassInfo* at = info; at; at = at->base) {
        for (auto& field : at->fields) fields.push_back(&field);
      }
      info->allFields = {fields.data() + begin, fields.size() - begin};
      byName.emplace(info->name, info);
      byId.emplace(info->TypeId(), info);
      auto [place, isNew] = byName.emplace(info->ShortName(), info);
      // A nullptr stays in the map as a mark, so a third class of that short name can't claim it
      // either.
      if (!isNew && place->second != info) place->second = nullptr;  // not the only one of that name
    }
    // Full names win in the end, even where one equals the short name of another class and was
    // struck out above.
    for (ClassInfo* info : classes) byName[info->name] = info;
  }

  static void Inherit(ClassInfo& info) {
    if (info.base) {
      std::copy(std::begin(info.base->notices), std::end(info.base->notices), std::begin(info.notices));
      // Zero counts as not set, so a class can't go back to 0 below a base that has a priority.
      if (info.priority == 0) info.priority = info.base->priority;
    }
    // Runs after the copy from the base, so a class's own method replaces the inherited one.
    for (auto& method : info.methods) {
      for (size_t i = 0; i < std::size(noticeNames); ++i) {
        if (method.name == noticeNames[i]) info.notices[i] = method.call;
      }
    }
  }
};

Registry& GetRegistry() {
  // Built on first use, so a static initializer elsewhere that asks earlier still finds it
  // complete.
  static Registry registry;
  return registry;
}
// The classes must be in order before anything asks what an object is.
[[maybe_unused]] const Registry& preparedRegistry = GetRegistry();

}

// "Tillory.Custom.TYCKettle" gives "TYCKettle"; a nested "Outer+Inner" keeps its outer part.
std::string_view ClassInfo::ShortName() const {
  size_t dot = name.find_last_of('.');
  return dot == std::string_view::npos ? name : name.substr(dot + 1);
}

// A class's own fields stand first in allFields, so they hide inherited ones of the same name.
const FieldInfo* ClassInfo::FindField(std::string_view wanted) const {
  for (const FieldInfo* field : allFields) {
    if (field->name == wanted) return field;
  }
  return nullptr;
}

const MethodInfo* ClassInfo::FindMethod(std::string_view wanted) const {
  for (const ClassInfo* at = this; at; at = at->base) {
    for (auto& method : at->methods) {
      if (method.name == wanted) return &method;
    }
  }
  return nullptr;
}

// Gives nullptr both for an unknown name and for a short name that several classes share.
ClassInfo* ClassInfo::Find(std::string_view name) {
  auto& all = GetRegistry().byName;
  auto found = all.find(name);
  return found == all.end() ? nullptr : found->second;
}

ClassInfo* ClassInfo::Find(int32_t typeId) {
  auto& all = GetRegistry().byId;
  auto found = all.find(typeId);
  return found == all.end() ? nullptr : found->second;
}

std::span<ClassInfo* const> ClassInfo::All() { return GetRegistry().classes; }

bool Call(Object& target, std::string_view name, const Value& argument) {
  const MethodInfo* method = target.Class().FindMethod(name);
  if (!method) return false;
  if (method->takesArgument && argument.GetKind() == Value::Kind::None) {
    LogError(target, ": ", name, " needs an argument");
    return false;
  }
  method->call(target, argument);
  return true;
}

static bool ChangeListener(Object& source, std::string_view event, Object& target, EventEar ear, bool adds) {
  const FieldInfo* field = source.Class().FindField(event);
  if (!field || !field->type->listen) return false;
  field->type->listen(FieldAccess(*field, &source).Get(), target, ear, adds);
  return true;
}
bool Listen(Object& source, std::string_view event, Object& target, EventEar ear) {
  return ChangeListener(source, event, target, ear, true);
}
bool Unlisten(Object& source, std::string_view event, Object& target, EventEar ear) {
  return ChangeListener(source, event, target, ear, false);
}

FieldAccess::FieldAccess(const FieldInfo& field, void* owner) : field(field), owner(owner) {
  if (!field.get) {
    value = static_cast<char*>(owner) + field.offset;
    return;
  }
  // Values up to 64 bytes live inside the FieldAccess itself, larger ones on the heap. The
  // destructor tells them apart by comparing with space.
  value = field.type->size <= sizeof space ? space : ::operator new(field.type->size);
  field.type->construct(value);
  field.get(owner, value);
}

// A property's copy is dropped without being written back; whoever changed it must call Store()
// before.
FieldAccess::~FieldAccess() {
  if (!field.get) return;
  field.type->destroy(value);
  if (value != space) ::operator delete(value);
}

// Does nothing for a plain member, which was changed in place, or for a property without a setter.
void FieldAccess::Store() {
  if (field.set) field.set(owner, value);
}

void MapReferences(const TypeInfo& type, void* value, void (*change)(void*, Reference&), void* context) {
  switch (type.kind) {
    case TypeKind::Reference: change(context, *static_cast<Reference*>(value)); break;
    case TypeKind::Record:
      for (const FieldInfo* field : type.target->allFields) {
        if (field->get) continue;  // it has no place of its own
        MapReferences(*field->type, static_cast<char*>(value) + field->offset, change, context);
      }
      break;
    case TypeKind::List:
      // Kinds before Reference hold no references, so a long list of numbers, say, is skipped
      // without visiting its items. This relies on the order of TypeKind.
      if (type.element->kind < TypeKind::Reference) break;
      [[fallthrough]];
    // An optional record counts as a list of none or one, so the same loop serves both.
    case TypeKind::OptionalRecord:
      for (size_t i = 0, count = type.count(value); i < count; ++i) {
        MapReferences(*type.element, type.item(value, i), change, context);
      }
      break;
    default: break;
  }
}

}
