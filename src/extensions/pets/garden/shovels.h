#pragma once
#include "core/interactive.h"
#include "core/toys/tags.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {

// Held over a seed hole, it digs three times; then the hole is open, or filled in again.
class TYEShovel : public TYInteractive {
 public:
  Ref<TYEInstantiateParticleSystem> partInst;
  [[needed]] Ref<Transform> moveThis;
  TYTagsDefinitions::SensitiveType sockTag;  // the toy carries it too, with onlyDetectHover
  Ref<AudioClip> digSound;

 protected:
  void OnOverSocketHold(TYDraggableObject& sender, TYSocket& socket) override;
  void OnOverSocketExit(TYDraggableObject& sender, TYSocket& socket) override;
  void OnPointerUp(Sender, Vector2) override { StopDigging(); }

 private:
  Routine ShovelAnimationDown(Ref<TYSocket> soil);
  void StopDigging();

  bool alreadyCalled = false;  // it digs once in a stay
};

// Takes a heap of sand from any region that notices it, and empties that into a bucket.
class TYESandShovel : public TYBehaviour {
 public:
  [[needed]] Ref<SceneObject> sand;  // on its blade
  Ref<AudioClip> sandSound;

 private:
  void OnStarted();
  void HandleOnOverHoverEnter();
  void HandleOnOverSocketHold(Sender sender, TYSocket& socket);
};

}
