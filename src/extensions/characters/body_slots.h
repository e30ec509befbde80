#pragma once
#include "core/response.h"

namespace Tillory::Extensions {

class TYECharacterController;

// The base of what meets somebody as they come into the socket beside it, and means some of the slots of their body.
class BodySlots : public TYResponse {
 public:
  bool hat = false, mask = false, glasses = false;
  bool leftHand = false, rightHand = false;
  bool leftGlove = false, rightGlove = false;
  bool accessory = false;

 protected:
  BodySlots() = default;
  std::vector<Ref<TYSocket>> SlotsOf(const TYECharacterController& person) const;

  // They let go of all in these slots, and get nothing into them until they leave.
  void EmptyAndShut(TYDraggableObject& visitor);
  void Open(TYDraggableObject& visitor);

 private:
  bool IgnoreAll(TYDraggableObject&, Vector2) { return true; }
};

}
