#pragma once
#include <cstring>
#include <memory>
#include <span>
#include <string>

#include "engine/objects/object.h"

namespace Tillory {

// Tells types apart without tables: each has a mark of its own.
template <class T>
inline constexpr char typeMark = 0;

// One value of any kind: the argument of a call by name.
class Value {
 public:
  enum class Kind : uint8_t { None, Bool, Integer, Real, Text, Object, Other };

  Value() = default;
  Value(bool value) : kind(Kind::Bool), integer(value) {}
  template <class T>
    requires std::is_integral_v<T> || std::is_enum_v<T>
  Value(T value) : kind(Kind::Integer), integer(static_cast<int64_t>(value)) {}
  Value(double value) : kind(Kind::Real), real(value) {}
  Value(float value) : kind(Kind::Real), real(value) {}
  Value(std::string value) : kind(Kind::Text), text(std::move(value)) {}
  Value(const char* value) : kind(Kind::Text), text(value) {}
  template <class T>
  Value(const Ref<T>& value) : kind(Kind::Object), object(Ref<Object>(value.Target())) {}
  template <class T>
    requires std::is_base_of_v<Object, T>
  Value(T& value) : kind(Kind::Object), object(static_cast<Object&>(value)) {}
  template <class T>
    requires std::is_base_of_v<Object, T>
  Value(T* value) : kind(Kind::Object), object(static_cast<Object*>(value)) {}
  // A vector, a colour, a record.
  template <class T>
    requires std::is_class_v<T> && (!std::is_base_of_v<Object, T>)
  Value(const T& value) : Value(Borrow(value)) {
    owner = std::make_shared<T>(value);
    data = owner.get();
  }
  // The same without a copy, for calls that are over before the value is.
  template <class T>
  static Value Borrow(const T& value) {
    Value borrowed;
    borrowed.kind = Kind::Other;
    borrowed.mark = &typeMark<T>;
    borrowed.data = &value;
    if (std::is_trivially_copyable_v<T>) borrowed.size = sizeof value;
    return borrowed;
  }

  Kind GetKind() const { return kind; }
  bool IsNumber() const { return kind == Kind::Bool || kind == Kind::Integer || kind == Kind::Real; }
  double Number() const { return kind == Kind::Real ? real : static_cast<double>(integer); }
  int64_t Integer() const { return kind == Kind::Real ? static_cast<int64_t>(real) : integer; }
  const std::string& Text() const { return text; }
  Ref<Object> Target() const { return object; }
  template <class T>
  const T* Other() const { return mark == &typeMark<T> ? static_cast<const T*>(data) : nullptr; }

  bool operator==(const Value& other) const {
    if (IsNumber() && other.IsNumber()) return Number() == other.Number();
    return kind == other.kind && text == other.text && object == other.object && mark == other.mark &&
           (data == other.data || (size > 0 && std::memcmp(data, other.data, size) == 0));
  }

 private:
  Kind kind = Kind::None;
  int64_t integer = 0;
  double real = 0;
  std::string text;
  Ref<Object> object;
  const void* mark = nullptr;
  const void* data = nullptr;
  size_t size = 0;  // of data that can be compared
  std::shared_ptr<const void> owner;
};

// Hears an event whatever its arguments are.
using EventEar = void (*)(Object& ear, std::span<const Value> arguments);

}
