#pragma once
#include "core/interactive.h"
#include "core/touch/tap_block.h"
#include "extensions/behaviours/taps/sprite_cycle.h"

namespace Tillory {
class Animator;
class ParticleSystem;
}

namespace Tillory::Custom::Cinema {

// Each tap shows the next poster. They begin anew at each start.
class TYCCinemaEntrancePosters : public Extensions::SpriteCycle {
 protected:
  void OnStarted() override;
};

// A picture that comes alive for a moment: its animator's state "Play".
class TYCCinemaPictureOnTheWall : public TYInteractive {
 public:
  Ref<AudioClip> sound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void StopAnim();

  TapBlock playing;
};

// Shoots confetti at a tap, and at the end of each film.
class TYCCinemaConfettiMachine : public TYInteractive {
 public:
  Ref<AudioClip> confettiSound;
  [[needed]] Ref<Transform> hereToInstantiateThePS;  // its muzzle
  [[needed]] Ref<SceneObject> particleTemplate;      // one of effects/own
  bool rotateLeft = false;                           // only stored
  Vector3 startRotation;                             // of the effect, in degrees

  void StartConfetti();

 protected:
  void OnPointerDown(Sender, Vector2) override { StartConfetti(); }

 private:
  void OnStarted();
  void StopParticle();

  Ref<ParticleSystem> particleSys;
};

}
