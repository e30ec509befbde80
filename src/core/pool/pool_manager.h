#pragma once
#include "core/pool/identifier.h"
#include "core/start/manager.h"

namespace Tillory {
class AudioClip;
}

namespace Tillory::Core {

class TYDraggableObject;
class TYShareItem;

// Finds things by their number, and takes them out of play: toys come back to where they began after a while, all else
// waits switched off until somebody asks for one of its kind.
class [[not_saved]] TYPoolManager : public ManagerSingleton<TYPoolManager> {
 public:
  using Objects = std::vector<Ref<SceneObject>>;
  using Numbers = std::vector<int32_t>;
  struct Anything {
    bool operator()(const Object&) const { return true; }
  };

  Ref<SceneObject> foodParticle, cookParticle;                       // templates for food
  Ref<AudioClip> sleepAudioGeneral, sleepAudioGirl, sleepAudioBaby;  // of characters

  // ---- Finding: by all numbers in their order, at most so many, 0 for no limit

  // One that is switched off, wherever it waits, or none. The same again until it is switched on.
  Ref<SceneObject> GetObject(int32_t objID);
  template <class Accept = Anything>
  Objects GetObjectsFromList(const Numbers& objectsID, int maxCount = 0, Accept shouldAccept = {}) {
    Objects found;
    for (int32_t id : objectsID) {
      if (maxCount != 0 && static_cast<int>(found.size()) >= maxCount) break;
      auto object = GetObject(id);
      if (object && shouldAccept(*object)) found.push_back(object);
    }
    return found;
  }
  // Direct children, each once, whether they are switched on or off. The predicate is given the identifier.
  template <class Accept = Anything>
  static Objects GetObjectsFromChild(const Numbers& objectsID, const Ref<Transform>& parent, int maxCount = 0,
                                     Accept shouldAccept = {}) {
    auto left = ChildIdentifiers(parent);
    Objects found;
    for (int32_t id : objectsID) {
      auto child = std::ranges::find_if(left, [&](auto& each) { return each->ID == id; });
      if (child == left.end() || !shouldAccept(**child)) continue;
      found.push_back((*child)->object);
      left.erase(child);
      if (static_cast<int>(found.size()) == maxCount) break;
    }
    return found;
  }
  static Ref<SceneObject> GetObjectFromChild(int32_t objectID, const Ref<Transform>& parent);

  // ---- Out of play

  // Listeners hear of all that leaves: bool HandleLeaving(TYBehaviour&). One that answers no keeps a character of
  // another app from being sent home.
  template <class T, class Method>
  void StartListenToDestroy(T& target, Method method) {
    destroyListeners.Add({target, method});
  }
  template <class T, class Method>
  void StopListenToDestroy(T& target, Method method) {
    destroyListeners.Remove({target, method});
  }
  // What DestroyMe ends with.
  void DestroySceneObject(TYBehaviour& behaviour);

  void HandleAwake() override;
  void HandleUpdate() override;
  void BringBack(TYDraggableObject& draggable);  // at once, if it is on its way back
  // All that is still on its way back is there at once, and what has just left a hand has its own size.
  void BeforeSave();

  // By identifiers, as they come and go.
  void AddItem(TYIdentifier& identifier);
  void RemoveItem(TYIdentifier& identifier);

 private:
  struct IdentifierHolder {
    int32_t ID;  // when it came
    Ref<TYIdentifier> identifier;
  };
  // A toy that comes back: hidden first, then it grows.
  struct ObjectIntroAnimation {
    static constexpr float startOffsetTime = 30;
    double instanceCreationTime;
    Vector2 size;  // of its pictures, as its place has them
    float speed = 0;
    Ref<TYDraggableObject> draggable;
    Ref<Collider> collider;  // to be switched on again
  };

  static bool ByNumber(const IdentifierHolder& a, const IdentifierHolder& b) { return a.ID < b.ID; }
  static std::vector<Ref<TYIdentifier>> ChildIdentifiers(const Ref<Transform>& parent);
  void SortIfRequired();
  bool SendHome(TYShareItem& item);
  void StartAnimation(TYDraggableObject& draggable);
  void BringAllBack();
  static void Finish(const std::vector<ObjectIntroAnimation>& animations);
  static bool Advance(ObjectIntroAnimation& animation);  // false when it is finished
  static void Complete(const std::vector<ObjectIntroAnimation>& finished);

  std::vector<IdentifierHolder> objects;  // by ID, unless requireSort
  bool requireSort = false;
  HandlerList<bool, TYBehaviour&> destroyListeners;
  std::vector<ObjectIntroAnimation> objectAnimations;
};

}
