#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom::Apartment {

// On the dragonfly. Once after each start it flies from its reed to the frog, which snaps at it, and then it is back on
// the reed. It and `eatingFrog` have their frames in a TYEObjectAnimation.
class TYCApartmentFrogEatingDragonfly : public TYBehaviour {
 public:
  Ref<AudioClip> dragonflySound;
  [[needed]] Ref<SceneObject> jumpingFrog;  // hides while the dragonfly comes
  [[needed]] Ref<SceneObject> eatingFrog;
  float waitTime = 180;  // seconds

 private:
  void OnStarted();
  Routine WaitForFlying();
  void SitOnReed();

  OwnSound aud{*this, dragonflySound, {.loop = true}};
};

}
