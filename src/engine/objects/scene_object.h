#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/component.h"
#include "engine/objects/transform.h"

namespace Tillory {

class Scene;

// One thing in a scene: a name, a place in the hierarchy, and its components.
class SceneObject final : public Object {
 public:
  std::string name;
  std::string tag;
  Transform& transform;

  // Active at once, at the root of the current scene or below a parent.
  static SceneObject& Create(std::string_view name, Transform* parent = nullptr);
  // Switched off: add components, fill their members, then SetActive(true) tells them all in one go.
  static SceneObject& CreateInactive(std::string_view name, Transform* parent = nullptr);
  ~SceneObject() override;

  bool IsActive() const { return active; }  // it and all its ancestors
  bool IsActiveSelf() const { return activeSelf; }
  void SetActive(bool active);
  // Switches on several at once: all are active before the first of them hears of it.
  static void Activate(const std::vector<SceneObject*>& objects);
  int Layer() const { return layer; }
  void SetLayer(int layer);
  int DoNotSave() const { return doNotSaveFlags; }
  void SetDoNotSave(int flags) { doNotSaveFlags = static_cast<uint8_t>(flags); }
  // The number that content gives its objects for good, from their path; 0 for what was made at run time.
  int32_t ContentId() const { return contentId; }
  void SetContentId(int32_t id) { contentId = id; }
  std::string Path() const;  // "Room/Shelf/Ball"

  Component& AddComponent(const ClassInfo& type);
  template <class T>
  T& AddComponent() { return static_cast<T&>(AddComponent(ClassTable<T>::info)); }
  // The transform first, then in the order in which they were added.
  const std::vector<std::unique_ptr<Component>>& Components() const { return components; }

  template <class T>
  Ref<T> GetComponent() const {
    for (auto& component : components) {
      if (T* found = Cast<T>(*component)) return found;
    }
    return nullptr;
  }
  template <class T>
  std::vector<Ref<T>> GetComponents() const {
    std::vector<Ref<T>> found;
    AppendComponents(found);
    return found;
  }
  template <class T>
  Ref<T> GetComponentBelow(bool inactiveToo = false) const {
    if (!inactiveToo && !active) return nullptr;
    if (auto found = GetComponent<T>()) return found;
    for (Transform* child : transform.children) {
      if (auto found = child->object.GetComponentBelow<T>(inactiveToo)) return found;
    }
    return nullptr;
  }
  template <class T>
  std::vector<Ref<T>> GetComponentsBelow(bool inactiveToo = false) const {
    std::vector<Ref<T>> found;
    AppendComponentsBelow(found, inactiveToo);
    return found;
  }
  template <class T>
  Ref<T> GetComponentAbove() const {
    for (const Transform* at = &transform; at; at = at->ParentPointer()) {
      if (auto found = at->object.GetComponent<T>()) return found;
    }
    return nullptr;
  }
  template <class T>
  void AppendComponentsBelow(std::vector<Ref<T>>& found, bool inactiveToo) const {
    if (!inactiveToo && !active) return;
    AppendComponents(found);
    for (Transform* child : transform.children) child->object.AppendComponentsBelow(found, inactiveToo);
  }

  // Calls a method by name on every component that has it: of this object, of it and its ancestors, of it and what
  // lies below.
  void Tell(std::string_view method, const Value& argument = {});
  void TellAbove(std::string_view method, const Value& argument = {});
  void TellBelow(std::string_view method, const Value& argument = {});
  // Sends a notice of the engine to the components of this object that hear it.
  void Send(Notice notice, const Value& argument = {});

  // The first active object of that name.
  static Ref<SceneObject> Find(std::string_view name);
  // By path from a root, "Room/Shelf/Ball", or by name; inactive ones too.
  static Ref<SceneObject> FindPath(std::string_view path);

 private:
  friend class Component;
  friend class Scene;
  friend class Transform;
  friend class Destruction;
  friend Object* MakeSceneObject();
  SceneObject();
  template <class T>
  static T* Cast(Component& component) {
    if constexpr (std::is_same_v<T, Component>) return &component;
    else if constexpr (std::is_base_of_v<Component, T>)
      return component.Class().IsA(ClassTable<T>::info) ? static_cast<T*>(&component) : nullptr;
    else return dynamic_cast<T*>(&component);
  }
  template <class T>
  void AppendComponents(std::vector<Ref<T>>& found) const {
    for (auto& component : components) {
      if (T* match = Cast<T>(*component)) found.push_back(match);
    }
  }
  void UpdateActive();
  void Switch(std::vector<Ref<SceneObject>>& switched);
  static void TellSwitched(const std::vector<Ref<SceneObject>>& switched);
  void UpdateComponents();

  std::vector<std::unique_ptr<Component>> components;
  Scene* scene = nullptr;
  int32_t contentId = 0;
  uint8_t layer = 0;
  uint8_t doNotSaveFlags = 0;
  bool activeSelf = false;
  bool active = false;
  bool leaving = false;  // nothing switches it on again
  bool dying = false;    // its last words are being heard
};

// Copies an object with everything below it, live or a template. References inside the copy point into it. Its name
// ends in "(Clone)". With a parent alone the local values stay; a position and rotation are the world's.
SceneObject& Copy(SceneObject& original, Transform* parent = nullptr);
SceneObject& Copy(SceneObject& original, const Vector3& position, const Quaternion& rotation = {},
                  Transform* parent = nullptr);
template <class T>
  requires std::is_base_of_v<Component, T>
T& Copy(T& original, Transform* parent = nullptr) {
  return *Copy(original.object, parent).template GetComponent<T>();
}

// At the end of the frame, or some seconds of game time later. An object goes with everything below it.
void Destroy(Object* object, float delay = 0);
template <class T>
void Destroy(const Ref<T>& object, float delay = 0) { Destroy(object.Target(), delay); }
// Gone when the call returns.
void DestroyNow(Object* object);
template <class T>
void DestroyNow(const Ref<T>& object) { DestroyNow(object.Target()); }

template <class T>
Ref<T> Component::GetComponent() const { return object.GetComponent<T>(); }
template <class T>
Ref<T> Component::GetComponentBelow(bool inactiveToo) const { return object.GetComponentBelow<T>(inactiveToo); }
template <class T>
Ref<T> Component::GetComponentAbove() const { return object.GetComponentAbove<T>(); }
template <class T>
std::vector<Ref<T>> Component::GetComponents() const { return object.GetComponents<T>(); }
template <class T>
std::vector<Ref<T>> Component::GetComponentsBelow(bool inactiveToo) const {
  return object.GetComponentsBelow<T>(inactiveToo);
}

}
