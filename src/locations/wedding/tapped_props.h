#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"
#include "extensions/behaviours/taps/tap_switch.h"

namespace Tillory {
class Animator;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

// What hangs and stands in the wedding hall, and answers a tap.
namespace Tillory::Custom {

// The sign of the flower shop: it swells, and its flower takes on another colour.
class TYCWeddingFlowerShopLogo : public TYInteractive {
 public:
  [[needed]] Ref<SpriteRenderer> flower;
  float tweenTime = 0.25f;  // seconds; all of it takes four times as long

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine DoScale();

  RoutineHandle swelling;
};

// A bell that is pulled by a rope. The rope hangs at 0 0 of what it lies on.
class TYCWeddingBell : public TYInteractive {
 public:
  Ref<Transform> clapper, rope;
  Ref<AudioClip> sound;
  Ref<Animator> anim;  // the one beside it
  std::string AnimationNameStart;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine DoThings();

  OwnSound ring{*this, sound};
  RoutineHandle ringing;
};

// A candle: a tap lights it, and the next one blows it out. Nobody leaves a light burning over a restart.
class TYCWeddingPlayPSOnClick : public Extensions::TapSwitch {
 public:
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> particle;
  Ref<AudioClip> onSound, offSound;

 protected:
  bool& IsOn() override { return isLit; }
  void Show() override;
  void Switched() override;

 private:
  bool isLit = false;
};

// A picture on its nail: each tap pushes it to one side or the other.
class TYCWeddingMovingPicture : public TYInteractive {
 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
};

}
