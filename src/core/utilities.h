#pragma once
#include "core/shapes/rectangle.h"
#include "engine/objects/scene.h"

namespace Tillory {

class Mesh;
class Renderer;
class SortingGroup;
class Sprite;
class SpriteRenderer;
namespace Core {
class TYDraggableObject;
class TYIdentifier;
class TYSocket;
}

// Helpers that the whole game calls. Searches find inactive objects too.
struct TYUtilities {
  // ---- What is in front

  // A sprite or a sorting group, as the front test sees it.
  struct Drawn {
    Drawn(const Renderer& renderer);
    Drawn(const SortingGroup& group);
    const Transform& transform;
    int order;
  };
  // For touch: by hierarchy, then order, then depth, whatever the sorting layer. Neither may be in front of the other.
  static bool IsAInFront(const Drawn& a, const Drawn& b);
  // Higher things lie behind lower ones.
  static int GetOrderByY(float y);
  static void QuickSort(const Ref<SortingGroup>& group, int order);

  // ---- Size

  // What the sprites of an object and those below it cover in the world if it stood there at scale 1 without a parent.
  // Given a component, sprites that are switched off count too. With a renderer, it alone is measured. All zero without
  // any sprite renderer; endless, and no numbers at the centre, when none of them counts.
  static Rectangle CalculateBoundsFromRenderers(const SceneObject& object, const Ref<SpriteRenderer>& custom = {});
  static Rectangle CalculateBoundsFromRenderers(const Component& component, const Ref<SpriteRenderer>& custom = {});
  // The same without what it holds.
  static Rectangle CalculateOwnBounds(const TYDraggableObject& toy);
  // A new one, of the sprite's own triangles. It is kept until it is released.
  static Ref<Mesh> SpriteToMesh(const Sprite& sprite);

  // ---- Identity

  static uint32_t Hash(std::string_view text);
  static int32_t Hash2(std::string_view text) { return static_cast<int32_t>(Hash(text)); }
  // Logs when there is none; the second form doesn't, and tells whether it found one.
  static Ref<TYIdentifier> GetIdentifier(const SceneObject& object);
  static Ref<TYIdentifier> GetIdentifier(const Component& component) { return GetIdentifier(component.object); }
  static bool GetIdentifier(const SceneObject& object, Ref<TYIdentifier>& identifier);
  static bool GetIdentifier(const Component& component, Ref<TYIdentifier>& identifier) {
    return GetIdentifier(component.object, identifier);
  }

  // ---- Parents

  // It stays where it is in the world. None puts it at the root.
  static void SetParent(Component& component, const Ref<Component>& parent) {
    component.transform.SetParent(parent ? &parent->transform : nullptr);
  }
  static void FreeTransform(Component& component) { component.transform.SetParent(nullptr); }
  static bool HasParent(const Ref<Component>& component) { return component && component->transform.ParentPointer(); }
  static bool IsChildOf(const Component& component, const Component& target) {
    return component.transform.IsBelow(target.transform);
  }
  // The nearest of that name, itself included.
  static Ref<Transform> FindParent(Transform& transform, std::string_view name);
  // Something to copy, not a thing in a room.
  static bool IsTemplate(SceneObject& object);
  static int IndexOnSceneObject(const Component& component);
  // How far the active objects below it reach in z, leaving out what is more than 10 away.
  static float GetDepth(const Transform& transform);

  // Calls for each ancestor, up to and including the one where it stops.
  template <class Visit>
  static void IterateParents(Transform& transform, Visit onParent, const Ref<Transform>& stopWhen = {}) {
    for (Transform* at = &transform; at->ParentPointer() && !(stopWhen == at);) {
      at = at->ParentPointer();
      onParent(*at);
    }
  }
  // The nearest T, climbing only to parents that the predicate accepts.
  template <class T, class Predicate>
  static Ref<T> IterateParents(Transform& transform, Predicate onParent) {
    for (Transform* at = &transform;;) {
      if (auto found = at->GetComponent<T>()) return found;
      at = at->ParentPointer();
      if (!at || !onParent(*at)) return nullptr;
    }
  }
  // On its object and above. It ends after the object of stopWhen; to end on the very first, give its transform.
  template <class T>
  static int CountComponentsParents(const Ref<Component>& component, const Ref<Component>& stopWhen = {}) {
    size_t count = 0;
    for (Component* at = component.Get(); at; at = at->transform.ParentPointer()) {
      count += at->GetComponents<T>().size();
      if (stopWhen && at == &stopWhen->transform) break;
    }
    return static_cast<int>(count);
  }

  // ---- Sockets

  // Puts a toy that a socket holds where its tag says, as it sat there when it was received.
  static void SocketTagTransform(const Ref<Core::TYSocket>& socket, const Ref<Core::TYDraggableObject>& draggable,
                                 bool disableDragCollider);

  // ---- Searches

