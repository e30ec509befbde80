#pragma once
#include "core/interactive.h"

namespace Tillory::Core {

// At the foot of a room: a tap pulls out the drawer below the house. Each further one shows the next group that holds
// somebody, and after the last it shuts.
class DrawerKnob : public TYInteractive {
 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;
};

}
