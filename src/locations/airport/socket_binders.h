#pragma once
#include "core/behaviour.h"

namespace Tillory::Custom::Airport {

// Stands on a socket: one thing comes back into it whenever it is let go, and for each save.
class TYCAirportBindToSocket : public TYBehaviour {
 public:
  [[needed]] Ref<TYDraggableObject> bindedItem;

 private:
  void OnStarted();
  void OnBeforeSave() { BringHome(false); }
  void HandleBindedItemRecovery() { BringHome(true); }
  void BringHome(bool isSeen);
};

}
