#pragma once
#include "core/interactive.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Core {
class TYSprites;
}

namespace Tillory::Extensions {

class TYEFoodItem;

// Sprays for as long as it is held at somebody's mouth.
class TYESpray : public TYBehaviour {
 public:
  Ref<AudioClip> spraySound;
  Ref<TYEInstantiateParticleSystem> particle;

 private:
  void OnStarted();
  void HandleOnHoverHold(Sender, TYHovering& hovering);
  void StopSpraying();

  OwnSound ac{*this, spraySound, {.loop = true, .is3D = false}};
  bool wasStarted = false;
};

// A bottle of sauce: with its nozzle over food it turns over and squirts.
class TYEKetchup : public TYInteractive {
 public:
  using SauceEvent = Event<SceneObject&>;

  Ref<TYEInstantiateParticleSystem> particle;
  Vector3 raycastOffset;  // the nozzle
  // How its pictures are when it is to the left of the food, and to the right.
  Vector2 offsetLeft;
  float rotLeft = 225;
  Vector2 offsetRight;
  float rotRight = 135;
  Ref<AudioClip> sound;
  bool is3D = true;

  SauceEvent OnStartSaucing, OnStopSaucing;  // with the food, each frame

 protected:
  void OnPointerHold(Sender sender, Vector2 position) override { OnPointerDrag(sender, position); }
  void OnPointerDrag(Sender, Vector2) override;
  void OnPointerUp(Sender, Vector2) override;

 private:
  void OnStarted();
  void NewState(Vector2 newOffset, float newRotation);
  void DefaultState();
  void Pose(Vector2 offset, float degrees);
  OwnSound& Squeezing() { return is3D ? nearby : everywhere; }

  bool isCalled = false;  // it squirts
  Ref<TYSprites> mySprites;
  Ref<TYEFoodItem> myFoodItem;
  OwnSound nearby{*this, sound, {.loop = true}}, everywhere{*this, sound, {.loop = true, .is3D = false}};
};

}
