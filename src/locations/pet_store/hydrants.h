#pragma once
#include "core/interactive.h"
#include "core/touch/tap_block.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// The base of hydrants. Taps turn their caps: behind an open one water runs, and makes a puddle that dries later.
class Hydrant : public TYInteractive {
 public:
  struct HydrantParts {
    Ref<Transform> cap;
    Ref<Extensions::TYEInstantiateParticleSystem> particleParent;
    Ref<SpriteRenderer> puddle;
    bool isOpened = false;
    float rotation = 90;      // of its cap, in degrees, when it is open
    bool puddleIsOn = false;  // and doesn't dry yet
  };

  Ref<AudioClip> hydrantOpens;  // at each tap
  Ref<AudioClip> hydrantLoop;

 protected:
  Hydrant(float turningSeconds, float wetSeconds) : turningSeconds(turningSeconds), wetSeconds(wetSeconds) {}
  virtual std::vector<HydrantParts>& Parts() = 0;

  virtual void OnStarted();  // whoever overrides it calls this one last
  void Turn(size_t index);   // opens that one, or shuts it

 private:
  struct Motions {
    RoutineHandle cap, puddle;
  };

  Routine YTurn(size_t index);
  void Run(size_t index);
  Routine YDry(size_t index);

  float turningSeconds, wetSeconds;
  std::vector<Motions> motions;  // of each part
  OwnSound running{*this, hydrantLoop, {.loop = true}};
};

}

namespace Tillory::Core {

// With one spout. This is its cap. It begins shut.
class TYCPetstoreHydrant : public Custom::Hydrant {
 public:
  TYCPetstoreHydrant() : Hydrant(0.5f, 3) {}

  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> particle;
  float angleToRotate = 90;
  [[needed]] Ref<SpriteRenderer> puddle;

 protected:
  std::vector<HydrantParts>& Parts() override { return only; }
  void OnStarted() override;
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  std::vector<HydrantParts> only;
  TapBlock block;
};

}

namespace Tillory::Custom::Petstore {

// With several spouts, of which one runs at most. Each tap draws one: that opens, or shuts again.
class TYCPetstoreHydrantPuddles : public Hydrant {
 public:
  TYCPetstoreHydrantPuddles() : Hydrant(1, 4) {}

  float cooldown = 1.5f;  // seconds in which it takes no other tap
  std::vector<HydrantParts> parts;

 protected:
  std::vector<HydrantParts>& Parts() override { return parts; }
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  TapBlock block;
  int lastRand = 0;
};

}
