#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom {

// Beside a constant spawner of balloons: each one that it hands out flies off.
class TYCWeddingBalloonSpawner : public TYBehaviour {
 private:
  void OnStarted();
  void Spwner_OnDraggableSpawned(Sender, TYDraggableObject& balloon);
  Routine LetGo(Ref<TYDraggableObject> balloon);
};

// A device with very little memory does without the mirrors.
class TYCWeddingMirrorLowEndDevice : public TYBehaviour {
 public:
  Ref<SceneObject> leftMirror, rightMirror;

 private:
  void OnStarted();
};

}
