#pragma once
#include "core/interactive.h"

namespace Tillory::Extensions {

// Leaves an effect behind when its object is switched off or destroyed: a bubble bursts. It can also send a toy home
// that nobody has touched for a while.
class TYEDestroyEffect : public TYInteractive {
 public:
  Ref<SceneObject> effectGO;  // a prefab, one of effects/once
  bool destroyIfInSocket = false;
  float countdown = 0;  // seconds from the last release, or from the game's start; 0 is never
  float effectDuration = 1;
  [[not_saved]] bool dontTrigger = false;  // no effect

  void Destroy();  // sends it home, unless a socket keeps it

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnFrame();
  void HandleLeaving();
  void OnDisabled();

  double timer = 0;
  bool inHand = false;
  // Where it left play, and when: the pool moves it before it is destroyed.
  Vector3 lastPlace;
  double leftAt = -1;
};

// Its object doesn't come back from DestroyMe: it is gone for good.
class TYEDestroySceneObject : public TYBehaviour {
 private:
  void OnStarted();
  void HandleDestroy();
};

// One of this app's travelling things goes back to its place when it has lain about for long.
class TYEDraggableAutoDestroy : public TYBehaviour {
 public:
  float destroyDelay = 900;  // seconds

 private:
  void OnStarted();
  void HandleLanding();
  void Keep() { CancelCalls("DestroyDraggable"); }
  void DestroyDraggable();

  Ref<TYDraggableObject> draggable;
};

}
