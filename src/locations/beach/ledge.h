#pragma once
#include "core/behaviour.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Custom {

// Beside a placement with an edge: what lands there and hangs over an end is set back onto it.
class TYCPlacementColliderHelper : public TYBehaviour {
 public:
  float offset = 0;  // left free at the end
  bool leftSide = false;
  bool bothSide = false;  // or else only one: the left end, or the right one

 private:
  void OnStarted();
  void AdjustPosition(Sender, const Contact& contact);
};

// Sounds whenever something bumps into it.
class TYCCustomColliderSound : public TYBehaviour {
 public:
  Ref<AudioClip> collisionSound;
  float volume = 1;
  float dropPitch = 1;

 private:
  void OnContactBegan(const Contact& contact);
};

// What passes through it lands without a sound.
class TYCDraggableMuteTrigger : public TYBehaviour {
 private:
  void OnTriggerBegan(Collider& other);
};

}
