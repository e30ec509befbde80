/*
 * Builds constant tables through which the engine stores values and calls methods without knowing
 * their C++ types. TypeOf gives a type's kind and the functions that construct, copy and resize
 * it, following elements of lists and optionals down to plain values. Calls by name run from
 * MethodOf through CallWith, which has Convert turn the Value into the parameter, to Call, which
 * starts a routine or drops the result. The functions take untyped pointers and check nothing, so
 * each may be given only memory or objects of the type its table was made for.
 */
#pragma once
#include <cstddef>

#include "engine/objects/component.h"
#include "engine/objects/event.h"
#include "engine/objects/registry.h"
#include "engine/objects/routine.h"

// The templates behind the generated tables. Only those include this file.
namespace Tillory::Tables {

// This trait and the two below give void for a type that isn't a list, an optional or a reference,
// so MakeType can ask them about any type and branch on the answer. A Ref<Transform> gives
// Transform for TargetOf and void for the other two.
template <class T>
struct ElementOf {
  using type = void;
};
template <class T>
struct ElementOf<std::vector<T>> {
  using type = T;
};
template <class T>
struct OptionalOf {
  using type = void;
};
template <class T>
struct OptionalOf<Optional<T>> {
  using type = T;
};
template <class T>
struct TargetOf {
  using type = void;
};
template <class T>
struct TargetOf<Ref<T>> {
  using type = T;
};

// Unstored here only means that the type isn't in the list below; MakeType then tries
// enumerations, references, lists, optionals and records in turn.
template <class T>
inline constexpr TypeKind plainKind = TypeKind::Unstored;
#define TILLORY_KIND(Type, Kind) \
  template <>                    \
  inline constexpr TypeKind plainKind<Type> = TypeKind::Kind;
// Types are matched exactly, so char and int8_t need a line each. A number type without a line,
// such as long double, ends at the last static_assert of MakeType.
TILLORY_KIND(bool, Bool)
TILLORY_KIND(Flag, Bool)
TILLORY_KIND(char, Int8)
TILLORY_KIND(int8_t, Int8)
TILLORY_KIND(uint8_t, UInt8)
TILLORY_KIND(int16_t, Int16)
TILLORY_KIND(uint16_t, UInt16)
TILLORY_KIND(int32_t, Int32)
TILLORY_KIND(uint32_t, UInt32)
TILLORY_KIND(int64_t, Int64)
TILLORY_KIND(uint64_t, UInt64)
TILLORY_KIND(float, Float)
TILLORY_KIND(double, Double)
TILLORY_KIND(std::string, Text)
TILLORY_KIND(Vector2, Vector2)
TILLORY_KIND(Vector3, Vector3)
TILLORY_KIND(Vector4, Vector4)
TILLORY_KIND(Quaternion, Quaternion)
TILLORY_KIND(Color, Color)
TILLORY_KIND(Color32, Color32)
TILLORY_KIND(LayerMask, LayerMask)
#undef TILLORY_KIND

// Types that a component may hold and nobody stores.
template <class T>
inline constexpr bool isUnstored = false;
template <>
inline constexpr bool isUnstored<RoutineHandle> = true;
template <class T>
concept IsMap = requires {
  typename T::mapped_type;
};
// Recognised by a method of this name, not by a common base.
template <class T>
concept IsQuestion = requires(T question) {
  question.IsQuestion();
};

template <class T>
inline constexpr bool isTemplate = false;
// Matches templates whose parameters are all types; the one below matches a type with a count,
// such as std::array<float, 4>. Neither kind may pass as a record.
template <template <class...> class Outer, class... Inner>
inline constexpr bool isTemplate<Outer<Inner...>> = true;
template <template <class, size_t> class Outer, class Inner, size_t count>
inline constexpr bool isTemplate<Outer<Inner, count>> = true;
// A plain struct. What else has no table of its own is a list, a reference and the like.
template <class T>
concept CanBeRecord =
    std::is_class_v<T> && !isTemplate<T> && std::is_default_constructible_v<T> && std::is_copy_assignable_v<T>;

// Declared ahead because the two need each other: MakeType asks TypeOf for the type of a list's
// elements, and TypeOf returns what MakeType made.
template <class T>
constexpr const TypeInfo& TypeOf();

// What a value is handled as: references of all classes are alike, and so are enumerations of one size. It saves a lot
// of code in builds of many classes.
template <class T>
struct HandledAs {
  using type = T;
};
template <class T>
requires std::is_enum_v<T>
struct HandledAs<T> {
  using type = std::underlying_type_t<T>;
};
// ValueOf and ListOf cast the memory to the handled type, so a Ref<T> must have the layout of a
// Reference and add no data to it.
template <class T>
struct HandledAs<Ref<T>> {
  using type = Reference;
};
template <class T>
struct HandledAs<std::vector<Ref<T>>> {
  using type = std::vector<Reference>;
};

template <class T>
struct ValueOf {
  // Builds in raw memory that the caller provides, and numbers start at 0. Each Construct needs
  // one Destroy before the memory is released.
  static void Construct(void* at) { new (at) T(); }
  static void Destroy(void* at) { static_cast<T*>(at)->~T(); }
  static void Assign(void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); }
};
template <class T>
struct ListOf {
  // Copies first and swaps afterwards, so a copy that throws leaves the target as it was. The old
  // items go with the temporary, and pointers got from Item are stale after this and after Resize.
  static void Assign(void* to, const void* from) { T(*static_cast<const T*>(from)).swap(*static_cast<T*>(to)); }
  static size_t Count(const void* list) { return static_cast<const T*>(list)->size(); }
  // Keeps nothing of the old list: resizing 3 items to 5 gives 5 fresh ones, which the caller has
  // to fill.
  static void Resize(void* list, size_t count) { T(count).swap(*static_cast<T*>(list)); }
  static void* Item(void* list, size_t index) { return &(*static_cast<T*>(list))[index]; }
};

