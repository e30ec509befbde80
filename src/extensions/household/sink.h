#pragma once
#include "core/behaviour.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Extensions {

// A basin or a tub with one tap or two. Its water rises while a tap is open, and drains a while after the last is shut.
class TYEGrandparentsSinkController : public TYBehaviour {
 public:
  Ref<TYEInstantiateParticleSystem> psInst;
  Ref<AudioClip> waterloopSound;
  Ref<Transform> scaleThis;  // the water, if it has any: full when a scale reaches 1, empty at 0
  Vector3 speed;             // by which that grows in a frame; it drains twice as fast
  float time = 0;            // seconds until it drains
  Ref<TYClickableObject> co1;
  bool handleSprite = true;  // a tap shows those of its pictures that it didn't
  Ref<TYClickableObject> co2;
  bool isPlaying = false;  // the only tap is open
  bool itsWater = false;
  bool left = false, right = false;  // of two

  Delegate onFull;
  Delegate onEmptyingTub;  // soon after it has begun to drain

  void StartFilling();
  void StopFilling();
  void StartDecreasing() { StartRoutine(Decreasing()); }
  void PlaySound() { aud.Play(); }
  void StopSound() { aud.Stop(); }
  void SetParticle(bool isOn);

 private:
  void OnStarted();
  void HandleTap(TYClickableObject& tap, Vector2);
  bool IsRunning() const { return co2 ? left || right : isPlaying; }
  void Run(bool isOn);
  Routine Filling();
  Routine Decreasing();

  OwnSound aud{*this, waterloopSound, {.loop = true}};
};

}
