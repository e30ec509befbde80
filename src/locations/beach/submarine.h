#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"
#include "engine/sound/audio_clip.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
class TYEInstantiateParticleSystem;
class TYEObjectAnimation;
}

namespace Tillory::Custom {

// A submarine with one seat behind a hatch, a film of frames of which the first one is shut. Whoever shuts it sends the
// submarine down to the sea floor, there to and fro, and up again, where it opens. On the way nobody gets out.
class TYCBeachSubmarine : public TYBehaviour {
 public:
  float depth = 4;  // of a dive
  Ref<AudioClip> underwaterSound, goingUpSound, goingDownSound;
  RSceneObject wave;                           // the ring around it
  RSceneObject wave_splash;                    // frames that play as it dives and comes up
  RSceneObject beachParent, underwaterParent;  // where a dive ends, and where it comes out below

 private:
  void OnStarted();
  bool RaisePassenger(Vector2& place);
  void HandleOpenDoor();
  void HandleCloseDoor();
  void EnableDoor(bool isEnabled);
  Routine Submerge();
  Routine Surface();
  Routine ScaleWave(float delay, Vector2 scale, float seconds);
  void PlaySplash();
  void MoveSubmarineTo(const RSceneObject& parent);

  Ref<TYSocket> socket;
  Ref<Extensions::TYEClickObjectAnimation> door;
  Ref<Extensions::TYEObjectAnimation> propeller;
  Ref<Extensions::TYEInstantiateParticleSystem> bubbles;
  OwnSound aud{*this, underwaterSound, {.loop = true}};
  RoutineHandle trip;
};

}
