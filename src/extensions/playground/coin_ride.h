#pragma once
#include "core/behaviour.h"
#include "engine/drawing/sprite_renderer.h"

namespace Tillory::Custom {

class TYCMallSoundManager;

// A coin ride: who is put on its seat goes round in an upright circle for a while.
class TYCMallSlotMachine : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> socket;
  [[needed]] Ref<Transform> moveThis;
  float duration = 10;
  float delay = 0;  // seconds before it sets off
  Vector2 defPos;   // of moveThis at rest
  Ref<TYCMallSoundManager> soundManager;
  Ref<SpriteRenderer> empty, occupied;  // signs
  bool ignoreDraggable = false;         // the rider can't be taken off on the way
  float angle = 0;                      // the direction of the next step, in radians
  float speed = 1.2566371f;             // by which that turns in a second
  float radius = 5;                     // the length of each frame's step

  void Play(Ref<TYDraggableObject> rider);
  void SetThingsOnStart();
  void SetSigns(bool free);

 private:
  Routine OnStarted();
  void OnAppPause(bool) { OnBeforeSave(); }
  void OnAppFocus(bool) { OnBeforeSave(); }
  void OnBeforeSave();
  void Socket_OnReceivedObject(Sender sender, TYDraggableObject& rider);
  void Socket_OnRemovedObject();
  Routine Ride(Ref<TYDraggableObject> rider);
  void EndRide();

  std::vector<Ref<Collider>> locked;
};

}
