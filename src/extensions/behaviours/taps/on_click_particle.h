#pragma once
#include "core/behaviour.h"
#include "engine/effects/particle_system.h"

namespace Tillory::Custom {

// On an effect, or above it: a finger pops its particles, and its first sub-emitter bursts where they were.
class TYCHomeOnClickParticle : public TYBehaviour {
 public:
  bool isEnabled = false;  // they can be popped

  // Each takes the place of a switch that is still waiting.
  void EnableListener(float delay) { Switch(true, delay); }
  void DisableListener(float delay) { Switch(false, delay); }
  void ModifyListener(float delay) { Switch(!isEnabled, delay); }

 private:
  void OnStarted();
  void Switch(bool isOn, float delay);
  Routine SetListener(bool isOn, float delay);
  void HandlePointerDown(Vector2 position);
  void Burst(const Vector3& place, const Color& color);

  Ref<ParticleSystem> ps;
};

// On that sub-emitter: the sound of a pop.
class TYCHomeDestroyParticle : public TYBehaviour {
 public:
  Ref<AudioClip> sound;

  void DestroyMe(float delay);  // sounds now, and is gone for good then
};

}
