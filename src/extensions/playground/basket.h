#pragma once
#include "core/interactive.h"

namespace Tillory::Custom {

// Beside a socket: a hoop, through which all that it takes falls at once.
class TYCHomeBasket : public TYInteractive {
 public:
  float colliderEnableDelay = 0.1f;
  Ref<TYSocket> socket;     // found at its start
  Ref<Collider> colliderr;  // is out of the way for that long

 private:
  void OnStarted();
  void NoteGravity(TYSocket&, TYDraggableObject& toy);
  void LetThrough(TYSocket&, TYDraggableObject& toy);

  float gravityScale = 1;
};

}
