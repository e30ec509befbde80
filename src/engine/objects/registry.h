#pragma once
#include <optional>
#include <span>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/math.h"
#include "engine/objects/value.h"

// What the program knows of its own classes: members, methods and events by name. The tables are made from the
// headers at build time; scene data, copies, saves, calls by name and the driver all read them.
//
// Marks that a header may carry:
//   [[not_saved]] at a member or a class      left out of saves, a class with all members that hold or mention it;
//                                             a mere base needs no mark, only a protected constructor
//   [[not_recorded]] at a class               left out itself, but others may refer to it
//   [[key("template")]] at a member           its name in data, where C++ forbids it
//   [[property(size, Size, SetSize)]]         at a getter, or at the class: a member read and written by methods
//   [[priority(100)]] at a class              its components come first in every pass
namespace Tillory {

struct ClassInfo;
struct EnumInfo;
class Routine;
class EventBase;
class Component;

// Defined by the generated tables.
template <class T>
struct ClassTable {
  static ClassInfo info;
};
template <class T>
struct EnumTable {
  static const EnumInfo info;
};

// The hash that names members and types in saves: 23, then times 31 plus each character.
constexpr int32_t NameHash(std::string_view text) {
  uint32_t hash = 23;
  for (char c : text) hash = hash * 31 + static_cast<unsigned char>(c);
  return static_cast<int32_t>(hash);
}

// A record that may be missing altogether.
template <class T>
class Optional : public std::optional<T> {
 public:
  using std::optional<T>::optional;
};

// Lists of yes and no hold these, since std::vector<bool> hands out no references.
struct Flag {
  bool value = false;
  Flag() = default;
  Flag(bool value) : value(value) {}
  operator bool() const { return value; }
};

enum class TypeKind : uint8_t {
  Bool, Int8, UInt8, Int16, UInt16, Int32, UInt32, Int64, UInt64, Float, Double, Text, Enum,
  Vector2, Vector3, Vector4, Quaternion, Color, Color32, LayerMask,
  Reference,  // Ref<T>: a scene object, a component or an asset
  Record, OptionalRecord, List,
  Event,      // can be watched, never stored
  Unstored    // maps, routine handles, questions: a component's own business
};

struct TypeInfo {
  TypeKind kind;
  uint32_t size;
  ClassInfo* target = nullptr;         // Reference, Record, OptionalRecord
  const EnumInfo* enumeration = nullptr;
  const TypeInfo* element = nullptr;   // List
  void (*construct)(void* at) = nullptr;
  void (*destroy)(void* at) = nullptr;
  void (*assign)(void* to, const void* from) = nullptr;
  // List: its items. OptionalRecord: a list of none or one.
  size_t (*count)(const void* list) = nullptr;
  void (*resize)(void* list, size_t count) = nullptr;  // makes it hold so many new ones
  void* (*item)(void* list, size_t index) = nullptr;
  // Event: adds a listener or removes it.
  void (*listen)(void* event, Object& target, EventEar ear, bool adds) = nullptr;

  bool IsStored() const { return kind < TypeKind::Event; }
};

struct EnumInfo {
  std::string_view name;
  struct Entry {
    std::string_view name;
    int64_t value;
  };
  std::span<const Entry> entries;

  std::string_view NameOf(int64_t value) const;  // empty when it has none
  const Entry* Find(std::string_view name) const;
};

struct FieldInfo {
  std::string_view name;
  const TypeInfo* type;
  uint32_t offset = 0;
  bool saved = true;
  // A property has these in place of an offset.
  void (*get)(const void* owner, void* out) = nullptr;
  void (*set)(void* owner, const void* in) = nullptr;
  bool isNeeded = false;  // by its [[needed]]: content that leaves it empty isn't baked

