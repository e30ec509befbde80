#pragma once
#include "core/response.h"

namespace Tillory::Custom {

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
