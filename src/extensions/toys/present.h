#pragma once
#include "core/interactive.h"

namespace Tillory::Extensions {

// A present that unwraps itself, for good, when somebody takes it into a hand.
class TYEGiftBox : public TYInteractive {
 public:
  Ref<SceneObject> wraper, gift;
  Ref<SceneObject> particle;  // one of effects/once
  bool revealed = false;

 protected:
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  void OnStarted() { Show(); }
  Routine YReveal(float delay);
  void Show();
};

}