  int32_t Key() const { return NameHash(name); }
};

struct MethodInfo {
  std::string_view name;
  bool takesArgument;
  // Calls the method; one that is a routine is started on the component.
  void (*call)(Object& target, const Value& argument);
};

// What the engine tells components, by the name of the method that hears it.
enum class Notice : uint8_t {
  OnCreated, OnEnabled, OnStarted, OnPhysicsStep, OnFrame, OnLateFrame, OnDisabled, OnDestroyed,
  OnAppPause,        // (bool paused)
  OnAppFocus,        // (bool focused)
  OnSeen, OnUnseen,  // a renderer of the object starts or stops being seen by a camera
  OnContactBegan, OnContactPersists, OnContactEnded,  // (const Contact&)
  OnTriggerBegan, OnTriggerPersists, OnTriggerEnded,  // (Collider& other)
  OnPointerPressed, OnPointerReleased,                // (Vector2 world point), on the object's own collider
  OnBeforeSave,      // once it has started; also while it is disabled or inactive
  Count
};

struct ClassInfo {
  enum Kind : uint8_t { SceneObjectClass, ComponentClass, AssetClass, RecordClass, InterfaceClass };

  std::string_view name;  // "Tillory.Custom.TYCKettle", a nested one "Outer+Inner"
  Kind kind;
  ClassInfo* base;        // nullptr at the top
  std::span<const FieldInfo> fields;    // its own, in order of declaration
  std::span<const MethodInfo> methods;  // its own
  Object* (*make)() = nullptr;          // nullptr for abstract classes and records
  const TypeInfo* type = nullptr;       // records
  bool saved = true;
  int priority = 0;
  bool (*isImplementedBy)(Object& object) = nullptr;  // interfaces

  // Filled at start.
  void (*notices[static_cast<int>(Notice::Count)])(Object&, const Value&) = {};
  std::span<const FieldInfo* const> allFields;  // its own first, then its base's, and so on up
  int first = 0, last = -1;                     // numbers of this class and all that derive from it

  int32_t TypeId() const { return NameHash(name); }
  std::string_view ShortName() const;
  bool IsA(const ClassInfo& other) const { return first >= other.first && first <= other.last; }
  bool Hears(Notice notice) const { return notices[static_cast<int>(notice)]; }

  const FieldInfo* FindField(std::string_view name) const;    // its own or inherited
  const MethodInfo* FindMethod(std::string_view name) const;  // the most derived one

  // A new object of this class; components are made by SceneObject::AddComponent.
  Object* Make() const;

  // By full name, or by short name where it is the only one.
  static ClassInfo* Find(std::string_view name);
  static ClassInfo* Find(int32_t typeId);
  static std::span<ClassInfo* const> All();
  template <class T>
  static ClassInfo& Of() { return ClassTable<T>::info; }
};

// Every class of the program, from the generated tables.
std::span<ClassInfo* const> GeneratedClasses();

template <class T>
std::string_view ClassName() { return ClassTable<T>::info.ShortName(); }

// Calls a method by name. False when there is none of that name, or it lacks its argument (which is logged).
bool Call(Object& target, std::string_view method, const Value& argument = {});

// Subscribes to an event by name, or ends that. False when there is none of that name.
bool Listen(Object& source, std::string_view event, Object& target, EventEar ear);
bool Unlisten(Object& source, std::string_view event, Object& target, EventEar ear);

// A member's value in place, or, for a property, a copy that is written back by Store().
class FieldAccess {
 public:
  FieldAccess(const FieldInfo& field, void* owner);
  ~FieldAccess();
  FieldAccess(const FieldAccess&) = delete;
  void* Get() const { return value; }
  void Store();

 private:
  const FieldInfo& field;
  void* owner;
  void* value;
  alignas(std::max_align_t) char space[64];
};

// Writes every reference that a value holds through the given change.
void MapReferences(const TypeInfo& type, void* value, void (*change)(void* context, Reference& reference),
                   void* context);

// An object of a class that is no component: an asset, say.
template <class T>
std::unique_ptr<T> New() { return std::unique_ptr<T>(static_cast<T*>(ClassTable<T>::info.Make())); }

template <class T>
Ref<T> FromObject(Object* object) {
  if (!object) return nullptr;
  if constexpr (std::is_base_of_v<Object, T>) {
    return object->Class().IsA(ClassTable<T>::info) ? Ref<T>(static_cast<T*>(object)) : Ref<T>();
  } else {
    return Ref<T>(dynamic_cast<T*>(object));
  }
}
template <class T>
template <class U>
Ref<U> Ref<T>::As() const { return FromObject<U>(Target()); }

}
