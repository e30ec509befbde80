#pragma once
#include "core/interactive.h"
#include "core/touch/tap_block.h"
#include "extensions/behaviours/motion/animated_opening.h"
#include "extensions/behaviours/taps/sprite_cycle.h"

namespace Tillory {
class ParticleSystem;
}
namespace Tillory::Core {
class TYClickSpawner;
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

// A box that opens only after some taps, and then hands something out. One tap shuts it.
class TYCCinemaPlayAnim : public TYInteractive {
 public:
  Ref<TYClickSpawner> spawner;
  Ref<AudioClip> openSound, closeSound, billSpawn;  // the last one is heard as it shuts, too
  int32_t nrOfClicks = 0;                           // these many only rattle it
  Ref<Animator> animator;                           // or else the one on its object
  bool canChange = true;                            // only stored
  int32_t clickSum = 0;                             // -1 when nobody has tapped it yet
  bool spawnCustomAngle = false;                    // the thing lies askew
  float customAngle = 0;
  bool isOpen = false;
  bool firstStart = false;  // it was seen before

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnEnabled() { lid.Stand(isOpen); }
  void OnStarted();
  void Open();
  void Shut();

  Extensions::AnimatedOpening lid;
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
