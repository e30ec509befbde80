#pragma once
#include "core/touch/clickable.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom::FireStation {

// A fire hydrant. A tap turns a valve: an open one sprays, and makes a puddle.
class TYCFireStationHydrant : public TYBehaviour {
 public:
  struct FireHydrantPart {
    int32_t id = 0;  // its place in the list
    Ref<TYClickableObject> click;
    float rotate = 90;  // degrees, open
    bool isOn = false;
    Ref<Extensions::TYEInstantiateParticleSystem> particle;
    Ref<SpriteRenderer> puddle;
  };

  [[needed]] std::vector<FireHydrantPart> parts;
  Ref<AudioClip> openSound;  // only stored
  Ref<AudioClip> loopSound;  // while any valve is open

 private:
  struct Motions {
    RoutineHandle turning, fading;
  };

  void OnStarted();
  void HandleClick(TYClickableObject& valve, Vector2);
  Routine YMove(size_t index);
  void Spray(size_t index);
  void UpdateSound();

  std::vector<Motions> motions;  // of each valve
  OwnSound aud{*this, loopSound, {.loop = true}};
};

}
