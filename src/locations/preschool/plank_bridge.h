#pragma once
#include "core/pool/references.h"
#include "core/sockets/socket.h"

namespace Tillory::Custom {

// A bridge whose planks sink a little under those who stand on it, and wobble when they get off. Planks that are
// buttons wobble at a tap, too.
class TYCPreschoolBridge : public TYBehaviour {
 public:
  [[needed]] Ref<TYSocket> socket;               // goes down with the second plank
  [[needed]] std::vector<RSceneObject> bridgeR;  // the planks

 private:
  void OnStarted();
  void HandleRecievedSocket();
  void HandleRemovedSocket() { Wobble(); }
  void Wobble();
  Routine LowerBridge();
  Routine ShakeBridge();
  void Place(float height, float sway);

  std::vector<Vector2> origins;  // of the planks
  Vector2 socketOrigin;
  float depth = 0;  // of the planks now
  RoutineHandle tempRoutine;
};

}
