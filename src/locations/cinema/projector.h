#pragma once
#include "core/interactive.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory {
class Animator;
class ParticleSystem;
class StateMachine;
}

namespace Tillory::Extensions {
class TYEFire;
}

namespace Tillory::Custom::Cinema {

class TYCCinemaRightFilmCase;
class TYCCinemaSetSpeed;

// Runs when it is tapped, if its film case is shut and holds a reel, and nothing burns. It begins as it was left.
class TYCCinemaProjector : public TYInteractive {
 public:
  [[needed]] Ref<Sprite> onSprite;
  bool isOn = false;
  [[needed]] Ref<TYCCinemaSetSpeed> setSpeed;
  [[needed]] Ref<TYCCinemaRightFilmCase> rightFilmCase;
  [[needed]] Ref<SpriteRenderer> projectorLight;
  Ref<AudioClip> loopSound;
  [[needed]] Ref<StateMachine> leftRotationTransform,
      rightRotationTransform;  // its reels: "ev0" turns them, "ev1" stops
  [[needed]] Ref<Sprite> offSprite;

  void ShutDownProjector();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine OnStarted();
  bool CanRun() const;
  void Run(bool runs);
  void CaseIsOpen();

  OwnSound loopAc{*this, loopSound, {.loop = true}};
};

// Its lever has three steps. Running at the third one, the projector catches fire.
class TYCCinemaSetSpeed : public TYInteractive {
 public:
  [[needed]] Ref<TYCCinemaProjector> tp;
  [[needed]] Ref<Extensions::TYEFire> fire;
  std::vector<Ref<ParticleSystem>> smokes;  // and that of each TYEInstantiateParticleSystem below it
  bool fireIsOn = false;                    // until it is put out
  bool extinguishing = false;               // only stored, like the last two
  int32_t stateNr = 1;
  Ref<AudioClip> sound;
  Ref<Transform> transform3d;

  void PullTheLever();
  void StartProjecting();  // it runs, or its step has changed
  void StopFireBool();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnEnabled();
  void OnStarted();
  void ProjectorExplosion();
  std::vector<Ref<ParticleSystem>> Smokes() const;

  Ref<Animator> anim;  // its states "Right", "Left" and "Middle" are the steps
};

}
