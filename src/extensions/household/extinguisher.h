#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Core {
class TYConstantSpawner;
}

namespace Tillory::Extensions {

// Held to a fire it tilts, sprays foam and puts it out.
class TYEExtinguisher : public TYInteractive {
 public:
  Vector2 hitPoint;  // where it looks for a fire, from its own place
  Ref<TYEInstantiateParticleSystem> psInstantiate;
  float extinguishAngle = 30;
  float extinguishTime = 5;  // only stored
  Ref<AudioClip> sound;

  Delegate onStartExtinguish;
  Delegate onStopExtinguish;  // whenever it has tilted back

  Vector2 HitPoint() const { return WorldPosition() + hitPoint; }

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted() { StandUpright(); }
  void OnContactBegan(const Contact& contact);
  Routine YRotate(bool back);
  void StopSpraying();
  void StandUpright();
  Ref<ParticleSystem> Foam() const { return psInstantiate ? psInstantiate->ParticleSystem() : nullptr; }

  RoutineHandle rotating;
  OwnSound _audio{*this, sound, {.loop = true}};
};

// Hands a fire on to each thing that a spawner brings, such as a torch, and empties the socket on or below its object.
class TYEConstantSpawnerFireExtesion : public TYBehaviour {
 public:
  [[needed]] Ref<TYConstantSpawner> constSpawner;
  bool needsFire = false;
  RSceneObject fire;

 private:
  void OnStarted();
  void HandleSpawned(Sender spawner, TYDraggableObject& toy);
};

}
