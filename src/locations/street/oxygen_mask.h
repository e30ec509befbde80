#pragma once
#include "core/interactive.h"
#include "core/pool/references.h"
#include "core/response.h"

namespace Tillory::Extensions {
class TYECharacterController;
}

namespace Tillory::Custom::Street {

// An oxygen mask that hangs on its bottle. Whoever sits beside that keeps it on, and the gas hisses. It reaches no
// farther than its corners, and goes back to the bottle when it is let go anywhere else. Who was off screen with it on,
// or while the game was away, has it on again afterwards.
class TYCStreetMask : public TYInteractive {
 public:
  [[needed]] Ref<TYSocket> ownerSocket;            // on the bottle
  [[needed]] Ref<Transform> maxPoints, minPoints;  // the upper right and the lower left corner of its reach
  [[needed]] Ref<AudioClip> gasLoop;
  std::vector<Ref<AudioClip>> maleSounds, femaleSounds, kidSounds;  // one of them as it is put on
  Ref<Extensions::TYECharacterController> lastWearer;               // who wears it, or will when they are back

  void HangUp(bool silent = false);

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;
  void OnPointerHold(Sender sender, Vector2 position) override;
  void OnPointerUp(Sender sender, Vector2 position) override;
  void OnOverSocketRecieve(TYDraggableObject& sender, TYSocket& socket) override;
  void OnRemovedFromSocket(TYDraggableObject& sender, TYSocket& socket) override;

 private:
  Routine OnStarted();
  bool IgnoreSocketInCase(TYSocket& socket);
  bool IsBeside(const TYBehaviour& other) const;
  Vector2 IntoReach(Vector2 place) const;
  Routine CheckRange();
  void OnBeforeSave() { Park(); }
  void Park();
  Routine PutBackOn();
  void Follow(const Ref<Extensions::TYECharacterController>& wearer);

  OwnSound ac{*this, gasLoop, {.loop = true}};
};

// Beside the socket of a chair: who gets up leaves the mask.
class TYCStreetMaskRemover : public TYResponse {
 public:
  RComponent mask;                       // the toy
  [[needed]] Ref<TYSocket> ownerSocket;  // where it hangs

 protected:
  void OnRemovedObject(TYSocket& sender, TYDraggableObject& draggable) override;
};

}
