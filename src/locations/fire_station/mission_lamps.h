#pragma once
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom {

// A street lamp: the first tap lights it, and the fifth one is too much for it.
class TYCFireStationStreetLights : public TYBehaviour {
 public:
  Ref<SpriteRenderer> lightOn, lightBroke;
  Ref<TYClickableObject> click;
  Ref<Extensions::TYEInstantiateParticleSystem> particleInstantiate;  // bursts out of it as it breaks
  Ref<AudioClip> onAndOffSound, brokenSound;
  [[not_saved]] int32_t clickCount = 5;  // taps that it still bears
  [[not_saved]] bool isWorking = true;

  void WorkingAgain();  // mends it

 private:
  void OnStarted();
  void OnPointerDown();

  int32_t clickCountOnStart = 0;
  OwnSound ac{*this, onAndOffSound}, brokeSound{*this, brokenSound};
};

// The street lamps below it, which each mission finds whole.
class TYCMissionLamps : public TYBehaviour {
 public:
  void SetLamps();  // mends them
};

}
