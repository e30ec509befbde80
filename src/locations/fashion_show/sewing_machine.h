#pragma once
#include "core/behaviour.h"

namespace Tillory {
class Animator;
}
namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// Beside the socket of a sewing machine for hats: as soon as it has a hat and thread, it sews another decoration on.
// The hat has three things below its Sprites: anything, its decorations, and a ribbon that comes with the first one.
class TYCFashionShowSewingMachine : public TYBehaviour {
 public:
  Ref<AudioClip> sound;
  Ref<Extensions::TYEInstantiateParticleSystem> ps;
  Ref<Animator> anim;  // with the states "sewingMachine" and "Default"
  [[needed]] Ref<TYSocket> threadSocket;

 private:
  Routine OnStarted();
  void Socket_OnReceivedObject(TYSocket&, TYDraggableObject& hat);
  void ThreadSocket_OnReceivedObject();
  Routine AddDecorToHat(Ref<TYDraggableObject> hat, Ref<Transform> decorations);
  void Stop();

  Ref<TYSocket> socket;
  Ref<TYDraggableObject> thread;  // that it sews with now
  OwnSound _audioController{*this, sound};
};

}
