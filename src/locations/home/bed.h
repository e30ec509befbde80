#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom {

// Beside a socket: who lies down gets the blanket, and whoever gets up takes it away.
class TYCHomeBed : public TYBehaviour {
 public:
  Ref<SceneObject> blanket;

 private:
  void OnStarted();
  void Cover(TYSocket& socket, TYDraggableObject& sleeper);
  void Uncover();
};

}
