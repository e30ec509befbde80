#pragma once
#include "core/interactive.h"

namespace Tillory::Custom {

// A tap on its toy or button shows an effect, such as bubbles from a piece of soap; or one tap begins it and the next
// one ends it, like the steam of a pot. The prefabs of effects/once suit it.
class TYCPreschoolOnClickParticleSystem : public TYInteractive {
 public:
  Ref<SceneObject> ps;              // the effect
  Ref<Transform> spawnCoordinates;  // where it is shown
  float duration = -1;              // seconds until it is gone; -1 is its own
  bool loopOnFirstClickTurnOffOnSecond = false;
  bool setSpawnCoordinateRotation = false;  // it is turned as that place is
  bool setSpawnCoordinateScale = false;     // it has the scale of that place
  bool setRotationZero = true;              // or else that of the template

  void CreateParticleSystem();
  void CreateLoopingParticle();

 protected:
  void OnTapped(TYDraggableObject& sender) override;
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void Act() { loopOnFirstClickTurnOffOnSecond ? CreateLoopingParticle() : CreateParticleSystem(); }
  Ref<SceneObject> Create();
  void DestroyCreatedPs(const Ref<SceneObject>& effect);

  Ref<SceneObject> createdPs;  // that goes on until the next tap
};

}