// The arguments are deduced from the base, so a class derived from an Event<...> fits too.
template <class... Args>
void ChangeEvent(Event<Args...>& event, Object& target, EventEar ear, bool adds) {
  adds ? event.Listen(target, ear) : event.Unlisten(target, ear);
}

template <class T>
constexpr TypeInfo MakeType() {
  TypeInfo info{.kind = TypeKind::Unstored, .size = sizeof(T)};
  // Asked first, since an Event<...> is a template and would stop the build at the record check
  // below.
  if constexpr (std::is_base_of_v<EventBase, T>) {
    info.kind = TypeKind::Event;
    info.listen = [](void* event, Object& target, EventEar ear, bool adds) {
      ChangeEvent(*static_cast<T*>(event), target, ear, adds);
    };
    return info;
  } else if constexpr (isUnstored<T> || IsMap<T> || IsQuestion<T>) {
    return info;
  } else if constexpr (std::is_pointer_v<T>) {
    // The condition is false for every type that gets here. It names T so that the build stops
    // only when this branch is really used.
    static_assert(!std::is_pointer_v<T>, "A public member is a setting, and a plain pointer can't be one: use Ref");
    return info;
  } else if constexpr (std::is_same_v<T, std::vector<bool>>) {
    // std::vector<bool> packs its items into bits, so Item could not return the address of one.
    static_assert(!std::is_same_v<T, std::vector<bool>>, "Hold Flags in place of bools: std::vector<Flag>");
    return info;
  } else if constexpr (std::is_array_v<T>) {
    static_assert(!std::is_array_v<T>, "A public member is a setting, and an array can't be one: use std::vector");
    return info;
  } else {
    using Handled = typename HandledAs<T>::type;
    info.construct = &ValueOf<Handled>::Construct;
    info.destroy = &ValueOf<Handled>::Destroy;
    using Element = typename ElementOf<T>::type;
    using Target = typename TargetOf<T>::type;
    using Inner = typename OptionalOf<T>::type;
    // A list gets the copying function of ListOf further down instead.
    if constexpr (std::is_void_v<Element>) info.assign = &ValueOf<Handled>::Assign;
    if constexpr (plainKind<T> != TypeKind::Unstored) {
      info.kind = plainKind<T>;
    } else if constexpr (std::is_enum_v<T>) {
      // The kind and the table of names come from T itself; only the functions above are shared
      // with the underlying type.
      info.kind = TypeKind::Enum;
      info.enumeration = &EnumTable<T>::info;
    } else if constexpr (!std::is_void_v<Target>) {
      info.kind = TypeKind::Reference;
      info.target = &ClassTable<Target>::info;
    } else if constexpr (!std::is_void_v<Element>) {
      info.kind = TypeKind::List;
      // Nested lists resolve step by step: std::vector<std::vector<float>> is a List of a List of
      // Float.
      info.element = &TypeOf<Element>();
      info.assign = &ListOf<Handled>::Assign;
      info.count = &ListOf<Handled>::Count;
      info.resize = &ListOf<Handled>::Resize;
      info.item = &ListOf<Handled>::Item;
    } else if constexpr (!std::is_void_v<Inner>) {
      info.kind = TypeKind::OptionalRecord;
      info.element = &TypeOf<Inner>();
      info.target = info.element->target;
      // An optional is handled as a list of no or one item. Any count but 0 puts a fresh value in
      // it, and Item ignores the index and may be asked only while there is a value.
      info.count = [](const void* list) -> size_t { return static_cast<const T*>(list)->has_value(); };
      info.resize = [](void* list, size_t count) {
        count ? static_cast<void>(static_cast<T*>(list)->emplace()) : static_cast<T*>(list)->reset();
      };
      info.item = [](void* list, size_t) -> void* { return &**static_cast<T*>(list); };
    } else {
      static_assert(CanBeRecord<T>,
                    "A public member is a setting, and this type can't be stored: make it private, or a record");
      info.kind = TypeKind::Record;
      info.target = &ClassTable<T>::info;
    }
    return info;
  }
}
// Being inline, it is one object per type in the whole program, so the tables can point to it.
template <class T>
inline constexpr TypeInfo typeInfo = MakeType<T>();
template <class T>
constexpr const TypeInfo& TypeOf() {
  return typeInfo<T>;
}

