#pragma once
#include "core/pool/references.h"
#include "core/touch/clickable.h"

namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::Custom {

// An alarm clock: at a tap all who lie in some beds open their eyes. They stay lying, and soon doze off again.
class TYCHomeWakeUp : public TYBehaviour {
 public:
  std::vector<RComponent> rsockets;
  Ref<TYClickableObject> clickable;
  Vector2 delayInterval;  // the least and the most seconds that each of them takes

 private:
  void OnStarted();
  void Clickable_OnPointerDown();
  Routine WakeUp(Ref<Extensions::TYECharacterController> sleeper);
};

}
