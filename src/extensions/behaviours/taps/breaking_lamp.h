#pragma once
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Extensions {

// The base of street lamps: the first tap lights one, and the fifth one is too much for it.
class BreakingLamp : public TYBehaviour {
 public:
  Ref<SpriteRenderer> lightOn, lightBroke;
  Ref<TYClickableObject> click;
  Ref<TYEInstantiateParticleSystem> particleInstantiate;  // bursts out of it as it breaks
  Ref<AudioClip> onAndOffSound, brokenSound;
  [[not_saved]] int32_t clickCount = 5;  // taps that it still bears
  [[not_saved]] bool isWorking = true;

  void WorkingAgain();  // mends it

 protected:
  BreakingLamp() = default;
  virtual void OnStarted();
  virtual void Broke() {}

 private:
  void OnPointerDown();

  int32_t clickCountOnStart = 0;
  OwnSound ac{*this, onAndOffSound}, brokeSound{*this, brokenSound};
};

}
