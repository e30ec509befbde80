#pragma once
#include "core/interactive.h"

namespace Tillory::Core {

// At the foot of a room: a tap pulls out the drawer below the house, the next one pushes it in.
class DrawerKnob : public TYInteractive {
 protected:
  void OnPointerUp(Sender sender, Vector2 position) override;
};

}
