#pragma once
#include "core/interactive.h"
#include "core/sound/own_sound.h"

namespace Tillory::Core {
class TYClickableObject;
}

namespace Tillory::Custom::FarmHouse {

// A stand mixer. A bowl that is put below it gets its whisk; a tap lowers the head, which rises again by itself.
class TYCFarmHouseMixer : public TYInteractive {
 public:
  bool isUp = true;
  bool isCupInside = false;
  [[needed]] Ref<SceneObject> top;      // 0 degrees are down, 90 are up
  [[needed]] Ref<Transform> mixerhand;  // the whisk
  Vector2 mixerHandInCup, mixerHandOnMixer;
  Ref<AudioClip> offSound, onSound, loopSound;

  void MoveDown();
  void MoveUp();
  void TweenStopped();

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void HandleReceivedObject(TYSocket&, TYDraggableObject& cup);
  void HandleRemovedObject();
  Routine WaitForItemToSpawn(Ref<TYDraggableObject> cup);
  void MoveMixer(TYDraggableObject& cup);
  void Lock(bool isLocked);
  void Turn(float degrees);

  Ref<TYSocket> socket;
  OwnSound ac{*this, loopSound};
};

}
