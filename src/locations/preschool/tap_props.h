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
