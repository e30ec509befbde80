#pragma once
#include "core/interactive.h"

namespace Tillory::Test {

// Busy for two seconds after a tap, and makes one of the mistakes that props make.
class CarelessProp : public TYInteractive {
 public:
  enum class Mistake { None, LeavesColliderOff, DestroysToy };

  Mistake mistake = Mistake::None;
  Ref<TYDraggableObject> toy;

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  Routine Work();
};

}
