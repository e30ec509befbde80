#pragma once
#include "core/interactive.h"
#include "core/sockets/hovering.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Custom::Apartment {

// The base of props that answer a tap on their object with an effect, which lies on it or below, and a sound.
class TapEffect : public TYInteractive {
 public:
  Ref<AudioClip> sound;

 protected:
  TapEffect() = default;
  virtual void OnStarted();
  void Release();
  void ReleaseAt(Vector2 position);  // unless it still plays

  Ref<ParticleSystem> effect;
  OwnSound aud{*this, sound};
};

// A bush that rustles and puffs at every tap.
class TYCApartmentBushTapper : public TapEffect {
 protected:
  void OnPointerDown(Sender, Vector2) override { Release(); }
};

// Puffs where it is tapped, once the last puff is over: a bed of dandelions.
class TYCStreetParticlePlayOnPointer : public TapEffect {
 protected:
  void OnPointerDown(Sender, Vector2 position) override { ReleaseAt(position); }
};

// One tap starts its effect where the finger is, the next one stops it: a sprinkler.
class TYCStreetParticlePlayAndStopOnPointer : public TapEffect {
 public:
  bool isOn = false;

 protected:
  void OnStarted() override;
  void OnPointerDown(Sender sender, Vector2 position) override;
};

// Blows bubbles at a tap, in the colour of the bottle that was last held over it (TYEDataHolder::colors).
class TYCApartmentPinkMachine : public TYInteractive {
 public:
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> inst;
  bool isOn = false;                     // only stored
  std::vector<Ref<SceneObject>> leds;    // at rest, and just after a tap
  std::vector<Ref<SceneObject>> states;  // at rest, and under a bottle
  Ref<AudioClip> sound;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void HandleHovering(Sender sender, TYDraggableObject& bottle, Vector2 position);
  void LeaveHovering();
  Routine WaitForStuff();
};

}
