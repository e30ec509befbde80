#pragma once
#include "core/touch/clickable.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"
#include "extensions/household/tube.h"

namespace Tillory {
class Animator;
class Material;
}
namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom::Hospital {

// A hand shower, which hangs here. While its tap is open it rinses the people and the pets below its head: of shampoo,
// and of all that a sponge has left.
class TYCHospitalShower : public Extensions::TubeHolder {
 public:
  [[needed]] Ref<TYClickableObject> shower;  // the head; the hose ends at its first child
  float width = 0;                           // only stored
  [[needed]] Ref<Transform> startLine;       // where the hose begins
  Ref<Material> mat;                         // only stored
  float lengthX = 3, lengthY = 3;            // of the box that the head can't leave
  float offsetX = 0, offsetY = 0;            // from here to its middle
  Vector2 origin;                            // from the head to the middle of what it rinses
  Vector2 boxSize;
  float angle = 0;
  Ref<Extensions::TYEInstantiateParticleSystem> particle;
  [[needed]] Ref<Extensions::TYEClickObjectAnimation> anim;  // the tap
  Ref<AudioClip> sound;
  Ref<SceneObject> cleanParticlePrefab;  // only stored

 private:
  void OnStarted();
  void OnFrame();
  void HandleStart() { Run(false); }
  void HandleEnd() { Run(true); }
  void Run(bool isOn);
  void Rinse();

  void HandleDown();
  void HandleDrag(Sender, Vector2 position);
  void HandleUp() { gliding = StartRoutine(GlideBack()); }
  Routine GlideBack();

  bool isOn = false;
  float checkTime = 0;  // seconds of water since the last rinse
  RoutineHandle gliding;
  OwnSound water{*this, sound, {.loop = true}};
};

// A bath for one. Who gets in lets go of all that they hold, and gets nothing into their hands until they leave; their
// ducks swim. A tap on the water splashes.
class TYCHospitalTub : public TYBehaviour {
 public:
  Ref<SceneObject> splashPrefab;  // only stored
  [[needed]] Ref<TYSocket> socket;
  Ref<TYSocket> duckSocket;
  [[needed]] Ref<TYClickableObject> click;  // the water
  float waterLevel = 0;                     // above the socket
  Ref<AudioClip> sound;

 private:
  void OnStarted();
  void HandleAdd(TYSocket&, TYDraggableObject& toy);
  void HandleRemove(TYSocket&, TYDraggableObject& toy);
  void HandleClick(Sender, Vector2 position);
  void DiscardSockets(TYSocket& hand);
  void AddSplash(Vector2 place, bool isMuted);
};

// The water below a tap, which is its parent: it flows while that is open. Its animator has the states "waterflow" and
// "Default".
class TYCHospitalWater : public TYBehaviour {
 public:
  Ref<AudioClip> waterSound;

 private:
  void OnStarted();
  void HandleStart() { Flow(false); }
  void HandleEnd() { Flow(true); }
  void Flow(bool isOn);

  OwnSound aud{*this, waterSound, {.loop = true}};
};

}
