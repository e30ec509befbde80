#pragma once
#include "core/interactive.h"

namespace Tillory::Custom {

// A rocking horse: a tap tips it towards the finger's side, and it swings to and fro until it is at rest.
class TYCHomeOnClickForce : public TYInteractive {
 public:
  Ref<Transform> rotateThis;  // or else its own
  Ref<TYSocket> mySocket;     // what comes there stops it, and it takes no tap until that has left
  float myDuration = 1;       // of the first swing; the others take twice as long
  float myAngle = 15;         // of the first swing
  int32_t myBounceCount = 4;
  bool setCollider = true;  // it can't be touched while it rocks

 protected:
  void OnPointerDown(Sender sender, Vector2 position) override;

 private:
  void OnStarted();
  void OnDisabled();
  Routine MyMove(float direction);
  void Block();
  void Unblock();
  void UnblockIfRefused();
  void Rest();

  bool isRocking = false;
};

}
