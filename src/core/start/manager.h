#pragma once
#include "core/behaviour.h"
#include "engine/content/asset.h"
#include "engine/objects/scene.h"

namespace Tillory::Core {

// What the game manager drives, in the order of its list.
class IManager {
 public:
  virtual ~IManager() = default;
  virtual void HandleAwake() = 0;       // when the game manager is created
  virtual void HandleStart() = 0;       // before the first frame
  virtual void HandleUpdate() = 0;      // every frame
  virtual void HandleLateUpdate() = 0;  // late in every frame
  virtual void HandleDisable() = 0;     // when the game manager is disabled
};

// A settings asset of which there is one: TYCameraManager::Instance()->GoToRoom(...). None until it has awoken; whoever
// overrides HandleAwake calls the base's in it.
template <class T>
class ManagerSingleton : public Asset, public IManager {
 public:
  static Ref<T> Instance() { return instance; }

  void HandleAwake() override { instance = static_cast<T&>(*this); }
  void HandleLateUpdate() override {}
  void HandleDisable() override {}
  void HandleStart() override {}
  void HandleUpdate() override {}

 private:
  static inline Ref<T> instance;
};

// A component of which the scene holds one.
template <class T>
class SceneSingleton : public TYBehaviour {
 public:
  // The first to be created, or else the first in the scene, inactive ones included.
  static Ref<T> Instance() {
    if (!instance) instance = Scene::Current().FindFirst<T>(true);
    return instance;
  }

 protected:
  virtual void OnCreated() {
    if (!instance) instance = static_cast<T&>(*this);
  }
  // Also when it was a second one: the next to ask finds the one that is left.
  virtual void OnDestroyed() { instance = nullptr; }

 private:
  static inline Ref<T> instance;
};

// The same for what is no part of the game itself: the first active one.
template <class T>
class Singleton : public Behaviour {
 public:
  static Ref<T> Instance() {
    if (!found) found = Scene::Current().FindFirst<T>();
    return found;
  }

 private:
  static inline Ref<T> found;
};

}
