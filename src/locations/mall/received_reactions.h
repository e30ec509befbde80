#pragma once
#include "core/response.h"
#include "extensions/behaviours/sockets/occupied_sounds.h"

namespace Tillory::Custom {

// Heard now and then, and only so far, while its socket holds something: barks from a pen.
class TYCMallReceiveSound : public Extensions::NearbySounds {};

// All that is put into its socket leans alike: an umbrella stand.
class TYCMallReceivedRotation : public TYResponse {
 public:
  float rotation = 0;

 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& toy) override;

 private:
  void OnStarted();
  void HandleChildren();
  Routine Turn(Ref<TYDraggableObject> toy);
};

}