// One value as a method's parameter; raises an error when it can't be one.
class BadArgument : public std::exception {
 public:
  const char* what() const noexcept override { return "The argument of a call by name has the wrong kind"; }
};
// A Value, and a type that the Value holds as Other, come back as references into the argument,
// which therefore has to outlive the call. Numbers are returned by value.
template <class P>
decltype(auto) Convert(const Value& value) {
  using T = std::remove_cvref_t<P>;
  if constexpr (std::is_same_v<T, Value>) {
    return value;
  } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
    if (!value.IsNumber()) throw BadArgument();
    // The integer is cast without a range check: 300 becomes 44 for a uint8_t, and 2 becomes true
    // for a bool.
    if constexpr (std::is_floating_point_v<T>)
      return static_cast<T>(value.Number());
    else
      return static_cast<T>(value.Integer());
  } else if constexpr (std::is_same_v<T, std::string> || std::is_same_v<T, std::string_view>) {
    if (value.GetKind() != Value::Kind::Text) throw BadArgument();
    return T(value.Text());
  } else if constexpr (std::is_pointer_v<T> && std::is_base_of_v<Object, std::remove_pointer_t<T>>) {
    return FromObject<std::remove_cv_t<std::remove_pointer_t<T>>>(value.Target().Target()).Get();
  } else if constexpr (!std::is_void_v<typename TargetOf<T>::type>) {
    return FromObject<typename TargetOf<T>::type>(value.Target().Target());
  } else if constexpr (std::is_base_of_v<Object, T>) {
    return *FromObject<T>(value.Target().Target());
  } else {
    const T* other = value.Other<T>();
    if (!other) throw BadArgument();
    return static_cast<const T&>(*other);
  }
}

