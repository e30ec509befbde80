#pragma once
#include "core/interactive.h"
#include "core/response.h"

namespace Tillory {
class LineRenderer;
}
namespace Tillory::Extensions {
class TYEHose;
class TYECharacterController;
}
namespace Tillory::Custom::Airport {

class TYCAirportOxygenMask;

// The lid of a compartment above a row of seats. A tap slides it open, the set comes down, and the mask falls out.
class TYCAirportOxygenMaskDoor : public TYInteractive {
 public:
  float doorRightPos = 0, doorLeftPos = -0.635f;  // its own x, shut and open
  [[needed]] Ref<TYCAirportOxygenMask> maskStuff;

  void CloseDoor();
  void Stand(bool isOpen);

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  Routine Slide(bool opens);
};

// The place of the mask in that compartment. What is back in it is drawn up, and the lid shuts.
class TYCAirportOxygenMask : public TYResponse {
 public:
  [[needed]] Ref<Transform> o2Set;
  float o2SetTopPos = 0.97f, o2SetBotPos = 0.254f;  // its own height, drawn up and let down
  [[needed]] Ref<TYCAirportOxygenMaskDoor> door;
  Ref<Extensions::TYEHose> hose;

  void ReleaseMask();

 protected:
  void OnReceivedObject(TYSocket& sender, TYDraggableObject& draggable) override;

 private:
  Routine OnStarted();
  Routine DoMaskStuff();
  Routine RecoverMask();
};

// A mask on a hose that reaches as far as the next row. Only who sits in its own row keeps it on; who was off screen
// has it on again when they are back. Let go high up it glides back into its compartment.
class TYCAirportOxygenDraggable : public TYInteractive {
 public:
  [[needed]] Ref<TYSocket> ownerSocket;  // in the compartment
  [[needed]] Ref<Transform> maxPoints;   // how high is high; its distance from the compartment takes a second
  Ref<LineRenderer> backline;
  int32_t lineSortingOrder = 8;
  Ref<Extensions::TYECharacterController> lastWearer;  // who has it on, or will when they are back

 protected:
  void OnPointerDown(Sender, Vector2) override { Forget(); }
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  bool IgnoreSocketInCase(TYSocket& socket);
  Routine GoHome();
  void TakeOff();
  void CurrentWearerIsOffScreen();
  Routine PutBackOn();
  void OnBeforeSave();
  void Forget();
  void SortLine(int order);
};

// Beside a seat: who gets up leaves the mask.
class TYCAirportOxygenMaskRemover : public TYResponse {
 protected:
  void OnRemovedObject(TYSocket& sender, TYDraggableObject& draggable) override;
};

}
