#pragma once
#include "core/sockets/socket.h"
#include "engine/machines/state_machine.h"
#include "extensions/behaviours/pictures/instantiate_particle_system.h"

namespace Tillory::Core {
class TYClickSpawner;
}

namespace Tillory::Custom::Police {

// Pets dig up what lies buried in its spots; a tap covers an empty one again, with all that lies in it. Every now and
// then something new is buried, until each spawner has given what it has.
//
// The first child of a surface socket is its open hole, the second one the heap over it.
class TYCPoliceSand : public TYBehaviour {
 public:
  [[needed]] Ref<Extensions::TYEInstantiateParticleSystem> particle;
  [[needed]] std::vector<Ref<TYSocket>> outsideSocket, insideSocket;  // for pets, and below each what is buried there
  std::vector<Ref<TYClickSpawner>> spawners;                          // not used yet
  Ref<AudioClip> sandSound, clickSound;
  [[needed]] Ref<TYSocket> firstSocket;  // the first thing is buried when this one is emptied
  bool isInRoutine = false;              // something is about to be buried
  Ref<TYDraggableObject> dobSpawner;     // that, or what was buried last: the next one waits until it is dug up
  int32_t randomNumber = 0;              // its place among the spawners

  void GenerateItem();
  void GenerateAfterLoad();

 private:
  void OnStarted();
  void ClickPointerDown(Sender sender, Vector2 position);
  void Socket_OnReceivedObject(TYSocket& spot, TYDraggableObject& digger);
  void InsideSocketsReceive(TYSocket& buried, TYDraggableObject& toy);
  void FirstSocket_OnRemovedObject();
  void DobSpawner_OnRemovedFromSocket();
  void Cover(TYSocket& spot, bool isCovered);
  void Burst(const TYSocket& spot);
};

// Beside a spawner: what has left play lies in its place again 20 seconds later.
class TYCPoliceSandSpawner : public TYBehaviour {
 public:
  bool isGenerating = false;
  bool wasDestroyed = false;  // so its machine said last
  Ref<StateMachine> fsm;

  void GenerateItem();
  void GenerateAfterLoad();

 private:
  void OnStarted();
  void Spawner_OnDraggableAdded();

  Ref<TYClickSpawner> spawner;
};

}
