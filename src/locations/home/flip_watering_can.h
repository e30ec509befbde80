#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom {

// A watering can that is held over the socket on or below its object turns to one side, and to the other as it leaves.
// Of the can's pictures only those below its Sprites turn.
class TYCHomeFlipWateringCan : public TYBehaviour {
 public:
  enum class Side { Left, Right };

  Side side = Side::Left;

 private:
  void OnStarted();
  void Me_OnDraggableEnterOverMe(Sender, TYDraggableObject& toy, Vector2);
  void Me_OnDraggableExitOverMe(Sender, TYDraggableObject& toy, Vector2);
  bool Ignores(TYDraggableObject& toy, Vector2);
};

}