// Calls a method on the target; one that is a routine is started there.
template <class C, class F>
void Call(Object& target, F method) {
  C& self = static_cast<C&>(target);
  // Only a component can host a routine; for other classes the result is dropped like that of a
  // plain method.
  if constexpr (std::is_same_v<decltype(method(self)), Routine> && std::is_base_of_v<Component, C>) {
    self.StartRoutine(method(self));
  } else {
    static_cast<void>(method(self));
  }
}

// What a call by name can hand over: an object, or a copy of the caller's value.
template <class P, class T = std::remove_cvref_t<P>>
concept IsArgument = requires {
  sizeof(T);
}
&&(std::is_base_of_v<Object, T> || (!std::is_rvalue_reference_v<P> && std::is_copy_constructible_v<T> &&
                                    (!std::is_lvalue_reference_v<P> || std::is_const_v<std::remove_reference_t<P>>)));
template <class C, class P, class F>
void CallWith(Object& target, const Value& argument, F method) {
  // A method whose parameter can't be handed over, such as an int&, still compiles into the table,
  // and calling it by name raises the error.
  if constexpr (IsArgument<P>) {
    Call<C>(target, [&](C& self) -> decltype(auto) {
      // Keeps a reference a reference, which saves a copy, and gives the value a name so that the
      // method can bind to it.
      decltype(auto) value = Convert<P>(argument);
      return method(self, value);
    });
  } else {
    throw BadArgument();
  }
}

template <class C, auto method>
struct MethodOf {
  // Only the pointer's type matters here: it picks the overload, and the flag tells whether there
  // is a parameter. D may be a base of C, as for inherited methods. A method with two parameters
  // fits none of these and stops the build.
  template <class D, class R>
  static constexpr MethodInfo Make(std::string_view name, R (D::*)()) {
    return {name, false, &Plain};
  }
  template <class D, class R>
  static constexpr MethodInfo Make(std::string_view name, R (D::*)() const) {
    return {name, false, &Plain};
  }
  template <class D, class R, class P>
  static constexpr MethodInfo Make(std::string_view name, R (D::*)(P)) {
    return {name, true, &Single<P>};
  }
  template <class D, class R, class P>
  static constexpr MethodInfo Make(std::string_view name, R (D::*)(P) const) {
    return {name, true, &Single<P>};
  }
  static constexpr MethodInfo Info(std::string_view name) { return Make(name, method); }

  static void Plain(Object& target, const Value&) {
    Call<C>(target, [](C& self) -> decltype(auto) { return (self.*method)(); });
  }
  template <class P>
  static void Single(Object& target, const Value& argument) {
    CallWith<C, P>(target, argument, [](C& self, auto& value) -> decltype(auto) { return (self.*method)(value); });
  }
};

// A member that is read and written by methods.
template <class C, class Getter, class Setter>
constexpr FieldInfo Property(std::string_view name, bool saved, Getter, Setter) {
  using T = std::remove_cvref_t<std::invoke_result_t<Getter, const C&>>;
  // Getter and setter must be types without state, since they are made anew inside lambdas that
  // capture nothing and so can be plain function pointers. The getter's result is assigned, so out
  // must already hold a constructed T.
  return {name,
          &TypeOf<T>(),
          0,
          saved,
          [](const void* owner, void* out) { *static_cast<T*>(out) = Getter{}(*static_cast<const C*>(owner)); },
          [](void* owner, const void* in) { Setter{}(*static_cast<C*>(owner), *static_cast<const T*>(in)); }};
}

template <class C>
constexpr auto Maker() -> Object* (*)() {
  // Null for a class that can't be made this way, so callers have to test it. For a component,
  // hostOfNewComponent must be set before the call.
  if constexpr (std::is_abstract_v<C> || !requires { new C(); }) {  // private constructors count too
    return nullptr;
  } else {
    return []() -> Object* { return new C(); };
  }
}

}
