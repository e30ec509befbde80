#pragma once
#include "core/pool/references.h"
#include "core/touch/tap_block.h"
#include "extensions/behaviours/pictures/particle_triggers.h"
#include "extensions/behaviours/taps/sprite_cycle.h"

namespace Tillory::Custom {

// A press shows an effect at one place of the prop, wherever the finger is: a spout of a fountain.
class TYCMallOnClickStaticParticleSystem : public Extensions::TYEOnClickParticleSystem {
 public:
  Vector3 psLocalPosition;
  float scale = 1;                     // of its particles
  float cooldown = 0;                  // seconds after a press in which no other counts
  float stopDuration = 0;              // seconds that its last particles have when it has ended
  bool setCollider = false;            // touches pass through it during the cooldown
  bool destroyOtherParticles = false;  // a press ends the earlier effects

 protected:
  void OnStarted() override;
  void OnPointerDown(Sender sender, Vector2 position) override;
  Routine DestroyCreatedPs(Ref<SceneObject> createdPs, float delay) override;

 private:
  void PlaceEffect(SceneObject& effect, Vector2);

  TapBlock cooling;
};

// Ties such props together: every so many taps on any of them, the others join in.
class TYCMallOnClickParticleSystems : public TYBehaviour {
 public:
  std::vector<Ref<Extensions::TYEOnClickParticleSystem>> items;
  int32_t clickCountToPlay = 1;

 private:
  void OnStarted();
  void Item_OnPlayParticleSystem(Sender sender);

  int clickCount = 0;
};

// Each press shows its next picture: the backdrop of a stage.
class TYCMallOnClickSprite : public Extensions::SpriteCycle {
 public:
  Ref<TYClickableObject> clickable;  // or else its own

 private:
  Ref<TYClickableObject> Button() override;
};

// Such a prop answers only while a socket holds something, and shows its first picture when that leaves.
class TYCMallOnRemoveResetSprite : public TYBehaviour {
 public:
  RComponent rOnClickSprite;
  [[needed]] Ref<TYSocket> socket;

 private:
  void OnStarted();
  void Socket_OnReceivedObject();
  void Socket_OnRemovedObject();

  Ref<TYCMallOnClickSprite> onClickSprite;
};

}
