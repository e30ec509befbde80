#pragma once
#include "core/response.h"
#include "engine/time/tween.h"

namespace Tillory::Extensions {
class TYEInstantiateParticleSystem;
}

namespace Tillory::Custom {

// Beside a socket: what it takes glides in from one place to another, and then is used up, comes out again, or stays.
// Nobody can touch it on its way in. It glides in anew after a restart.
class TYCFrosk1ReceiveMove : public TYResponse {
 public:
  DelegateDraggable OnReceived;  // it has arrived; who hears this may still change the next two

  Vector3 moveFrom, moveTo;  // in the world: the room gives them
  float moveDuration = 1;
  float moveDelay = 0.2f;
  Ease easyType = Ease::linear;
  bool destroyItem = false;  // comes before discardItem
  bool discardItem = false;
  Ref<TYEInstantiateParticleSystem> receiveParticleSystem;

 protected:
  void OnReceivedObject(TYSocket& socket, TYDraggableObject& item) override;

 private:
  Routine Glide(Ref<TYDraggableObject> item);
};

}
