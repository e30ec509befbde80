#pragma once
#include "core/pool/identifier.h"

namespace Tillory::Core {

// Knows all of its kind that live.
template <class T>
class Listed {
 public:
  Listed() : place(All().size()) { All().push_back(static_cast<T*>(this)); }
  Listed(const Listed&) : Listed() {}
  Listed& operator=(const Listed&) { return *this; }
  ~Listed() {
    All()[place] = All().back();
    All()[place]->place = place;
    All().pop_back();
  }

 protected:
  static std::vector<T*>& All() {
    static auto* all = std::make_unique<std::vector<T*>>().release();  // some live until the very end
    return *all;
  }

 private:
  size_t place;
};

// A scene object that is found again by its identifier after a load. In content: {target=Shelf/Ball}.
struct RSceneObject : TYIdentifierHolder, Listed<RSceneObject> {
  [[not_saved]] Ref<SceneObject> found;

  RSceneObject() = default;
  RSceneObject(const Ref<SceneObject>& object) : found(object) {}  // without its number: no load finds it again
  operator Ref<SceneObject>() const { return found; }

  bool IsAssigned() const { return static_cast<bool>(found); }
  [[not_saved, property(target, Target, SetTarget)]] Ref<SceneObject> Target() const { return found; }
  void SetTarget(const Ref<SceneObject>& object);  // one without an identifier is refused

  // After every start and load.
  static void AssignAllSceneObjects();
};

// The same for a component, which is found by its class too. In content: {target=Porch/TYEDoor}.
struct RComponent : TYIdentifierHolder, Listed<RComponent> {
  uint32_t typeID = 0;
  [[not_saved]] Ref<Component> found;

  RComponent() = default;
  RComponent(const Ref<Component>& component);  // without its class: no load finds it again
  operator Ref<Component>() const { return found; }

  bool IsAssigned() const { return static_cast<bool>(found); }
  // None when it is no T.
  template <class T>
  Ref<T> GetTarget() const {
    return found.As<T>();
  }
  template <class T>
  bool GetTarget(Ref<T>& target) const {
    return static_cast<bool>(target = GetTarget<T>());
  }
  // All on the target's object.
  template <class T>
  std::vector<Ref<T>> GetTargets() const {
    return found ? found->GetComponents<T>() : std::vector<Ref<T>>();
  }
  [[not_saved, property(target, Target, SetTarget)]] Ref<Component> Target() const { return found; }
  void SetTarget(const Ref<Component>& component);

  // After every start and load, once the scene objects are assigned.
  static void AssignAllComponents();
};

// A class, saved by its number.
struct SerializableType {
  int32_t typeID = 0;

  SerializableType() = default;
  SerializableType(const ClassInfo* type) : typeID(type ? type->TypeId() : 0) {}
  operator const ClassInfo*() const { return typeID ? ClassInfo::Find(typeID) : nullptr; }
};

}
