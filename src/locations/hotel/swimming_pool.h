#pragma once
#include <optional>

#include "core/pool/references.h"
#include "core/sockets/socket.h"
#include "core/toys/placement.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom::Hotel {

// A pool: it splashes under a finger, and whenever somebody or something comes in. Things and animals float, and so do
// people with a ring around them; others stand on the ground. Its lists tell of one stretch of water after the other.
class TYCSwimmingpool : public TYBehaviour {
 public:
  Ref<AudioClip> splashSound;
  Ref<SceneObject> splashParticle;                  // only stored
  std::vector<RComponent> waterSprite;              // the layers of the water: a tap splashes between two of them
  float offset = 0;                                 // only stored
  float floatoffset = 0;                            // how deep the foot of what floats lies
  std::vector<Ref<TYPlacementCollider>> colliders;  // the ground
  std::vector<Ref<TYSocket>> socket;
  std::vector<float> waterLevel;  // the surface, in the world
  float speed1 = 0, speed2 = 0;   // by second: how fast it pops up, and settles
  float jumpOffset = 0;           // how far it pops up above the surface
  bool nofloat = false;

 private:
  struct Floating {
    Ref<TYDraggableObject> toy;
    float height;  // where it comes to rest
    RoutineHandle motion;
  };

  void OnStarted();
  void HandleClick(Sender, Vector2 position);
  void HandleRecieve(TYSocket& area, TYDraggableObject& toy);
  void HandleRemove(TYSocket&, TYDraggableObject& toy) { StopAnimate(toy); }
  void Splash(Vector2 position, int order);
  void Animate(TYDraggableObject& toy, float height, std::optional<float> popsUpTo = {});
  Routine YMove(Ref<TYDraggableObject> toy, float height, std::optional<float> popsUpTo);
  void StopAnimate(const TYDraggableObject& toy);
  void OnBeforeSave();
  bool IsHere(const Ref<TYDraggableObject>& toy) const;

  Ref<Extensions::TYEInstantiateParticleSystem> particle;
  std::vector<int> orders;  // of the layers, rising
  std::vector<Floating> floating;
  OwnSound aud{*this, splashSound, {.is3D = false}};
};

}
