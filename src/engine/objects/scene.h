#pragma once
#include <string>
#include <vector>

#include "engine/objects/scene_object.h"

namespace Tillory {

// The roots of everything that is there at one time. Templates live in a scene that is never active.
class Scene {
 public:
  explicit Scene(std::string name, bool isLive = true) : name(std::move(name)), isLive(isLive) {}
  ~Scene();  // destroys its objects, with their notices
  Scene(const Scene&) = delete;

  const std::string& Name() const { return name; }
  bool IsLive() const { return isLive; }
  TransformList Roots() const { return roots; }
  // Takes a root object over from another scene.
  void Adopt(SceneObject& root);

  // Where new root objects go, and where searches look. Without one it is an empty scene.
  static Scene& Current();
  static void SetCurrent(Scene* scene);

  // All components of a class, root by root, depth first.
  template <class T>
  std::vector<Ref<T>> FindAll(bool inactiveToo = false) const {
    std::vector<Ref<T>> found;
    for (Transform* root : roots) root->object.AppendComponentsBelow(found, inactiveToo);
    return found;
  }
  template <class T>
  Ref<T> FindFirst(bool inactiveToo = false) const {
    for (Transform* root : roots) {
      if (auto found = root->object.GetComponentBelow<T>(inactiveToo)) return found;
    }
    return nullptr;
  }
  // Tells every component of an active object, disabled ones too.
  void Send(Notice notice, const Value& argument);

 private:
  friend class Transform;
  friend class SceneObject;
  std::string name;
  bool isLive;
  std::vector<Transform*> roots;
};

}
