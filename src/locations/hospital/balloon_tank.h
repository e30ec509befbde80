#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/drawing/material.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom {

// A helium tank: a small grey balloon hangs on its nozzle. A tap blows it up and lets it fly; a spawner below the tank
// puts the next one there.
class TYCBalloonTank : public TYBehaviour {
 public:
  [[needed]] Ref<Transform> target;  // the nozzle
  Ref<AudioClip> sound;              // the hiss
  float startRot = 270;              // degrees at which an empty balloon hangs
  RSceneObject knob1, knob2;         // shown at rest, and while it blows
  Ref<Material> ballonMat;           // only stored

  // The balloon is full, or somebody has taken it: the tank is ready for the next one.
  void SetFreeBalloon();

 private:
  void OnStarted();
  void HandleDraggableSpawned(Sender spawner, TYDraggableObject& balloon);
  void HandlePointerDown();
  Routine Inflate(Ref<TYDraggableObject> balloon);
  void SetKnob(bool isOn);
  Ref<TYDraggableObject> FindBalloon() const;
  void Empty(TYDraggableObject& balloon);
  void EmptyAgain();
  Routine SetSimulate();

  OwnSound aud{*this, sound};
  Ref<TYClickableObject> clickable;
  Ref<TYDraggableObject> swelling;
};

// Beside the socket on a nozzle: a balloon can't be picked up there before it is full.
class TYCBalloonInSocket : public TYBehaviour {
 private:
  void OnStarted();
  void HandleRecieve(Sender sender, TYDraggableObject& balloon);
  Routine YWaitSpawn(Ref<TYDraggableObject> balloon);
};

}
