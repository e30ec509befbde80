#pragma once
#include "core/interactive.h"

namespace Tillory::Extensions {

// The base of a trampoline that a child can carry about: whoever bounces on it stays behind.
class CarriedTrampoline : public TYInteractive {
 public:
  [[needed]] Ref<SceneObject> col;  // what they bounce on

 protected:
  CarriedTrampoline() = default;
  void LeaveBehind(const Ref<SceneObject>& floor);  // theirs from then on, until they land
  void OnPointerUp(Sender sender, Vector2 position) override;
};

}
