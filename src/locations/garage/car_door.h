#pragma once
#include "core/behaviour.h"
#include "engine/effects/sprite_mask.h"

namespace Tillory::Custom {

// A car's door, beside its pictures: while it is open, who sits there can be seen down to their shoes.
class TYCGarageCarDoor : public TYBehaviour {
 public:
  [[needed]] Ref<SpriteMask> opening;  // in the car's body

 private:
  void OnStarted();
  void HandleShut() { opening->SetEnabled(false); }
  void HandleOpen() { opening->SetEnabled(true); }
};

}