  static std::vector<Ref<Transform>> GetAllSceneObjects() { return Scene::Current().FindAll<Transform>(true); }
  static std::vector<Ref<Component>> GetAllComponents() { return Scene::Current().FindAll<Component>(true); }
  template <class T>
  static std::vector<Ref<T>> FindAllComponentsOfType(const Scene& scene = Scene::Current()) {
    return scene.FindAll<T>(true);
  }
  template <class T>
  static Ref<T> FindComponent() {
    return Scene::Current().FindFirst<T>(true);
  }
  template <class T, class Predicate>
  static Ref<T> FindComponent(Predicate isOk) {
    for (auto& found : FindAllComponentsOfType<T>()) {
      if (isOk(*found)) return found;
    }
    return nullptr;
  }
  template <class T>
  static Ref<T> FindComponentOfType(const Scene& scene) {
    return scene.FindFirst<T>(true);
  }
  template <class T, class Action>
  static void LoopTrough(const Scene& scene, Action action) {
    for (auto& found : scene.FindAll<T>(true)) {
      if (found) action(*found);  // an earlier call may have done away with it
    }
  }
  template <class T>
  static std::vector<Ref<T>> FindAllComponentsOfTypeRecursive(const SceneObject& parent) {
    return parent.GetComponentsBelow<T>(true);
  }
  template <class T, class Predicate>
  static std::vector<Ref<T>> FindAllComponentsOfTypeRecursive(const SceneObject& parent, Predicate isOk) {
    auto found = parent.GetComponentsBelow<T>(true);
    std::erase_if(found, [&](auto& each) { return !isOk(*each); });
    return found;
  }

  // ---- Components of one object

  template <class T>
  static void ComponentSetActive(const Ref<SceneObject>& object, bool enabled) {
    if (!object) return;
    if (auto found = object->GetComponent<T>()) found->SetEnabled(enabled);
  }
  template <class T>
  static void ComponentSetActive(const Ref<Component>& component, bool enabled) {
    if (component) ComponentSetActive<T>(Ref(component->object), enabled);
  }
  template <class T, class Predicate>
  static void ComponentsSetActive(const Ref<Component>& component, bool enabled, Predicate shouldSet) {
    if (!component) return;
    for (auto& found : component->GetComponents<T>()) {
      if (shouldSet(*found)) found->SetEnabled(enabled);
    }
  }
  template <class T>
  static bool Fill(const SceneObject& object, Ref<T>& reference) {
    return static_cast<bool>(reference = object.GetComponent<T>());
  }
  template <class T>
  static bool Fill(const Component& component, Ref<T>& reference) {
    return Fill(component.object, reference);
  }
  template <class T>
  static bool FillFromParrent(const Component& component, Ref<T>& reference) {
    return static_cast<bool>(reference = component.GetComponentAbove<T>());
  }

  // ---- Lists

  // Of a list that is sorted by the same comparer, which tells whether the first of two comes before the second.
  template <class T, class Comparer>
  static std::vector<T> BinarySearchRange(const std::vector<T>& list, const T& element, Comparer comparer) {
    auto [first, last] = std::equal_range(list.begin(), list.end(), element, comparer);
    return {first, last};
  }
  template <class T, class Comparer, class Predicate>
  static void BinarySearchRemove(std::vector<T>& list, const T& element, Comparer comparer, Predicate shouldRemove,
                                 bool breakAtFirst = false) {
    auto [first, last] = std::equal_range(list.begin(), list.end(), element, comparer);
    if (breakAtFirst) {
      first = std::find_if(first, last, shouldRemove);
      last = std::min(first + 1, last);
    } else {
      first = std::remove_if(first, last, shouldRemove);
    }
    list.erase(first, last);
  }

  template <class List>
  static void Shuffle(List& list) {
    Shuffle(list, Random::Range(0, INT32_MAX));
  }
  // Equal seeds give equal orders.
  template <class List>
  static void Shuffle(List& list, int32_t seed) {
    uint64_t state = static_cast<uint32_t>(seed);
    for (size_t count = list.size(); count > 1; --count) {
      std::swap(list[Draw(state, static_cast<uint32_t>(count))], list[count - 1]);
    }
  }

  // ---- Small ones

  // By a step of that length, or as far as it is.
  static Vector2 MoveTowards(Vector2 from, Vector2 to, float step) {
    float distance = Distance(from, to);
    return distance <= step ? to : from + (to - from) * (step / distance);
  }
  // Where the mouse or the first finger points in the world.
  static Vector2 PointerWorldPosition();
  // In milliseconds; with a text it is logged.
  template <class Action>
  static double MeasureTime(Action action) {
    double start = MillisecondsNow();
    action();
    return MillisecondsNow() - start;
  }
  template <class Action>
  static double MeasureTime(Action action, std::string_view text) {
    double milliseconds = MeasureTime(action);
    LogInfo(text, "  Elapsed miliseconds: ", milliseconds);
    return milliseconds;
  }

 private:
  static uint32_t Draw(uint64_t& state, uint32_t count);
  static double MillisecondsNow();
};

namespace Custom {

// Two searches and the roots of the scene that is played.
struct Finder {
  template <class T>
  static Ref<T> FindByName(std::string_view name) {
    return TYUtilities::FindComponent<T>([&](T& found) { return found.object.name == name; });
  }
  template <class T>
  static std::vector<Ref<T>> FindObjectsOfType() {
    return TYUtilities::FindAllComponentsOfType<T>();
  }
  static std::vector<Ref<SceneObject>> GetRootSceneObjects() {
    std::vector<Ref<SceneObject>> roots;
    for (Transform* root : Scene::Current().Roots()) roots.push_back(root->object);
    return roots;
  }
};

}

}
