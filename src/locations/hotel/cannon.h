#pragma once
#include "core/behaviour.h"
#include "core/sound/own_sound.h"

namespace Tillory {
class ParticleSystem;
}
namespace Tillory::Core {
class TYClickableObject;
class TYSprites;
}

namespace Tillory::Custom::Hotel {

// A cannon for felt balls. Whoever holds its handle turns the barrel, and a tap on the fuse fires a few of them.
class TYCCannon : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> dragPoint, clickPoint;
  [[needed]] Ref<SceneObject> ball;  // a prefab
  [[needed]] Ref<Transform> point;   // the muzzle: they fly to its right
  [[needed]] std::vector<Color> colors;
  float maxX = 50, minX = -50;  // degrees
  Ref<AudioClip> moveSound, fireSound;
  Ref<SceneObject> targets;

 private:
  void OnStarted();
  void HandleHold(Sender, Vector2 finger);
  void HandleUp() { aud.Stop(); }
  void HandleClick();
  Routine YFire();

  Ref<TYSprites> sprites;  // the barrel
  OwnSound aud{*this, moveSound, {.loop = true}};
  float deltaX = -1;
  Vector2 prevPos;
  bool canFire = true;
};

// It flies on through each "target", which bursts into stars.
class TYCCannonBall : public TYBehaviour {
 public:
  Ref<ParticleSystem> ps;
  Ref<AudioClip> explosionSound, fallSound;

  void DestroyThis();

 private:
  void OnCreated();
  void OnStarted() { CallLater("DestroyThis", 3); }
  void OnTriggerBegan(Collider& other);
};

}
