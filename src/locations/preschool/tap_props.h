#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/response.h"
#include "engine/objects/routine.h"

namespace Tillory::Extensions {
class TYEClickObjectAnimation;
}

namespace Tillory::Custom {

// The cradle of a telephone: somebody talks as soon as the receiver is lifted, until it is hung up.
class TYCPreschoolPickUpPhone : public TYResponse {
 public:
  Ref<AudioClip> soundOnPickUp;

 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& receiver) override;
  void OnRemovedObject(TYSocket& sender, TYDraggableObject& receiver) override;

 private:
  OwnSound voice{*this, soundOnPickUp, {.is3D = false}};
};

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

// What the spawners on and below its object hand out lies aslant.
class TYCPreschoolSetRotationOnSpawn : public TYBehaviour {
 public:
  float angle = 0;  // degrees

 private:
  void OnStarted();
  void HandleOnSpawn(Sender sender, TYDraggableObject& toy);
};

// Beside a door that shows its pictures in turn: the spawners behind it fill up while nobody looks.
class TYCPreschoolSpawnOnlyWhenDoorClosed : public TYInteractive {
 public:
  [[needed]] std::vector<RComponent> spawners;

  void Enable() { Switch(true); }
  void Disable() { Switch(false); }

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine FollowDoor();
  void Switch(bool enabled);

  Ref<Extensions::TYEClickObjectAnimation> anim;
};

}
