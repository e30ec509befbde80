#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/physics/collider.h"

namespace Tillory::Extensions {

class TYEInstantiateParticleSystem;

// A surprise ball: a tap opens it, and the toy from inside goes away after a while, but
// not while somebody has it. It stays open, also in the pool,
// until a machine closes it.
class TYEBallWithToy : public TYBehaviour {
 public:
  Ref<PhysicsMaterial> ballMat;  // for a toy that is a ball itself
  Ref<AudioClip> sound;
  float duration = 90;
  bool ballLifeTime = true;  // a tap opens it
  Ref<TYEInstantiateParticleSystem> ips;
  bool isToy = false;
  Ref<Sprite> ballSprite;                                // the toy that counts as a ball
  Ref<SpriteRenderer> mainSprite, toySprite [[needed]];  // each on an object of its own

  void SetToBall();
  void SetToToy() { Show(true); }

 private:
  void OnEnabled();
  void OnStarted() { Show(isToy); }
  void HandleAfterLoad() { CallLater("DoAfterLoad", 0.2f); }
  void DoAfterLoad();
  void Open();
  void DestroyGO();
  void HandleDestroy();
  void Show(bool isOpen);
  void Become(const Ref<SpriteRenderer>& picture, const Ref<PhysicsMaterial>& material);

  Ref<TYDraggableObject> selfDrag;
  bool isSubscribed = false;
};

}
