#pragma once
#include <cstddef>
#include <cstdint>
#include <exception>
#include <type_traits>

// Everything that can be referred to: scene objects, their components, and assets.
namespace Tillory {

struct ClassInfo;
class Reference;
template <class T>
class Ref;

// Use of a reference that reads as none. Caught where the engine called the game.
class NoneReference : public std::exception {
 public:
  const char* what() const noexcept override { return "Use of a reference to nothing"; }
};

class Object {
 public:
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object();

  // Never 0, unique in the run, never used again. Increases in order of creation.
  int32_t InstanceId() const { return id; }
  const ClassInfo& Class() const { return *type; }
  // False once destroyed. The memory stays valid while a routine of the object can still wake up in it.
  bool Exists() const { return exists; }
  template <class T = Object>
  Ref<T> Handle() { return Ref<T>(static_cast<T&>(*this)); }

  // Keeps the memory of a destroyed object.
  void Pin() { ++pins; }
  void Unpin() { --pins; }

 protected:
  Object();
  // From now on all references to the object read as none.
  void Forget();
  bool IsPinned() const { return pins > 0; }

 private:
  friend class Reference;
  friend class Destruction;
  friend struct ClassInfo;
  struct Slot {
    Object* object;
    int32_t id;
  };
  static Slot* slots;

  const ClassInfo* type;
  uint32_t slot;
  int32_t id;
  int32_t pins = 0;
  bool exists = true;
};

// A reference to an object of any class.
class Reference {
 public:
  Reference() = default;
  explicit Reference(const Object* target) : slot(target ? target->slot : 0), id(target ? target->id : 0) {}

  Object* Target() const { return Object::slots[slot].id == id ? Object::slots[slot].object : nullptr; }
  // The id stays readable when the object is gone.
  int32_t InstanceId() const { return id; }
  explicit operator bool() const { return Target() != nullptr; }
  bool operator==(const Reference& other) const { return Target() == other.Target(); }
  bool operator==(const Object* other) const { return Target() == other; }
  bool operator==(const Object& other) const { return Target() == &other; }
  bool operator==(std::nullptr_t) const { return !Target(); }

 private:
  uint32_t slot = 0;
  int32_t id = 0;
};

// A reference that never dangles: it reads as none when its object is destroyed.
template <class T>
class Ref : public Reference {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T& target) : Ref(&target) {}
  Ref(T* target) : Reference(AsObject(target)) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ref(const Ref<U>& other) : Reference(other) {}

  // The target, or nullptr.
  T* Get() const {
    Object* object = Target();
    if constexpr (std::is_base_of_v<Object, T>) {
      return static_cast<T*>(object);
    } else {
      return dynamic_cast<T*>(object);
    }
  }
  T& operator*() const {
    T* target = Get();
    if (!target) throw NoneReference();
    return *target;
  }
  T* operator->() const { return &**this; }

  // The same object seen as another class, or none when it isn't one.
  template <class U>
  Ref<U> As() const;

 private:
  static const Object* AsObject(T* target) {
    if constexpr (std::is_base_of_v<Object, T>) {
      return target;
    } else {
      return dynamic_cast<const Object*>(target);
    }
  }
};

}
