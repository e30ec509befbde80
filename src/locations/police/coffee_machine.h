#pragma once
#include "core/behaviour.h"
#include "core/pool/references.h"

namespace Tillory::Core {
class TYClickableObject;
class TYClickSpawner;
}

namespace Tillory::Custom::Police {

// A press brings a cup, which slides down under the tap and is filled. Only then it can be taken.
class TYCPoliceCoffeeMachine : public TYBehaviour {
 public:
  [[needed]] Ref<TYClickableObject> clickSpawner;  // its button
  [[needed]] Ref<TYClickableObject> clickMachine;  // is pressed by the machine itself, and pours
  [[needed]] Ref<TYSocket> socketMachine;          // holds the cup, and takes none by hand: its collider is off
  float coinPos = -0.06f;                          // only stored
  float socketMachineCurrentPos = 12.65f;          // local heights of that socket: at rest,
  float socketMachineAfterPos = 11.896f;           // and under the tap
  [[needed]] Ref<TYClickSpawner> spawner;          // of the cups
  RSceneObject tap;
  Ref<Transform> cupPos;  // only stored
  bool isPouring = false;
  Ref<AudioClip> loopSound;

 private:
  void OnStarted();
  void ClickSpawner_OnPointerDown();
  void Spawner_OnDraggableSpawned(Sender sender, TYDraggableObject& cup);
  Routine StartMachine();
  void StopSound() { ac.Stop(); }
  void SocketMachine_OnRemovedObject();
  void ParticlePos();
  void SetPouring(bool value);
  void MoveTap(float height, float speed);

  OwnSound ac{*this, loopSound, {.loop = true}};
};

}
